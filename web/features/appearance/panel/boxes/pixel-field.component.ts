/*
 * Ties a labelled text input to a two-way value model. What is typed goes out as a string on each
 * input event, neither converted nor checked, so whoever uses the value has to cope with empty or
 * non-numeric text.
 */
import { Component, input, model } from '@angular/core';
import type { Amount } from '../../basic-styles/style-kind';

/** A labelled field for a length in pixels. */
@Component({
  selector: 'app-pixel-field',
  styles: `
    :host {
      display: block;
      flex: 1 1 5.5rem;
      max-width: 7.5rem;
    }

    .field {
      margin: 0;
    }
  `,
  template: `
    <label class="field">
      <span class="field-label">{{ label() }}</span>
      <input
        #field
        class="input"
        placeholder="In pixels"
        i18n-placeholder="@@appearance.pixels"
        [value]="value()"
        (input)="value.set(field.value)"
      />
    </label>
  `,
})
export class PixelFieldComponent {
  readonly label = input.required<string>();
  readonly value = model.required<Amount>();
}
