/*
 * Wraps the deletion form for a game that is not approved yet and carries out what it confirms.
 * The password goes to the store with the game's number; success closes the dialog and tells the
 * parent, failure leaves it open and shows a toast.
 */
import { Component, inject, input, output } from '@angular/core';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DeletionFormComponent, type Proof } from '@ui-kit/confirm-dialogs/deletion-form.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DeletePendingGameStore } from './delete-game.stores';

/** Deletes a game that awaits approval. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'dialog-pending-delete',
  imports: [DeletionFormComponent],
  providers: [DeletePendingGameStore],
  template: `
    <qg-deletion-form
      i18n="@@uploaded-games.delete.pending.confirm"
      customId="pending-deletion"
      [dialog]="dialog()"
      [userHasPassword]="userHasPassword()"
      [isLoading]="store.state() === 'loading'"
      (confirmed)="deletePending($event)"
    >
      Yes, delete pending game
    </qg-deletion-form>
  `,
})
export class DialogPendingDelete {
  readonly dialog = input.required<DialogComponent>();
  readonly pendingGameId = input.required<number>();
  readonly userHasPassword = input.required<boolean>();
  /** The number of the game that is no more. */
  readonly deleted = output<number>();

  /**
   * Comes from this component's own providers, so its loading state is not shared with another
   * dialog.
   */
  protected readonly store = inject(DeletePendingGameStore);
  private readonly toasts = inject(ToastService);

  /**
   * Takes only the password out of the proof, as this dialog neither asks for a 2FA code nor sends
   * one.
   */
  protected deletePending({ password }: Proof): void {
    // Kept for the callbacks, so that the number emitted at the end is the one that was sent, even
    // if the input has changed by then.
    const id = this.pendingGameId();
    void this.store.deletePending(
      { id, password },
      {
        onSuccess: () => {
          this.toasts.success(
            SUCCESS,
            $localize`:@@uploaded-games.delete.pending.done:Pending game deleted`,
          );
          this.dialog().close();
          this.deleted.emit(id);
        },
        onError: (error) => {
          // A wrong password is told apart from other failures, because the user can put it right
          // and confirm again.
          if (error instanceof IncorrectPasswordError) {
            this.toasts.error(
              $localize`:@@uploaded-games.delete.pending.wrong.title:Incorrect Password`,
              $localize`:@@uploaded-games.delete.pending.wrong.text:The password you typed is not correct`,
            );
          } else {
            this.toasts.failure(error);
          }
        },
      },
    );
  }
}
