import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { DeleteGameNewUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetGameNewQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { GameNew, GameNewDetails, GameNewsGameInfo } from '@kernel/records/game-new';
import { withEditRight } from '../shared/with-edit-right';

interface GameNewDetailsState {
  readonly state: 'idle' | 'loading';
  readonly gameNew: GameNew | undefined;
  readonly gameInfo: GameNewsGameInfo;
}

interface PostRequest {
  /** What the address names the post by. */
  readonly newId: string;
  readonly hooks: Hooks<Error, GameNewDetails>;
}

/** One post of a game's news. */
export const GameNewDetailsStore = signalStore(
  withState<GameNewDetailsState>({
    state: 'idle',
    gameNew: undefined,
    gameInfo: { id: 0, title: 'loading...', cover: '', images: [] },
  }),
  withEditRight(),
  withMethods((store, queryBus = inject(QueryBus), deletion = inject(DeleteGameNewUseCase)) => ({
    setGameNew: (gameNew: GameNew) => patchState(store, { gameNew }),

    async getGameNew({ newId, hooks }: PostRequest): Promise<void> {
      patchState(store, { state: 'loading' });
      const [details, failure] = await toResultPair(
        queryBus.execute(new GetGameNewQuery({ gameNewId: newId })),
      );
      patchState(store, { state: 'idle' });
      if (failure) return hooks.onError(failure);
      patchState(store, details);
      hooks.onSuccess(details);
    },

    async deleteGameNew(hooks: Hooks): Promise<void> {
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(deletion.execute({ gameNewId: store.gameNew()!.id }));
      patchState(store, { state: 'idle' });
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
    },
  })),
);
