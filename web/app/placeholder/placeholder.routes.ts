import { Route, Routes } from '@angular/router';
import { jamManagerGuard, jamManagerMatchGuard } from '@kernel/routing/manager.guards';
import { authGuard } from '@kernel/routing/sign-in.guards';
import { PlaceholderComponent } from './placeholder.component';

// The inner routes of features that are not built yet, guarded as they will be. A feature that
// comes takes its routes with it.

const pages = (...paths: string[]): Routes =>
  paths.map((path): Route => ({ path, component: PlaceholderComponent }));

export const jamModerationRoutes: Routes = [
  {
    path: '',
    canActivate: [authGuard, jamManagerGuard],
    canMatch: [jamManagerMatchGuard],
    children: pages('', 'users', 'submissions', 'emails'),
  },
];
