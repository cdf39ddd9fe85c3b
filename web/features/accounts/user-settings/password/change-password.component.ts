import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { IncorrectPasswordError } from '@kernel/errors/domain-errors';
import { mustBeDifferentValidator, passwordMatchValidator } from '@kernel/forms/group-validators';
import { failureReason } from '@kernel/toasts/failure-reason';
import { ToastService } from '@kernel/toasts/toast.service';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { LONG_PASSWORD } from '../../texts';
import { SessionService } from '../security/session.service';
import { UserSettingsStore } from '../user-settings.store';

@Component({
  selector: 'app-change-password',
  imports: [FieldComponent, ReactiveFormsModule],
  templateUrl: './change-password.component.html',
})
export class ChangePasswordComponent {
  protected readonly store = inject(UserSettingsStore);
  private readonly session = inject(SessionService);
  private readonly toasts = inject(ToastService);

  readonly editPasswordForm = inject(NonNullableFormBuilder).group(
    {
      currentPassword: ['', [Validators.required, Validators.minLength(8)]],
      newPassword: ['', [Validators.required, Validators.minLength(8), Validators.maxLength(200)]],
      confirmNewPassword: ['', Validators.required],
    },
    {
      validators: [
        passwordMatchValidator('newPassword', 'confirmNewPassword'),
        mustBeDifferentValidator('newPassword', 'currentPassword'),
      ],
    },
  );

  private readonly currentError = errorTexts({
    required: $localize`:@@accounts.password.currentEmpty:You must enter your current password`,
    minlength: $localize`:@@accounts.password.currentShort:Your password should be min 8 characters`,
  });
  private readonly newError = errorTexts({
    required: $localize`:@@accounts.password.newEmpty:You must enter your new password`,
    minlength: $localize`:@@accounts.password.newShort:Your new password must be min 8 characters`,
    maxlength: LONG_PASSWORD,
  });
  private readonly confirmationError = errorTexts({
    required: $localize`:@@accounts.password.confirmEmpty:You must repeat your new password`,
  });

  /** What is wrong with each field that was edited, the checks of the whole form included. */
  protected errors() {
    const { controls, errors } = this.editPasswordForm;
    const { currentPassword, newPassword, confirmNewPassword } = controls;
    return {
      currentPassword: this.currentError(currentPassword),
      newPassword:
        this.newError(newPassword) ??
        (newPassword.dirty && errors?.['mustBeDifferent']
          ? $localize`:@@accounts.password.same:Your new password can't be your current password`
          : undefined),
      confirmNewPassword:
        this.confirmationError(confirmNewPassword) ??
        (confirmNewPassword.dirty && errors?.['passwordMatch']
          ? $localize`:@@accounts.password.mismatch:Passwords don't match`
          : undefined),
    };
  }

  changePassword(): void {
    const { currentPassword, newPassword } = this.editPasswordForm.getRawValue();
    void this.store.changePassword(
      { password: currentPassword, newPassword },
      {
        onSuccess: () => {
          this.toasts.success(
            $localize`:@@accounts.password.changed.title:Password Updated`,
            $localize`:@@accounts.password.changed.text:Please login again`,
          );
          this.editPasswordForm.reset();
          this.session.logOut();
        },
        onError: (error) => {
          // Unheard, it may have worked and ended the sign-in: only the same request is answered then.
          if (failureReason(error)) this.editPasswordForm.enable();
          else this.editPasswordForm.disable();
          if (error instanceof IncorrectPasswordError) {
            this.toasts.error(
              $localize`:@@accounts.password.wrong.title:Incorrect Password`,
              $localize`:@@accounts.password.wrong.text:The password you typed is not correct`,
            );
          } else {
            this.toasts.failure(error);
          }
        },
      },
    );
  }
}
