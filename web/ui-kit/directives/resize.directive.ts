import { Directive, ElementRef, inject, input } from '@angular/core';
import { PointerDrag } from '@ui-kit/pointer/pointer-drag';

/** Pixels by which the top edge is easier to grab than the left one. */
const TOP_EDGE_EXTRA = 20;
/** Pixels that one press of an arrow key adds. */
const KEY_STEP = 20;

/**
 * Resizes its element by its left and its top edge, or with the arrow keys while the element itself
 * has the focus. The smallest and greatest sizes of the element's own styles are the bounds.
 */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[resize]',
  host: {
    tabindex: '0',
    '(pointerdown)': 'onMousedown($event)',
    '(mousedown)': 'keepPageStill($event)',
    '(touchstart)': 'keepPageStill($event)',
    '(keydown)': 'onKeydown($event)',
  },
})
export class ResizeDirective {
  /** Pixels. */
  readonly borderSize = input(3);
  /** Both edges can be dragged whatever this says. */
  readonly position = input('vertical');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly drag = new PointerDrag();
  private mousePositionX = 0;
  private mousePositionY = 0;

  protected onMousedown(press: PointerEvent): void {
    if (press.target !== this.host) return;

    const { left, top } = this.host.getBoundingClientRect();
    const isLeftEdge = press.clientX - left < this.borderSize();
    const isTopEdge = press.clientY - top < this.borderSize() + TOP_EDGE_EXTRA;
    if (!isLeftEdge && !isTopEdge) return;

    this.mousePositionX = press.clientX;
    this.mousePositionY = press.clientY;
    this.drag.start((move) => {
      if (isLeftEdge) this.resizeHorizontal(move);
      if (isTopEdge) this.resizeVertical(move);
    });
  }

  /** A drag selects no text and scrolls nothing. */
  protected keepPageStill(event: Event): void {
    if (this.drag.isRunning) event.preventDefault();
  }

  protected onKeydown(event: KeyboardEvent): void {
    if (event.target !== this.host) return;

    switch (event.key) {
      case 'ArrowUp':
        this.grow('height', KEY_STEP);
        break;
      case 'ArrowDown':
        this.grow('height', -KEY_STEP);
        break;
      case 'ArrowLeft':
        this.grow('width', KEY_STEP);
        break;
      case 'ArrowRight':
        this.grow('width', -KEY_STEP);
        break;
      default:
        return;
    }
    event.preventDefault();
  }

  private resizeHorizontal({ clientX }: PointerEvent): void {
    this.grow('width', this.mousePositionX - clientX);
    this.mousePositionX = clientX;
  }

  private resizeVertical({ clientY }: PointerEvent): void {
    this.grow('height', this.mousePositionY - clientY);
    this.mousePositionY = clientY;
  }

  private grow(side: 'width' | 'height', by: number): void {
    this.host.style[side] = `${parseInt(getComputedStyle(this.host)[side]) + by}px`;
  }
}
