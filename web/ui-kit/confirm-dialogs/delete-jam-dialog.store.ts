import { inject } from '@angular/core';
import { DeleteJamUseCase } from '@backend/jams/jams.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';

interface Deletion {
  readonly id: number;
  /** Empty for a user without one. */
  readonly password: string;
}

export const DeleteJamDialogStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods((store, deletion = inject(DeleteJamUseCase)) => ({
    async deleteJam(input: Deletion, hooks: Hooks): Promise<void> {
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(deletion.execute(input));
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
      patchState(store, { state: 'idle' });
    },
  })),
);
