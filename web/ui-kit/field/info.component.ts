/*
 * Draws an icon button and hands `text` to the tooltip directive on it. A real button can be
 * reached with the Tab key, which a bare icon cannot, and its type keeps it from submitting a form
 * around it. The label names it for screen readers, as the icon holds no words.
 */
import { Component, input } from '@angular/core';
import { LucideInfo } from '@ui-kit/icons';
import { TooltipDirective } from '@ui-kit/tooltip/tooltip.directive';

/** An icon that explains what stands beside it. */
@Component({
  selector: 'qg-info',
  imports: [LucideInfo, TooltipDirective],
  styles: `
    button {
      display: grid;
      place-items: center;
      width: 1.75rem;
      height: 1.75rem;
      padding: 0;
      border: 0;
      border-radius: var(--radius-round);
      background: transparent;
      color: var(--color-text-faint);
      cursor: help;
      transition: color var(--speed-fast);
    }

    button:is(:hover, :focus-visible) {
      color: var(--color-brand-bright);
    }
  `,
  template: `
    <button
      type="button"
      aria-label="Information"
      i18n-aria-label="@@ui-kit.info"
      [tooltip]="text()"
    >
      <svg lucideInfo [size]="16"></svg>
    </button>
  `,
})
export class InfoComponent {
  readonly text = input.required<string>();
}
