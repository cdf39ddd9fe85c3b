/*
 * Shows the projected title as an h2 beside a button that closes the given dialog. The h2 matters
 * beyond its looks: on opening, DialogComponent names itself after the first heading in its
 * content.
 */
import { Component, input } from '@angular/core';
import { LucideCircleX } from '@ui-kit/icons';
import type { DialogComponent } from './dialog.component';

/** The title of a dialog, with the icon that closes it. */
@Component({
  selector: 'qg-dialog-header',
  imports: [LucideCircleX],
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-3);
      margin-bottom: var(--space-4);
    }

    h2 {
      margin: 0;
      font-size: var(--text-lg);
      overflow-wrap: anywhere;
    }

    button {
      flex: none;
      margin: calc(-1 * var(--space-2)) calc(-1 * var(--space-2)) calc(-1 * var(--space-2)) 0;
      color: var(--color-text-soft);
    }
  `,
  template: `
    <h2><ng-content /></h2>
    <button
      type="button"
      class="button button--quiet button--icon"
      aria-label="Close"
      i18n-aria-label="@@ui-kit.dialog.close"
      (click)="dialog().close()"
    >
      <svg lucideCircleX></svg>
    </button>
  `,
})
export class DialogHeaderComponent {
  /**
   * The host passes its reference to the shell. It is required, as the button has nothing else to
   * close.
   */
  readonly dialog = input.required<DialogComponent>();
}
