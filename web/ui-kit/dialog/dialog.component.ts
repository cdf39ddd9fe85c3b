import {
  Component,
  DOCUMENT,
  DestroyRef,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';

let titles = 0;

/** The modal shell around a dialog's content, which the host keeps alive while the shell is closed. */
@Component({
  selector: 'qg-dialog',
  styleUrl: './dialog.component.css',
  // The browser closes the dialog on Escape by itself.
  host: { '(document:keyup.escape)': 'restoreScroll()' },
  template: `
    <dialog #box [style.--width]="width()" (close)="leave()">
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
  private readonly body = inject(DOCUMENT).body;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      if (this.box().nativeElement.open) this.restoreScroll();
    });
  }

  open(): void {
    const box = this.box().nativeElement;
    if (box.open) return;

    this.nameAfterTitle(box);
    box.showModal();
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
  }

  /** Screen readers announce the dialog by the first heading of its content. */
  private nameAfterTitle(box: HTMLDialogElement): void {
    const title = box.querySelector('h1, h2, h3');
    if (!title) return;

    title.id ||= `dialog-title-${++titles}`;
    box.setAttribute('aria-labelledby', title.id);
  }
}
