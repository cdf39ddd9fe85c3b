/*
 * Confirms an email address with the hash from the route and shows how that went. After the first
 * render the component hands the hash to a store of its own, whose state picks the template: a
 * heading on success, a panel with a retry when no answer came, and nothing while idle or loading.
 * Toasts and the move to the missing page happen in the hooks that the store calls once its state
 * is set.
 */
import { Component, afterNextRender, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { isRefusal } from '@kernel/routing/is-refusal';
import { showMissingPage } from '@kernel/routing/missing-page';
import { SUCCESS, ToastService } from '@kernel/toasts/toast.service';
import { LoadFailedComponent } from '@ui-kit/load-failed/load-failed.component';
import { VerifyEmailStore } from './verify-email.store';

/** Opened by the link of the mail that confirms an address. */
@Component({
  selector: 'app-verify-email',
  imports: [LoadFailedComponent],
  providers: [VerifyEmailStore],
  host: { class: 'night-page' },
  styleUrl: './verify-email.component.css',
  template: `
    @if (store.state() === 'success') {
      <div>
        <h1>{{ successMessage }}</h1>
        <img src="assets/logoparty.svg" alt="" width="250" height="250" />
      </div>
    } @else if (store.state() === 'unheard') {
      <qg-load-failed (retry)="verifyEmail()">
        <ng-container i18n="@@accounts.verifyEmail.unheard">
          No answer came, so your email may not be verified yet.
        </ng-container>
      </qg-load-failed>
    }
  `,
})
export class VerifyEmailComponent {
  protected readonly store = inject(VerifyEmailStore);
  protected readonly successMessage = $localize`:@@accounts.verifyEmail.done:Email verified, you can close this window`;
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);

  constructor() {
    hideFromSearchEngines();
    // Such callbacks run in the browser only, so rendering on a server sends no request.
    afterNextRender(() => this.verifyEmail());
  }

  /**
   * Runs for the first attempt and again for each retry, with the hash that the route holds at
   * that moment.
   */
  protected verifyEmail(): void {
    const hash = this.route.snapshot.params['hash'];
    void this.store.verifyEmail(
      { hash },
      {
        onSuccess: () =>
          this.toasts.success(
            SUCCESS,
            $localize`:@@accounts.verifyEmail.success:Email verified correctly`,
          ),
        onError: (error) => {
          this.toasts.failure(error);
          // After a refusal the store is idle and the template empty, so the missing page takes
          // over. Other failures stay here with the retry.
          if (isRefusal(error)) showMissingPage(this.router);
        },
      },
    );
  }
}
