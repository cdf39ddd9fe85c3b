/*
 * Draws each option as a label around a visually hidden radio input, so the native inputs still
 * handle keyboard, focus and selection while the chip shows their state through :has(). All inputs
 * share one control: picking one writes its value there, and the check mark appears where that
 * value equals the option's.
 */
import { Component, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { LucideCheck } from '@ui-kit/icons';
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';

/** One choice out of a few, all in sight. */
@Component({
  selector: 'app-choice-pills',
  imports: [LucideCheck, ReactiveFormsModule],
  host: { role: 'radiogroup' },
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
    }

    .chip {
      gap: var(--space-2);
      min-height: 2.75rem;
      padding-inline: var(--space-4);
      border: 1px solid var(--color-line);
      cursor: pointer;
      transition: border-color var(--speed-fast);
    }

    .chip:hover {
      border-color: var(--color-brand-bright);
    }

    .chip:has(:checked) {
      border-color: var(--color-brand-bright);
      background: var(--color-chosen);
      color: var(--color-text);
    }

    .chip:has(:disabled) {
      border-color: var(--color-line);
      cursor: default;
    }

    .chip:has(:focus-visible) {
      outline: var(--focus-ring);
    }
  `,
  template: `
    @for (option of options(); track option.value) {
      <label class="chip">
        <input
          type="radio"
          class="visually-hidden"
          [name]="name()"
          [value]="option.value"
          [formControl]="control()"
        />
        @if (control().value === option.value) {
          <svg lucideCheck [size]="16"></svg>
        }
        {{ option.label }}
      </label>
    }
  `,
})
export class ChoicePillsComponent {
  /**
   * The browser groups radio inputs by this name, so two groups in one form need different names.
   */
  readonly name = input.required<string>();
  /**
   * The values track the rows and decide which is checked, so no two may be equal.
   */
  readonly options = input.required<readonly DropdownOption<string>[]>();
  /**
   * Compared strictly; a value that matches no option leaves every chip unchecked.
   */
  readonly control = input.required<FormControl>();
}
