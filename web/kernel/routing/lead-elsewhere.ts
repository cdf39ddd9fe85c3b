import type { Params, Router } from '@angular/router';

/**
 * For guards. An address that the browser is at already leaves its place in the history to the new
 * one: the way back would else lead to it, and from there forward again, for ever.
 */
export function leadElsewhere(
  router: Router,
  commands: readonly string[],
  queryParams?: Params,
): void {
  const replaceUrl = router.currentNavigation()?.extras.replaceUrl;
  void router.navigate(commands, { queryParams, replaceUrl });
}
