import { Component, input } from '@angular/core';
import { InfoComponent } from './info.component';

/** A form's control under its label and an explanation of what to enter. */
@Component({
  selector: 'qg-explained-field',
  imports: [InfoComponent],
  host: { class: 'field' },
  styles: `
    .head {
      display: flex;
      align-items: center;
      gap: var(--space-1);
    }

    .head :is(label, span) {
      color: var(--color-text-soft);
      font-size: var(--text-sm);
      font-weight: 500;
    }
  `,
  template: `
    <div class="head">
      @if (for(); as id) {
        <label [for]="id">{{ label() }}</label>
      } @else {
        <span>{{ label() }}</span>
      }
      @if (info(); as text) {
        <qg-info [text]="text" />
      }
    </div>
    <ng-content />
  `,
})
export class ExplainedFieldComponent {
  /** The control's id; none for a group of controls, which has its own names. */
  readonly for = input<string>();
  readonly label = input.required<string>();
  readonly info = input<string>();
}
