/*
 * Runs the attaching and the removing of a game's videos through the one run method that
 * withOneRequest provides. No list of videos is kept in the state; callers learn the result
 * through their hooks.
 */
import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { DeleteGameVideoUseCase, UpdateGameVideosUseCase } from '@backend/games/games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { withOneRequest } from '@kernel/requests/with-one-request';

interface Video {
  readonly gameId: number;
  readonly videoUrl: string;
}

export const UploadVideoStore = signalStore(
  withOneRequest(),
  withMethods(
    (
      { run },
      attachment = inject(UpdateGameVideosUseCase),
      removal = inject(DeleteGameVideoUseCase),
    ) => ({
      /** Answers with all videos that the game has now. */
      uploadVideo: (video: Video, hooks: Hooks<Error, string[]>) =>
        run(attachment.execute(video), {
          ...hooks,
          // Stands after the spread to replace the caller's onSuccess, which expects the bare list
          // and not the whole answer.
          onSuccess: ({ newVideos }) => hooks.onSuccess(newVideos),
        }),

      deleteVideo: (video: Video, hooks: Hooks) => run(removal.execute(video), hooks),
    }),
  ),
);
