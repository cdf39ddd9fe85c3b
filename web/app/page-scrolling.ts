import { ViewportScroller } from '@angular/common';
import { Injector, Service, afterNextRender, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  GuardsCheckEnd,
  NavigationEnd,
  NavigationSkipped,
  NavigationStart,
  Router,
} from '@angular/router';

type Place = [left: number, top: number];

/** Milliseconds in which a page may still grow until the window stands where it should. */
const LONGEST_WAIT = 5000;

/** A page loaded anew counts its navigations from the start: a number alone could mean another page. */
const visitOf = (navigation: number, url: string) => `${navigation} ${url.split(/[?#]/)[0]}`;

/**
 * Where the window stands after a navigation: a new page begins at its top, the way back leads to
 * the place that was left, and an address with a fragment to its heading. Whoever turns to another
 * tab or filter of the same page stays where they are.
 */
@Service()
export class PageScrolling {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly scroller = inject(ViewportScroller);
  /** Where the window stood at last, on each visit of a page. */
  private readonly places = new Map<string, Place>();
  private visit = '';
  /** The visit that the way back, or forward again, leads to. */
  private former?: string | null;
  private leftPage?: ActivatedRouteSnapshot;
  private leftUrl = '';
  private growth?: ResizeObserver;

  constructor() {
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        const { restoredState, url } = event;
        this.former = restoredState && visitOf(restoredState.navigationId, url);
      } else if (event instanceof GuardsCheckEnd) {
        this.leftPage = this.openPage();
        this.leftUrl = this.router.url;
        // Asking for the place makes the browser lay out the page, which the first one must not wait for.
        if (this.leftPage) {
          this.places.set(this.visit, this.scroller.getScrollPosition());
        }
      } else if (event instanceof NavigationEnd) {
        this.arrive();
        this.visit = visitOf(event.id, event.urlAfterRedirects);
      } else if (event instanceof NavigationSkipped) {
        this.showHeading();
      }
    });
    this.afterRender(() => {
      this.scroller.setHistoryScrollRestoration('manual');
      // Coming back from another site and loading the page again are the browser's business.
      addEventListener('pagehide', () => this.scroller.setHistoryScrollRestoration('auto'));
      // Safari's engine finds the place again only after it has told of the page.
      addEventListener('pageshow', () =>
        setTimeout(() => this.scroller.setHistoryScrollRestoration('manual')),
      );
    });
  }

  private arrive(): void {
    const former = this.former && this.places.get(this.former);
    if (former) this.stand(former);
    else if (this.router.routerState.snapshot.root.fragment) this.showHeading();
    // The browser has shown the first page before, and its visitor may be reading further down.
    else if (this.leftPage) {
      const isSame = isSamePage(this.leftPage, this.openPage());
      // From a heading, a link to the page itself means its top.
      const isToTop = !isSame || this.leftUrl.startsWith(`${this.router.url}#`);
      this.stand(isToTop ? [0, 0] : this.places.get(this.visit)!);
      if (isToTop) this.leaveFooter();
    }
  }

  /** The footer stays: the keyboard would go on behind the new page. */
  private leaveFooter(): void {
    this.afterRender(() => {
      if (!document.activeElement?.closest('app-footer')) return;
      document.querySelector('main')?.focus({ preventScroll: true });
    });
  }

  private stand(place: Place): void {
    this.keep(() => this.scroller.scrollToPosition(place));
  }

  private showHeading(): void {
    const { fragment } = this.router.routerState.snapshot.root;
    if (!fragment) return;
    const find = () => document.getElementById(fragment);
    if (this.visit) {
      this.keep(() => {
        const heading = find();
        if (!heading) return;
        // The keyboard goes on from there as well.
        heading.tabIndex = -1;
        heading.focus();
        heading.scrollIntoView();
      });
    } else {
      // The browser has shown the first page's before, and its visitor may be reading on.
      const isLeft = () =>
        document.querySelector(':target') !== null &&
        Math.abs(find()?.getBoundingClientRect().top ?? 0) > 100;
      this.keep(() => find()?.scrollIntoView(), isLeft);
    }
  }

  /** Moves the window now, and again as the page grows, unless the visitor has moved it since. */
  private keep(move: () => void, isDone = () => false): void {
    this.afterRender(() => {
      this.growth?.disconnect();
      if (isDone()) return;
      const { style } = document.documentElement;
      // The browser would follow what comes in above the window, and end further down.
      style.setProperty('overflow-anchor', 'none');
      const acts = new AbortController();
      let top: number | undefined;
      const growth = new ResizeObserver(() => {
        // A page that is shorter for a moment moves the window as well, but only upwards.
        if (top !== undefined && scrollY > top) return end();
        move();
        top = scrollY;
      });
      const end = () => {
        growth.disconnect();
        acts.abort();
        if (this.growth === growth) style.removeProperty('overflow-anchor');
      };
      for (const act of ['wheel', 'touchmove', 'pointerdown', 'keydown']) {
        addEventListener(act, end, { passive: true, signal: acts.signal });
      }
      growth.observe(document.body);
      setTimeout(end, LONGEST_WAIT);
      this.growth = growth;
    });
  }

  /** In a browser only. */
  private afterRender(work: () => void): void {
    afterNextRender(work, { injector: this.injector });
  }

  /** The page in the frame; its tabs may be routes below it. */
  private openPage(): ActivatedRouteSnapshot | undefined {
    let route = this.router.routerState.snapshot.root.firstChild;
    while (route && !route.component) route = route.firstChild;
    return route ?? undefined;
  }
}

function isSamePage(page: ActivatedRouteSnapshot, other?: ActivatedRouteSnapshot): boolean {
  return (
    page.component === other?.component &&
    JSON.stringify(page.params) === JSON.stringify(other.params)
  );
}
