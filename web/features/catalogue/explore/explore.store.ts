/*
 * Keeps what the showcase displays: the paged list with its filters, the genres, the featured
 * game, the popular games and two shelves. The loads defined here run through `store.load`, each
 * under a key of its own, so that one section can fail without the others. What arrives passes
 * through `listedGame` before it enters the state. `setPreset` loads nothing; a call of `getGames`
 * has to follow it.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetGamesByFiltersUseCase } from '@backend/games/games.use-cases';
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
  readonly explorePreset: ExplorePreset;
  /**
   * `undefined` until a game has come, and still so if the load fails.
   */
  readonly featuredGame: ListedGame | undefined;
  readonly popularGames: readonly ListedGame[];
  /** Shelves that are filled when they come into view. */
  readonly universe: {
    readonly mostRated: readonly ListedGame[];
    readonly mostDownloaded: readonly ListedGame[];
  };
}

/**
 * Taken from the state, so one name serves as the load's key and as the field to fill.
 */
type Shelf = keyof ExploreState['universe'];

const SHELF = { order: 'desc', limit: 9 } satisfies GamesFilters;

/** The page has more to show than what fails here: nobody needs to be told. */
const onError = (failure: Error) => console.error(failure);

/**
 * The list has 18 games a page. The type argument adds the keys under which the loads below are
 * tracked.
 */
export const ExploreStore = signalStore(
  withGamesList<'popular' | 'featured' | Shelf>(18),
  withGenres(),
  withState<ExploreState>({
    explorePreset: 'new',
    featuredGame: undefined,
    popularGames: [],
    universe: { mostRated: [], mostDownloaded: [] },
  }),

  withMethods(
    (store, queryBus = inject(QueryBus), gamesByFilters = inject(GetGamesByFiltersUseCase)) => {
      // Brings its own page and filters, so the list's stay as they are. `fillShelf('mostRated',
      // 'score')` asks for the first 9 games by score, best first.
      const fillShelf = (shelf: Shelf, orderBy: GamesFilters['orderBy']) =>
        store.load(
          shelf,
          () => gamesByFilters.execute({ page: 1, filters: { ...SHELF, orderBy } }),
          {
            onError,
            // Copies `universe` as it is when the answer comes, not when the load began. Both
            // shelves may be loading at once, and an older copy would wipe out the one that was
            // filled first.
            onSuccess: ({ games }) =>
              patchState(store, ({ universe }) => ({
                universe: { ...universe, [shelf]: games.map(listedGame) },
              })),
          },
        );

      return {
        /** The list's filters from now on; `genre` is an id, or nothing for all of them. */
        setPreset(explorePreset: ExplorePreset, genre: string | null): void {
          // `popular-month` with genre `5` becomes descending downloads, interval `30d`, genres
          // `5`.
          store.setFilters({ ...PRESETS[explorePreset], genres: genre });
          patchState(store, { explorePreset });
        },

        getPopularGames: () =>
          store.load('popular', () => queryBus.execute(new GetPopularGamesQuery()), {
            onError,
            onSuccess: (games) => patchState(store, { popularGames: games.map(listedGame) }),
          }),

        getFeaturedGame: () =>
          store.load('featured', () => queryBus.execute(new GetRandomFeaturedGameQuery()), {
            onError,
            onSuccess: (game) => patchState(store, { featuredGame: listedGame(game) }),
          }),

        getUniverseMostRatedGames: () => fillShelf('mostRated', 'score'),
        getUniverseMostDownloadedGames: () => fillShelf('mostDownloaded', 'downloads'),
      };
    },
  ),
);
