/*
 * Keeps one page of a game's posts, six at most, together with the game they belong to. A request
 * combines the paging that loadPage hands in with the game and an optional title filter, and its
 * answer replaces posts and game in one patch.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetGameNewsUseCase } from '@backend/game-news/game-news.use-cases';
import type { GameNew, GameNewsGameInfo } from '@kernel/records/game-new';
import { withPages } from '@kernel/requests/with-pages';
import { withRequests } from '@kernel/requests/with-requests';
import { withEditRight } from '../shared/with-edit-right';

interface GameNewsState {
  readonly gameNews: readonly GameNew[];
  readonly gameInfo: GameNewsGameInfo;
}

interface NewsRequest {
  /** What the address names the game by. */
  readonly gameId: string;
  readonly titleFilter?: string | undefined;
  readonly onSuccess?: (game: GameNewsGameInfo) => void;
  /**
   * When absent, the key is left out of what loadPage gets instead of being passed as undefined.
   */
  readonly onError?: (failure: Error) => void;
}

/** One page of a game's news. */
export const GameNewsStore = signalStore(
  withState<GameNewsState>({
    gameNews: [],
    gameInfo: { id: 0, title: 'loading...', cover: 'loading...', images: [] },
  }),
  withRequests<'news'>(),
  withPages(6),
  withEditRight(),
  withMethods((store, listing = inject(GetGameNewsUseCase)) => ({
    // A titleFilter of 'fix' adds filters with that title; an empty or absent one adds no filters
    // at all.
    getNewsFromGame: ({ gameId, titleFilter, onSuccess, onError }: NewsRequest) =>
      store.loadPage(
        'news',
        (paging) =>
          listing.execute({
            gameId,
            ...paging,
            ...(titleFilter && { filters: { title: titleFilter } }),
          }),
        {
          // The state is patched first, so a caller's onSuccess already finds the new posts and
          // game in the store.
          onSuccess: ({ gameNews, gameInfo }) => {
            patchState(store, { gameNews, gameInfo });
            onSuccess?.(gameInfo);
          },
          ...(onError && { onError }),
        },
      ),
  })),
);
