/*
 * Sends a moderator's decision to its use case and reports the result in a toast. The four public
 * decisions differ only in the use case they execute; all pass through decide, which tracks the
 * request through run and tells the dialog by onSettled when the matter is closed.
 */
import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { withOneRequest } from '@kernel/requests/with-one-request';
import { isGone } from '@kernel/toasts/failure-reason';
import { ToastService } from '@kernel/toasts/toast.service';
import {
  BanGameUseCase,
  BanJamUseCase,
  BanUserUseCase,
  RejectPendingGameUseCase,
} from '../data/moderation.use-cases';
import type { ToastText } from '../reviews/panel-texts';

/**
 * Takes the input type from execute itself, so the store's methods follow a change in a use case.
 */
type InputOf<UseCase extends { execute(input: never): unknown }> = Parameters<
  UseCase['execute']
>[0];

interface Outcome {
  /** What the moderator reads when it has worked. */
  readonly done: ToastText;
  /** The matter is settled, by this decision or by a colleague who was faster. */
  readonly onSettled: () => void;
}

/** Carries out what is decided in a dialog; each dialog has one of its own. */
export const DecisionStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, toasts = inject(ToastService)) => ({
    // The work is a promise that has already started: run watches the request but doesn't launch
    // it.
    decide: (work: Promise<void>, { done, onSettled }: Outcome): Promise<void> =>
      run(work, {
        onSuccess: () => {
          toasts.success(done.title, done.text);
          onSettled();
        },
        onError: (failure) => {
          toasts.failure(failure);
          // A failure is shown in either case, but only one that isGone recognises settles the
          // matter; after others, such as the 401 in the spec, the dialog stays open.
          if (isGone(failure)) onSettled();
        },
      }),
  })),
  withMethods(
    (
      { decide },
      rejection = inject(RejectPendingGameUseCase),
      gameBan = inject(BanGameUseCase),
      jamBan = inject(BanJamUseCase),
      userBan = inject(BanUserUseCase),
    ) => ({
      rejectPendingGame: (game: InputOf<RejectPendingGameUseCase>, outcome: Outcome) =>
        decide(rejection.execute(game), outcome),
      banGame: (ban: InputOf<BanGameUseCase>, outcome: Outcome) =>
        decide(gameBan.execute(ban), outcome),
      banJam: (ban: InputOf<BanJamUseCase>, outcome: Outcome) =>
        decide(jamBan.execute(ban), outcome),
      banUser: (ban: InputOf<BanUserUseCase>, outcome: Outcome) =>
        decide(userBan.execute(ban), outcome),
    }),
  ),
);
