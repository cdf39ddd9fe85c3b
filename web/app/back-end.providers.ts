import { Provider } from '@angular/core';
import { HttpAccountService } from '@backend/account/http-account.service';
import { HttpEmailService } from '@backend/account/http-email.service';
import { HttpPasswordRecoveryService } from '@backend/account/http-password-recovery.service';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { AccountService } from '@kernel/ports/account.service';
import { EmailService } from '@kernel/ports/email.service';
import { GamesService } from '@kernel/ports/games.service';
import { PasswordRecoveryService } from '@kernel/ports/password-recovery.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';

/** Binds each abstract service to the implementation that calls the back end. */
export const repositoryProviders: Provider[] = [
  { provide: AccountService, useExisting: HttpAccountService },
  { provide: EmailService, useExisting: HttpEmailService },
  { provide: GamesService, useExisting: HttpGamesService },
  { provide: PasswordRecoveryService, useExisting: HttpPasswordRecoveryService },
  { provide: PendingGamesService, useExisting: HttpPendingGamesService },
];
