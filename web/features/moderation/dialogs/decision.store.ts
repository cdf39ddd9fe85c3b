import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import {
  DeleteGameCommentUseCase,
  DeleteProfileCommentUseCase,
} from '@backend/comments/comments.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { CommentReport } from '@kernel/records/moderation';
import { doneOnce } from '../data/done-once';
import {
  BanGameUseCase,
  BanJamUseCase,
  BanUserUseCase,
  DeleteGameCommentReportUseCase,
  DeleteUserReportUseCase,
  RejectPendingGameUseCase,
} from '../data/moderation.use-cases';

type InputOf<UseCase extends { execute(input: never): unknown }> = Parameters<
  UseCase['execute']
>[0];

type Guard = (step: () => Promise<void>) => Promise<void>;

/** Carries out what is decided in a dialog; each dialog has one of its own. */
export const DecisionStore = signalStore(
  withState({ state: 'idle' as 'idle' | 'loading' }),
  withMethods((store) => ({
    async run(work: Promise<void>, { onSuccess, onError }: Partial<Hooks>): Promise<void> {
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(work);
      patchState(store, { state: 'idle' });
      if (failure) onError?.(failure);
      else onSuccess?.();
    },
  })),
  withMethods(
    (
      { run },
      rejection = inject(RejectPendingGameUseCase),
      gameBan = inject(BanGameUseCase),
      jamBan = inject(BanJamUseCase),
    ) => ({
      rejectPendingGame: (game: InputOf<RejectPendingGameUseCase>, hooks: Hooks) =>
        run(rejection.execute(game), hooks),
      banGame: (ban: InputOf<BanGameUseCase>, hooks: Hooks) => run(gameBan.execute(ban), hooks),
      banJam: (ban: InputOf<BanJamUseCase>, hooks: Hooks) => run(jamBan.execute(ban), hooks),
    }),
  ),
  withMethods(
    (
      { run },
      userBan = inject(BanUserUseCase),
      userReport = inject(DeleteUserReportUseCase),
      commentReport = inject(DeleteGameCommentReportUseCase),
      gameComment = inject(DeleteGameCommentUseCase),
      profileComment = inject(DeleteProfileCommentUseCase),
      banOnce = doneOnce(),
    ) => ({
      /** With `guard` around the ban itself. */
      banUser: (ban: InputOf<BanUserUseCase>, guard: Guard, hooks: Hooks) =>
        run(
          banOnce(JSON.stringify(ban), () => guard(() => userBan.execute(ban))),
          hooks,
        ),
      deleteUserReport: (reportId: number, hooks: Hooks) =>
        run(userReport.execute({ reportId }), hooks),
      deleteGameCommentReport: (reportId: number, hooks: Hooks) =>
        run(commentReport.execute({ reportId }), hooks),
      deleteUserComment({ type, comment }: CommentReport, hooks: Hooks): Promise<void> {
        const deletion = type === 'game' ? gameComment : profileComment;
        return run(deletion.execute({ commentId: comment.id }), hooks);
      },
    }),
  ),
);
