import { Component, computed, inject, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { InvalidTwoFactorCodeError } from '@kernel/errors/domain-errors';
import { ToastService } from '@kernel/toasts/toast.service';
import { CodeInputComponent } from '@ui-kit/code-input/code-input.component';
import { UserSettingsStore } from '../user-settings.store';

const required = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** Turns the second factor of the sign-in on, by a QR code, and off again. */
@Component({
  selector: 'app-two-factor',
  imports: [CodeInputComponent, ReactiveFormsModule],
  templateUrl: './two-factor.component.html',
  styles: `
    .enrolment {
      display: flex;
      flex-wrap: wrap;
      align-items: flex-start;
      gap: var(--space-5);
    }

    .enrolment > * {
      min-width: 0;
    }

    .qr-code {
      width: 240px;
      aspect-ratio: 1;
      border-radius: var(--radius-md);
      overflow: hidden;
      background: #fff;
    }
  `,
})
export class TwoFactorComponent {
  protected readonly store = inject(UserSettingsStore);
  private readonly toasts = inject(ToastService);

  /** Stands in whichever of the two forms is shown. */
  private readonly code = viewChild(CodeInputComponent);
  protected readonly enable2faControl = required();
  protected readonly disable2faControl = required();
  protected readonly auth2faPassword = required();
  protected readonly isLoading = computed(() => this.store.state() === 'loading');
  /** The code's markup; drawn as SVG it becomes a picture, since pages accept no foreign SVG. */
  protected readonly qrCode = computed(() => {
    const markup = this.store.qr2fa();
    return markup?.trimStart().startsWith('<svg')
      ? `<img src="data:image/svg+xml,${encodeURIComponent(markup)}">`
      : markup;
  });

  /** A phone's keyboard would cover what is to be scanned first. */
  protected readonly hasPhoneKeyboard = () => matchMedia('(pointer: coarse)').matches;

  private readonly reportError = (error: Error) => this.toasts.failure(error);

  enableTwoFactor(): void {
    void this.store.enableTwoFactor({
      onSuccess: () =>
        this.toasts.success(
          $localize`:@@accounts.2fa.started.title:2FA Enabled`,
          $localize`:@@accounts.2fa.started.text:Scan the QR code with your authenticator app to confirm`,
        ),
      onError: this.reportError,
    });
  }

  confirmTwoFactor(): void {
    void this.store.confirmTwoFactor(
      { code: this.enable2faControl.value },
      {
        onSuccess: () => {
          this.toasts.success(
            $localize`:@@accounts.2fa.confirmed.title:2FA Confirmed`,
            $localize`:@@accounts.2fa.confirmed.text:Two factor authentication is now active in your account`,
          );
          this.enable2faControl.reset();
        },
        onError: (error) => {
          if (error instanceof InvalidTwoFactorCodeError) {
            this.toasts.error(
              $localize`:@@accounts.2fa.wrongCode.title:2FA code invalid`,
              $localize`:@@accounts.2fa.wrongCode.text:Two factor code provided is not valid`,
            );
            this.code()?.focus(0);
          } else {
            this.reportError(error);
          }
        },
      },
    );
  }

  disableTwoFactor(): void {
    void this.store.disableTwoFactor(
      {
        code: this.disable2faControl.value,
        password: this.auth2faPassword.value || undefined,
      },
      {
        onSuccess: () => {
          this.toasts.success(
            $localize`:@@accounts.2fa.disabled.title:2FA Disabled`,
            $localize`:@@accounts.2fa.disabled.text:Two factor authentication is now disabled in your account`,
          );
          this.disable2faControl.reset();
          this.auth2faPassword.reset();
        },
        onError: (error) => {
          if (error instanceof InvalidTwoFactorCodeError) {
            this.toasts.error(
              $localize`:@@accounts.2fa.wrongProof.title:2FA code or password invalid`,
              $localize`:@@accounts.2fa.wrongProof.text:Two factor code or password provided is not valid`,
            );
            this.code()?.focus(0);
          } else {
            this.reportError(error);
          }
        },
      },
    );
  }
}
