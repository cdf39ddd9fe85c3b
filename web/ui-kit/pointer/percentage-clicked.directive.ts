import { Directive, output } from '@angular/core';

/** Tells where along its element a click fell, in percent. Clicks on its children don't count. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[percentageClicked]',
  host: { '(click)': 'onClick($event)' },
})
export class PercentageClickedDirective {
  readonly percentageClicked = output<number>();

  protected onClick({ target, currentTarget, offsetX }: MouseEvent): void {
    if (target !== currentTarget) return;

    const { offsetWidth } = currentTarget as HTMLElement;
    this.percentageClicked.emit(Math.round((offsetX / offsetWidth) * 100));
  }
}
