import { type ElementRef, type Signal, afterRenderEffect, signal } from '@angular/core';

/** The height of an element as it changes, in pixels; 0 until it is on a screen. */
export function elementHeight(
  element: Signal<ElementRef<HTMLElement> | undefined>,
): Signal<number> {
  const height = signal(0);
  afterRenderEffect((onCleanup) => {
    const box = element()?.nativeElement;
    if (!box) return;
    const observer = new ResizeObserver(() => height.set(box.offsetHeight));
    observer.observe(box);
    onCleanup(() => observer.disconnect());
  });
  return height.asReadonly();
}
