import type { ApplicationRef } from '@angular/core';
import { Router, Scroll } from '@angular/router';
import { first } from 'rxjs';

/** Milliseconds after which a page is shown even if it still waits for something. */
const LONGEST_WAIT = 5000;

/**
 * The server draws pages for visitors who are not signed in. Others see that page only until their
 * own, which starts hidden in front of it, has all it needs.
 */
export class FirstView {
  private readonly own: HTMLElement;

  constructor(private readonly drawn: HTMLElement) {
    this.own = drawn.ownerDocument.createElement(drawn.localName);
    this.own.style.cssText = 'position: absolute; width: 100%; visibility: hidden';
    drawn.before(this.own);
  }

  async giveWayTo(application: ApplicationRef): Promise<void> {
    this.keepPlace(application.injector.get(Router));
    const isReady = application.whenStable();
    await Promise.race([isReady, new Promise((done) => setTimeout(done, LONGEST_WAIT))]);
    this.drawn.remove();
    this.own.removeAttribute('style');
  }

  /** The router begins each page at its top, but the visitor may be reading further down already. */
  private keepPlace({ events }: Router): void {
    events.pipe(first((event) => event instanceof Scroll)).subscribe(() => {
      const { scrollX, scrollY } = window;
      queueMicrotask(() => scrollTo(scrollX, scrollY));
    });
  }
}
