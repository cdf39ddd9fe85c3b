/*
 * Declares the administrators' part of the site: a guarded frame, the pages inside it and what
 * they need injected. The providers sit on the frame's route, so its pages share the same stores,
 * use cases and query handlers. The child pages are wrapped by `askBeforeLeaving` before the
 * router gets them.
 */
import type { Routes } from '@angular/router';
import { CheckIfEventUrlExistsHandler } from '@backend/events/events.handlers';
import { DownloadPendingGameHandler } from '@backend/pending-games/download-pending-game.handler';
import { SearchUsersHandler } from '@backend/users/search-users.handler';
import { AppConstants } from '@kernel/environment/app-constants';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { roleGuard, roleMatchGuard } from '@kernel/routing/role.guards';
import { authGuard } from '@kernel/routing/sign-in.guards';
import { askBeforeLeaving } from '@kernel/routing/unfinished-work';
import {
  GetAllPendingGamesHandler,
  GetBannedGamesHandler,
  GetGamesReportsHandler,
  GetUsersReportsHandler,
} from '../data/moderation.handlers';
import { moderationUseCases } from '../data/moderation.use-cases';
import { PANEL_TEXTS } from '../reviews/panel-texts';
import { PendingGamesComponent } from '../reviews/pending-games/pending-games.component';
import { GamesReportsComponent } from '../reviews/reports/games-reports.component';
import { UsersReportsComponent } from '../reviews/reports/users-reports.component';
import { ReviewStore } from '../reviews/review.store';
import { AdminPanelStore } from './admin-panel.store';
import { adminTexts } from './admin-texts';
import { AdminComponent } from './admin.component';
import { ArticlesComponent } from './articles/articles.component';
import { GetGamesAdminHandler, GetUsersAdminHandler } from './data/admin.handlers';
import { AdminService } from './data/admin.service';
import * as adminUseCases from './data/admin.use-cases';
import { HttpAdminService } from './data/http-admin.service';
import { CreateEventComponent } from './events/create-event.component';
import { GamesComponent } from './games/games.component';
import { UsersComponent } from './users/users.component';
import { WelcomeComponent } from './welcome.component';

/**
 * The paths are relative to the place where the feature is mounted. AdminComponent repeats them as
 * full addresses for its headings, so a path changed here has to be changed there, too.
 */
const views: Routes = [
  { path: '', pathMatch: 'full', component: WelcomeComponent },
  { path: 'users', component: UsersComponent },
  { path: 'articles', component: ArticlesComponent },
  { path: 'games', component: GamesComponent },
  { path: 'pending-games', component: PendingGamesComponent },
  { path: 'games-reports', component: GamesReportsComponent },
  { path: 'user-reports', component: UsersReportsComponent },
  { path: 'events', component: CreateEventComponent },
];

/**
 * A refusal by canMatch makes the router skip the first entry and go on to the last one, which
 * redirects; canActivate is asked only after the entry has matched. `Object.values(adminUseCases)`
 * turns each export of that module into a provider, so a new use case needs no line here, but the
 * module must export nothing else. Angular flattens the nested arrays. The frame has to stay the
 * first entry, because the spec takes its providers from index 0, and the catch-all has to stay
 * last, or it would match before the frame.
 */
export const adminRoutes: Routes = [
  {
    path: '',
    component: AdminComponent,
    data: { role: [AppConstants.ROLES.ADMIN] },
    canMatch: [roleMatchGuard, authGuard],
    canActivate: [authGuard, roleGuard],
    providers: [
      AdminPanelStore,
      ReviewStore,
      Object.values(adminUseCases),
      moderationUseCases,
      { provide: AdminService, useClass: HttpAdminService },
      { provide: PANEL_TEXTS, useValue: adminTexts },
      provideQueryBus([
        DownloadPendingGameHandler,
        GetBannedGamesHandler,
        GetGamesReportsHandler,
        GetAllPendingGamesHandler,
        GetUsersReportsHandler,
        GetUsersAdminHandler,
        GetGamesAdminHandler,
        SearchUsersHandler,
        CheckIfEventUrlExistsHandler,
      ]),
    ],
    children: askBeforeLeaving(views),
  },
  // The guards may leave nothing here, which would be an empty page.
  { path: '**', redirectTo: '/404' },
];
