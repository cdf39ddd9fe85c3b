/*
 * Lets a visitor register with an email address or through an outside provider, and hands over to
 * the login page in either case. The form stays invalid until its fields, the matching passwords
 * and the captcha are all in order; registerUser then passes the values to RegisterStore and
 * reacts to the outcome. In the launcher, ProviderWindow reports back with a token or a pending
 * sign-in, and both travel on to the login page. The launcher also needs its window resized on the
 * way, except when the provider has signed the user in already.
 */
import { Component, computed, inject, signal } from '@angular/core';
import {
  FormControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { Router, RouterLink } from '@angular/router';
import { IpcService } from '@kernel/desktop/ipc.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { emailValidator, notBlankValidator } from '@kernel/forms/control-validators';
import { passwordMatchValidator } from '@kernel/forms/group-validators';
import { MetaService } from '@kernel/meta/meta.service';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { AccountCardComponent } from '../card/account-card.component';
import { PasswordEyeComponent } from '../password-eye/password-eye.component';
import { ProviderButtonsComponent } from '../providers/provider-buttons.component';
import { FROM_PROVIDER, PendingSignIn, ProviderWindow } from '../providers/provider-window';
import { RequestedPage } from '../providers/requested-page';
import { ERROR, LONG_PASSWORD, REQUIRED, SHORT_PASSWORD } from '../texts';
import { CaptchaComponent } from './captcha/captcha.component';
import { RegisterStore } from './register.store';

/** Makes an account, in a browser and in the launcher's login window. */
@Component({
  selector: 'app-register',
  imports: [
    AccountCardComponent,
    CaptchaComponent,
    FieldComponent,
    LoaderComponent,
    PasswordEyeComponent,
    ProviderButtonsComponent,
    ReactiveFormsModule,
    RouterLink,
  ],
  providers: [ProviderWindow, RegisterStore],
  templateUrl: './register.component.html',
  styleUrls: ['../card/account-form.css', './register.component.css'],
})
export class RegisterComponent {
  protected readonly store = inject(RegisterStore);
  private readonly forms = inject(NonNullableFormBuilder);
  private readonly ipc = inject(IpcService);
  private readonly meta = inject(MetaService);
  private readonly providerWindow = inject(ProviderWindow);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  /**
   * The captcha's answer is a control like the others: null counts as missing, so the form is
   * invalid before the captcha is solved and again once it has expired. That the two passwords
   * match is checked on the group, since it takes both controls.
   */
  protected readonly form = this.forms.group(
    {
      email: ['', [Validators.required, emailValidator]],
      nick: ['', [Validators.required, notBlankValidator, Validators.maxLength(30)]],
      pass: ['', [Validators.required, Validators.minLength(8), Validators.maxLength(200)]],
      confirmPass: ['', Validators.required],
      recaptcha: new FormControl<string | null>(null, Validators.required),
    },
    { validators: passwordMatchValidator('pass', 'confirmPass') },
  );
  protected readonly errorOf = errorTexts({
    required: REQUIRED,
    email: $localize`:@@accounts.register.invalidEmail:Invalid email`,
    minlength: SHORT_PASSWORD,
    maxlength: LONG_PASSWORD,
  });
  /**
   * Separate from `errorOf` because the same error, `maxlength`, means 30 characters here and 200
   * for a password.
   */
  protected readonly errorOfNick = errorTexts({
    required: REQUIRED,
    maxlength: $localize`:@@accounts.register.longNick:At most 30 characters`,
  });
  protected readonly isLoading = computed(() => this.store.state() === 'loading');
  /**
   * Read once, when the page is made; it serves both the redirects and the provider's sign-in.
   */
  protected readonly loginPage = this.store.isDesktop() ? '/login-desktop' : '/login';
  /**
   * Taken while the address is still that of this page, and handed on when it leads to the login
   * page.
   */
  protected readonly requestedPageParams = inject(RequestedPage).params;
  protected readonly hide = signal(true);
  /** Why the last attempt failed. */
  protected readonly message = signal<string | undefined>(undefined);

  constructor() {
    this.updateMeta();
  }

  /** The error of the two passwords together stands beside the second. */
  protected errorOfConfirmation(): string | undefined {
    const { confirmPass } = this.form.controls;
    // Shown only when the second password has no error of its own and has been edited. "secret12"
    // and "secret21" give the mismatch, while "secret12" and an empty field fall through to the
    // text for a missing value.
    if (confirmPass.valid && confirmPass.dirty && this.form.hasError('passwordMatch')) {
      return $localize`:@@accounts.register.mismatch:Passwords must match`;
    }
    return this.errorOf(confirmPass);
  }

  registerUser(): void {
    // Has to come before the message is cleared, as the old toast is found by its text. On a first
    // attempt there is no message yet.
    this.toasts.takeBack(this.message());
    this.message.set(undefined);
    // The repeated password and the captcha's answer serve only the form and are not passed on.
    const { email, nick, pass } = this.form.getRawValue();
    this.store.register(
      { email, nick, password: pass },
      {
        onSuccess: () => {
          this.toasts.success(
            SUCCESS,
            $localize`:@@accounts.register.success:Signed up, now you can log in`,
          );
          // Comes after the toast, which is still shown on the login page.
          this.redirectToLogin();
        },
        onError: (reason) => this.fail(reason),
      },
    );
  }

  /**
   * `info` is set only for a sign-in that waits for a code. It travels beside the navigation and
   * not in the address.
   */
  redirectToLogin(info?: PendingSignIn): void {
    this.shrinkLoginWindow();
    void this.router.navigate([this.loginPage], { queryParams: this.requestedPageParams, info });
  }

  /** The login page goes on with what the provider's window brought. */
  openOAuthDesktop(startAddress: string): void {
    // The two outcomes differ in how they hand over: a finished sign-in puts its token in the
    // query, where it takes the place of the requested page.
    this.providerWindow.open(startAddress, {
      // Signed in there, the page closes this window: no need to resize it.
      onToken: (token) =>
        void this.router.navigate([this.loginPage], {
          queryParams: { token },
          info: FROM_PROVIDER,
        }),
      // The user still has to enter a code in this window, so it is resized like after a
      // registration.
      onPending: (token) => this.redirectToLogin(new PendingSignIn(token)),
    });
  }

  /** The launcher's login window grew for this form. */
  protected shrinkLoginWindow(): void {
    this.ipc.send('register');
  }

  private fail(reason: string): void {
    // Recognised by a part of the server's English text, so that the user reads it translated:
    // "This email is already registered" matches. Other reasons are shown just as they came, and a
    // changed wording on the server would end up there too.
    const message = reason.includes('already registered')
      ? $localize`:@@accounts.register.taken:This email is already registered`
      : reason;
    // Also the text of the toast, by which the next attempt takes that toast back.
    this.message.set(message);
    // In the launcher the message on the page has to do.
    if (!this.store.isDesktop()) this.toasts.error(ERROR, message);
  }

  private updateMeta(): void {
    this.meta.updateAll(
      $localize`:@@accounts.register.pageTitle:Register`,
      $localize`:@@accounts.register.pageDescription:Create an account and start uploading your games today`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    // Given without a query, so the requested page in the address plays no part in it.
    this.meta.setCanonicalUrl('register');
  }
}
