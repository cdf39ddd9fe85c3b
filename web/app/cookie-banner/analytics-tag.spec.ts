/*
 * Walks through several pages and compares the whole queue of orders, so that a missing, doubled
 * or misplaced one fails as surely as a leaked secret.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { AnalyticsTag } from './analytics-tag';

@Component({ template: '' })
class Page {}

it('tells the tag that counts visits nothing that follows the path, nor the secret of a mail', async () => {
  history.replaceState(null, '', '/en/password-recovery/secret?secret#secret');
  vi.spyOn(document, 'referrer', 'get').mockReturnValue('https://example.com/search?q=secret');
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', component: Page }])] });
  // The script's text is a mere comment, even with the id appended, so nothing empties the queue.
  TestBed.inject(AnalyticsTag).add({ script: 'data:text/javascript,//', property: 'site' });
  const pages = await RouterTestingHarness.create('/login?redirectTo=secret');
  await pages.navigateByUrl('/verify-email/secret');
  await pages.navigateByUrl('/home#secret');

  const { dataLayer } = window as Window & { dataLayer?: IArguments[] };
  // Each order is an arguments object, which would not equal a plain array.
  const orders = dataLayer!.map((order) => [...order]);
  const { origin } = location;
  const view = (page: string, referrer: string) => [
    'set',
    { page_location: page, page_referrer: referrer },
  ];
  // The first address loses everything from the question mark on, then what follows
  // password-recovery/. Each later view names the page before it as its referrer.
  expect(orders).toEqual([
    ['js', expect.any(Date)],
    view(`${origin}/en/password-recovery/`, 'https://example.com/search'),
    ['config', 'site'],
    view(`${origin}/login`, `${origin}/en/password-recovery/`),
    view(`${origin}/verify-email/`, `${origin}/login`),
    view(`${origin}/home`, `${origin}/verify-email/`),
  ]);
});
