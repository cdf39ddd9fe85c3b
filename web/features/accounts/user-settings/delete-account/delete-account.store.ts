import { Service, inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { optional, password, text } from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { AccountService } from '@kernel/ports/account.service';

@Service()
export class DeleteAccountUseCase extends useCase(
  AccountService,
  { password: optional(password), twoFactorCode: optional(text) },
  (authService, proof) => authService.deleteAccount(proof.password, proof.twoFactorCode),
) {}

export const DeleteAccountStore = signalStore(
  withState<{ state: 'idle' | 'loading' }>({ state: 'idle' }),
  withMethods((store, deletion = inject(DeleteAccountUseCase)) => ({
    async deleteAccount(
      proof: { password?: string; twoFactorCode?: string },
      hooks: Hooks,
    ): Promise<void> {
      patchState(store, { state: 'loading' });
      const [, failure] = await toResultPair(deletion.execute(proof));
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
      patchState(store, { state: 'idle' });
    },
  })),
);
