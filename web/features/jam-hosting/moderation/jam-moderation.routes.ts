/*
 * Sets up the moderation pages behind their guards, with one store and one query bus for all tabs.
 */
import type { Route, Routes } from '@angular/router';
import { GetJamHandler, GetJamSubmissionsHandler } from '@backend/jams/jams.handlers';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { jamManagerGuard, jamManagerMatchGuard } from '@kernel/routing/manager.guards';
import { authGuard } from '@kernel/routing/sign-in.guards';
import { GetJamUsersHandler, SearchJamUsersHandler } from './jam-moderation.handlers';
import { JamModerationComponent } from './jam-moderation.component';
import { JamModerationStore } from './jam-moderation.store';

/**
 * Order matters: the router takes the first match, so the redirect has to stay last. Providers sit
 * on the parent because the children would otherwise get a store each, and a mail draft would be
 * lost on a change of tab.
 */
export const jamModerationRoutes: Routes = [
  {
    path: '',
    canActivate: [authGuard, jamManagerGuard],
    canMatch: [jamManagerMatchGuard],
    providers: [
      JamModerationStore,
      provideQueryBus([
        GetJamHandler,
        GetJamSubmissionsHandler,
        GetJamUsersHandler,
        SearchJamUsersHandler,
      ]),
    ],
    children: ['', 'users', 'submissions', 'emails'].map((path): Route => ({
      path,
      component: JamModerationComponent,
    })),
  },
  // The guards may leave nothing here, which would be an empty page.
  { path: '**', redirectTo: '/404' },
];
