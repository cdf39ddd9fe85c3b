import { bootstrapApplication, type BootstrapContext } from '@angular/platform-browser';
import { AppComponent } from './app/app.component';
import { serverConfig } from './app/app.config.server';

/** The application as the platform server runs it, to draw one page. */
export default (context: BootstrapContext) =>
  bootstrapApplication(AppComponent, serverConfig, context);
