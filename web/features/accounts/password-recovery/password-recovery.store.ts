/*
 * Makes the two requests of the recovery page and reports how they ended through the caller's
 * hooks. `toResultPair` turns a failed request into a value, so a failure reaches `onError`
 * instead of being thrown. Only the reset moves `state`.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { ResetPasswordUseCase } from '@backend/account/account.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { VerifyPasswordRecoveryQuery } from '@kernel/queries/account.queries';
import { QueryBus } from '@kernel/queries/query-bus';

interface PasswordRecoveryState {
  /**
   * Runs from idle through loading to success, or back to idle after a failure, so that another
   * attempt can start.
   */
  readonly state: 'idle' | 'loading' | 'success';
}

export const PasswordRecoveryStore = signalStore(
  withState<PasswordRecoveryState>({ state: 'idle' }),

  withMethods((store, queryBus = inject(QueryBus), reset = inject(ResetPasswordUseCase)) => ({
    async verifyUrlHash(hash: string, { onError }: Pick<Hooks, 'onError'>): Promise<void> {
      const [, failure] = await toResultPair(
        queryBus.execute(new VerifyPasswordRecoveryQuery({ hash })),
      );
      if (failure) onError(failure);
    },

    async resetPassword(
      recovery: { hash: string; newPassword: string },
      hooks: Hooks,
    ): Promise<void> {
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(reset.execute(recovery));
      // Settled before a hook runs, so a hook that navigates away leaves no loading state behind.
      patchState(store, { state: failure ? 'idle' : 'success' });
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
    },
  })),
);
