/*
 * Turns a mouse drag on the host into horizontal scrolling. Pressing the button records the
 * starting point and puts listeners on the document, so the drag goes on when the pointer leaves
 * the host. Releasing it or destroying the directive aborts one controller, which removes both
 * listeners.
 */
import { DOCUMENT, DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/** Lets the mouse drag what scrolls sideways. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[scrollDrag]',
  host: { style: 'cursor: grab', '(mousedown)': 'startDrag($event)' },
})
export class ScrollDragDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly document = inject(DOCUMENT);
  private position = { left: 0, top: 0, x: 0, y: 0 };
  private drag?: AbortController;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.drag?.abort());
  }

  protected startDrag({ clientX: x, clientY: y }: MouseEvent): void {
    this.position = { left: this.host.scrollLeft, top: this.host.scrollTop, x, y };
    this.host.style.cursor = 'grabbing';
    // All browsers know this name, and Safari no other.
    this.host.style.setProperty('-webkit-user-select', 'none');
    // A release outside the window may go unnoticed; without this the earlier listeners would stay
    // beside the new ones.
    this.drag?.abort();
    this.drag = new AbortController();
    const { signal } = this.drag;
    this.document.addEventListener('mousemove', (event) => this.move(event), { signal });
    this.document.addEventListener('mouseup', () => this.endDrag(), { signal });
  }

  private move({ clientX }: MouseEvent): void {
    // Counted from the start of the drag, so rounding doesn't add up: from 300, a move from x 500
    // to 450 gives 350.
    this.host.scrollLeft = this.position.left - (clientX - this.position.x);
  }

  private endDrag(): void {
    this.host.style.cursor = 'grab';
    this.host.style.removeProperty('-webkit-user-select');
    this.drag?.abort();
  }
}
