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

  async replaceWhen(isReady: Promise<unknown>): Promise<void> {
    await Promise.race([isReady, new Promise((done) => setTimeout(done, LONGEST_WAIT))]);
    this.drawn.remove();
    this.own.removeAttribute('style');
  }
}
