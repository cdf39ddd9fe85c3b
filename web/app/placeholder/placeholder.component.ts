/*
 * Shows a card that says the page is still to come, with a link to the home page unless the
 * address begins with that page's own.
 */
import { Component, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';

/** Stands in for pages that are not built yet. */
@Component({
  selector: 'app-placeholder',
  imports: [RouterLink],
  template: `
    <div class="night-page">
      <section class="card empty-state">
        <img src="assets/logoparty.svg" alt="" width="96" height="96" />
        <h1 i18n="@@app.placeholder.title">This page is on its way.</h1>
        @if (!isHome) {
          <a class="button button--primary" routerLink="/home" i18n="@@app.placeholder.home">
            Go to the home page
          </a>
        }
      </section>
    </div>
  `,
  styles: `
    h1 {
      color: var(--color-text);
      font-size: var(--text-xl);
    }
  `,
})
export class PlaceholderComponent {
  /**
   * Read once, when the component is created; as a prefix, so /home?page=2 counts too.
   */
  protected readonly isHome = inject(Router).url.startsWith('/home');
}
