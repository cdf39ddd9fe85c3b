/*
 * Copies the given text on a press and swaps the button's label to "Copied!" for a while.
 * `isCopied` selects the label and also keeps a second timer from starting. An empty text disables
 * the button.
 */
import { Clipboard } from '@angular/cdk/clipboard';
import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { LucideCheck, LucideCopy } from '@ui-kit/icons';
import { drawFocus } from '@ui-kit/layout/focus';

/** In milliseconds: for so long the button says that the text has been copied. */
const COPIED_TIME = 2000;

/** Copies a text. */
@Component({
  selector: 'qg-copy-button',
  imports: [LucideCheck, LucideCopy],
  styles: `
    button {
      border: 0;
      font: inherit;
      font-size: var(--text-sm);
      cursor: pointer;
      transition: color var(--speed-fast);
    }

    button:hover:not(:disabled) {
      color: var(--color-text);
    }

    button:disabled {
      opacity: 0.5;
      cursor: not-allowed;
    }
  `,
  template: `
    <button
      #button
      type="button"
      class="chip"
      [disabled]="!text()"
      (click)="copyToClipboard(button)"
    >
      @if (isCopied()) {
        <svg lucideCheck [size]="16"></svg>
        <ng-container i18n="@@ui-kit.copyButton.copied">Copied!</ng-container>
      } @else {
        <svg lucideCopy [size]="16"></svg>
        <ng-container i18n="@@ui-kit.copyButton.copy">Copy</ng-container>
      }
    </button>
  `,
})
export class CopyButtonComponent {
  readonly text = input.required<string>();

  private readonly clipboard = inject(Clipboard);
  protected readonly isCopied = signal(false);
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    // Without this the timer could still fire after the button is gone.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected copyToClipboard(button: HTMLElement): void {
    // Must come before the copy: the CDK ends it by focusing whatever had focus before, and a
    // field far up the page would scroll into view.
    drawFocus(button, button);
    // A press while "Copied!" shows copies again but does not prolong it: after presses at 0 and
    // 1500 ms the label still reverts at 2000. A failed copy changes nothing.
    if (!this.clipboard.copy(this.text()) || this.isCopied()) return;
    this.isCopied.set(true);
    this.timer = setTimeout(() => this.isCopied.set(false), COPIED_TIME);
  }
}
