/*
 * Checks the hash in the address once the page is rendered, then sends the same hash along with
 * the password typed in the form. The store makes both requests and holds the progress of the
 * reset; this component hands it callbacks that decide on toasts and on where to go next. The
 * store, the query bus and the use case are provided here, so they belong to this page alone.
 */
import { Component, afterNextRender, inject, signal } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { resetPasswordProviders } from '@backend/account/account.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { isRefusal } from '@kernel/routing/is-refusal';
import { showMissingPage } from '@kernel/routing/missing-page';
import { PageLoader } from '@kernel/routing/page-loader';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { errorTexts } from '@ui-kit/field/error-texts';
import { FieldComponent } from '@ui-kit/field/field.component';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { AccountCardComponent } from '../card/account-card.component';
import { PasswordEyeComponent } from '../password-eye/password-eye.component';
import { LONG_PASSWORD, REQUIRED, SHORT_PASSWORD } from '../texts';
import { PasswordRecoveryStore } from './password-recovery.store';
import { VerifyPasswordRecoveryHandler } from './verify-password-recovery.handler';

/** Opened by the link of the mail that leads to a new password. */
@Component({
  selector: 'app-password-recovery',
  imports: [
    AccountCardComponent,
    FieldComponent,
    LoaderComponent,
    PasswordEyeComponent,
    ReactiveFormsModule,
  ],
  providers: [
    PasswordRecoveryStore,
    provideQueryBus([VerifyPasswordRecoveryHandler]),
    resetPasswordProviders,
  ],
  templateUrl: './password-recovery.component.html',
  styleUrls: ['../card/account-form.css', './password-recovery.component.css'],
})
export class PasswordRecoveryComponent {
  protected readonly store = inject(PasswordRecoveryStore);
  private readonly forms = inject(NonNullableFormBuilder);
  private readonly jwt = inject(JwtService);
  private readonly pages = inject(PageLoader);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  /**
   * Both limits are inclusive: 7 characters are refused, 8 and 200 pass. `minLength` lets an empty
   * value through, so `required` has to refuse that one.
   */
  protected readonly form = this.forms.group({
    pass: ['', [Validators.required, Validators.minLength(8), Validators.maxLength(200)]],
  });
  /**
   * The keys have to be the names under which Angular reports the errors, in lower case:
   * `minLength` as a key would match nothing.
   */
  protected readonly errorOf = errorTexts({
    required: REQUIRED,
    minlength: SHORT_PASSWORD,
    maxlength: LONG_PASSWORD,
  });
  protected readonly hide = signal(true);

  constructor() {
    hideFromSearchEngines();
    inject(MetaService).updateTitle($localize`:@@accounts.recovery.pageTitle:Password recovery`);
    // Render callbacks run only in a browser, so rendering on a server does not send the hash.
    afterNextRender(() => this.verifyUrlHash());
  }

  /**
   * Takes the password as it stands, without asking whether the form is valid; the submit button
   * is what stays disabled until it is.
   */
  resetPassword(): void {
    void this.store.resetPassword(
      { hash: this.hash, newPassword: this.form.getRawValue().pass },
      {
        onSuccess: () => {
          this.toasts.success(
            SUCCESS,
            $localize`:@@accounts.recovery.success:Password changed correctly`,
          );
          // Without a session a change of route is enough.
          if (!this.jwt.loggedIn) return void this.router.navigate(['/login']);
          // A new password ends all sessions, so this browser's too.
          this.jwt.logout();
          // Comes after the logout, or the login page would start with the old token still stored.
          this.pages.loadLogin();
        },
        onError: (error) => this.toasts.failure(error),
      },
    );
  }

  /**
   * Read from the route at each use, so the check and the reset send the same value: 'mailed' for
   * /password-recovery/mailed.
   */
  private get hash(): string {
    return this.route.snapshot.params['hash'];
  }

  /**
   * Only a failure has a consequence; a valid hash leaves the form as it is.
   */
  private verifyUrlHash(): void {
    void this.store.verifyUrlHash(this.hash, {
      // Without an answer the link may well be valid: the new password will tell.
      onError: (error) => {
        if (isRefusal(error)) showMissingPage(this.router);
      },
    });
  }
}
