import { Component, input, output } from '@angular/core';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';

/** Asks whether all tutorials of a game may be deleted, which is up to the page. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'dialog-confirm-delete',
  imports: [DeleteConfirmDialog],
  template: `
    <qg-delete-confirm-dialog [dialog]="dialog()" (confirmed)="confirmed.emit()">
      <!-- In the place of what it says about posts. -->
      <ng-container />
    </qg-delete-confirm-dialog>
  `,
})
export class DialogConfirmDelete {
  readonly dialog = input.required<DialogComponent>();
  readonly confirmed = output<void>();
}
