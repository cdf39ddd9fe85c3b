import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { CreateGameNewUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';

interface Creation {
  readonly createData: Parameters<CreateGameNewUseCase['execute']>[0];
  readonly hooks: Hooks<Error, { newId: number; newCover: string }>;
}

export const GameNewCreateStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods((store, creation = inject(CreateGameNewUseCase)) => ({
    async createGameNew({ createData, hooks }: Creation): Promise<void> {
      patchState(store, { state: 'loading' });
      const [created, failure] = await toResultPair(creation.execute(createData));
      patchState(store, { state: 'idle' });
      if (failure) hooks.onError(failure);
      else hooks.onSuccess(created);
    },
  })),
);
