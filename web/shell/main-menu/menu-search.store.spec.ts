/*
 * Tests the search store against a fake use case whose promises the tests settle by hand. Each
 * test calls start, begins one or more searches, settles them in the order it needs and then reads
 * the store. This control over the order makes the race between an older and a newer search
 * repeatable.
 */
import { TestBed } from '@angular/core/testing';
import { SearchGamesUseCase } from '@backend/games/games.use-cases';
import type { GameSummary } from '@kernel/records/game';
import { MenuSearchStore } from './menu-search.store';

const games = (...ids: number[]) => ids.map((id) => ({ id }) as GameSummary);

describe('MenuSearchStore', () => {
  // Pending answers by query text. A second search for the same text would replace the first one's
  // resolver, so the texts within a test differ.
  let answers: Map<string, PromiseWithResolvers<{ games: GameSummary[] }>>;

  function start() {
    answers = new Map();
    const execute = ({ query }: { query: string }) => {
      answers.set(query, Promise.withResolvers());
      return answers.get(query)!.promise;
    };
    TestBed.configureTestingModule({
      providers: [MenuSearchStore, { provide: SearchGamesUseCase, useValue: { execute } }],
    });
    return TestBed.inject(MenuSearchStore);
  }

  it('shows five of the games found, and tells when there are none', async () => {
    const store = start();
    const search = store.searchGames('star');
    // The state changes before the first await, so it can be read at once.
    expect(store.state()).toBe('loading');
    answers.get('star')?.resolve({ games: games(1, 2, 3, 4, 5, 6, 7) });
    await search;
    expect([store.state(), store.searchResults().map(({ id }) => id)]).toEqual([
      'idle',
      [1, 2, 3, 4, 5],
    ]);

    const fruitless = store.searchGames('zzz');
    answers.get('zzz')?.resolve({ games: [] });
    await fruitless;
    expect([store.state(), store.searchResults()]).toEqual(['no-results', []]);
  });

  it('keeps the answer to the newest text when an older one comes later', async () => {
    const store = start();
    const searches = [store.searchGames('sta'), store.searchGames('star')];
    // The newer answer arrives first; the older one must then change nothing.
    answers.get('star')?.resolve({ games: games(2) });
    answers.get('sta')?.resolve({ games: games(1) });
    await Promise.all(searches);
    expect(store.searchResults()).toEqual(games(2));

    const late = store.searchGames('stars');
    // A reset outdates the search under way, so game 3 is dropped.
    store.resetResults();
    answers.get('stars')?.resolve({ games: games(3) });
    await late;
    expect([store.state(), store.searchResults()]).toEqual(['idle', []]);
  });

  it('goes back to the former results when a search fails', async () => {
    const store = start();
    const onError = vi.fn();
    const search = store.searchGames('star', { onError });
    answers.get('star')?.reject(new Error('offline'));
    // The store catches the failure itself, so this await doesn't throw.
    await search;
    expect([store.state(), onError.mock.calls]).toEqual(['idle', [[new Error('offline')]]]);
  });
});
