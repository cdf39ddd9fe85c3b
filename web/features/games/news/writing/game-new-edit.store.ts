import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { EditGameNewUseCase } from '@backend/game-news/game-news.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';

interface Edit {
  readonly data: Parameters<EditGameNewUseCase['execute']>[0];
  readonly hooks: Hooks<Error, { newCover: string }>;
}

export const GameNewEditStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods((store, edit = inject(EditGameNewUseCase)) => ({
    async editGameNew({ data, hooks }: Edit): Promise<void> {
      patchState(store, { state: 'loading' });
      const [edited, failure] = await toResultPair(edit.execute(data));
      patchState(store, { state: 'idle' });
      if (failure) hooks.onError(failure);
      else hooks.onSuccess(edited);
    },
  })),
);
