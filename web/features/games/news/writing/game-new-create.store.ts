/*
 * Runs the use case that creates a post as the store's one request and passes the outcome to the
 * caller's hooks, which receive the new id and cover on success or an error.
 */
import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { CreateGameNewUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { withOneRequest } from '@kernel/requests/with-one-request';

interface Creation {
  readonly createData: Parameters<CreateGameNewUseCase['execute']>[0];
  readonly hooks: Hooks<Error, { newId: number; newCover: string }>;
}

export const GameNewCreateStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, creation = inject(CreateGameNewUseCase)) => ({
    createGameNew: ({ createData, hooks }: Creation) => run(creation.execute(createData), hooks),
  })),
);
