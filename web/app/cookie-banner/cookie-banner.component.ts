import { Component, OnDestroy, ViewEncapsulation } from '@angular/core';
import { environment } from '@kernel/environment/environment';
import 'cookieconsent';

interface Popup {
  destroy(): void;
}

declare const cookieconsent: { Popup: new (settings: object) => Popup };

/** Asks visitors of the web site about cookies, until they have answered once. */
@Component({
  selector: 'app-cookie-banner',
  template: '',
  styleUrl: './cookie-banner.component.css',
  // The banner hangs itself into the document's body.
  encapsulation: ViewEncapsulation.None,
})
export class CookieBannerComponent implements OnDestroy {
  private readonly popup = new cookieconsent.Popup({
    cookie: { domain: new URL(environment.SERVER).hostname },
    position: 'bottom-right',
    content: {
      message:
        'Quorvel Games uses third party cookies to ensure you get the best experience on our platform.',
    },
    palette: { popup: { background: '#000' }, button: { background: '#f1d600' } },
    theme: 'block',
    type: 'info',
  });

  ngOnDestroy(): void {
    this.popup.destroy();
  }
}
