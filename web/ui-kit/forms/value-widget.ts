import { Directive, type ModelSignal, input, output } from '@angular/core';
import { NamedWidget } from './named-widget';

/**
 * A control that also stands on pages without forms, which needn't load the forms package for it:
 * `formControl`, `formControlName` and `ngModel` bind whatever has a `value` of its own.
 */
@Directive()
export abstract class ValueWidget<T> extends NamedWidget {
  abstract readonly value: ModelSignal<T>;
  readonly disabled = input(false);
  /** The visitor is done with it. */
  readonly touch = output();
}
