/*
 * Runs the login page: sign-in by email and password, sign-in through a provider, the two-factor
 * code that either may ask for, and the mail for a new password. Each attempt first clears the
 * last failure, then calls the store with a pair of hooks that end in `successLogin` or in a
 * message. A provider's sign-in arrives in the page's address, from the provider window or with
 * the navigation, and then takes the same path through the store. In the launcher, success is
 * reported over IPC instead of loading a page.
 */
import { Location } from '@angular/common';
import { Component, afterNextRender, computed, inject, signal, viewChild } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { IpcService } from '@kernel/desktop/ipc.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { InvalidTwoFactorCodeError } from '@kernel/errors/domain-errors';
import { emailValidator } from '@kernel/forms/control-validators';
import { MetaService } from '@kernel/meta/meta.service';
import { PageLoader } from '@kernel/routing/page-loader';
import { TROUBLE, causeOf, failureReason } from '@kernel/toasts/failure-reason';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { CodeInputComponent } from '@ui-kit/code-input/code-input.component';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { AccountCardComponent } from '../card/account-card.component';
import { ERROR, REQUIRED } from '../texts';
import { PasswordEyeComponent } from '../password-eye/password-eye.component';
import { ProviderButtonsComponent } from '../providers/provider-buttons.component';
import { FROM_PROVIDER, PendingSignIn, ProviderWindow } from '../providers/provider-window';
import { RequestedPage } from '../providers/requested-page';
import { LoginStore } from './login.store';

/** Signs in, in a browser and in the launcher's login window. */
@Component({
  selector: 'app-login',
  imports: [
    AccountCardComponent,
    CodeInputComponent,
    FieldComponent,
    LoaderComponent,
    PasswordEyeComponent,
    ProviderButtonsComponent,
    ReactiveFormsModule,
    RouterLink,
  ],
  providers: [LoginStore, ProviderWindow],
  templateUrl: './login.component.html',
  styleUrl: '../card/account-form.css',
})
export class LoginComponent {
  /**
   * The component provides the store itself, as it does `ProviderWindow`, so each opened login
   * page starts idle and without a pending code.
   */
  protected readonly store = inject(LoginStore);
  private readonly forms = inject(NonNullableFormBuilder);
  private readonly ipc = inject(IpcService);
  private readonly location = inject(Location);
  private readonly meta = inject(MetaService);
  private readonly pages = inject(PageLoader);
  private readonly providerWindow = inject(ProviderWindow);
  private readonly requestedPage = inject(RequestedPage);
  private readonly route = inject(ActivatedRoute);
  private readonly toasts = inject(ToastService);

  protected readonly formLogIn = this.forms.group({
    email: ['', [Validators.required, emailValidator]],
    password: ['', Validators.required],
  });
  protected readonly formForgot = this.forms.group({
    email: ['', [Validators.required, emailValidator]],
  });
  /**
   * Shared by both kinds of sign-in: `logInUser` sends the code along with the password,
   * `confirmOauth2FA` sends it with the pending token.
   */
  protected readonly form2fa = this.forms.group({ code: ['', Validators.required] });
  protected readonly errorOf = errorTexts({
    required: REQUIRED,
    email: $localize`:@@accounts.login.invalidEmail:It must be a valid email`,
  });

  protected readonly requestedPageParams = this.requestedPage.params;
  /** Whoever is signed in leaves this page in a moment. */
  protected readonly isLoading = computed(() => this.store.state() !== 'idle');
  protected readonly forgotPassword = signal(false);
  protected readonly hide = signal(true);
  /** Where a sign-in through a provider began. */
  private pageBeforeProvider: string | null = null;
  /**
   * Undefined as long as the template shows no code field.
   */
  private readonly code = viewChild(CodeInputComponent);
  /** Why the last attempt failed. */
  protected readonly message = signal<string | undefined>(undefined);

  /**
   * The navigation that led here has to be read now: once it has ended, `currentNavigation` gives
   * null and its `info` is lost.
   */
  constructor() {
    this.updateMeta();
    // The server knows whose browser comes with a sign-in, but not whose launcher: there, a link
    // with a stranger's would sign its reader in as them.
    const { info } = inject(Router).currentNavigation()?.extras ?? {};
    if (info instanceof PendingSignIn) this.askForProviderCode(info.token);
    if (!this.store.isDesktop() || info === FROM_PROVIDER) {
      // Runs in the browser only. Drawing the page on the server must not redeem the token in its
      // address.
      afterNextRender(() => this.takeProviderSignIn());
    }
  }

  /**
   * Serves the first attempt and the one with a code. `User not found` is shown as invalid
   * credentials; a reason that matches neither pattern is shown unchanged.
   */
  logInUser(): void {
    this.forgetFailure();
    const { email, password } = this.formLogIn.getRawValue();
    // An empty field becomes undefined, so the first attempt goes out without a code.
    const twoFactorCode = this.form2fa.getRawValue().code || undefined;
    this.store.login(
      { email, password, twoFactorCode },
      {
        onSuccess: () => this.successLogin(),
        // Who can't reach the server, or has tried too often, may well have the right password.
        onError: (reason) =>
          this.fail(
            /credentials|not found/.test(reason)
              ? $localize`:@@accounts.login.wrong:Invalid credentials`
              : reason,
          ),
      },
    );
  }

  /**
   * The pending token isn't passed here; the store has kept it since `askForProviderCode`.
   */
  confirmOauth2FA(): void {
    this.forgetFailure();
    const { code } = this.form2fa.getRawValue();
    void this.store.confirm2faOauth(
      { twoFactorCode: code },
      {
        onSuccess: () => this.successLogin(),
        onError: (error) => this.failWithProvider(error),
      },
    );
  }

  /**
   * The window's answer takes the same two ways as one in the page's address: a token signs in at
   * once, a pending one asks for the code first.
   */
  openOAuthDesktop(startAddress: string): void {
    this.providerWindow.open(startAddress, {
      onToken: (token) => this.authorizeExternalToken(token),
      onPending: (token) => this.askForProviderCode(token),
    });
  }

  sendPasswordEmail(): void {
    this.forgetFailure();
    void this.store.SendPasswordRecoveryEmail(this.formForgot.getRawValue().email, {
      onSuccess: () => {
        this.toasts.success(SUCCESS, $localize`:@@accounts.login.emailSent:Email sent`);
        // Back to the login form. After a failure the mail form stays, with the address still in
        // it.
        this.forgotPassword.set(false);
      },
      onError: (error) => this.toasts.failure(error),
    });
  }

  toggleForgotPassword(): void {
    // Whose password was refused has typed the address already.
    const { email } = this.formForgot.controls;
    // Only an empty field is filled, so an address already typed here survives switching to and
    // fro.
    if (!email.value) email.setValue(this.formLogIn.getRawValue().email);
    this.forgotPassword.update((forgot) => !forgot);
  }

  /** The link itself opens the page; the login window has to grow for its longer form. */
  redirectToRegisterDesktop(): void {
    this.ipc.send('open-register');
  }

  /** The back end hands a sign-in through a provider over in the page's address. */
  private takeProviderSignIn(): void {
    const address = this.route.snapshot.queryParamMap;
    const token = address.get('token');
    const pendingToken = address.get('2faToken');
    // Whoever looks at the browser's history finds neither.
    if (token || pendingToken) {
      // This changes the shown address without a navigation: `/login?token=once` becomes `/login`.
      // The route's snapshot keeps the old parameters, which is why `successLogin` can still read
      // `redirectTo`.
      this.location.replaceState(this.location.path().split('?')[0]!);
      // Asked for only when a provider's sign-in has really come back; a plain visit leaves the
      // remembered page alone.
      this.pageBeforeProvider = this.requestedPage.take();
    }
    if (token) this.authorizeExternalToken(token);
    if (pendingToken) this.askForProviderCode(pendingToken);
  }

  private authorizeExternalToken(token: string): void {
    void this.store.authorizeExternalToken(token, {
      onSuccess: () => this.successLogin(),
      onError: (error) => this.failWithProvider(error),
    });
  }

  /**
   * Nothing is sent yet. The store now asks for a code, and `confirmOauth2FA` goes on from there.
   */
  private askForProviderCode(pendingToken: string): void {
    this.store.setPending2faOauth();
    this.store.setPending2faToken(pendingToken);
  }

  /**
   * Sorts a failure into three cases. Expiry is looked for first, in the cause, because the error
   * around it may be the one for a wrong code, and then the visitor would go on trying codes in
   * vain.
   */
  private failWithProvider(error: unknown): void {
    if (failureReason(causeOf(error))?.includes('expired')) {
      // No code helps any more; the buttons of the providers do.
      this.form2fa.reset();
      // The reset above matters for the password form too: `logInUser` reads the same field and
      // would send the stale code along.
      this.store.dropPending2fa();
      this.fail(
        $localize`:@@accounts.login.expired:This sign-in has expired. Please sign in again.`,
      );
    } else if (error instanceof InvalidTwoFactorCodeError) {
      this.fail($localize`:@@accounts.login.wrongCode:Invalid 2FA code`);
    } else {
      // For instance a limit on attempts: its own text is shown, or a general one if the error has
      // none.
      this.fail(failureReason(error) ?? TROUBLE);
    }
  }

  private successLogin(): void {
    this.toasts.success(SUCCESS, $localize`:@@accounts.login.success:Loged in`);
    // The launcher carries on by itself, so neither `redirectTo` nor the remembered page counts
    // there.
    if (this.store.isDesktop()) return this.ipc.send('login');
    const requested = this.route.snapshot.queryParamMap.get('redirectTo');
    // A `redirectTo` in the address wins over the page remembered from before the provider.
    // Without either, null is passed on.
    this.pages.loadRequested(requested ?? this.pageBeforeProvider);
  }

  private forgetFailure(): void {
    // The toast is found by its text, so it has to be taken back before the message is cleared.
    this.toasts.takeBack(this.message());
    this.message.set(undefined);
  }

  /** The launcher's login window is too small for a toast beside the line under the form. */
  private fail(message: string): void {
    this.message.set(message);
    // Puts the cursor back to the first digit for another try; without a code field nothing
    // happens.
    this.code()?.focus(0);
    if (!this.store.isDesktop()) {
      this.toasts.error(ERROR, message);
    }
  }

  private updateMeta(): void {
    this.meta.updateAll(
      $localize`:@@accounts.login.pageTitle:Quorvel Games - Login`,
      $localize`:@@accounts.login.pageDescription:Login to your account to start uploading your games and supporting creators`,
      `${AppConstants.BUCKET}/media/logo.png`,
    );
    this.meta.setCanonicalUrl('login');
  }
}
