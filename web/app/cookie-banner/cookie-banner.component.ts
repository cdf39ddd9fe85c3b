import { Component, DOCUMENT, OnDestroy, ViewEncapsulation, inject, model } from '@angular/core';
import { environment } from '@kernel/environment/environment';
import 'cookieconsent';
import { addAnalytics } from './analytics';

interface Popup {
  readonly element: HTMLElement;
  destroy(): void;
}

/** What the banner remembers of a visitor who has not refused. */
const AGREED: readonly string[] = ['allow', 'dismiss'];

declare const cookieconsent: { Popup: new (settings: object) => Popup };

/** Asks visitors of the web site about cookies, until they have answered once. */
@Component({
  selector: 'app-cookie-banner',
  template: '',
  styleUrl: './cookie-banner.component.css',
  // The end of the page can be scrolled out from under the notice.
  host: { '[style.height.px]': 'height()' },
  // The banner hangs itself into the document's body.
  encapsulation: ViewEncapsulation.None,
})
export class CookieBannerComponent implements OnDestroy {
  private readonly document = inject(DOCUMENT);
  /** Pixels at the window's lower end that the notice covers. */
  readonly height = model(0);
  private isCounted = false;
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
    onInitialise: (answer: string) => this.heed(answer),
    onStatusChange: (answer: string) => this.heed(answer),
  });

  private readonly room = new ResizeObserver(() => {
    const { offsetHeight } = this.popup.element;
    this.height.set(offsetHeight ? offsetHeight + 16 : 0);
  });

  constructor() {
    this.room.observe(this.popup.element);
  }

  ngOnDestroy(): void {
    this.room.disconnect();
    this.popup.destroy();
  }

  /** Hears the answer, be it a new one or that of an earlier visit. */
  private heed(answer: string): void {
    if (!environment.analytics || this.isCounted || !AGREED.includes(answer)) return;
    this.isCounted = true;
    addAnalytics(this.document, environment.analytics);
  }
}
