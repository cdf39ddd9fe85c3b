import { mergeApplicationConfig } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { TOKEN_KEY } from '@kernel/auth/jwt.service';
import { AppComponent } from './app/app.component';
import { appConfig } from './app/app.config';
import { FirstView } from './app/first-view';
import { hydrationProviders } from './app/hydration';

async function start(): Promise<void> {
  const drawn = document.querySelector<HTMLElement>('app-root[ng-server-context]');
  if (!drawn) {
    await bootstrapApplication(AppComponent, appConfig);
  } else if (localStorage.getItem(TOKEN_KEY) === null) {
    const providers = hydrationProviders;
    await bootstrapApplication(AppComponent, mergeApplicationConfig(appConfig, { providers }));
  } else {
    const firstView = new FirstView(drawn);
    await firstView.giveWayTo(await bootstrapApplication(AppComponent, appConfig));
  }
}

start().catch((error) => {
  console.error(error);
  document.querySelector('.starting')?.remove();
});
