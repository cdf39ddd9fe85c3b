import { Component, input } from '@angular/core';

/** A form's control under its label, beside which stands what is wrong with the value. */
@Component({
  selector: 'qg-field',
  host: { class: 'field' },
  styleUrl: './field.component.css',
  template: `
    <label [for]="for()">
      {{ label() }}
      <span class="field-error" aria-live="polite">{{ error() }}</span>
    </label>
    <ng-content />
  `,
})
export class FieldComponent {
  /** The control's id. */
  readonly for = input.required<string>();
  readonly label = input.required<string>();
  readonly error = input<string>();
}
