/*
 * Checks what the store asks the server for and what it keeps of the answers. The loads are
 * started without being awaited, since each one finishes only after `answer` has replied to its
 * request.
 */
import { TestBed } from '@angular/core/testing';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { answer, game, provideCatalogueServer } from '../testing/catalogue-server';
import { GetPopularGamesHandler, GetRandomFeaturedGameHandler } from './explore.handlers';
import { type ExplorePreset, ExploreStore } from './explore.store';

describe('ExploreStore', () => {
  function start() {
    TestBed.configureTestingModule({
      providers: [
        ExploreStore,
        provideCatalogueServer(),
        provideQueryBus([GetPopularGamesHandler, GetRandomFeaturedGameHandler]),
      ],
    });
    return TestBed.inject(ExploreStore);
  }

  // Each row gives a preset, a genre's id and the part of the query that they must make. With
  // `null` for the genre, the query has no `genres` at all.
  it.each<[ExplorePreset, string | null, string]>([
    ['new', null, 'orderBy=launchDate'],
    ['popular-month', '5', 'orderBy=downloads&interval=30d&genres=5'],
    ['top-rated', '5', 'orderBy=score&genres=5'],
    ['most-downloaded', null, 'orderBy=downloads'],
  ])('asks for "%s" games of genre %s', async (preset, genre, query) => {
    const store = start();
    store.setPreset(preset, genre);
    store.setPage(2);
    const loading = store.getGames();
    // 19 games at 18 a page make two pages.
    await answer(`games?page=2&order=desc&${query}&limit=18`, { totalItems: 19, games: [game(7)] });
    await loading;
    expect([store.maxPages(), store.games()[0]?.id]).toEqual([2, 7]);
  });

  it('turns back to the last page when other filters find fewer games', async () => {
    const store = start();
    store.setPage(3);
    const loading = store.getGames();
    const query = 'order=desc&orderBy=launchDate&limit=18';
    // Page 3 is empty, but the total of 1 shows that there is one page. The store must then ask
    // for page 1 by itself, within the same `getGames` call.
    await answer(`games?page=3&${query}`, { totalItems: 1, games: [] });
    await answer(`games?page=1&${query}`, { totalItems: 1, games: [game(1)] });
    await loading;
    expect([store.page(), store.games().length]).toEqual([1, 1]);
  });

  it('goes on without what cannot be loaded', async () => {
    const store = start();
    const loading = [
      store.getFeaturedGame(),
      store.getPopularGames(),
      store.getUniverseMostRatedGames(),
      store.getUniverseMostDownloadedGames(),
    ];
    const shelf = (orderBy: string) => `games?page=1&order=desc&limit=9&orderBy=${orderBy}`;
    await answer('games/random-featured', {}, 404);
    await answer('games/popular', {}, 500);
    // Answered in the other order than asked, and with different games, so that a mix-up of the
    // two shelves would show.
    await answer(shelf('downloads'), { totalItems: 1, games: [game(2)] });
    await answer(shelf('score'), { totalItems: 1, games: [game(1)] });
    // Also proves that a failed load does not reject: one rejection would fail the test here.
    await Promise.all(loading);
    expect(store.featuredGame()).toBeUndefined();
    expect(store.universe.mostRated()[0]?.id).toBe(1);
    expect(store.universe.mostDownloaded()[0]?.id).toBe(2);
    expect([store.hasFailed('featured'), store.hasFailed('popular')]).toEqual([true, true]);
  });
});
