import { Component, inject, input, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { JwtService } from '@kernel/auth/jwt.service';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { PageLoader } from '@kernel/routing/page-loader';
import { ToastService } from '@kernel/toasts/toast.service';
import { CodeInputComponent } from '@ui-kit/code-input/code-input.component';
import type { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { DialogHeaderComponent } from '@ui-kit/dialog/dialog-header.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { REQUIRED } from '../../texts';
import { DeleteAccountStore } from './delete-account.store';

/** Asks for the password and the code of an account before it is deleted for good. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'dialog-profile-delete',
  imports: [CodeInputComponent, DialogHeaderComponent, FieldComponent, ReactiveFormsModule],
  providers: [DeleteAccountStore],
  templateUrl: './dialog-profile-delete.component.html',
})
export class DialogProfileDelete {
  readonly dialog = input.required<DialogComponent>();
  readonly userHasPassword = input.required<boolean>();
  readonly userHas2fa = input.required<boolean>();

  protected readonly store = inject(DeleteAccountStore);
  private readonly jwt = inject(JwtService);
  private readonly pages = inject(PageLoader);
  private readonly toasts = inject(ToastService);

  private readonly code = viewChild(CodeInputComponent);
  protected readonly password = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.minLength(8)],
  });
  protected readonly auth2faCode = new FormControl('', {
    nonNullable: true,
    validators: Validators.required,
  });
  protected readonly errorOf = errorTexts({
    required: REQUIRED,
    minlength: $localize`:@@accounts.delete.shortPassword:Your password should be 8 characters min`,
  });

  deleteAccount(): void {
    void this.store.deleteAccount(
      {
        password: this.password.value || undefined,
        twoFactorCode: this.auth2faCode.value || undefined,
      },
      {
        onSuccess: () => this.closeAndRedirect(),
        onError: (error) => {
          if (error instanceof IncorrectPasswordError) {
            this.toasts.error(
              $localize`:@@accounts.delete.wrong.title:Incorrect Password or 2FA code`,
              $localize`:@@accounts.delete.wrong.text:The password or 2FA code you typed is not correct`,
            );
            this.code()?.focus(0);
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
