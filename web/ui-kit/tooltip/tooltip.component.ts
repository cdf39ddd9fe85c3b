import { Component, ElementRef, inject, signal } from '@angular/core';
import { shiftIntoWindow } from '@ui-kit/layout/window-fit';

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
    this.left.update((center) => center + shiftIntoWindow(left, right));
  }
}
