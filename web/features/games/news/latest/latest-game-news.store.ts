/*
 * Fetches the first page of a game's news without the bodies and keeps the posts in its state. A
 * successful answer replaces the list; a failure leaves it as it was and goes to the caller's
 * onError.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetGameNewsUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import type { GameNew } from '@kernel/records/game-new';
import { withOneRequest } from '@kernel/requests/with-one-request';

interface LatestNewsState {
  readonly itemsPerPage: number;
  readonly gameNews: readonly GameNew[];
}

interface NewsRequest {
  /** What the address names the game by. */
  readonly gameId: string;
  /**
   * Success is not the caller's to handle, as the store itself puts the posts into its state.
   */
  readonly hooks: Pick<Hooks, 'onError'>;
}

/** The newest posts of a game. */
export const LatestGameNewsStore = signalStore(
  withOneRequest(),
  withState<LatestNewsState>({ itemsPerPage: 3, gameNews: [] }),
  withMethods((store, listing = inject(GetGameNewsUseCase)) => ({
    // With itemsPerPage at 3, at most three posts are asked for.
    getNewsFromGame: ({ gameId, hooks }: NewsRequest): Promise<void> =>
      store.run(
        listing.execute({ gameId, limit: store.itemsPerPage(), page: 1, withoutBody: true }),
        { ...hooks, onSuccess: ({ gameNews }) => patchState(store, { gameNews }) },
      ),
  })),
);
