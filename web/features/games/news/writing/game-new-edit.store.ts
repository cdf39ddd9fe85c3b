import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { EditGameNewUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetGameNewQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { GameNew } from '@kernel/records/game-new';

interface Edit {
  readonly post: GameNew;
  /** Nothing when the developer would rather keep what is stored. */
  readonly dataFrom: (stored: GameNew) => Parameters<EditGameNewUseCase['execute']>[0] | undefined;
  readonly hooks: Hooks<Error, { newCover: string }>;
}

export const GameNewEditStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods((store, queryBus = inject(QueryBus), edit = inject(EditGameNewUseCase)) => ({
    /** A post is sent as a whole, so it is made from what is stored at that moment. */
    async editGameNew({ post, dataFrom, hooks }: Edit): Promise<void> {
      const save = async () => {
        const query = new GetGameNewQuery({ gameNewId: `${post.id}` });
        const { gameNew } = await queryBus.execute(query);
        const data = dataFrom(gameNew);
        return data && edit.execute(data);
      };
      patchState(store, { state: 'loading' });
      const [edited, failure] = await toResultPair(save());
      patchState(store, { state: 'idle' });
      if (failure) hooks.onError(failure);
      else if (edited) hooks.onSuccess(edited);
    },
  })),
);
