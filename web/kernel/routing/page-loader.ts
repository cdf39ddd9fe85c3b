import { Location } from '@angular/common';
import { DOCUMENT, Service, inject } from '@angular/core';
import { parseUrl } from '@kernel/browser/parse-url';

/** Loads whole pages, so that the application starts again with the sign-in as it is now. */
@Service()
export class PageLoader {
  private readonly document = inject(DOCUMENT);
  private readonly location = inject(Location);

  load(address: string): void {
    this.document.location.assign(address);
  }

  /** The page in sight leaves the way back. */
  replace(address: string): void {
    this.document.location.replace(address);
  }

  reload(): void {
    this.document.location.reload();
  }

  loadHome(): void {
    this.load(this.homeAddress());
  }

  loadLogin(): void {
    this.load(this.location.prepareExternalUrl('/login'));
  }

  /** Goes on to a path that the page's own address asked for; one that leaves the site leads home. */
  loadRequested(path: string | null): void {
    const address = path && this.isInsideSite(path) ? path : this.homeAddress();
    // The way back would else lead to the login page, which sends whoever is signed in home.
    this.replace(address);
  }

  private homeAddress(): string {
    return this.location.prepareExternalUrl('/home');
  }

  private isInsideSite(path: string): boolean {
    const { origin } = this.document.location;
    return /^\/(?![/\\])/.test(path) && parseUrl(path, origin)?.origin === origin;
  }
}
