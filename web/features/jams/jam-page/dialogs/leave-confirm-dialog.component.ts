import { Component, input, output } from '@angular/core';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';

/** Asks participants whether they mean to leave. */
@Component({
  selector: 'qg-leave-confirm-dialog',
  imports: [DialogHeaderComponent],
  template: `
    <qg-dialog-header [dialog]="dialog()" i18n="@@jams.leave.title">Are you sure?</qg-dialog-header>
    <p class="notice notice--danger" i18n="@@jams.leave.warning">
      Your submissions, votes or anything related to this jam will be removed
    </p>
    <footer class="dialog-footer dialog-footer--end">
      <button type="button" class="button" (click)="dialog().close()" i18n="@@jams.no">No</button>
      <button type="button" class="button button--danger" (click)="confirm()" i18n="@@jams.yes">
        Yes
      </button>
    </footer>
  `,
})
export class LeaveConfirmDialog {
  readonly dialog = input.required<DialogComponent>();
  readonly confirmed = output<void>();

  protected confirm(): void {
    this.confirmed.emit();
    this.dialog().close();
  }
}
