import {
  Component,
  DOCUMENT,
  DestroyRef,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';

const FIELDS =
  ':is(input:not([type=file], [type=hidden]), textarea, select, [contenteditable=true]):not(:disabled)';

const menuButtonOf = (entry: Element | null) =>
  entry
    ?.closest('qg-menu')
    ?.querySelector<HTMLElement>('button[slot=menuControls], [slot=menuControls] button');

let titles = 0;

/** The modal shell around a dialog's content, which the host keeps alive while the shell is closed. */
@Component({
  selector: 'qg-dialog',
  styleUrl: './dialog.component.css',
  template: `
    <dialog
      #box
      tabindex="-1"
      [style.--width]="width()"
      (close)="leave()"
      (keydown.enter)="confirm($event)"
    >
      <ng-content />
    </dialog>
  `,
})
export class DialogComponent {
  /** Any CSS length; less than 400px has no effect. */
  readonly width = input('400px');

  private readonly box = viewChild.required<string, ElementRef<HTMLDialogElement>>('box', {
    read: ElementRef,
  });
  private readonly document = inject(DOCUMENT);
  private readonly body = this.document.body;
  /** Gets the focus back when the entry that opened the dialog has gone with its menu. */
  private menuButton?: HTMLElement | null;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      if (this.box().nativeElement.open) this.restoreScroll();
    });
  }

  open(): void {
    const box = this.box().nativeElement;
    if (box.open) return;

    this.nameAfterTitle(box);
    this.menuButton = menuButtonOf(this.document.activeElement);
    box.showModal();
    // Where it was left, its first field may be out of sight.
    box.scrollTop = 0;
    // Without a field in it, the focus starts on the dialog itself, whose title is read then.
    (box.querySelector<HTMLElement>(`${FIELDS}, [role=combobox]`) ?? box).focus();
    this.body.classList.add('modal-open');
  }

  close(): void {
    this.box().nativeElement.close();
    this.restoreScroll();
  }

  restoreScroll(): void {
    this.body.classList.remove('modal-open');
  }

  /** A phone's back gesture closes the dialog without a key. Another one may be open by now. */
  protected leave(): void {
    if (!this.body.querySelector('dialog:modal')) this.restoreScroll();
    // What had the focus in the dialog may keep it until the browser draws again.
    const focused = this.document.activeElement;
    if (focused === this.body || this.box().nativeElement.contains(focused)) {
      this.menuButton?.focus();
    }
  }

  /** Enter in a dialog's only field does what its main button does. */
  protected confirm(event: Event): void {
    const field = event.target as HTMLElement;
    const box = this.box().nativeElement;
    const isOnlyField = field.matches('input') && box.querySelectorAll(FIELDS).length === 1;
    if (event.defaultPrevented || !isOnlyField || field.closest('form')) return;
    box.querySelector<HTMLElement>('.button--primary, .button--danger')?.click();
  }

  /** Screen readers announce the dialog by the first heading of its content. */
  private nameAfterTitle(box: HTMLDialogElement): void {
    const title = box.querySelector('h1, h2, h3');
    if (!title) return;

    title.id ||= `dialog-title-${++titles}`;
    box.setAttribute('aria-labelledby', title.id);
  }
}
