import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, PRIMARY_OUTLET, Router } from '@angular/router';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Role } from '@kernel/environment/app-constants';
import { environment } from '@kernel/environment/environment';
import { firstValueFrom } from 'rxjs';
import { isRefusal } from './is-refusal';
import { leadElsewhere } from './lead-elsewhere';

/** Roles that manage every jam and event. */
const STAFF: readonly Role[] = ['ADMIN', 'MODERATOR'];

/** The visitor's rights on one jam or event. */
interface PersonalRights {
  readonly isCreator?: boolean;
  readonly isHost: boolean;
  readonly role: Role;
}

/** Whether the visitor manages the jam or event; sends those who don't to its page. */
async function manages(kind: 'jam' | 'event', url: string | undefined): Promise<boolean> {
  const router = inject(Router);
  const http = inject(HttpClient);
  if (!inject(JwtService).loggedIn || !url) return false;
  try {
    const rights = await firstValueFrom(
      http.get<PersonalRights>(
        `${environment.SERVER}/api/${kind}s/${encodeURIComponent(url)}/personal-data-about-${kind}`,
      ),
    );
    if (rights.isCreator || rights.isHost || STAFF.includes(rights.role)) return true;
    leadElsewhere(router, [`/${kind}s`, url]);
  } catch (failure) {
    // After a broken line the page offers another try, and the server checks each request anyway.
    return !isRefusal(failure);
  }
  return false;
}

/** The `url` of the address being opened: its second segment, as in `jams/<url>/edit`. */
function openedUrl(): string | undefined {
  const address = inject(Router).currentNavigation()?.extractedUrl;
  return address?.root.children[PRIMARY_OUTLET]?.segments[1]?.path;
}

// The match guards let signed-out visitors pass, so that the sign-in guard can send them to the login.
const signedOut = () => !inject(JwtService).loggedIn;

export function jamManagerGuard(route: ActivatedRouteSnapshot): Promise<boolean> {
  return manages('jam', route.params['url']);
}

export async function jamManagerMatchGuard(): Promise<boolean> {
  return signedOut() || manages('jam', openedUrl());
}

export function eventManagerGuard(route: ActivatedRouteSnapshot): Promise<boolean> {
  return manages('event', route.params['url']);
}

export async function eventManagerMatchGuard(): Promise<boolean> {
  return signedOut() || manages('event', openedUrl());
}
