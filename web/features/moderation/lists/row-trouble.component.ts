import { Component, computed, input } from '@angular/core';
import type { ShownList } from './panel-list';

/** Tells in a row why the last thing that was tried on it didn't work. */
@Component({
  selector: 'app-row-trouble',
  host: { 'aria-live': 'polite' },
  styles: `
    p {
      margin: var(--space-3) 0 0;
      padding: var(--space-2) var(--space-3);
      font-size: var(--text-sm);
    }
  `,
  template: `
    @if (trouble(); as reason) {
      <p class="notice notice--danger" i18n="@@moderation.trouble">
        That didn't work: {{ reason }}
      </p>
    }
  `,
})
export class RowTroubleComponent {
  readonly list = input.required<ShownList>();
  /** The row's number. */
  readonly row = input.required<number>();

  protected readonly trouble = computed(() => this.list().troubles().get(this.row()));
}
