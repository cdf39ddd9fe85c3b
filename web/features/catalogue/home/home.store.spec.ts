/*
 * Tests the home store against a fake server. Each test gets its store from `start`, begins a
 * load, answers the request that it expects and then reads the store's signals. The loads are
 * started without `await`, because they can end only after `answer` has replied.
 */
import { TestBed } from '@angular/core/testing';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { answer, game, provideCatalogueServer } from '../testing/catalogue-server';
import { GetActiveHomeBannerHandler } from './get-active-home-banner.handler';
import { HomeStore } from './home.store';

describe('HomeStore', () => {
  function start() {
    // The store logs failed loads, and one test makes a load fail on purpose.
    vi.spyOn(console, 'error').mockReturnValue();
    TestBed.configureTestingModule({
      providers: [
        HomeStore,
        provideCatalogueServer(),
        provideQueryBus([GetActiveHomeBannerHandler]),
      ],
    });
    return TestBed.inject(HomeStore);
  }
  const recent = 'games?page=1&order=desc&orderBy=launchDate&limit=15';

  it('shows the three games launched last, and keeps them when the server fails', async () => {
    const store = start();
    const loading = store.getGames();
    expect(store.isLoading('games')).toBe(true);
    // One game more than the store keeps, so that the cut shows: 4, 3 and 2 stay.
    await answer(recent, { totalItems: 4, games: [4, 3, 2, 1].map((id) => game(id)) });
    await loading;
    const again = store.getGames();
    await answer(recent, {}, 500);
    await again;
    expect(store.latestGames().map(({ id }) => id)).toEqual([4, 3, 2]);
    expect(store.isLoading('games')).toBe(false);
  });

  // An empty string and a missing field both have to end as null.
  it.each([
    [{ banner: 'party.webp', link: '/jams/party' }, ['party.webp', '/jams/party']],
    [{ banner: 'party.webp', link: '' }, ['party.webp', null]],
    [{ banner: '' }, [null, null]],
  ])('takes the banner %o', async (banner, expected) => {
    const store = start();
    const loading = store.getHomeBannerIfExists();
    await answer('home-banners/active', banner);
    await loading;
    expect([store.banner(), store.bannerLink()]).toEqual(expected);
  });

  it('shows the page of articles asked for last', async () => {
    const store = start();
    void store.getArticles();
    store.setPage(2);
    void store.getArticles();
    // The second request is answered first, and the late answer for page 1 must not replace it.
    // With 10 articles a page, 21 make 3 pages.
    await answer('articles?page=2', { articles: [{ id: 2, content: '' }], totalItems: 21 });
    await vi.waitFor(() => expect(store.isLoading('articles')).toBe(false));
    await answer('articles?page=1', { articles: [{ id: 1, content: '' }], totalItems: 21 });
    expect([store.articles()[0]?.id, store.maxPages()]).toEqual([2, 3]);
  });
});
