import { Location } from '@angular/common';
import { DOCUMENT, Service, inject } from '@angular/core';
import { GuardsCheckEnd, Router } from '@angular/router';
import type { Analytics } from '@kernel/environment/environment';

type AnalyticsWindow = Window & { dataLayer?: unknown[] };

/** Links from mails let whoever knows them into an account: what follows these words is secret. */
const MAIL_LINK = /(\/(?:password-recovery|verify-email)\/).*/;

/** What others may know of an address. */
const publicPart = (address: string) => address.replace(/[?#].*/, '').replace(MAIL_LINK, '$1');

/** The tag that counts visits. It reads its orders from a queue. */
@Service()
export class AnalyticsTag {
  private readonly document = inject(DOCUMENT);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private page = '';

  /** Puts it into the page's head. */
  add({ script, property }: Analytics): void {
    const { location, referrer, defaultView, head } = this.document;
    this.order('js', new Date());
    this.showPage(location.href, referrer);
    this.order('config', property);

    const tag = this.document.createElement('script');
    const address = new URL(script);
    address.searchParams.set('id', property);
    tag.src = address.href;
    tag.async = true;
    head.append(tag);

    // Each before the tag can notice by itself that there is another page.
    this.router.events.subscribe((event) => {
      if (event instanceof GuardsCheckEnd && event.shouldActivate) {
        this.showPage(location.origin + this.location.prepareExternalUrl(event.urlAfterRedirects));
      }
    });
    defaultView!.addEventListener('popstate', () => this.showPage(location.href));
  }

  /** What the tag isn't told of them, it reads from the browser: the whole addresses. */
  private showPage(address: string, referrer = this.page): void {
    const page = publicPart(address);
    if (page === this.page) return;
    this.page = page;
    this.order('set', { page_location: page, page_referrer: publicPart(referrer) });
  }

  private order(..._words: unknown[]): void {
    const queue = ((this.document.defaultView as AnalyticsWindow).dataLayer ??= []);
    // The tag takes orders only in this form.
    // eslint-disable-next-line prefer-rest-params
    queue.push(arguments);
  }
}
