import { mergeApplicationConfig } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { TOKEN_KEY } from '@kernel/auth/jwt.service';
import { AppComponent } from './app/app.component';
import { appConfig } from './app/app.config';
import './app/common-parts';
import { FirstView, isReady } from './app/first-view';
import { hydrationProviders } from './app/hydration';

async function start(): Promise<void> {
  const drawn = document.querySelector<HTMLElement>('app-root[ng-server-context]');
  const isSignedIn = localStorage.getItem(TOKEN_KEY) !== null;
  const firstView = drawn && isSignedIn && FirstView.isFor(drawn) ? new FirstView(drawn) : null;
  const providers = drawn && !isSignedIn ? hydrationProviders : [];
  const application = await bootstrapApplication(
    AppComponent,
    mergeApplicationConfig(appConfig, { providers }),
  );
  await firstView?.giveWayTo(application);
  if (splash) await isReady(application);
}

/** The launcher covers its window until there is something to see. */
const splash = document.querySelector('.splash');

start()
  .catch((error) => {
    console.error(error);
    document.querySelector('.starting')?.remove();
  })
  .finally(() => splash?.remove());
