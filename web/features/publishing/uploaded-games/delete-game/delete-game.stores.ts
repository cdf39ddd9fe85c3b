import { inject } from '@angular/core';
import {
  type WritableStateSource,
  patchState,
  signalStore,
  withMethods,
  withState,
} from '@ngrx/signals';
import { DeleteApprovedGameUseCase } from '@backend/games/games.use-cases';
import { DeletePendingGameUseCase } from '@backend/pending-games/pending-games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';

interface Deletion {
  readonly id: number;
  /** Empty for a user without one. */
  readonly password: string;
}

interface State {
  readonly state: 'idle' | 'loading';
}

const idle: State = { state: 'idle' };

async function run(store: WritableStateSource<State>, work: Promise<void>, hooks: Hooks) {
  patchState(store, { state: 'loading' });
  const [, failure] = await toResultPair(work);
  if (failure) hooks.onError(failure);
  else hooks.onSuccess();
  patchState(store, { state: 'idle' });
}

export const DeleteApprovedGameStore = signalStore(
  withState(idle),
  withMethods((store, deletion = inject(DeleteApprovedGameUseCase)) => ({
    deleteApproved: (game: Deletion & { readonly twoFactorCode: string }, hooks: Hooks) =>
      run(store, deletion.execute(game), hooks),
  })),
);

export const DeletePendingGameStore = signalStore(
  withState(idle),
  withMethods((store, deletion = inject(DeletePendingGameUseCase)) => ({
    deletePending: (game: Deletion, hooks: Hooks) => run(store, deletion.execute(game), hooks),
  })),
);
