import { Service, inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { optional, password, text } from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import type { Hooks } from '@kernel/domain/hooks';
import { AccountService } from '@kernel/ports/account.service';
import { withOneRequest } from '@kernel/requests/with-one-request';

@Service()
class DeleteAccountUseCase extends useCase(
  AccountService,
  { password: optional(password), twoFactorCode: optional(text) },
  (authService, proof) => authService.deleteAccount(proof.password, proof.twoFactorCode),
) {}

export const DeleteAccountStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, deletion = inject(DeleteAccountUseCase)) => ({
    deleteAccount: (proof: { password?: string; twoFactorCode?: string }, hooks: Hooks) =>
      run(deletion.execute(proof), hooks),
  })),
);
