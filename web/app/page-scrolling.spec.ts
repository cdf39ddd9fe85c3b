/*
 * Takes one router through a chain of navigations and checks where the window stands after each.
 * The steps build on one another: the history entries and places that earlier ones leave are what
 * the later ones go back to. Places are mostly polled, as the window moves only after a render.
 */
import { Location } from '@angular/common';
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { PageScrolling } from './page-scrolling';

@Component({
  template: `<div style="height: 3000px"></div>
    <h2 id="end">End</h2>
    <div style="height: 3000px"></div>`,
})
class LongPage {}

/** Has its content only after a while, like most pages, and is shorter for a moment. */
@Component({ template: '<div [style.height.px]="height()"></div>' })
class GrowingPage {
  protected readonly height = signal(3000);

  constructor() {
    // At 900 the window cannot stand at 1200 and is pushed up; at 4000 it can be put there again.
    setTimeout(() => this.height.set(900), 100);
    setTimeout(() => this.height.set(4000), 200);
  }
}

describe('PageScrolling', () => {
  const place = () => Math.round(scrollY);

  it('begins pages at their top, leaves tabs alone, and leads back to where one was', async () => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'jams/:url', component: LongPage },
          { path: 'jams/:url/submissions', component: LongPage },
          { path: 'list', component: GrowingPage },
        ]),
      ],
    });
    TestBed.inject(PageScrolling);
    // Without it the router would not hear of the moves through the history below.
    TestBed.inject(Router).setUpLocationChangeListener();
    const harness = await RouterTestingHarness.create('/list');
    await expect.poll(() => document.body.scrollHeight).toBe(4000);
    scrollTo(0, 1200);

    await harness.navigateByUrl('/jams/winter');
    await expect.poll(place).toBe(0);
    scrollTo(0, 500);
    await harness.navigateByUrl('/jams/winter/submissions?page=2');
    // The place is 500 already, so polling would pass at once; a wrong jump needs time to show.
    await new Promise((done) => setTimeout(done, 100));
    expect(place()).toBe(500);
    await harness.navigateByUrl('/jams/summer#end');
    const heading = () => document.querySelector('#end')!.getBoundingClientRect().top;
    await expect.poll(heading).toBeLessThan(50);

    // Back past the submissions and winter to the list, which was left at 1200.
    TestBed.inject(Location).historyGo(-3);
    await expect.poll(() => document.body.scrollHeight).toBe(4000);
    await expect.poll(place).toBe(1200);

    // From before the page was loaded anew: its number now means the first page above.
    TestBed.inject(Location).go('/jams/autumn', '', { navigationId: 1 });
    await harness.navigateByUrl('/jams/winter');
    scrollTo(0, 500);
    TestBed.inject(Location).back();
    // Only "1 /list" has a place, not "1 /jams/autumn", so this counts as a new page.
    await expect.poll(place).toBe(0);
  });
});
