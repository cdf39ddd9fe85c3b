import { Component, ElementRef, inject, signal } from '@angular/core';

/** Pixels that stay free between the box and the sides of the window. */
const MARGIN = 8;

/** The text box that the tooltip directive shows; in the top layer, so that dialogs don't cover it. */
@Component({
  selector: 'qg-tooltip',
  host: {
    popover: 'manual',
    role: 'tooltip',
    '[style.left.px]': 'left()',
    '[style.top.px]': 'top()',
  },
  styleUrl: './tooltip.component.css',
  template: `&nbsp;{{ tooltip() }}&nbsp;`,
})
export class TooltipComponent {
  readonly tooltip = signal('');
  readonly left = signal(0);
  readonly top = signal(0);

  private readonly box = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  show(): void {
    this.box.showPopover();

    const { left, right } = this.box.getBoundingClientRect();
    const overhang = Math.max(0, right + MARGIN - document.documentElement.clientWidth);
    this.left.update((center) => center - overhang + Math.max(0, MARGIN - left));
  }
}
