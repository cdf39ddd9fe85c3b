import {
  Directive,
  ElementRef,
  afterNextRender,
  inject,
  input,
  output,
  DestroyRef,
} from '@angular/core';

/** Tells whether its element is in the window, each time that this may have changed. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[isVisible]',
})
export class IsVisibleDirective {
  /** The share of the element whose crossing is told as well. */
  readonly threshold = input(0.8);
  readonly isVisible = output<boolean>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private observer?: IntersectionObserver;

  constructor() {
    afterNextRender(() => {
      this.observer = new IntersectionObserver(
        ([entry]) => entry && this.isVisible.emit(entry.isIntersecting),
        // The zero has the slightest overlap count as visible.
        { threshold: [0, this.threshold()] },
      );
      this.observer.observe(this.host);
    });
    inject(DestroyRef).onDestroy(() => this.observer?.disconnect());
  }
}
