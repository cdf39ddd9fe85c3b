/*
 * Keeps at most one tooltip box for its host element and gives the same text to assistive
 * technology as a description. Mouse and keyboard focus lead to the same opening method, and
 * leaving or losing focus to the same destruction. The description follows the input through an
 * effect, whether or not a box is open.
 */
import { AriaDescriber } from '@angular/cdk/a11y';
import {
  type ComponentRef,
  DOCUMENT,
  DestroyRef,
  Directive,
  ElementRef,
  ViewContainerRef,
  effect,
  inject,
  input,
} from '@angular/core';
import { TooltipComponent } from './tooltip.component';

/** Shows a text under its element while the mouse is over it or the keyboard's focus on it. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector
  selector: '[tooltip]',
  host: {
    '(mouseenter)': 'onMouseEnter()',
    '(mouseleave)': 'onMouseLeave()',
    '(focus)': 'onFocus()',
    '(blur)': 'onMouseLeave()',
  },
})
export class TooltipDirective {
  readonly tooltip = input('');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly container = inject(ViewContainerRef);
  private readonly body = inject(DOCUMENT).body;
  /**
   * Set exactly while a box is shown, so it also tells whether one is open.
   */
  private box?: ComponentRef<TooltipComponent>;

  constructor() {
    const describer = inject(AriaDescriber);
    effect((onCleanup) => {
      const text = this.tooltip();
      describer.describe(this.host, text, 'tooltip');
      // The cleanup uses the text captured by its own run, since the input already holds the new
      // one by then.
      onCleanup(() => describer.removeDescription(this.host, text, 'tooltip'));
    });
    inject(DestroyRef).onDestroy(() => this.destroy());
  }

  protected onMouseEnter(): void {
    // With focus and mouse both on the element, a second box would overwrite the reference to the
    // first, which could then no longer be closed from here.
    if (this.box || !this.tooltip()) return;

    this.box = this.container.createComponent(TooltipComponent);
    // Only the DOM node moves to the body; the view still belongs to the container.
    this.body.append(this.box.location.nativeElement);
    this.setTooltipComponentProperties(this.box);
  }

  protected onMouseLeave(): void {
    this.destroy();
  }

  protected onFocus(): void {
    // A mouse click on a button focuses it too, but usually without :focus-visible, so no box
    // comes from that focus.
    if (this.host.matches(':focus-visible')) this.onMouseEnter();
  }

  /** Text and place are those of this moment. */
  private setTooltipComponentProperties(box: ComponentRef<TooltipComponent>): void {
    const { left, right, bottom } = this.host.getBoundingClientRect();
    box.instance.tooltip.set(this.tooltip());
    // The middle of the host: a left of 600 and a right of 700 give 650.
    box.instance.left.set(left + (right - left) / 2);
    box.instance.top.set(bottom + 10);
    // Renders the text and place now, before show() runs, instead of at the next change detection.
    box.changeDetectorRef.detectChanges();
    box.instance.show();
  }

  private destroy(): void {
    this.box?.destroy();
    this.box = undefined;
  }
}
