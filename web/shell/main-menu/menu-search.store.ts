/*
 * Searches for games by text and keeps the progress and the first results as signals, while a
 * counter settles which call may still write. A search takes the next number, shows loading,
 * awaits the use case and writes only if no later search or reset has raised the counter.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withProps, withState } from '@ngrx/signals';
import { SearchGamesUseCase } from '@backend/games/games.use-cases';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import type { GameSummary } from '@kernel/records/game';

const SHOWN_RESULTS = 5;

interface MenuSearchState {
  readonly state: 'idle' | 'loading' | 'no-results';
  readonly searchResults: readonly GameSummary[];
}

interface SearchHooks {
  readonly onSuccess?: () => void;
  readonly onError?: (error: unknown) => void;
}

/** The games found while the user types. */
export const MenuSearchStore = signalStore(
  withState<MenuSearchState>({ state: 'idle', searchResults: [] }),
  withProps(() => ({ isDesktop: inject(DesktopEnvironmentService).isDesktop })),
  withMethods((store, searchGamesUseCase = inject(SearchGamesUseCase)) => {
    // Kept outside the state, so raising it notifies no reader. With searches 1 and 2 under way,
    // the answer to 1 finds 2 here and is dropped.
    let newest = 0;

    return {
      async searchGames(query: string, hooks: SearchHooks = {}): Promise<void> {
        const search = ++newest;
        patchState(store, { state: 'loading' });
        try {
          const { games } = await searchGamesUseCase.execute({ query });
          // Only the answer to the newest text counts.
          if (search !== newest) return;
          patchState(store, {
            state: games.length === 0 ? 'no-results' : 'idle',
            searchResults: games.slice(0, SHOWN_RESULTS),
          });
          hooks.onSuccess?.();
        } catch (error) {
          if (search !== newest) return;
          hooks.onError?.(error);
          patchState(store, { state: 'idle' });
        }
      },

      /** Also forgets what is still on its way. */
      resetResults(): void {
        newest++;
        // An outdated search returns without touching the state, so loading has to be ended here.
        patchState(store, ({ state }) => ({
          state: state === 'loading' ? 'idle' : state,
          searchResults: [],
        }));
      },
    };
  }),
);
