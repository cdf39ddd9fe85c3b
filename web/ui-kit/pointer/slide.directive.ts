import { Directive, ElementRef, inject, input, output } from '@angular/core';
import { PointerDrag } from './pointer-drag';

/** Slides its element along another one, and tells where it is, in percent. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[slide]',
  host: {
    style: 'touch-action: none',
    // Neither selects text nor drags a picture.
    '(mousedown)': '$event.preventDefault()',
    '(pointerdown)': 'startDrag()',
  },
})
export class SlideDirective {
  readonly parentElement = input.required<HTMLElement>();
  readonly percentageSlided = output<number>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly drag = new PointerDrag();

  protected startDrag(): void {
    // What was pressed last would still answer the arrow keys, as the choice of another background.
    (this.host.ownerDocument.activeElement as HTMLElement | null)?.blur();
    this.drag.start(({ clientX }) => {
      const { left, width } = this.parentElement().getBoundingClientRect();
      const x = Math.min(Math.max(clientX - left, 0), width);
      const percentage = Math.round((x / width) * 100);
      this.host.style.left = `${percentage}%`;
      this.percentageSlided.emit(percentage);
    });
  }
}
