import { Component, afterNextRender, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { ToastService } from '@kernel/toasts/toast.service';
import { SUCCESS } from '../texts';
import { VerifyEmailStore } from './verify-email.store';

/** Opened by the link of the mail that confirms an address. */
@Component({
  selector: 'app-verify-email',
  providers: [VerifyEmailStore],
  host: { class: 'night-page' },
  styleUrl: './verify-email.component.css',
  template: `
    @if (store.state() === 'success') {
      <div>
        <h1>{{ successMessage }}</h1>
        <img src="assets/logoparty.svg" alt="" width="250" height="250" />
      </div>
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
    afterNextRender(() => this.verifyEmail());
  }

  private verifyEmail(): void {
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
          void this.router.navigate(['/404']);
        },
      },
    );
  }
}
