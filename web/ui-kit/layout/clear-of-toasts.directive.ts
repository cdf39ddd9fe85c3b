import { DOCUMENT, Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';

/** Keeps toasts off an element while it floats at the window's bottom and has to stay in reach. */
@Directive({ selector: '[qgClearOfToasts]' })
export class ClearOfToastsDirective {
  /** Whether it floats now. */
  readonly qgClearOfToasts = input.required<boolean>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const { style } = inject(DOCUMENT).documentElement;
    afterRenderEffect((onCleanup) => {
      if (!this.qgClearOfToasts()) return;
      const observer = new ResizeObserver(() => {
        // It may float above the notice about cookies.
        const below = parseFloat(getComputedStyle(element).bottom) || 0;
        style.setProperty('--floating-height', `${element.offsetHeight + below}px`);
      });
      observer.observe(element);
      onCleanup(() => {
        observer.disconnect();
        style.removeProperty('--floating-height');
      });
    });
  }
}
