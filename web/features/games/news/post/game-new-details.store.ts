/*
 * Holds one post with its game, loads them through a query and deletes the post through a use
 * case. The two requests run under names of their own, 'post' and 'deletion'. A deletion leaves
 * the state as it is, and the caller decides where to go next.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { DeleteGameNewUseCase } from '@backend/game-news/game-news.use-cases';
import { GetGameNewQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { GameNew, GameNewDetails, GameNewsGameInfo } from '@kernel/records/game-new';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import { isGone } from '@kernel/toasts/failure-reason';
import { withEditRight } from '../shared/with-edit-right';

interface GameNewDetailsState {
  readonly gameNew: GameNew | undefined;
  readonly gameInfo: GameNewsGameInfo;
}

interface PostRequest {
  /** What the address names the post by. */
  readonly newId: string;
  readonly onSuccess: (details: GameNewDetails) => void;
  readonly onError: (failure: Error) => void;
}

/** One post of a game's news. */
export const GameNewDetailsStore = signalStore(
  withState<GameNewDetailsState>({
    gameNew: undefined,
    gameInfo: { id: 0, title: 'loading...', cover: '', images: [] },
  }),
  withRequests<'post' | 'deletion'>(),
  withEditRight(),
  withMethods((store, queryBus = inject(QueryBus), deletion = inject(DeleteGameNewUseCase)) => ({
    // Takes the whole post, not just its changed fields, and leaves the game untouched.
    setGameNew: (gameNew: GameNew) => patchState(store, { gameNew }),

    getGameNew: ({ newId, onSuccess, onError }: PostRequest) =>
      store.load('post', () => queryBus.execute(new GetGameNewQuery({ gameNewId: newId })), {
        // The answer holds post and game under the names of the state, so it is patched in as it
        // is, before the caller is told.
        onSuccess: (details) => {
          patchState(store, details);
          onSuccess(details);
        },
        onError,
      }),

    async deleteGameNew(outcome: Outcome<void>): Promise<void> {
      // Needs a loaded post, as the id comes from the store and not from the address.
      const deleting = deletion.execute({ gameNewId: store.gameNew()!.id });
      // A first try may have gone unheard.
      const done = deleting.catch((failure: unknown) => {
        // A post that is already gone counts as deleted and ends in success; any other failure is
        // thrown on and reaches send.
        if (!isGone(failure)) throw failure;
      });
      await store.send('deletion', done, outcome);
    },
  })),
);
