import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetGamesByFiltersUseCase } from '@backend/games/games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { GamesFilters } from '@kernel/ports/games.service';
import { GetPopularGamesQuery, GetRandomFeaturedGameQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { withGamesList } from '../games-list/with-games-list';
import { withGenres } from '@kernel/genres/with-genres';
import { type ListedGame, listedGame } from '../listed-game';

/** Ready-made sorts of the list. */
const PRESETS = {
  new: { order: 'desc', orderBy: 'launchDate' },
  'popular-month': { order: 'desc', orderBy: 'downloads', interval: '30d' },
  'top-rated': { order: 'desc', orderBy: 'score' },
  'most-downloaded': { order: 'desc', orderBy: 'downloads' },
} satisfies Record<string, GamesFilters>;

export type ExplorePreset = keyof typeof PRESETS;

interface ExploreState {
  readonly loading: {
    readonly popular: boolean;
    readonly mostDownloaded: boolean;
    readonly mostRated: boolean;
    readonly featured: boolean;
  };
  readonly explorePreset: ExplorePreset;
  readonly featuredGame: ListedGame | undefined;
  readonly popularGames: readonly ListedGame[];
  /** Shelves that are filled when they come into view. */
  readonly universe: {
    readonly mostRated: readonly ListedGame[];
    readonly mostDownloaded: readonly ListedGame[];
  };
}

type Callbacks = Pick<Hooks, 'onError'>;

const SHELF = { order: 'desc', limit: 9 } satisfies GamesFilters;

export const ExploreStore = signalStore(
  withGamesList(18),
  withGenres(),
  withState<ExploreState>({
    loading: { popular: false, mostDownloaded: false, mostRated: false, featured: false },
    explorePreset: 'new',
    featuredGame: undefined,
    popularGames: [],
    universe: { mostRated: [], mostDownloaded: [] },
  }),

  withMethods((store) => ({
    /** The list's filters from now on; `genre` is an id, or nothing for all of them. */
    setPreset(explorePreset: ExplorePreset, genre: string | null): void {
      store.setFilters({ ...PRESETS[explorePreset], genres: genre });
      patchState(store, { explorePreset });
    },

    /** Waits for what is on its way, with the flag set, and hands it on. */
    async load<Found>(
      flag: keyof ExploreState['loading'],
      answer: Promise<Found>,
      { onError }: Callbacks,
      onFound: (found: Found) => Partial<ExploreState>,
    ): Promise<void> {
      const setLoading = (isLoading: boolean) =>
        patchState(store, ({ loading }) => ({ loading: { ...loading, [flag]: isLoading } }));
      setLoading(true);
      const [found, failure] = await toResultPair(answer);
      if (failure) onError(failure);
      else patchState(store, onFound(found as Found));
      setLoading(false);
    },
  })),

  withMethods(
    (store, queryBus = inject(QueryBus), gamesByFilters = inject(GetGamesByFiltersUseCase)) => ({
      getPopularGames: (callbacks: Callbacks) =>
        store.load('popular', queryBus.execute(new GetPopularGamesQuery()), callbacks, (games) => ({
          popularGames: games.map(listedGame),
        })),

      getFeaturedGame: (callbacks: Callbacks) =>
        store.load(
          'featured',
          queryBus.execute(new GetRandomFeaturedGameQuery()),
          callbacks,
          (game) => ({ featuredGame: listedGame(game) }),
        ),

      getUniverseMostRatedGames: (callbacks: Callbacks) =>
        store.load(
          'mostRated',
          gamesByFilters.execute({ page: 1, filters: { ...SHELF, orderBy: 'score' } }),
          callbacks,
          ({ games }) => ({
            universe: { ...store.universe(), mostRated: games.map(listedGame) },
          }),
        ),

      getUniverseMostDownloadedGames: (callbacks: Callbacks) =>
        store.load(
          'mostDownloaded',
          gamesByFilters.execute({ page: 1, filters: { ...SHELF, orderBy: 'downloads' } }),
          callbacks,
          ({ games }) => ({
            universe: { ...store.universe(), mostDownloaded: games.map(listedGame) },
          }),
        ),
    }),
  ),
);
