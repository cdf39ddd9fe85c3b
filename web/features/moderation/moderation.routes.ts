/*
 * Puts the moderation pages behind guards and gives them their shared services. One parent route
 * draws the frame, and its children fill the frame's outlet. The stores, the use cases and the
 * query bus are provided on that parent, so the child pages work on the same instances and a
 * change of tab doesn't create them anew. The bus takes whatever the handlers module exports, so a
 * new export there joins it without a change here.
 */
import type { Routes } from '@angular/router';
import { DownloadPendingGameHandler } from '@backend/pending-games/download-pending-game.handler';
import { AppConstants } from '@kernel/environment/app-constants';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { roleGuard, roleMatchGuard } from '@kernel/routing/role.guards';
import { authGuard } from '@kernel/routing/sign-in.guards';
import { askBeforeLeaving } from '@kernel/routing/unfinished-work';
import * as handlers from './data/moderation.handlers';
import { moderationUseCases } from './data/moderation.use-cases';
import { BannedGamesComponent } from './panel/banned/banned-games.component';
import { BannedJamsComponent } from './panel/banned/banned-jams.component';
import { BugsReportsComponent } from './panel/bugs-reports/bugs-reports.component';
import { ModComponent } from './panel/mod.component';
import { ModerationPanelStore } from './panel/moderation-panel.store';
import { CommentsReportsComponent } from './panel/reports/comments-reports.component';
import { JamsReportsComponent } from './panel/reports/jams-reports.component';
import { WelcomeComponent } from './panel/welcome.component';
import { PendingGamesComponent } from './reviews/pending-games/pending-games.component';
import { GamesReportsComponent } from './reviews/reports/games-reports.component';
import { UsersReportsComponent } from './reviews/reports/users-reports.component';
import { ReviewStore } from './reviews/review.store';

const { ADMIN, MODERATOR } = AppConstants.ROLES;

/**
 * The router tries these in order, so the catch-all has to stay last. When canMatch turns the
 * parent down, the router goes on as if that route weren't there and reaches the redirect;
 * canActivate runs only after a match. ModerationPanelStore injects ReviewStore, so the two have
 * to be provided together.
 */
export const moderationRoutes: Routes = [
  {
    path: '',
    component: ModComponent,
    data: { role: [MODERATOR, ADMIN] },
    canMatch: [roleMatchGuard],
    canActivate: [authGuard, roleGuard],
    providers: [
      ModerationPanelStore,
      ReviewStore,
      moderationUseCases,
      provideQueryBus([DownloadPendingGameHandler, ...Object.values(handlers)]),
    ],
    children: askBeforeLeaving([
      { path: '', pathMatch: 'full', component: WelcomeComponent },
      { path: 'pending-games', component: PendingGamesComponent },
      { path: 'games-reports', component: GamesReportsComponent },
      { path: 'users-reports', component: UsersReportsComponent },
      { path: 'jams-reports', component: JamsReportsComponent },
      { path: 'comments-reports', component: CommentsReportsComponent },
      { path: 'bugs-reports', component: BugsReportsComponent },
      { path: 'banned-games', component: BannedGamesComponent },
      { path: 'banned-jams', component: BannedJamsComponent },
    ]),
  },
  // The guards may leave nothing here, which would be an empty page.
  { path: '**', redirectTo: '/404' },
];
