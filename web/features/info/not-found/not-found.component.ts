/*
 * Shows a fixed 404 page. On creation it asks to be kept out of search engines and sets its title,
 * and after that nothing on it changes; it sets no canonical address, unlike the other info pages.
 */
import { Component, inject } from '@angular/core';
import { hideFromSearchEngines } from '@kernel/meta/hide-from-search-engines';
import { MetaService } from '@kernel/meta/meta.service';

/** Where addresses end that lead nowhere, and links that are no longer valid. */
@Component({
  selector: 'app-not-found',
  styleUrl: './not-found.component.css',
  template: `
    <picture>
      <source media="(max-width: 660px)" srcset="assets/img/space-mobile.png" />
      <img src="assets/img/space.png" alt="" />
    </picture>
    <h1>404</h1>
    <p i18n="@@info.notFound.text">Oops! It looks like you are lost...</p>
  `,
})
export class NotFoundComponent {
  constructor() {
    hideFromSearchEngines();
    inject(MetaService).updateTitle('404');
  }
}
