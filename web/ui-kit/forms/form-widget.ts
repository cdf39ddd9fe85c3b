import {
  ChangeDetectorRef,
  Directive,
  type Provider,
  type Type,
  forwardRef,
  inject,
  signal,
} from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { NamedWidget } from './named-widget';

/** How those controls of the kit that are only used in forms talk to them. */
@Directive()
export abstract class FormWidget<T> extends NamedWidget implements ControlValueAccessor {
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
