/*
 * Offers three ways to pass on a page: copying its address, opening an e-mail that is already
 * filled in, and the browser's own share dialog where there is one. All three draw on the same
 * inputs, and the mail link is recomputed when one of them changes.
 */
import { Clipboard } from '@angular/cdk/clipboard';
import { Component, DOCUMENT, computed, inject, input, signal } from '@angular/core';
import { LucideCheck, LucideLink, LucideMail, LucideShare2 } from '@ui-kit/icons';
import { drawFocus } from '@ui-kit/layout/focus';

/** Ways to tell others about a page. */
@Component({
  selector: 'qg-share-options',
  imports: [LucideCheck, LucideLink, LucideMail, LucideShare2],
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
    }
  `,
  template: `
    <button #link type="button" class="button button--small" (click)="copy(link)">
      @if (isCopied()) {
        <svg lucideCheck [size]="18"></svg>
        <ng-container i18n="@@games.share.copied">Copied</ng-container>
      } @else {
        <svg lucideLink [size]="18"></svg>
        <ng-container i18n="@@games.share.copy">Copy link</ng-container>
      }
    </button>
    <a class="button button--small" [href]="mail()">
      <svg lucideMail [size]="18"></svg>
      <ng-container i18n="@@games.share.mail">E-mail</ng-container>
    </a>
    @if (canShare) {
      <button type="button" class="button button--small" (click)="share()">
        <svg lucideShare2 [size]="18"></svg>
        <ng-container i18n="@@games.share.more">Share</ng-container>
      </button>
    }
  `,
})
export class ShareOptionsComponent {
  readonly text = input.required<string>();
  readonly title = input.required<string>();
  readonly url = input.required<string>();

  private readonly clipboard = inject(Clipboard);
  /**
   * `defaultView` is null for a document without a window, for instance when rendering on a
   * server. The optional chaining then leaves this undefined and the share button is not drawn.
   */
  private readonly navigator = inject(DOCUMENT).defaultView?.navigator;
  /** Not every browser can hand pages to other programs. */
  protected readonly canShare = Boolean(this.navigator?.share);
  /**
   * Only `copy` sets this, so the "Copied" label stays until a later attempt fails.
   */
  protected readonly isCopied = signal(false);
  /**
   * Title and body are encoded separately, so their own characters cannot break up the link:
   * "Comet & Co" becomes "Comet%20%26%20Co", and the line break before the address becomes "%0A".
   */
  protected readonly mail = computed(
    () =>
      `mailto:?subject=${encodeURIComponent(this.title())}` +
      `&body=${encodeURIComponent(`${this.text()}\n${this.url()}`)}`,
  );

  protected copy(button: HTMLElement): void {
    drawFocus(button, button);
    // The clipboard reports whether copying worked; after a failure the button goes on offering
    // "Copy link".
    this.isCopied.set(this.clipboard.copy(this.url()));
  }

  /**
   * Dismissing the dialog rejects the promise. The handler swallows this and every other
   * rejection, so none surfaces as an unhandled error.
   */
  protected share(): void {
    const page = { title: this.title(), text: this.text(), url: this.url() };
    // The visitor may think better of it.
    this.navigator?.share(page).catch(() => undefined);
  }
}
