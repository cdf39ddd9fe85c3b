/*
 * Keeps a gradient in a store and offers its CSS text as the value of a form control. Text from
 * the form enters the store through `writeValue` and is not reported back. Edits by the user run
 * through `change`, which compares the text before and after and reports a difference to the form
 * and to `gradientChange`. Subclasses supply the store and wrap their own edits in `change` as
 * well.
 */
import { Directive, type Signal, output } from '@angular/core';
import { FormWidget } from '@ui-kit/forms/form-widget';
import { readNumber } from './gradient-text';
import type { KeyedStop } from './with-gradient-stops';

interface GradientStore {
  readonly stops: Signal<readonly KeyedStop[]>;
  readonly gradient: Signal<string>;
  addStop(percentage: number): void;
  changeStopColor(color: string, stop: KeyedStop): void;
  changeStopPercentage(percentage: number, stop: KeyedStop): void;
  removeStop(stop: KeyedStop): void;
  setStringGradientToState(text: string): void;
}

/** What the editors of linear and radial gradients share: a form control whose value is CSS text. */
@Directive()
export abstract class GradientEditor extends FormWidget<string> {
  readonly gradientChange = output<string>();

  protected abstract readonly store: GradientStore;

  get value(): string {
    return this.store.gradient();
  }

  override writeValue(gradient: string | null | undefined): void {
    // A form's null becomes empty text, which the linear store reads as its default gradient.
    this.store.setStringGradientToState(gradient ?? '');
  }

  protected addStop(percentage: number): void {
    // Compared exactly: next to a stop at 50, another 50 is ignored, while 49 is added.
    if (this.store.stops().some((stop) => stop.percentage === percentage)) return;
    this.change(() => this.store.addStop(percentage));
  }

  protected changeStopColor(color: string, stop: KeyedStop): void {
    this.change(() => this.store.changeStopColor(color, stop));
  }

  protected changeStopPercentage(percentage: number | string, stop: KeyedStop): void {
    const number = readNumber(percentage);
    if (!Number.isNaN(number)) this.change(() => this.store.changeStopPercentage(number, stop));
  }

  protected removeStop(stop: KeyedStop): void {
    // With two stops left, a removal does nothing, as a gradient needs both.
    if (this.store.stops().length !== 2) this.change(() => this.store.removeStop(stop));
  }

  /** Reports the gradient when there is a new one. */
  protected change(act: () => void): void {
    const before = this.value;
    act();
    if (this.value === before) return;

    this.reportChange(this.value);
    this.gradientChange.emit(this.value);
  }
}
