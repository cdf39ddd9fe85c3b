/*
 * Tests the search page with the real router and a fake server, so that address, requests and
 * controls are checked against each other. A test calls `open` first, since that sets the
 * `harness` which the helpers read. It then answers the expected request with `found`, acts on the
 * page and answers the request that follows. The query strings given to `found` are thus checks
 * themselves: they state the page, sort and filters that the component has to ask for.
 */
import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { loadGenresSuccess } from '@kernel/genres/genres.reducer';
import { ToastService } from '@kernel/toasts/toast.service';
import { Store } from '@ngrx/store';
import { answer, game, provideCatalogueServer } from '../testing/catalogue-server';
import { AdvancedSearchComponent } from './advanced-search.component';

describe('AdvancedSearchComponent', () => {
  let harness: RouterTestingHarness;

  async function open(address: string) {
    TestBed.configureTestingModule({
      providers: [
        provideCatalogueServer(),
        provideRouter([{ path: 'games', component: AdvancedSearchComponent }]),
        provideLocationMocks(),
      ],
    });
    harness = await RouterTestingHarness.create(address);
  }
  // Replies with a single game whatever the total says, then waits for the page to take it in. The
  // default total of 60 makes four pages at 18 a page.
  const found = (request: string, totalItems = 60) =>
    answer(`games?${request}`, { totalItems, games: [game(1)] }).then(() => settle());
  async function settle() {
    // The page's store hears of an answer a moment later.
    await new Promise((done) => setTimeout(done));
    await harness.fixture.whenStable();
  }
  const address = () => TestBed.inject(Location).path();
  const page = () => harness.routeNativeElement!;
  // Matches the whole trimmed text of the label, and expects the input inside it.
  const control = (label: string) =>
    [...page().querySelectorAll('label')]
      .find((element) => element.textContent.trim() === label)!
      .querySelector('input')!;
  const press = (name: string) =>
    page().querySelector<HTMLButtonElement>(`button[aria-label="${name}"]`)!.click();

  it('writes the sort that it starts with into the address', async () => {
    await open('/games');
    await found('page=1&order=desc&orderBy=launchDate&limit=18');
    // Only the sort is written; the page and the limit of the request stay out of the address.
    expect(address()).toBe('/games?order=desc&orderBy=launchDate');
    expect(document.title).toBe('Explore most recent games');
  });

  it('takes its filters from the address and keeps them there', async () => {
    // `from` is not a filter: it has to stay in the address through all changes and must not turn
    // up in a request.
    await open('/games?order=desc&orderBy=score&genres=26&page=3&from=mail');
    // The genre controls are found by name, so the store needs the genres before the test looks
    // for them.
    TestBed.inject(Store).dispatch(
      loadGenresSuccess({
        genres: [
          { id: 16, name: 'Action' },
          { id: 26, name: 'Horror' },
        ],
      }),
    );
    await found('page=3&order=desc&orderBy=score&genres=26&limit=18');
    expect(control('Horror').checked).toBe(true);

    press('next page');
    await found('page=4&order=desc&orderBy=score&genres=26&limit=18');
    control('Action').click();
    // A changed filter leads from page 4 back to page 1. Action joins Horror instead of replacing
    // it.
    await found('page=1&order=desc&orderBy=score&genres=16,26&limit=18');
    expect(address()).toBe('/games?from=mail&order=desc&orderBy=score&genres=16,26&page=1');

    // The panel's button resets the filters: the genres go and the sort returns from score to
    // launch date.
    page().querySelector<HTMLButtonElement>('app-filter-panel > button')!.click();
    await found('page=1&order=desc&orderBy=launchDate&limit=18');
    expect(address()).toBe('/games?from=mail&order=desc&orderBy=launchDate&page=1');
    expect(control('Horror').checked).toBe(false);

    control('Mac').click();
    await found('page=1&order=desc&orderBy=launchDate&system=mac&limit=18');
    control('Linux').click();
    // Linux was picked second but is named first, so the order of the values does not follow the
    // clicks.
    await found('page=1&order=desc&orderBy=launchDate&system=linux,mac&limit=18');
  });

  it('drops the filter whose chip is closed', async () => {
    await open('/games?order=asc&orderBy=launchDate&technologies=Go,C,Go&title=moon');
    await found('page=1&order=asc&orderBy=launchDate&title=moon&technologies=Go,C,Go&limit=18');
    // Go stands twice in the address, and closing its chip has to remove both.
    press('Remove filter Technology: Go');
    await found('page=1&order=asc&orderBy=launchDate&title=moon&technologies=C&limit=18');
    press('Remove filter Title: moon');
    await found('page=1&order=asc&orderBy=launchDate&technologies=C&limit=18');
    const title = page().querySelector<HTMLInputElement>('#search-title')!;
    expect(title.value).toBe('');

    const enter = () => title.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    enter();
    await found('page=1&order=asc&orderBy=launchDate&technologies=C&limit=18');
    const location = TestBed.inject(Location);
    // A single step back reaches the address that still had the title. Pressing Enter without a
    // change has therefore sent a request but added no entry to the history.
    location.back();
    expect(address()).toContain('title=moon');

    location.forward();
    title.value = "it's";
    enter();
    await found("page=1&order=asc&orderBy=launchDate&title=it's&technologies=C&limit=18");
    // As browsers write it.
    location.replaceState(address().replace("'", '%27'));
    enter();
    await found("page=1&order=asc&orderBy=launchDate&title=it's&technologies=C&limit=18");
    // Again one step is enough to leave the title behind: the address with `%27` has to count as
    // the same search as the one with a plain apostrophe.
    location.back();
    expect(address()).not.toContain('title');
  });

  it('leads from the open filters of narrow screens to the games that they have found', async () => {
    await open('/games?order=desc&orderBy=launchDate');
    await found('page=1&order=desc&orderBy=launchDate&limit=18');
    const toggle = page().querySelector<HTMLButtonElement>('.toggle')!;
    toggle.click();
    await settle();
    control('With tutorials').click();
    // A total of 1 brings out the singular in the button's text.
    await found('page=1&order=desc&orderBy=launchDate&hasTutorials=true&limit=18', 1);
    const show = page().querySelector<HTMLButtonElement>('.show')!;
    expect(show.textContent.trim()).toBe('Show 1 game');
    // Set without any event, so the new title can reach the request only if the button reads the
    // field when pressed.
    page().querySelector<HTMLInputElement>('#search-title')!.value = 'moon';
    show.click();
    await found('page=1&order=desc&orderBy=launchDate&title=moon&hasTutorials=true&limit=18', 1);
    // Besides searching, the button closes the filters and moves the focus to the results, where
    // keyboard users can go on.
    expect(toggle.ariaExpanded).toBe('false');
    expect(document.activeElement).toBe(page().querySelector('.results'));
  });

  it('tells of a failure and keeps the games', async () => {
    await open('/games?order=desc&orderBy=launchDate');
    await found('page=1&order=desc&orderBy=launchDate&limit=18');
    const error = vi.spyOn(TestBed.inject(ToastService), 'error');
    press('last page');
    await answer('games?page=4&order=desc&orderBy=launchDate&limit=18', {}, 500);
    await settle();
    expect(error).toHaveBeenCalledOnce();
    // The card from the first answer has to outlast the failed load of page 4.
    expect(page().querySelectorAll('qg-cover-card')).toHaveLength(1);
  });
});
