import { Component, inject, signal, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { LucideMail, LucidePencil, LucideTrash2 } from '@ui-kit/icons';
import { LucideLogOut } from '@ui-kit/icons/tool-icons';
import { EmailAlreadyExistsError, InvalidEmailError } from '@kernel/errors/domain-errors';
import { emailValidator } from '@kernel/forms/control-validators';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { DialogComponent } from '@ui-kit/dialog/dialog.component';
import { dialogOpener } from '@ui-kit/dialog/dialog-opener';
import { ApiKeysComponent } from '../api-keys/api-keys.component';
import { DialogProfileDelete } from '../delete-account/dialog-profile-delete.component';
import { ChangePasswordComponent } from '../password/change-password.component';
import { TwoFactorComponent } from '../two-factor/two-factor.component';
import { UserSettingsStore } from '../user-settings.store';
import { SessionService } from './session.service';

/** Everything about the account itself, from its address to its end. */
@Component({
  selector: 'app-security-settings',
  imports: [
    ApiKeysComponent,
    ChangePasswordComponent,
    DialogComponent,
    DialogProfileDelete,
    LucideLogOut,
    LucideMail,
    LucidePencil,
    LucideTrash2,
    ReactiveFormsModule,
    TwoFactorComponent,
  ],
  templateUrl: './security-settings.component.html',
  styleUrl: './security-settings.component.css',
})
export class SecuritySettingsComponent {
  protected readonly store = inject(UserSettingsStore);
  private readonly session = inject(SessionService);
  private readonly toasts = inject(ToastService);

  protected readonly newEmail = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, emailValidator],
  });
  protected readonly editEmail = signal(false);
  protected readonly emailSent = signal(false);
  protected readonly emailStatus = signal(
    $localize`:@@accounts.security.sendEmail:Send verification email`,
  );
  private readonly commentsEnabled = $localize`:@@accounts.security.enabled:enabled`;
  private readonly commentsDisabled = $localize`:@@accounts.security.disabled:disabled`;
  private readonly deletion = viewChild<DialogComponent>('deletion');
  protected readonly openDeletion = dialogOpener(this.deletion);

  private readonly reportError = (error: Error) => this.toasts.failure(error);

  protected commentsState(areActive: boolean): string {
    return areActive ? this.commentsEnabled : this.commentsDisabled;
  }

  openEditEmail(): void {
    this.editEmail.update((isOpen) => !isOpen);
  }

  changeEmail(): void {
    void this.store.changeEmail(this.newEmail.value, {
      onSuccess: () => this.logOut(),
      onError: (error) => {
        if (error instanceof InvalidEmailError) {
          this.toasts.error(
            $localize`:@@accounts.security.invalidEmail.title:Invalid Email`,
            $localize`:@@accounts.security.invalidEmail.text:That email you typed is not a valid email`,
          );
        } else if (error instanceof EmailAlreadyExistsError) {
          this.toasts.error(
            $localize`:@@accounts.security.emailTaken.title:Email Already Exists`,
            $localize`:@@accounts.security.emailTaken.text:That email already has an account linked`,
          );
        } else {
          this.reportError(error);
        }
      },
    });
  }

  changeCommentsActive(areActive: boolean): void {
    const state = this.commentsState(areActive);
    void this.store.changeCommentsActive(areActive, {
      onSuccess: () =>
        this.toasts.success(
          SUCCESS,
          $localize`:@@accounts.security.commentsChanged:Comments are ${state}:state:`,
        ),
      onError: this.reportError,
    });
  }

  logOut(): void {
    this.session.logOut();
  }

  /** Once for each visit, whatever comes of it. */
  sendEmail(): void {
    this.emailSent.set(true);
    void this.store.sendConfirmationEmail({
      onSuccess: () => {
        this.emailStatus.set($localize`:@@accounts.security.emailSent:Email sent!`);
        this.toasts.success(
          $localize`:@@accounts.security.emailSent.title:Email Sent`,
          $localize`:@@accounts.security.emailSent.text:Confirmation email has been sent`,
        );
      },
      onError: this.reportError,
    });
  }
}
