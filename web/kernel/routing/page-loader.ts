import { Location } from '@angular/common';
import { DOCUMENT, Service, inject } from '@angular/core';

/** Loads whole pages, so that the application starts again with the sign-in as it is now. */
@Service()
export class PageLoader {
  private readonly document = inject(DOCUMENT);
  private readonly location = inject(Location);

  load(address: string): void {
    this.document.location.assign(address);
  }

  reload(): void {
    this.document.location.reload();
  }

  loadHome(): void {
    this.load(this.location.prepareExternalUrl('/home'));
  }

  loadLogin(): void {
    this.load(this.location.prepareExternalUrl('/login'));
  }

  /** Goes on to a path that the page's own address asked for; one that leaves the site leads home. */
  loadRequested(path: string | null): void {
    if (path && this.isInsideSite(path)) this.load(path);
    else this.loadHome();
  }

  private isInsideSite(path: string): boolean {
    const { origin } = this.document.location;
    return /^\/(?![/\\])/.test(path) && URL.parse(path, origin)?.origin === origin;
  }
}
