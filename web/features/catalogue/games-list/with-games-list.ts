import { computed, inject } from '@angular/core';
import {
  patchState,
  signalStoreFeature,
  withComputed,
  withMethods,
  withState,
} from '@ngrx/signals';
import { GetGamesByFiltersUseCase } from '@backend/games/games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { GamesFilters } from '@kernel/ports/games.service';
import { type ListedGame, listedGame } from '../listed-game';

interface GamesListState {
  readonly state: 'idle' | 'loading';
  readonly page: number;
  readonly filters: GamesFilters;
  /** All matching games, not only those of the page. */
  readonly totalItems: number;
  readonly itemsPerPage: number;
  readonly games: readonly ListedGame[];
  /** Whether the last page asked for could not be loaded. */
  readonly hasFailed: boolean;
}

/** Store feature of pages with a list of games: one page of those that match the filters. */
export const withGamesList = (itemsPerPage: number) =>
  signalStoreFeature(
    withState<GamesListState>({
      state: 'idle',
      page: 1,
      filters: { order: 'desc', orderBy: 'launchDate' },
      totalItems: 0,
      itemsPerPage,
      games: [],
      hasFailed: false,
    }),

    withComputed((store) => ({
      maxPages: computed(() => Math.ceil(store.totalItems() / store.itemsPerPage())),
    })),

    withMethods((store, gamesByFilters = inject(GetGamesByFiltersUseCase)) => {
      let newest = 0;

      /** Loads the page that `page` and `filters` name. A failure leaves the shown one. */
      async function getGames({ onError }: Pick<Hooks, 'onError'>): Promise<void> {
        const search = ++newest;
        patchState(store, { state: 'loading' });
        const filters = { ...store.filters(), limit: store.itemsPerPage() };
        const [found, failure] = await toResultPair(
          gamesByFilters.execute({ page: store.page(), filters }),
        );
        // Only the answer to the newest request counts.
        if (search !== newest) return;
        if (found) {
          patchState(store, { games: found.games.map(listedGame), totalItems: found.total });
          // Other filters may have fewer pages than the one that was open.
          if (store.maxPages() > 0 && store.page() > store.maxPages()) {
            patchState(store, { page: store.maxPages() });
            return getGames({ onError });
          }
        } else onError(failure);
        patchState(store, { state: 'idle', hasFailed: !found });
      }

      return {
        getGames,
        setPage: (page: number) => patchState(store, { page }),
        setFilters: (filters: GamesFilters) => patchState(store, { filters }),
      };
    }),
  );
