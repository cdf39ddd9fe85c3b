/*
 * Offers a text field for each requirement and keeps them together as one form value. The template
 * is driven by the table `FIELDS`: the name in a row selects which property an input shows and
 * which one `change` replaces. Values come in through `writeValue` and go out, as a whole object,
 * with each input event. `storageValidator` judges that object separately and asks only that
 * storage is not empty.
 */
import { Component, signal } from '@angular/core';
import type { ValidatorFn } from '@angular/forms';
import { NO_REQUIREMENTS } from '@kernel/games/no-requirements';
import type { GameRequirements } from '@kernel/records/game';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';

/** A game takes some room, whatever else it needs. */
export const storageValidator: ValidatorFn = ({ value }) =>
  (value as GameRequirements).storage ? null : { storage: true };

/**
 * The rows appear in this order. Each name must occur once, because the template tracks rows by
 * it, and it also becomes the name of the input. The hint is used twice: as placeholder, and as
 * text beside the label where the container is narrow and the placeholder is made transparent. The
 * texts are looked up once, when the module loads.
 */
const FIELDS: readonly {
  readonly name: keyof GameRequirements;
  readonly label: string;
  readonly hint: string;
}[] = [
  {
    name: 'os',
    label: $localize`:@@publishing.requirements.os:OS:`,
    hint: $localize`:@@publishing.requirements.osHint:Operating system requirements (optional)`,
  },
  {
    name: 'cpu',
    label: 'CPU:',
    hint: $localize`:@@publishing.requirements.cpuHint:CPU requirements (optional)`,
  },
  {
    name: 'gpu',
    label: 'GPU:',
    hint: $localize`:@@publishing.requirements.gpuHint:GPU requirements (optional)`,
  },
  {
    name: 'ram',
    label: 'RAM:',
    hint: $localize`:@@publishing.requirements.ramHint:RAM requirements (optional)`,
  },
  {
    name: 'storage',
    label: $localize`:@@publishing.requirements.storage:STORAGE:`,
    hint: $localize`:@@publishing.requirements.storageHint:Storage requirements`,
  },
  {
    name: 'other',
    label: $localize`:@@publishing.requirements.other:OTHER:`,
    hint: $localize`:@@publishing.requirements.otherHint:Other requirements (optional)`,
  },
];

/** What a computer needs to run a game. */
@Component({
  selector: 'app-requirements-fields',
  providers: [asFormControl(() => RequirementsFieldsComponent)],
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }

    .fields {
      display: grid;
      grid-template-columns: max-content minmax(0, 1fr);
      gap: var(--space-2) var(--space-3);
    }

    label {
      display: grid;
      grid-template-columns: subgrid;
      grid-column: 1 / -1;
      align-items: center;
      color: var(--color-text-soft);
      font-size: var(--text-sm);
    }

    .input {
      font-size: var(--text-md);
    }

    .hint {
      display: none;
    }

    /* There the hints would be cut off inside the fields. */
    @container (max-width: 27rem) {
      .fields {
        grid-template-columns: minmax(0, 1fr);
      }

      label {
        gap: var(--space-1);
      }

      .hint {
        display: inline;
        color: var(--color-text-faint);
      }

      .input::placeholder {
        color: transparent;
      }
    }
  `,
  template: `
    <div class="fields">
      @for (field of fields; track field.name) {
        <label>
          <span>
            {{ field.label }} <span class="hint">{{ field.hint }}</span>
          </span>
          <input
            #box
            class="input"
            autocomplete="off"
            maxlength="500"
            [name]="field.name"
            [placeholder]="field.hint"
            [value]="requirements()[field.name] ?? ''"
            [disabled]="disabled()"
            (input)="change(field.name, box.value)"
            (blur)="reportTouched()"
          />
        </label>
      }
    </div>
  `,
})
export class RequirementsFieldsComponent extends FormWidget<GameRequirements> {
  /**
   * Templates reach only members of their class, so the constant needs this alias.
   */
  protected readonly fields = FIELDS;
  /**
   * Starts with a shared constant, which is why changes have to go into a copy and not into the
   * object itself.
   */
  protected readonly requirements = signal<GameRequirements>(NO_REQUIREMENTS);

  /**
   * Null, as after a form reset, shows empty fields. The value is not reported back, since it came
   * from the form.
   */
  override writeValue(requirements: GameRequirements | null | undefined): void {
    this.requirements.set(requirements ?? NO_REQUIREMENTS);
  }

  /**
   * Typing '8 GB' into the field `ram` replaces that property and keeps the other ones. Clearing a
   * field leaves '' there instead of removing the property; for `storage` that is enough to make
   * `storageValidator` fail.
   */
  protected change(name: keyof GameRequirements, text: string): void {
    // A new object is needed for the signal to notice: after a change in place it would compare
    // the object with itself and the inputs would not be refreshed.
    this.requirements.update((requirements) => ({ ...requirements, [name]: text }));
    // Read after the update, so that the form gets the text just typed.
    this.reportChange(this.requirements());
  }
}
