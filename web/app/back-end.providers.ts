import { Provider } from '@angular/core';
import { HttpAccountService } from '@backend/account/http-account.service';
import { HttpEmailService } from '@backend/account/http-email.service';
import { HttpPasswordRecoveryService } from '@backend/account/http-password-recovery.service';
import { HttpArticlesService } from '@backend/articles/http-articles.service';
import { HttpBugReportsService } from '@backend/bug-reports/http-bug-reports.service';
import { HttpGameCommentsService } from '@backend/comments/http-game-comments.service';
import { HttpProfileCommentsService } from '@backend/comments/http-profile-comments.service';
import { HttpGameNewsService } from '@backend/game-news/http-game-news.service';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { HttpReportsService } from '@backend/reports/http-reports.service';
import { AccountService } from '@kernel/ports/account.service';
import { ArticlesService } from '@kernel/ports/articles.service';
import { BugReportsService } from '@kernel/ports/bug-reports.service';
import { EmailService } from '@kernel/ports/email.service';
import { GameCommentsService } from '@kernel/ports/game-comments.service';
import { GameNewsService } from '@kernel/ports/game-news.service';
import { GamesService } from '@kernel/ports/games.service';
import { PasswordRecoveryService } from '@kernel/ports/password-recovery.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { ProfileCommentsService } from '@kernel/ports/profile-comments.service';
import { ReportsService } from '@kernel/ports/reports.service';

/** Binds each abstract service to the implementation that calls the back end. */
export const repositoryProviders: Provider[] = [
  { provide: AccountService, useExisting: HttpAccountService },
  { provide: ArticlesService, useExisting: HttpArticlesService },
  { provide: BugReportsService, useExisting: HttpBugReportsService },
  { provide: EmailService, useExisting: HttpEmailService },
  { provide: GameCommentsService, useExisting: HttpGameCommentsService },
  { provide: GameNewsService, useExisting: HttpGameNewsService },
  { provide: GamesService, useExisting: HttpGamesService },
  { provide: PasswordRecoveryService, useExisting: HttpPasswordRecoveryService },
  { provide: PendingGamesService, useExisting: HttpPendingGamesService },
  { provide: ProfileCommentsService, useExisting: HttpProfileCommentsService },
  { provide: ReportsService, useExisting: HttpReportsService },
];
