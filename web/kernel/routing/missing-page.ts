import type { Router } from '@angular/router';
import { isGone } from '@kernel/toasts/failure-reason';

/** The way back leads past the address that was wrong. */
export const showMissingPage = (router: Router): void =>
  void router.navigate(['404'], { replaceUrl: true });

/** For what a page is about: when it does not exist, the page does not either. Tells whether. */
export function leaveIfMissing(router: Router, failure: Error): boolean {
  const isMissing = isGone(failure);
  if (isMissing) showMissingPage(router);
  return isMissing;
}
