import { Directive, ElementRef, inject, output } from '@angular/core';
import { PointerDrag } from './pointer-drag';

/** Tells the pointer's angle about the middle of its element while it is held: 0 above, 90 to the right. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[angleDrag]',
  host: { style: 'touch-action: none', '(pointerdown)': 'startDrag()' },
})
export class AngleDragDirective {
  readonly angleUpdate = output<number>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly drag = new PointerDrag();

  protected startDrag(): void {
    this.drag.start(({ clientX, clientY }) => {
      const { left, top, width, height } = this.host.getBoundingClientRect();
      const radians = Math.atan2(top + height / 2 - clientY, left + width / 2 - clientX);
      const degrees = (radians * 180) / Math.PI - 90;
      this.angleUpdate.emit(Math.round(degrees < 0 ? degrees + 360 : degrees));
    });
  }
}
