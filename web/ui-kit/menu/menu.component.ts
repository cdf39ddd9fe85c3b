import {
  ChangeDetectorRef,
  Component,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { ClickOutsideDirective } from '@ui-kit/directives/click-outside.directive';
import { drawFocus, leaves } from '@ui-kit/layout/focus';
import { showPopUp } from '@ui-kit/layout/pop-up';
import { shiftIntoWindow } from '@ui-kit/layout/window-fit';

/**
 * A panel under a control. Elements with `slot="menuControls"` are always shown, those with
 * `slot="menuContent"` while the menu is open.
 * The panel is in the top layer, where nothing cuts it off.
 */
@Component({
  selector: 'qg-menu',
  imports: [ClickOutsideDirective],
  host: { '(window:popstate)': 'isOpen() && close()' },
  styleUrl: './menu.component.css',
  template: `
    <div class="container" (clickOutside)="close()">
      <ng-content select="[slot=menuControls]" />
      @if (isOpen()) {
        <!-- Only the page hears the keys when what had the focus is gone, as a deleted entry is. -->
        <div
          #place
          popover="manual"
          tabindex="-1"
          class="place"
          [class.stretched]="left()"
          [style.--top]="top()"
          [style.--left]="left()"
          [style.--max-height]="maxHeight()"
          (document:keydown.escape)="leave($event)"
          (document:focusin)="closeBehind($event.target)"
        >
          <div class="panel"><ng-content select="[slot=menuContent]" /></div>
        </div>
      }
    </div>
  `,
})
export class MenuComponent {
  readonly top = input('35px');
  readonly left = input<string>();
  readonly maxHeight = input('450px');
  readonly closed = output<void>();

  readonly isOpen = signal(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly place = viewChild<ElementRef<HTMLElement>>('place');
  private readonly view = inject(ChangeDetectorRef);

  toggleMenu(): void {
    if (this.isOpen()) this.close();
    else this.open();
  }

  open(): void {
    this.show(true);
    this.raise();
    drawFocus(this.button(), this.host);
  }

  /** Tells of every call, also when the menu was closed already. */
  close(): void {
    const hadFocus = this.place()?.nativeElement.matches(':focus-within');
    this.show(false);
    // A dialog that an entry opens gives it back to the button, too.
    if (hadFocus) this.button()?.focus();
    this.closed.emit();
  }

  protected leave(event: Event): void {
    // A dialog around the menu stays open.
    event.preventDefault();
    this.close();
    this.button()?.focus();
  }

  /** Whoever tabs on to the rest of the page leaves no open panel behind. */
  protected closeBehind(focused: EventTarget | null): void {
    if (leaves(focused, this.host)) this.close();
  }

  /** At once, so that callers find the panel's content in place. */
  private show(isOpen: boolean): void {
    this.isOpen.set(isOpen);
    this.button()?.setAttribute('aria-expanded', `${isOpen}`);
    this.view.detectChanges();
  }

  private raise(): void {
    const place = this.place()?.nativeElement;
    if (!place || place.matches(':popover-open')) return;
    showPopUp(place, place.parentElement!, 'right');

    // It grows from its right edge, which stands still from the start.
    const { right } = place.getBoundingClientRect();
    place.style.setProperty('--shift', `${shiftIntoWindow(right - place.offsetWidth, right)}px`);
  }

  /** The button that opens the menu; a search field has none. */
  private button(): HTMLButtonElement | null {
    return this.host.querySelector('button[slot=menuControls], [slot=menuControls] button');
  }
}
