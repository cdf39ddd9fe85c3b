/*
 * Two small stores that each delete one kind of game, approved or pending, by handing the use
 * case's execution to `run` of withOneRequest together with the caller's hooks.
 */
import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { DeleteApprovedGameUseCase } from '@backend/games/games.use-cases';
import { DeletePendingGameUseCase } from '@backend/pending-games/pending-games.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { withOneRequest } from '@kernel/requests/with-one-request';

/**
 * What both deletions need; `id` is that of an approved or a pending game, depending on the store.
 */
interface Deletion {
  readonly id: number;
  /** Empty for a user without one. */
  readonly password: string;
}

export const DeleteApprovedGameStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, deletion = inject(DeleteApprovedGameUseCase)) => ({
    // Unlike a pending game, an approved one also takes a two-factor code.
    deleteApproved: (game: Deletion & { readonly twoFactorCode: string }, hooks: Hooks) =>
      run(deletion.execute(game), hooks),
  })),
);

export const DeletePendingGameStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, deletion = inject(DeletePendingGameUseCase)) => ({
    deletePending: (game: Deletion, hooks: Hooks) => run(deletion.execute(game), hooks),
  })),
);
