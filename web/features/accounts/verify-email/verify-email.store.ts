/*
 * Sends the hash to the use case and keeps how far that has got. The state is patched before a
 * hook is called, so hooks find the final state.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { VerifyEmailUseCase } from '@backend/account/account.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { isRefusal } from '@kernel/routing/is-refusal';

interface VerifyEmailState {
  readonly state: 'idle' | 'loading' | 'success' | 'unheard';
}

export const VerifyEmailStore = signalStore(
  withState<VerifyEmailState>({ state: 'idle' }),

  withMethods((store, verify = inject(VerifyEmailUseCase)) => ({
    async verifyEmail({ hash }: { hash: string }, hooks: Hooks): Promise<void> {
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(verify.execute({ hash }));
      if (failure) {
        // A refusal is an answer, so no retry is offered for it; any other failure counts as
        // unheard and brings up the retry panel.
        patchState(store, { state: isRefusal(failure) ? 'idle' : 'unheard' });
        hooks.onError(failure);
      } else {
        patchState(store, { state: 'success' });
        hooks.onSuccess();
      }
    },
  })),
);
