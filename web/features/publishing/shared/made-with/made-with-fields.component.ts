/*
 * Edits an engine name and a list of technologies as one form value. The signal `value` holds
 * both, while the technologies also live in a control of their own, whose changes are merged back
 * through `change`, just as a chosen engine is. `writeValue` goes the other way and fills both
 * places without reporting. `madeWithValidator` judges the same value but stands apart from the
 * component.
 */
import { Component, computed, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, type ValidatorFn } from '@angular/forms';
import { AppConstants } from '@kernel/environment/app-constants';
import { maxChipsValidator } from '@kernel/forms/control-validators';
import { ENGINES, engineOf } from '@kernel/games/engines';
import { type MadeWith, NOTHING_NAMED } from '@kernel/games/made-with';
import { ChipInputComponent } from '@ui-kit/chip-input/chip-input.component';
import { ExplainedFieldComponent } from '@ui-kit/field/explained-field.component';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';

/**
 * Shared by the validator and `hasTooMany`, so that both judge by one limit: 8 technologies are
 * fine for `hasTooMany`, 9 are not.
 */
const MAX_TECHNOLOGIES = 8;

/** What is still missing or too much, each under its own name. */
export const madeWithValidator: ValidatorFn = ({ value }) => {
  // Needs a value with both fields; null would make this line throw.
  const { engine, technologies } = value as MadeWith;
  // Spreading false or null adds no key, so only failed checks leave one. A blank engine and an
  // empty list give both `engine` and `required`. The chips validator expects a control, hence the
  // one made just for it.
  const errors = {
    ...(!engine.trim() && { engine: true }),
    ...(technologies.length === 0 && { required: true }),
    ...maxChipsValidator(MAX_TECHNOLOGIES)(new FormControl(technologies)),
  };
  // Angular takes even an empty object for a failure, so success has to be null.
  return Object.keys(errors).length ? errors : null;
};

/**
 * Counts up so that several of these fields on one page get different ids: made-with-1,
 * made-with-2.
 */
let instances = 0;

/** The engine and the technologies behind a game. */
@Component({
  selector: 'app-made-with-fields',
  imports: [ChipInputComponent, ExplainedFieldComponent, ReactiveFormsModule],
  providers: [asFormControl(() => MadeWithFieldsComponent)],
  templateUrl: './made-with-fields.component.html',
  styleUrl: './made-with-fields.component.css',
})
export class MadeWithFieldsComponent extends FormWidget<MadeWith> {
  protected readonly id = `made-with-${++instances}`;
  protected readonly media = `${AppConstants.BUCKET}/media/`;
  protected readonly engines = Object.entries(ENGINES).map(([name, { logo }]) => ({ name, logo }));

  protected readonly value = signal(NOTHING_NAMED);
  protected readonly technologies = new FormControl<readonly string[]>([]);
  /** The developer names the engine. */
  protected readonly isOther = signal(false);
  protected readonly hasTooMany = computed(
    () => this.value().technologies.length > MAX_TECHNOLOGIES,
  );

  /**
   * `takeUntilDestroyed` without an argument works only in an injection context, such as a
   * constructor.
   */
  constructor() {
    super();
    this.technologies.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((technologies) => this.change({ technologies: technologies ?? [] }));
  }

  override writeValue(value: MadeWith | null | undefined): void {
    // Takes over these two fields alone; others on the written object are dropped.
    const { engine, technologies } = value ?? NOTHING_NAMED;
    this.value.set({ engine, technologies });
    // With the event, the subscription would report the written value as if the developer had
    // changed it.
    this.technologies.setValue(technologies, { emitEvent: false });
    // Without a name yet, it may be one that the developer is about to type.
    if (engine) this.isOther.set(!engineOf(engine));
  }

  /**
   * The caller says whether the name is the developer's own, since an empty one would not tell.
   */
  protected chooseEngine(engine: string, isOther: boolean): void {
    this.isOther.set(isOther);
    this.change({ engine });
  }

  protected change(change: Partial<MadeWith>): void {
    // Merges into a new object, so changing the engine keeps the technologies. The report comes
    // second, to carry the merged value.
    this.value.update((value) => ({ ...value, ...change }));
    this.reportChange(this.value());
  }
}
