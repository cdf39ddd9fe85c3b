import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Data, Params, Router } from '@angular/router';
import { JwtService } from '@kernel/auth/jwt.service';
import { leadElsewhere } from './lead-elsewhere';
import { PageLoader } from './page-loader';

/** Route data of pages that a visitor wants to come back to after signing in. */
export const RETURN_AFTER_LOGIN: Data = { returnAfterLogin: true };

/** What the login page has to be told to lead back to an address of the router afterwards. */
const backTo = (location: Location, address: string): Params => ({
  redirectTo: location.prepareExternalUrl(address),
});

/** For a page's links to the login page, from which its visitor comes back to it. */
export const loginParams = (): Params => backTo(inject(Location), inject(Router).url);

/** For pages of signed-in users; sends others to the login page. Activates and matches. */
export function authGuard(route: { data?: Data }): boolean {
  const router = inject(Router);
  if (!inject(JwtService).loggedIn) {
    const address = router.currentNavigation()?.extractedUrl.toString() ?? '';
    const queryParams = route.data?.['returnAfterLogin'] && backTo(inject(Location), address);
    leadElsewhere(router, ['/login'], queryParams);
  }
  return true;
}

/** For the pages that lead into an account: who is signed in goes home. */
export function noAuthGuard(): boolean {
  const router = inject(Router);
  if (!inject(JwtService).loggedIn) return true;
  const { extras, extractedUrl } = router.currentNavigation() ?? {};
  const isLink = !extras?.replaceUrl;
  const pages = inject(PageLoader);
  // The page with the link may have been opened before the sign-in, which was in another tab. It is
  // also where the login would lead back to, if the link asks for that.
  if (!isLink) leadElsewhere(router, ['/home']);
  else if (extractedUrl?.queryParamMap.has('redirectTo')) pages.reload();
  else pages.loadHome();
  return !isLink;
}
