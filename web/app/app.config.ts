/*
 * Builds the providers that the whole application shares; router features from the caller are
 * added to the two set here. Requests pass the interceptors in the order in which they are listed,
 * AuthInterceptor before AttemptsInterceptor, and answers come back the other way round. Both are
 * found through dependency injection, which takes withInterceptorsFromDi: without it, HttpClient
 * would pass them by. State lies in one store, whose reducers are wrapped by localStorageMirror,
 * while the effects answer its actions. The service worker is registered in production outside the
 * desktop application, once the page is stable or after 30 seconds, whichever comes first.
 */
import { Location } from '@angular/common';
import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { ApplicationConfig, Sanitizer } from '@angular/core';
import {
  RouteReuseStrategy,
  type RouterFeatures,
  provideRouter,
  withPreloading,
  withRouterConfig,
} from '@angular/router';
import { provideServiceWorker } from '@angular/service-worker';
import { AuthEffects } from '@kernel/auth/auth.effects';
import { AuthInterceptor } from '@kernel/auth/auth.interceptor';
import { authReducers } from '@kernel/auth/auth.reducer';
import { LOCAL_STORAGE } from '@kernel/browser/local-storage';
import { desktopFeature } from '@kernel/desktop/desktop.feature';
import { environment } from '@kernel/environment/environment';
import { GenresEffects } from '@kernel/genres/genres.effects';
import { genresReducers } from '@kernel/genres/genres.reducer';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { AttemptsInterceptor } from '@kernel/requests/attempts.interceptor';
import { CustomRouteReuseStrategy } from '@kernel/routing/custom-route-reuse.strategy';
import { MarkedPagesPreloading } from '@kernel/routing/marked-pages.preloading';
import { GAMES_FOLDER_DIALOG } from '@shell/header/games-folder-dialog';
import { GetNotificationsHandler } from '@shell/notifications/get-notifications.handler';
import { GetPersonalProfileHandler } from '@shell/personal-profile/get-personal-profile.handler';
import { RichTextSanitizer } from '@ui-kit/rich-text/rich-text.sanitizer';
import { provideEffects } from '@ngrx/effects';
import { META_REDUCERS, provideStore } from '@ngrx/store';
import { appRoutes } from './app.routes';
import { repositoryProviders } from './back-end.providers';
import { HistoryLocation } from './history-location';
import { localStorageMirror } from './local-storage-mirror';

/** What lives as long as the page, which may begin its first navigation in a way of its own. */
export const appConfig = (...navigation: RouterFeatures[]): ApplicationConfig => ({
  providers: [
    { provide: HTTP_INTERCEPTORS, useClass: AuthInterceptor, multi: true },
    { provide: HTTP_INTERCEPTORS, useClass: AttemptsInterceptor, multi: true },
    provideStore({
      ...authReducers,
      ...genresReducers,
      [desktopFeature.name]: desktopFeature.reducer,
    }),
    { provide: META_REDUCERS, useFactory: localStorageMirror, deps: [LOCAL_STORAGE], multi: true },
    provideEffects(AuthEffects, GenresEffects),
    provideServiceWorker('ngsw-worker.js', {
      enabled: environment.production && !environment.isDesktop,
      registrationStrategy: 'registerWhenStable:30000',
    }),
    provideHttpClient(withInterceptorsFromDi()),
    { provide: Sanitizer, useExisting: RichTextSanitizer },
    { provide: Location, useClass: HistoryLocation },
    provideRouter(
      appRoutes,
      withPreloading(MarkedPagesPreloading),
      // Who wants to go back, is asked and stays still finds the way back as it was.
      withRouterConfig({ canceledNavigationResolution: 'computed' }),
      ...navigation,
    ),
    { provide: RouteReuseStrategy, useClass: CustomRouteReuseStrategy },
    ...repositoryProviders,
    {
      provide: GAMES_FOLDER_DIALOG,
      // What is injected is this function itself, not a dialog: useValue hands it over uncalled,
      // so the import begins when somebody calls it. The call gives a promise of the component
      // class, which has to be awaited before a dialog can be opened with it, and which fails if
      // the script can't be loaded. A static import instead would put the launcher's dialog into
      // the first script for everybody.
      useValue: () =>
        import('@features/launcher/games-folder/dialog-options.component').then(
          (m) => m.DialogOptions,
        ),
    },
    // Reads of the page frame. Every feature has a bus of its own.
    provideQueryBus([GetNotificationsHandler, GetPersonalProfileHandler]),
  ],
});
