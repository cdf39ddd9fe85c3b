/*
 * Remembers which platform's build is to be deleted and sends the deletion for it.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { DeleteGameVersionUseCase } from '@backend/games/games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import { withOneRequest } from '@kernel/requests/with-one-request';

interface DeleteGameVersionState {
  readonly selectedVersion: BuildPlatform | 'none';
}

export const DeleteGameVersionStore = signalStore(
  withOneRequest(),
  withState<DeleteGameVersionState>({ selectedVersion: 'none' }),
  withMethods((store, deletion = inject(DeleteGameVersionUseCase)) => ({
    setVersionToDelete: (selectedVersion: BuildPlatform | 'none') =>
      patchState(store, { selectedVersion }),

    async deleteVersion(
      { gameId }: { gameId: number },
      hooks: Hooks<Error, BuildPlatform>,
    ): Promise<void> {
      // Read once before the wait, so the success hook names the build that was deleted even if
      // the selection has changed meanwhile.
      const version = store.selectedVersion();
      // Without a selection no request is made and neither hook is called.
      if (version === 'none') return;
      await store.run(deletion.execute({ gameId, version }), {
        ...hooks,
        // Replaces the spread hook to hand on the platform instead of the request's own result.
        onSuccess: () => hooks.onSuccess(version),
      });
    },
  })),
);
