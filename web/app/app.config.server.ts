import { HttpBackend } from '@angular/common/http';
import { ErrorHandler, mergeApplicationConfig } from '@angular/core';
import { RenderMode, provideServerRendering, withRoutes } from '@angular/ssr';
import { appConfig } from './app.config';
import { DrawingFailures } from './drawing/drawing-failures';
import { PlatformBackend } from './drawing/platform-backend';
import { hydrationProviders } from './hydration';

/** What is different where the platform server draws a page. */
export const serverConfig = mergeApplicationConfig(appConfig(), {
  providers: [
    hydrationProviders,
    provideServerRendering(withRoutes([{ path: '**', renderMode: RenderMode.Server }])),
    { provide: HttpBackend, useExisting: PlatformBackend },
    { provide: ErrorHandler, useExisting: DrawingFailures },
  ],
});
