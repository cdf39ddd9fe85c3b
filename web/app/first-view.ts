import type { ApplicationRef } from '@angular/core';
import { carryEntries, sameIn } from './early-entries';
import { answerEarlyPresses } from './early-presses';

/** Milliseconds after which a page is shown even if it still waits for something. */
const LONGEST_WAIT = 5000;

/** The page in sight has all it needs. */
export async function isReady(application: ApplicationRef): Promise<void> {
  const tooLong = new Promise<void>((done) => setTimeout(done, LONGEST_WAIT));
  await Promise.race([application.whenStable(), tooLong]);
}

/** Pages that say something to a signed-out visitor which needn't be true for others. */
const ONLY_FOR_SIGNED_OUT = 'app-not-found, app-login, app-register';

/**
 * The server draws pages for visitors who are not signed in. Others see that page only until their
 * own, which starts hidden in front of it, has all it needs.
 */
export class FirstView {
  private readonly own: HTMLElement;

  constructor(private readonly drawn: HTMLElement) {
    this.own = drawn.ownerDocument.createElement(drawn.localName);
    this.own.style.cssText = 'position: absolute; width: 100%; visibility: hidden';
    this.own.className = 'in-preparation';
    drawn.before(this.own);
    // Two pages in one document: a choice in one must not undo that in the other.
    for (const radio of drawn.querySelectorAll<HTMLInputElement>('[type=radio]')) {
      radio.name = `drawn-${radio.name}`;
    }
  }

  /** Whether the drawn page is any good to somebody who is signed in. */
  static isFor(drawn: HTMLElement): boolean {
    return drawn.querySelector(ONLY_FOR_SIGNED_OUT) === null;
  }

  async giveWayTo(application: ApplicationRef): Promise<void> {
    await isReady(application);
    // The browser works out the last colours now, or buttons would fade to them in plain sight.
    void this.own.offsetWidth;
    this.own.classList.remove('in-preparation');
    // It stays in front until the drawn page is gone: the browser would follow that one further down.
    this.own.style.visibility = 'visible';
    carryEntries(this.drawn, this.own);
    this.drawn.remove();
    this.own.removeAttribute('style');
    answerEarlyPresses(application, (element) => sameIn(this.own, this.drawn, element));
  }
}
