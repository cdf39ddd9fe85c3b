/*
 * Shows projected content in a panel above a scrim and moves the keyboard focus along with it.
 * Opening remembers the focused element, renders the panel and focuses it. A click on the scrim,
 * Escape, going back in the history and focus leaving the panel all end in `close()`.
 */
import {
  ChangeDetectorRef,
  Component,
  DOCUMENT,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { leaves } from '@ui-kit/layout/focus';

/** A panel that slides in over the page from one edge of the window. */
@Component({
  selector: 'qg-drawer',
  host: { '(document:keydown.escape)': 'leave()', '(window:popstate)': 'leave()' },
  styleUrl: './drawer.component.css',
  template: `
    <ng-content select="[slot=drawerTrigger]" />
    @if (isOpen()) {
      <!-- Escape does the same. -->
      <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -->
      <div class="scrim" (click)="close()"></div>
      <div
        #panel
        tabindex="-1"
        class="panel"
        [class]="position()"
        (focusout)="closeBehind($event, panel)"
      >
        <ng-content select="[slot=drawerContent]" />
      </div>
    }
  `,
})
export class DrawerComponent {
  readonly position = input<'left' | 'right' | 'top' | 'bottom'>('left');
  readonly closed = output<void>();
  readonly isOpen = signal(false);

  private readonly document = inject(DOCUMENT);
  private readonly view = inject(ChangeDetectorRef);
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private opener: Element | null = null;

  toggleDrawer(): void {
    if (this.isOpen()) this.close();
    else this.open();
  }

  open(): void {
    if (this.isOpen()) return;
    this.opener = this.document.activeElement;
    this.isOpen.set(true);
    this.view.detectChanges();
    this.panel()?.nativeElement.focus();
  }

  close(): void {
    // Focus that has already moved elsewhere is left where it is.
    if (this.panel()?.nativeElement.contains(this.document.activeElement)) {
      // In Safari it may be the page's whole content.
      (this.opener as HTMLElement | null)?.focus({ preventScroll: true });
    }
    this.isOpen.set(false);
    // Emitted even if the drawer was closed already.
    this.closed.emit();
  }

  /** Whoever tabs on to the page behind the scrim gets it back. */
  protected closeBehind(event: FocusEvent, panel: HTMLElement): void {
    if (leaves(event.relatedTarget, panel)) this.close();
  }

  protected leave(): void {
    // Both host listeners hear events while the drawer is closed too; without this check each
    // would emit `closed`.
    if (this.isOpen()) this.close();
  }
}
