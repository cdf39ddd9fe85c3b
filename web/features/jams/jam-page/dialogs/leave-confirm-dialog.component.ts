/*
 * Wraps the general delete confirmation around a warning about what leaving a jam removes. It
 * sends no request itself: the confirmation is passed on, and the parent has to do the leaving.
 */
import { Component, input, output } from '@angular/core';
import { DeleteConfirmDialog } from '@ui-kit/confirm-dialogs/delete-confirm-dialog.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';

/** Asks participants whether they mean to leave. */
@Component({
  selector: 'qg-leave-confirm-dialog',
  imports: [DeleteConfirmDialog],
  template: `
    <qg-delete-confirm-dialog [dialog]="dialog()" (confirmed)="confirmed.emit()">
      <p class="notice notice--danger" i18n="@@jams.leave.warning">
        Your submissions, votes or anything related to this jam will be removed
      </p>
    </qg-delete-confirm-dialog>
  `,
})
export class LeaveConfirmDialog {
  readonly dialog = input.required<DialogComponent>();
  readonly confirmed = output<void>();
}
