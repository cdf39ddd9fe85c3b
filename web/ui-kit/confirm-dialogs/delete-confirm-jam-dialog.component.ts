/*
 * Connects the deletion form with the request that deletes a jam. The form emits its proof,
 * `deleteJam` passes the password and the jam's id to the store, and the store's state goes back
 * into the form as `isLoading`. Success ends in `finish`, failure in `explain`.
 */
import { Component, inject, input, output } from '@angular/core';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DeleteJamDialogStore } from './delete-jam-dialog.store';
import { DeletionFormComponent, type Proof } from './deletion-form.component';

/** Deletes a jam, once its host has confirmed it with the password. */
@Component({
  selector: 'qg-delete-confirm-jam-dialog',
  imports: [DeletionFormComponent],
  providers: [DeleteJamDialogStore],
  template: `
    <qg-deletion-form
      [dialog]="dialog()"
      [userHasPassword]="userHasPassword()"
      [isLoading]="store.state() === 'loading'"
      (confirmed)="deleteJam($event)"
    >
      <p class="notice notice--danger" i18n="@@ui-kit.confirm.jam">
        This jam and all the participations will be lost.
      </p>
      <ng-container i18n="@@ui-kit.confirm.deleteJam">Yes, delete jam</ng-container>
    </qg-deletion-form>
  `,
})
export class DeleteConfirmJamDialog {
  readonly dialog = input.required<DialogComponent>();
  readonly userHasPassword = input.required<boolean>();
  readonly jamId = input.required<number>();
  readonly deleted = output<void>();

  protected readonly store = inject(DeleteJamDialogStore);
  private readonly toasts = inject(ToastService);

  /**
   * The two-factor code is left out: the template does not turn that field on, so it is an empty
   * string here. The result arrives through the hooks, hence the `void`.
   */
  protected deleteJam({ password }: Proof): void {
    void this.store.deleteJam(
      { id: this.jamId(), password },
      { onSuccess: () => this.finish(), onError: (error) => this.explain(error) },
    );
  }

  /**
   * Listeners of `deleted` run while the dialog is still open; it closes last.
   */
  private finish(): void {
    this.toasts.success(SUCCESS, $localize`:@@ui-kit.confirm.deleted.text:Jam Game deleted`);
    this.deleted.emit();
    this.dialog().close();
  }

  /**
   * Leaves the dialog open, so that the user can correct the password and confirm again.
   */
  private explain(error: Error): void {
    if (error instanceof IncorrectPasswordError) {
      this.toasts.error(
        $localize`:@@ui-kit.confirm.wrong.title:Incorrect Password`,
        $localize`:@@ui-kit.confirm.wrong.text:The password you typed is not correct`,
      );
    } else {
      this.toasts.failure(error);
    }
  }
}
