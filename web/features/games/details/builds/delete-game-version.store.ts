import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { DeleteGameVersionUseCase } from '@backend/games/games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { BuildPlatform } from '@kernel/ports/build-upload';

interface DeleteGameVersionState {
  readonly state: 'idle' | 'loading';
  readonly selectedVersion: BuildPlatform | 'none';
}

export const DeleteGameVersionStore = signalStore(
  withState<DeleteGameVersionState>({ state: 'idle', selectedVersion: 'none' }),
  withMethods((store, deletion = inject(DeleteGameVersionUseCase)) => ({
    setVersionToDelete: (selectedVersion: BuildPlatform | 'none') =>
      patchState(store, { selectedVersion }),

    async deleteVersion(
      { gameId }: { gameId: number },
      hooks: Hooks<Error, BuildPlatform>,
    ): Promise<void> {
      const version = store.selectedVersion();
      if (version === 'none') return;
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(deletion.execute({ gameId, version }));
      patchState(store, { state: 'idle' });
      if (failure) hooks.onError(failure);
      else hooks.onSuccess(version);
    },
  })),
);
