/*
 * Wraps the deletion form for a published game and carries out what it confirms. The proof goes to
 * the store together with the game's number; on success the dialog closes and the parent learns
 * which game is gone, on failure it stays open with a toast that says why.
 */
import { Component, inject, input, output, viewChild } from '@angular/core';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeletionFormComponent, type Proof } from '@ui-kit/confirm-dialogs/deletion-form.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DeleteApprovedGameStore } from './delete-game.stores';

/** Deletes a published game for good. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'dialog-approved-delete',
  imports: [DeletionFormComponent],
  providers: [DeleteApprovedGameStore],
  template: `
    <!-- What was typed to delete one game deletes no other. -->
    @for (id of [approvedGameId()]; track id) {
      <qg-deletion-form
        i18n="@@uploaded-games.delete.approved.confirm"
        customId="approved-deletion"
        [dialog]="dialog()"
        [userHasPassword]="userHasPassword()"
        [userHas2FA]="userHas2FA()"
        [isLoading]="store.state() === 'loading'"
        (confirmed)="deleteApproved($event)"
      >
        Yes, delete approved game
      </qg-deletion-form>
    }
  `,
})
export class DialogApprovedDelete {
  readonly dialog = input.required<DialogComponent>();
  readonly approvedGameId = input.required<number>();
  readonly userHasPassword = input.required<boolean>();
  readonly userHas2FA = input.required<boolean>();
  /** The number of the game that is no more. */
  readonly deleted = output<number>();

  /**
   * Provided by this component, so each dialog has a loading state of its own.
   */
  protected readonly store = inject(DeleteApprovedGameStore);
  private readonly form = viewChild(DeletionFormComponent);
  private readonly toasts = inject(ToastService);

  protected deleteApproved(proof: Proof): void {
    // Read once, before the request. If the input changes while the answer is awaited, the deleted
    // output still names the game that was sent.
    const id = this.approvedGameId();
    void this.store.deleteApproved(
      { id, ...proof },
      {
        onSuccess: () => {
          this.toasts.success(
            SUCCESS,
            $localize`:@@uploaded-games.delete.approved.done:Game deleted`,
          );
          this.dialog().close();
          this.deleted.emit(id);
        },
        onError: (error) => {
          // Wrong proof gets its own text, and the form keeps what was typed for another try.
          // Other errors go to the general failure toast.
          if (error instanceof IncorrectPasswordError) {
            this.toasts.error(
              $localize`:@@uploaded-games.delete.approved.wrong.title:Incorrect Password or 2FA`,
              $localize`:@@uploaded-games.delete.approved.wrong.text:The password or 2FA code you typed is not correct`,
            );
            // Either query may find nothing: the form stands inside a block of the template, and
            // the code input is there only for accounts that use 2FA.
            this.form()?.code()?.focus(0);
          } else {
            this.toasts.failure(error);
          }
        },
      },
    );
  }
}
