import { Service } from '@angular/core';
import { useCase } from '@backend/use-case/use-case';
import { AccountService } from '@kernel/ports/account.service';

/** Starts an enrolment; its QR code is scanned with an authenticator app. */
@Service()
export class Enable2FAUseCase extends useCase(AccountService, {}, (authService) =>
  authService.enableTwoFactor(),
) {}
