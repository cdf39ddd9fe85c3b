import {
  Component,
  DOCUMENT,
  ElementRef,
  ViewEncapsulation,
  effect,
  inject,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { environment } from '@kernel/environment/environment';
import { AnalyticsTag } from './analytics-tag';

/** The cookie that remembers a visitor's answer, for a year. */
const ANSWER = 'cookieconsent_status';
const KEPT_SECONDS = 365 * 24 * 60 * 60;

/** Asks visitors of the web site about cookies, until they have answered once. */
@Component({
  selector: 'app-cookie-banner',
  template: `
    @if (!answer()) {
      <section #notice role="dialog" aria-live="polite" aria-label="Cookies">
        <p>
          Quorvel Games uses third party cookies to ensure you get the best experience on our
          platform.
          <a
            href="https://www.cookiesandyou.com"
            target="_blank"
            rel="noopener noreferrer nofollow"
            aria-label="learn more about cookies"
            >Learn more</a
          >
        </p>
        <button type="button" class="button button--small" (click)="agree()">Got it!</button>
      </section>
    }
  `,
  styleUrl: './cookie-banner.component.css',
  // The end of the page can be scrolled out from under the notice.
  host: { '[style.height.px]': 'height()' },
  // What is going on in the page decides whether the notice shows.
  encapsulation: ViewEncapsulation.None,
})
export class CookieBannerComponent {
  private readonly document = inject(DOCUMENT);
  /** Pixels at the window's lower end that the notice covers. */
  readonly height = model(0);
  protected readonly answer = signal(
    new RegExp(`(?:^|; )${ANSWER}=(\\w+)`).exec(this.document.cookie)?.[1],
  );
  private readonly notice = viewChild<ElementRef<HTMLElement>>('notice');

  constructor() {
    const analyticsTag = inject(AnalyticsTag);
    effect((onCleanup) => {
      const notice = this.notice()?.nativeElement;
      if (!notice) return this.height.set(0);
      const room = new ResizeObserver(() => {
        this.height.set(notice.offsetHeight ? notice.offsetHeight + 16 : 0);
      });
      room.observe(notice);
      onCleanup(() => room.disconnect());
    });
    effect(() => {
      const isAgreed = ['allow', 'dismiss'].includes(this.answer() ?? '');
      if (environment.analytics && isAgreed) analyticsTag.add(environment.analytics);
    });
  }

  protected agree(): void {
    const { hostname } = new URL(environment.SERVER);
    this.document.cookie = `${ANSWER}=dismiss; max-age=${KEPT_SECONDS}; domain=${hostname}; path=/`;
    this.answer.set('dismiss');
  }
}
