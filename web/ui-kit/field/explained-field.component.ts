import { Component, input } from '@angular/core';
import { InfoComponent } from './info.component';

/** A form's control under its label, an explanation of what to enter and what is wrong with it. */
@Component({
  selector: 'qg-explained-field',
  imports: [InfoComponent],
  host: { class: 'field' },
  styles: `
    .head {
      display: flex;
      align-items: center;
      gap: var(--space-1);
      min-height: 1.75rem;
    }

    .head > :is(label, .label) {
      color: var(--color-text-soft);
      font-size: var(--text-sm);
      font-weight: 500;
    }

    .field-error {
      margin-left: auto;
      text-align: right;
    }
  `,
  template: `
    <div class="head">
      @if (for(); as id) {
        <label [for]="id">{{ label() }}</label>
      } @else {
        <span class="label">{{ label() }}</span>
      }
      @if (info(); as text) {
        <qg-info [text]="text" />
      }
      <span class="field-error" aria-live="polite">{{ error() }}</span>
    </div>
    <ng-content />
  `,
})
export class ExplainedFieldComponent {
  /** The control's id; none for a group of controls, which has its own names. */
  readonly for = input<string>();
  readonly label = input.required<string>();
  readonly info = input<string>();
  readonly error = input<string>();
}
