/*
 * Sends image uploads and deletions to the use cases for published or pending games, chosen by
 * `isPendingGame`. Both actions go through the same run() of withOneRequest(), so they share one
 * request state. The name of the current upload attempt is kept in a closure, outside the state.
 */
import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { DeleteGameImageUseCase, UpdateGameImagesUseCase } from '@backend/games/games.use-cases';
import {
  DeletePendingGameImageUseCase,
  UpdatePendingGameImagesUseCase,
} from '@backend/pending-games/pending-games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { nameAttempt } from '@kernel/requests/name-attempt';
import { withOneRequest } from '@kernel/requests/with-one-request';

/**
 * Says which game is meant and which pair of use cases applies; it is not the game's record.
 */
interface Game {
  readonly gameId: number;
  readonly isPendingGame: boolean;
}

export const UploadImagesStore = signalStore(
  withOneRequest(),
  withMethods(
    (
      { run },
      upload = inject(UpdateGameImagesUseCase),
      uploadPending = inject(UpdatePendingGameImagesUseCase),
      removal = inject(DeleteGameImageUseCase),
      removalPending = inject(DeletePendingGameImageUseCase),
    ) => {
      // Belongs to this store instance. An upload that fails leaves the name unchanged, so a
      // repeated try carries the same one.
      let attempt = nameAttempt();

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
                // The upload is done, so the next one needs a new name. It is set before the
                // caller's hook, which might start another upload.
                attempt = nameAttempt();
                hooks.onSuccess(stored);
              },
            },
          ),

        // Takes a stored name, not a position in the list, and sends no attempt name.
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
