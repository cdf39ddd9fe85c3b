import type { Analytics } from '@kernel/environment/environment';

type AnalyticsWindow = Window & { dataLayer?: unknown[] };

/** Puts the tag that counts visits into the page's head; it reads its orders from the queue. */
export function addAnalytics(document: Document, { script, property }: Analytics): void {
  const queue = ((document.defaultView as AnalyticsWindow).dataLayer ??= []);
  function order(..._words: unknown[]): void {
    // The tag takes orders only in this form.
    // eslint-disable-next-line prefer-rest-params
    queue.push(arguments);
  }
  order('js', new Date());
  order('config', property);

  const tag = document.createElement('script');
  const address = new URL(script);
  address.searchParams.set('id', property);
  tag.src = address.href;
  tag.async = true;
  document.head.append(tag);
}
