import { Directive, ElementRef, inject, output } from '@angular/core';
import { PointerDrag } from './pointer-drag';

/** Whole numbers from 0 to 100. */
export interface PercentPosition {
  readonly x: number;
  readonly y: number;
}

/** Tells where in its element the pointer is, in percent, on a click and while it is held. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[positionClicked]',
  host: {
    style: 'touch-action: none',
    '(pointerdown)': 'startDrag()',
    '(click)': 'tell($event)',
  },
})
export class PositionClickedDirective {
  readonly positionClicked = output<PercentPosition>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly drag = new PointerDrag();

  protected startDrag(): void {
    this.drag.start((move) => this.tell(move));
  }

  protected tell({ clientX, clientY }: MouseEvent): void {
    const { left, top } = this.host.getBoundingClientRect();
    this.positionClicked.emit({
      x: toPercent(clientX - left, this.host.offsetWidth),
      y: toPercent(clientY - top, this.host.offsetHeight),
    });
  }
}

function toPercent(offset: number, size: number): number {
  return Math.min(Math.max(Math.round((offset / size) * 100), 0), 100);
}
