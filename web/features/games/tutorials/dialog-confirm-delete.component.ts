import { Component, input, output } from '@angular/core';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';

/** Asks whether all tutorials of a game may be deleted, which is up to the page. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'dialog-confirm-delete',
  imports: [DialogHeaderComponent],
  template: `
    <qg-dialog-header [dialog]="dialog()" i18n="@@ui-kit.confirm.title">
      Are you sure?
    </qg-dialog-header>
    <footer class="dialog-footer dialog-footer--end">
      <button type="button" class="button" (click)="dialog().close()" i18n="@@ui-kit.confirm.no">
        No
      </button>
      <button
        type="button"
        class="button button--danger"
        (click)="confirm()"
        i18n="@@ui-kit.confirm.yes"
      >
        Yes
      </button>
    </footer>
  `,
})
export class DialogConfirmDelete {
  readonly dialog = input.required<DialogComponent>();
  readonly confirmed = output<void>();

  protected confirm(): void {
    this.confirmed.emit();
    this.dialog().close();
  }
}
