import { inject } from '@angular/core';
import { patchState, signalStoreFeature, withMethods, withState } from '@ngrx/signals';
import { GetGamesByFiltersUseCase } from '@backend/games/games.use-cases';
import type { GamesFilters } from '@kernel/ports/games.service';
import { withPages } from '@kernel/requests/with-pages';
import { withRequests } from '@kernel/requests/with-requests';
import { type ListedGame, listedGame } from '../listed-game';

interface GamesListState {
  readonly filters: GamesFilters;
  readonly games: readonly ListedGame[];
}

/**
 * Store feature of pages with a list of games: one page of those that match the filters. `Others`
 * names what else the page asks for.
 */
export const withGamesList = <Others extends string = never>(itemsPerPage: number) =>
  signalStoreFeature(
    withState<GamesListState>({ filters: { order: 'desc', orderBy: 'launchDate' }, games: [] }),
    withRequests<'games' | Others>(),
    withPages(itemsPerPage),
    withMethods((store, gamesByFilters = inject(GetGamesByFiltersUseCase)) => ({
      setFilters: (filters: GamesFilters) => patchState(store, { filters }),

      /** Loads the page that `page` and `filters` name. A failure leaves the shown one. */
      getGames: () =>
        store.loadPage(
          'games',
          async ({ page, limit }) => {
            const filters = { ...store.filters(), limit };
            const { games, total } = await gamesByFilters.execute({ page, filters });
            return { games, totalItems: total };
          },
          { onSuccess: ({ games }) => patchState(store, { games: games.map(listedGame) }) },
        ),
    })),
  );
