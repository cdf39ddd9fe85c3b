import {
  Component,
  ElementRef,
  ViewEncapsulation,
  computed,
  inject,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { FormWidget, asFormControl } from '@ui-kit/forms/form-widget';
import { drawFocus, leaves } from '@ui-kit/layout/focus';
import { showPopUp } from '@ui-kit/layout/pop-up';
import { ColorPickerDirective } from 'ngx-color-picker';
import { toPlainColor } from './plain-color';

/** Whoever drags a colour would in Safari select the page around it, and scroll the pop-up away. */
const keepPageStill = (press: Event): void => {
  if ((press.target as Element).closest('[slider]')) press.preventDefault();
};

/** Picks a colour in a pop-up; works inside a form and, by `color` and `colorChange`, without one. */
@Component({
  selector: 'qg-color-picker',
  imports: [ColorPickerDirective],
  providers: [asFormControl(() => ColorPickerInputComponent)],
  host: { '(keydown.escape)': 'keepDialog($event)', '(focusout)': 'closeBehind($event)' },
  encapsulation: ViewEncapsulation.None,
  styleUrl: './color-picker-input.component.css',
  template: `
    <div
      class="box"
      cpWidth="275px"
      [class.disabled]="disabled()"
      [style.background]="backgroundColor()"
      [colorPicker]="pickerColor()"
      [cpEyeDropper]="true"
      [cpDisabled]="disabled()"
      [cpPositionRelativeToArrow]="true"
      (colorPickerChange)="setColor($event)"
      (colorPickerOpen)="onOpen()"
      (colorPickerClose)="onClose()"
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

  protected readonly pickerColor = computed(() => toPlainColor(this.color()));
  protected readonly isOpen = signal(false);

  private readonly picker = viewChild.required(ColorPickerDirective);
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
    const popup = this.popup();
    if (!popup) return;
    drawFocus(this.host.querySelector('button'), this.host);
    this.nameFields(popup);
    // The package keeps presses to itself.
    popup.addEventListener('mousedown', keepPageStill, { capture: true });
    popup.popover = 'manual';
    showPopUp(popup, this.host, 'left');
  }

  protected onClose(): void {
    this.isOpen.set(false);
    const popup = this.popup();
    const hadFocus = popup?.matches(':focus-within');
    popup?.hidePopover();
    if (hadFocus) this.host.querySelector('button')?.focus();
  }

  /** Whoever tabs on to the rest of the page leaves no open pop-up behind. */
  protected closeBehind(event: FocusEvent): void {
    if (this.isOpen() && leaves(event.relatedTarget, this.host)) this.picker().closeDialog();
  }

  /** Escape closes the pop-up, and not the dialog around it as well. */
  protected keepDialog(event: Event): void {
    if (this.isOpen()) event.preventDefault();
  }

  /** The package writes what each field is for under it, where no screen reader finds it. */
  private nameFields(popup: HTMLElement): void {
    for (const field of popup.querySelectorAll<HTMLElement>('.box > input')) {
      const row = field.parentElement!;
      const name = row.nextElementSibling?.children[[...row.children].indexOf(field)];
      field.ariaLabel = name?.textContent ?? null;
    }
  }

  private popup(): HTMLElement | null {
    return this.host.querySelector('.color-picker');
  }
}
