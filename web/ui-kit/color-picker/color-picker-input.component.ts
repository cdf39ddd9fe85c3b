import {
  Component,
  ElementRef,
  ViewEncapsulation,
  inject,
  input,
  model,
  signal,
} from '@angular/core';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';
import { shiftIntoWindow } from '@ui-kit/layout/window-fit';
import { ColorPickerDirective } from 'ngx-color-picker';

/** Picks a colour in a pop-up; works inside a form and, by `color` and `colorChange`, without one. */
@Component({
  selector: 'qg-color-picker',
  imports: [ColorPickerDirective],
  providers: [asFormControl(() => ColorPickerInputComponent)],
  encapsulation: ViewEncapsulation.None,
  styleUrl: './color-picker-input.component.css',
  template: `
    <div
      class="box"
      cpWidth="275px"
      [class.disabled]="disabled()"
      [style.background]="backgroundColor()"
      [colorPicker]="color()"
      [cpEyeDropper]="true"
      [cpDisabled]="disabled()"
      [cpPositionRelativeToArrow]="true"
      (colorPickerChange)="setColor($event)"
      (colorPickerOpen)="onOpen()"
      (colorPickerClose)="isOpen.set(false)"
    >
      <!-- The pop-up takes the release of Enter anywhere as its end, so the one that opens it stays here. -->
      <button
        type="button"
        class="swatch"
        aria-haspopup="dialog"
        [attr.id]="customId()"
        [attr.aria-label]="ariaLabel()"
        [attr.aria-expanded]="isOpen()"
        [disabled]="disabled()"
        [style.background]="color()"
        (keyup.enter)="$event.stopPropagation()"
      >
        <span class="visually-hidden">{{ color() }}</span>
      </button>
      <span>{{ color() }}</span>
    </div>
  `,
})
export class ColorPickerInputComponent extends FormWidget<string> {
  readonly color = model('#0d0d0f');
  readonly backgroundColor = input('#18191c');

  protected readonly isOpen = signal(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  get value(): string {
    return this.color();
  }

  override writeValue(color: string | null | undefined): void {
    this.color.set(color ?? '');
  }

  /** Listeners of `colorChange` find the colour in the form already. */
  protected setColor(color: string): void {
    if (color === this.color()) return;

    this.reportChange(color);
    this.reportTouched();
    this.color.set(color);
  }

  protected onOpen(): void {
    this.isOpen.set(true);
    const popup = this.host.querySelector<HTMLElement>('.color-picker');
    if (!popup) return;

    popup.style.translate = '';
    const { left, right } = popup.getBoundingClientRect();
    popup.style.translate = `${shiftIntoWindow(left, right)}px`;
  }
}
