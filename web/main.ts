import {
  ErrorHandler,
  PendingTasks,
  inject,
  mergeApplicationConfig,
  provideAppInitializer,
} from '@angular/core';
import { createApplication } from '@angular/platform-browser';
import {
  NavigationEnd,
  NavigationError,
  Router,
  withDisabledInitialNavigation,
  withNavigationErrorHandler,
} from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { TOKEN_KEY } from '@kernel/auth/jwt.service';
import { storageOf } from '@kernel/browser/local-storage';
import { AppComponent } from './app/app.component';
import { appConfig } from './app/app.config';
import './app/common-parts';
import { EarlyEntries } from './app/early-entries';
import { answerEarlyPresses } from './app/early-presses';
import { FirstView, isReady } from './app/first-view';
import { hydrationProviders } from './app/hydration';
import { MissingScripts } from './app/missing-scripts';
import { ignoreStrayClicks } from './app/stray-clicks';

// The index page has switched this off for as long as the scripts are read.
Object.assign(Error, { stackTraceLimit: 10 });

/** Between two pieces of work, the browser can answer its user. */
const breathe = () => new Promise<void>((done) => setTimeout(done));

const isArrival = (event: unknown) =>
  event instanceof NavigationEnd || event instanceof NavigationError;

async function start(): Promise<void> {
  ignoreStrayClicks(document);
  const drawn = document.querySelector<HTMLElement>('app-root[ng-server-context]');
  const isSignedIn = Boolean(storageOf(window, 'localStorage')?.getItem(TOKEN_KEY));
  const firstView = drawn && isSignedIn && FirstView.isFor(drawn) ? new FirstView(drawn) : null;
  const providers = drawn && !isSignedIn ? hydrationProviders : [];
  const entries = drawn && !isSignedIn ? new EarlyEntries(drawn) : null;
  // The service worker waits until nothing is left to do, and then takes the line for itself. So
  // the first page counts as work before it begins to load.
  let pageBegins: (() => void) | undefined;
  const firstPage = provideAppInitializer(() => {
    pageBegins = inject(PendingTasks).add();
  });

  const navigation = [
    withDisabledInitialNavigation(),
    withNavigationErrorHandler((error) => void inject(MissingScripts).findPage(error)),
  ];

  await breathe();
  const application = await createApplication(
    mergeApplicationConfig({ providers: [firstPage] }, appConfig(...navigation), {
      providers: [...providers, { provide: ErrorHandler, useExisting: MissingScripts }],
    }),
  );
  await breathe();
  application.bootstrap(AppComponent);
  await breathe();
  const router = application.injector.get(Router);
  const arrival = firstValueFrom(router.events.pipe(filter(isArrival)));
  router.initialNavigation();
  setTimeout(() => pageBegins?.());
  if (firstView) {
    // However slow the line is, the page in sight is better than none.
    await arrival;
    await firstView.giveWayTo(application);
  } else if (drawn) {
    await application.whenStable();
    entries?.release();
    answerEarlyPresses(application);
  } else if (splash) await isReady(application);
}

/** The launcher covers its window until there is something to see. */
const splash = document.querySelector('.splash');

start()
  .catch((error) => {
    console.error(error);
    document.querySelector('.starting')?.remove();
  })
  .finally(() => splash?.remove());
