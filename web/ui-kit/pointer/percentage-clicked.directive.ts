import { Directive, output } from '@angular/core';

/** Tells where along its element a click fell, in percent. Clicks on its children don't count. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[percentageClicked]',
  host: { '(pointerdown)': 'pressed = $event.target', '(click)': 'onClick($event)' },
})
export class PercentageClickedDirective {
  readonly percentageClicked = output<number>();

  /** A child that is pressed and let go elsewhere also ends in a click here. */
  protected pressed: EventTarget | null = null;

  protected onClick({ target, currentTarget, offsetX }: MouseEvent): void {
    if (target !== currentTarget || (this.pressed ?? target) !== target) return;

    const { offsetWidth } = currentTarget as HTMLElement;
    this.percentageClicked.emit(Math.round((offsetX / offsetWidth) * 100));
  }
}
