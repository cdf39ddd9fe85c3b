import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { LucideCircleCheck, LucideCircleX, LucideShieldCheck } from '@ui-kit/icons';
import { AppConstants } from '@kernel/environment/app-constants';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { showMissingPage } from '@kernel/routing/missing-page';
import { ToastService } from '@kernel/toasts/toast.service';
import { LoaderComponent } from '@ui-kit/loader/loader.component';
import { CheckTessolinTokenValidityHandler, TessolinAuthStore } from './tessolin-auth.store';

/** Where a user lets the command-line tool act on the account. */
@Component({
  selector: 'app-tessolin-auth',
  imports: [LoaderComponent, LucideCircleCheck, LucideCircleX, LucideShieldCheck],
  providers: [TessolinAuthStore, provideQueryBus([CheckTessolinTokenValidityHandler])],
  templateUrl: './tessolin-auth.component.html',
  styleUrl: './tessolin-auth.component.css',
})
export class TessolinAuthComponent implements OnInit {
  protected readonly store = inject(TessolinAuthStore);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastService);
  protected readonly media = `${AppConstants.BUCKET}/media`;

  private readonly reportError = (error: Error) => this.toasts.failure(error);

  constructor() {
    const meta = inject(MetaService);
    meta.updateTitle($localize`:@@accounts.cli.pageTitle:Authorize tessolin CLI`);
    meta.updateDescription(
      $localize`:@@accounts.cli.pageDescription:Authorize tessolin CLI to generate API Key`,
    );
    hideFromSearchEngines();
  }

  /** The tool's poll token. */
  private get code(): string {
    return this.route.snapshot.queryParamMap.get('code') ?? '';
  }

  ngOnInit(): void {
    if (!this.code) {
      showMissingPage(this.router);
      return;
    }
    void this.store.checkTokenValidity(this.code, {
      onSuccess: (authState) => {
        // The back end's word for a token that it does not know.
        if (authState === 'null') showMissingPage(this.router);
      },
      onError: this.reportError,
    });
  }

  async authorize(card: HTMLElement): Promise<void> {
    await this.store.authorizeTessolin(this.code, { onError: this.reportError });
    // The card shrinks to the answer, which small windows would have scrolled past.
    if (this.store.authState() === 'authorized') card.scrollIntoView();
  }
}
