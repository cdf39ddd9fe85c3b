import { DOCUMENT, Location } from '@angular/common';
import { type ErrorHandler, Service, inject, signal } from '@angular/core';
import {
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
  Router,
} from '@angular/router';
import { PageLoader } from '@kernel/routing/page-loader';
import { TROUBLE } from '@kernel/toasts/failure-reason';
import { ToastService } from '@kernel/toasts/toast.service';

/** The framework's number for a part of a page whose scripts did not arrive. */
const PART_IS_MISSING = -750;

/** In milliseconds. */
const SOON = 1000;

const ENDS = [NavigationEnd, NavigationCancel, NavigationError, NavigationSkipped];

/**
 * Most scripts come when they are needed. They stay away when the line is broken, and when the site
 * has been renewed since its visitor has opened it.
 */
@Service()
export class MissingScripts implements ErrorHandler {
  private readonly location = inject(Location);
  private readonly pages = inject(PageLoader);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);
  private readonly window = inject(DOCUMENT).defaultView;
  private hasTold = false;
  private leftAt = -Infinity;

  /** The address of the page that the visit should have begun with. */
  readonly firstPage = signal<string | undefined>(undefined);

  constructor() {
    // Only while a page is on its way: browsers keep no page for the way back that listens for long.
    const leave = () => (this.leftAt = performance.now());
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart) this.window?.addEventListener('beforeunload', leave);
      if (ENDS.some((end) => event instanceof end)) {
        this.window?.removeEventListener('beforeunload', leave);
      }
    });
  }

  handleError(error: unknown): void {
    console.error(error);
    const isMissing = (error as { code?: unknown } | null)?.code === PART_IS_MISSING;
    if (!isMissing || this.hasTold) return;
    this.hasTold = true;
    this.toasts.error(
      $localize`:@@app.missing.title:Part of this page is missing`,
      $localize`:@@app.missing.text:Check your connection and load the page again.`,
    );
  }

  /** A link has led nowhere: its page may still be there as a whole. */
  async findPage({ url }: NavigationError): Promise<void> {
    // Firefox stops all scripts on their way as soon as its user goes somewhere else.
    if (performance.now() - this.leftAt < SOON) return;

    const address = this.location.prepareExternalUrl(url);
    const { url: openPage } = this.router;
    const isThere = await this.isThere(address);
    // Whoever has followed another link meanwhile stays there.
    if (this.router.currentNavigation() || this.router.url !== openPage) return;
    if (!this.router.navigated) {
      // It is open already, as a whole, and would only fail again and again.
      this.location.replaceState(url);
      this.firstPage.set(address);
    } else if (isThere) this.pages.load(address);
    else this.toasts.error($localize`:@@app.missing.page:This page could not be loaded`, TROUBLE);
  }

  private async isThere(address: string): Promise<boolean> {
    try {
      return (await fetch(address, { method: 'HEAD' })).ok;
    } catch {
      return false;
    }
  }
}
