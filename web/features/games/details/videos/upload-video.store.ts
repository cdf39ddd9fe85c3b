import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { DeleteGameVideoUseCase, UpdateGameVideosUseCase } from '@backend/games/games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';

interface Video {
  readonly gameId: number;
  readonly videoUrl: string;
}

export const UploadVideoStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods(
    (
      store,
      attachment = inject(UpdateGameVideosUseCase),
      removal = inject(DeleteGameVideoUseCase),
    ) => ({
      /** Answers with all videos that the game has now. */
      async uploadVideo(video: Video, hooks: Hooks<Error, string[]>): Promise<void> {
        patchState(store, { state: 'loading' });
        const [answer, failure] = await toResultPair(attachment.execute(video));
        patchState(store, { state: 'idle' });
        if (failure) hooks.onError(failure);
        else hooks.onSuccess(answer.newVideos);
      },

      async deleteVideo(video: Video, hooks: Hooks): Promise<void> {
        patchState(store, { state: 'loading' });
        const [, failure] = await toResultPair(removal.execute(video));
        patchState(store, { state: 'idle' });
        if (failure) hooks.onError(failure);
        else hooks.onSuccess();
      },
    }),
  ),
);
