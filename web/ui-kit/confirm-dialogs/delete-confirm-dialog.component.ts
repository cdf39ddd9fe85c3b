/*
 * Shows a question with a "No" and a "Yes" button inside a dialog that the host passes in. "No"
 * just closes that dialog, while "Yes" emits `confirmed` and then closes it. Content given by the
 * host replaces the default notice about a post.
 */
import { Component, input, output } from '@angular/core';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';

/** Asks whether a news post, or what stands inside, may be deleted; the deletion is up to the page. */
@Component({
  selector: 'qg-delete-confirm-dialog',
  imports: [DialogHeaderComponent],
  template: `
    <qg-dialog-header [dialog]="dialog()" i18n="@@ui-kit.confirm.title">
      Are you sure?
    </qg-dialog-header>
    <ng-content>
      <p class="notice notice--danger" i18n="@@ui-kit.confirm.post">
        This post will be permanently removed
      </p>
    </ng-content>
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
export class DeleteConfirmDialog {
  readonly dialog = input.required<DialogComponent>();
  readonly confirmed = output<void>();

  protected confirm(): void {
    // Outputs call their listeners synchronously, so the page hears of the confirmation before the
    // dialog closes.
    this.confirmed.emit();
    this.dialog().close();
  }
}
