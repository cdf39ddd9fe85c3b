import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetGameNewsUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { GameNew } from '@kernel/records/game-new';

interface LatestNewsState {
  readonly state: 'idle' | 'loading';
  readonly itemsPerPage: number;
  readonly gameNews: readonly GameNew[];
}

interface NewsRequest {
  /** What the address names the game by. */
  readonly gameId: string;
  readonly hooks: Pick<Hooks, 'onError'>;
}

/** The newest posts of a game. */
export const LatestGameNewsStore = signalStore(
  withState<LatestNewsState>({ state: 'idle', itemsPerPage: 3, gameNews: [] }),
  withMethods((store, listing = inject(GetGameNewsUseCase)) => ({
    async getNewsFromGame({ gameId, hooks }: NewsRequest): Promise<void> {
      patchState(store, { state: 'loading' });
      const [found, failure] = await toResultPair(
        listing.execute({ gameId, limit: store.itemsPerPage(), page: 1, withoutBody: true }),
      );
      if (failure) hooks.onError(failure);
      else patchState(store, { gameNews: found.gameNews });
      patchState(store, { state: 'idle' });
    },
  })),
);
