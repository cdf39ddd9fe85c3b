import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { Data, Router } from '@angular/router';
import { JwtService } from '@kernel/auth/jwt.service';
import { environment } from '@kernel/environment/environment';
import { firstValueFrom } from 'rxjs';
import { isRefusal } from './is-refusal';
import { leadElsewhere } from './lead-elsewhere';

/** The part of an address that names a panel, such as "_admin". */
const panelOf = (address: string) => address.split(/[/?#]/)[1];

/** Lets in users with one of the roles in the route data `role`; sends other users home. */
export async function roleGuard(route: { data?: Data }): Promise<boolean> {
  const router = inject(Router);
  const http = inject(HttpClient);
  if (!inject(JwtService).loggedIn) return false;
  try {
    const { userData } = await firstValueFrom(
      http.get<{ userData: { role: string } }>(`${environment.SERVER}/api/auth/personal-data`),
    );
    const roles: readonly string[] = route.data?.['role'];
    if (roles.includes(userData.role)) return true;
    leadElsewhere(router, ['/home']);
  } catch (failure) {
    // Whoever can't be asked about is not let in. Who is in already stays, with all that was typed:
    // the server checks each request anyway.
    const address = router.currentNavigation()?.extractedUrl.toString() ?? '';
    return !isRefusal(failure) && panelOf(router.url) === panelOf(address);
  }
  return false;
}

/** Lets signed-out visitors pass, so that the sign-in guard behind it can send them to the login. */
export async function roleMatchGuard(route: { data?: Data }): Promise<boolean> {
  return !inject(JwtService).loggedIn || roleGuard(route);
}
