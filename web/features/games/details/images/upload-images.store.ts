import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { DeleteGameImageUseCase, UpdateGameImagesUseCase } from '@backend/games/games.use-cases';
import {
  DeletePendingGameImageUseCase,
  UpdatePendingGameImagesUseCase,
} from '@backend/pending-games/pending-games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { nameAttempt } from '@kernel/requests/name-attempt';

interface Game {
  readonly gameId: number;
  readonly isPendingGame: boolean;
}

export const UploadImagesStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods(
    (
      store,
      upload = inject(UpdateGameImagesUseCase),
      uploadPending = inject(UpdatePendingGameImagesUseCase),
      removal = inject(DeleteGameImageUseCase),
      removalPending = inject(DeletePendingGameImageUseCase),
    ) => {
      let attempt = nameAttempt();

      async function run<Result>(work: Promise<Result>, hooks: Hooks<Error, Result>) {
        patchState(store, { state: 'loading' });
        const [result, failure] = await toResultPair(work);
        patchState(store, { state: 'idle' });
        if (failure) hooks.onError(failure);
        else hooks.onSuccess(result as Result);
      }

      return {
        /** Answers with all images that the game has now. */
        uploadImages: (
          { gameId, isPendingGame, images }: Game & { readonly images: FileList },
          hooks: Hooks<Error, { newImages: string[] }>,
        ) =>
          run(
            isPendingGame
              ? uploadPending.execute({ pendingGameId: gameId, images, attempt })
              : upload.execute({ gameId, images, attempt }),
            {
              ...hooks,
              onSuccess: (stored) => {
                attempt = nameAttempt();
                hooks.onSuccess(stored);
              },
            },
          ),

        deleteImage: (
          { gameId, isPendingGame, imageName }: Game & { readonly imageName: string },
          hooks: Hooks,
        ) =>
          run(
            isPendingGame
              ? removalPending.execute({ pendingGameId: gameId, imageName })
              : removal.execute({ gameId, imageName }),
            hooks,
          ),
      };
    },
  ),
);
