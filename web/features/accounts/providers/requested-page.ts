import { DOCUMENT, Service, inject } from '@angular/core';
import { type Params, Router } from '@angular/router';
import { storageOf } from '@kernel/browser/local-storage';

const KEY = 'requested-page';

/** The page that somebody was on the way to before signing in or registering. */
@Service()
export class RequestedPage {
  private readonly router = inject(Router);
  private readonly storage = storageOf(inject(DOCUMENT).defaultView, 'sessionStorage');

  /** For links between the pages that lead into an account. */
  get params(): Params {
    const { queryParamMap } = this.router.parseUrl(this.router.url);
    return { redirectTo: queryParamMap.get('redirectTo') };
  }

  /** Providers lead back to the login page without it. */
  keep(): void {
    const path = this.params['redirectTo'];
    if (path) this.storage?.setItem(KEY, path);
    else this.storage?.removeItem(KEY);
  }

  /** What was kept, once. */
  take(): string | null {
    const path = this.storage?.getItem(KEY) ?? null;
    this.storage?.removeItem(KEY);
    return path;
  }
}
