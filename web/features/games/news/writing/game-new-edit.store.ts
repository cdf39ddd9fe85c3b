import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { EditGameNewUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { GetGameNewQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { GameNew } from '@kernel/records/game-new';
import { withOneRequest } from '@kernel/requests/with-one-request';

interface Edit {
  readonly post: GameNew;
  /** Nothing when the developer would rather keep what is stored. */
  readonly dataFrom: (stored: GameNew) => Parameters<EditGameNewUseCase['execute']>[0] | undefined;
  readonly hooks: Hooks<Error, { newCover: string }>;
}

export const GameNewEditStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, queryBus = inject(QueryBus), edit = inject(EditGameNewUseCase)) => ({
    /** A post is sent as a whole, so it is made from what is stored at that moment. */
    editGameNew({ post, dataFrom, hooks }: Edit): Promise<void> {
      const save = async () => {
        const query = new GetGameNewQuery({ gameNewId: `${post.id}` });
        const { gameNew } = await queryBus.execute(query);
        const data = dataFrom(gameNew);
        return data && edit.execute(data);
      };
      return run(save(), {
        ...hooks,
        onSuccess: (edited) => edited && hooks.onSuccess(edited),
      });
    },
  })),
);
