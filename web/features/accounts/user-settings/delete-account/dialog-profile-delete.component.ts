import { Component, inject, input, viewChild } from '@angular/core';
import { JwtService } from '@kernel/auth/jwt.service';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { PageLoader } from '@kernel/routing/page-loader';
import { ToastService } from '@kernel/toasts/toast.service';
import { DeletionFormComponent, type Proof } from '@ui-kit/confirm-dialogs/deletion-form.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DeleteAccountStore } from './delete-account.store';

/** Asks for the password and the code of an account before it is deleted for good. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'dialog-profile-delete',
  imports: [DeletionFormComponent],
  providers: [DeleteAccountStore],
  template: `
    <qg-deletion-form
      i18n="@@accounts.delete.confirm"
      [dialog]="dialog()"
      [userHasPassword]="userHasPassword()"
      [userHas2FA]="userHas2fa()"
      [isLoading]="store.state() === 'loading'"
      (confirmed)="deleteAccount($event)"
    >
      Yes, delete account
    </qg-deletion-form>
  `,
})
export class DialogProfileDelete {
  readonly dialog = input.required<DialogComponent>();
  readonly userHasPassword = input.required<boolean>();
  readonly userHas2fa = input.required<boolean>();

  protected readonly store = inject(DeleteAccountStore);
  private readonly jwt = inject(JwtService);
  private readonly pages = inject(PageLoader);
  private readonly toasts = inject(ToastService);

  private readonly form = viewChild.required(DeletionFormComponent);

  protected deleteAccount({ password, twoFactorCode }: Proof): void {
    void this.store.deleteAccount(
      { password: password || undefined, twoFactorCode: twoFactorCode || undefined },
      {
        onSuccess: () => this.closeAndRedirect(),
        onError: (error) => {
          if (error instanceof IncorrectPasswordError) {
            this.toasts.error(
              $localize`:@@accounts.delete.wrong.title:Incorrect Password or 2FA code`,
              $localize`:@@accounts.delete.wrong.text:The password or 2FA code you typed is not correct`,
            );
            this.form().code()?.focus(0);
          } else {
            this.toasts.failure(error);
          }
        },
      },
    );
  }

  /** The application starts afresh, signed out. */
  closeAndRedirect(): void {
    this.jwt.logout();
    this.pages.loadHome();
  }
}
