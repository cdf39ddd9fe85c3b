import {
  ChangeDetectorRef,
  Directive,
  type Provider,
  type Type,
  forwardRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

/** What the form controls of the kit share: how they talk to the forms, and how they are named. */
@Directive({ host: { '[attr.aria-label]': 'null' } })
export abstract class FormWidget<T> implements ControlValueAccessor {
  /** Identifier that a label points at. */
  readonly customId = input<string>();
  /** Names a control that has no label. */
  readonly ariaLabel = input<string | null>(null, { alias: 'aria-label' });
  readonly disabled = signal(false);

  protected readonly view = inject(ChangeDetectorRef);
  private onChange: (value: T) => void = () => undefined;
  private onTouched: () => void = () => undefined;

  abstract writeValue(value: T | null | undefined): void;

  registerOnChange(onChange: (value: T) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.disabled.set(isDisabled);
  }

  protected reportChange(value: T): void {
    this.onChange(value);
    // The page around it may show the form's new value.
    this.view.markForCheck();
  }

  protected reportTouched(): void {
    this.onTouched();
  }
}

/** Lets `formControl`, `formControlName` and `ngModel` bind the widget. */
export function asFormControl(widget: () => Type<unknown>): Provider {
  return { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(widget), multi: true };
}
