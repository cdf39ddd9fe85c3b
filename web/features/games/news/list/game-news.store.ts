import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetGameNewsUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { GameNew, GameNewsGameInfo } from '@kernel/records/game-new';
import { withEditRight } from '../shared/with-edit-right';

interface GameNewsState {
  readonly state: 'idle' | 'loading';
  readonly page: number;
  readonly itemsPerPage: number;
  /** Of all pages. */
  readonly totalItems: number;
  readonly maxPages: number;
  readonly gameNews: readonly GameNew[];
  readonly gameInfo: GameNewsGameInfo;
}

interface NewsRequest {
  /** What the address names the game by. */
  readonly gameId: string;
  readonly titleFilter?: string | undefined;
  readonly hooks: Hooks<Error, GameNewsGameInfo>;
}

/** One page of a game's news. */
export const GameNewsStore = signalStore(
  withState<GameNewsState>({
    state: 'idle',
    page: 1,
    itemsPerPage: 6,
    totalItems: 0,
    maxPages: 1,
    gameNews: [],
    gameInfo: { id: 0, title: 'loading...', cover: 'loading...', images: [] },
  }),
  withEditRight(),
  withMethods((store, listing = inject(GetGameNewsUseCase)) => ({
    setPage: (page: number) => patchState(store, { page }),

    async getNewsFromGame({ gameId, titleFilter, hooks }: NewsRequest): Promise<void> {
      patchState(store, { state: 'loading' });
      const limit = store.itemsPerPage();
      const [found, failure] = await toResultPair(
        listing.execute({
          gameId,
          page: store.page(),
          limit,
          ...(titleFilter && { filters: { title: titleFilter } }),
        }),
      );
      patchState(store, { state: 'idle' });
      if (failure) return hooks.onError(failure);
      patchState(store, { ...found, maxPages: Math.ceil(found.totalItems / limit) });
      hooks.onSuccess(found.gameInfo);
    },
  })),
);
