// The uploads alone on a page, as tests and measurements drive them in a real browser.
import '@angular/compiler';
import '@angular/localize/init';
import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { createApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { HttpGamesService } from '@backend/games/http-games.service';
import { sendBuild } from '@backend/upload/send-build';
import {
  CompleteGameUploadUseCase,
  UploadGameManifestUseCase,
  UploadGameUpdateUseCase,
} from '@backend/upload/upload.use-cases';
import { AuthInterceptor } from '@kernel/auth/auth.interceptor';
import { GamesService } from '@kernel/ports/games.service';
import { takeWhile } from 'rxjs';

/**
 * Gives an injector without drawing any component. The await at the top level holds back the rest
 * of the module, so the function reaches the window once the application is ready. With
 * useExisting, both the port and HttpGamesService lead to one instance.
 */
const { injector } = await createApplication({
  providers: [
    { provide: HTTP_INTERCEPTORS, useClass: AuthInterceptor, multi: true },
    provideHttpClient(withInterceptorsFromDi()),
    provideRouter([]),
    { provide: GamesService, useExisting: HttpGamesService },
  ],
});

interface LinuxBuild {
  readonly gameId: number;
  readonly filename: string;
  readonly executableName: string;
  /** In per cent: where the user leaves the page. */
  readonly leaveAt?: number;
}

/** Sends the archive that was picked on the page as a game's new build for Linux. */
function uploadLinuxBuild(build: LinuxBuild) {
  // Without leaveAt no percentage reaches the limit, and the upload runs to its end.
  const { gameId, filename, executableName, leaveAt = Infinity } = build;
  // Takes the first file of the page's first input. With none picked, the file is undefined and no
  // error is raised here.
  const file = document.querySelector('input')!.files![0]!;
  const version = 'linux';
  const upload = sendBuild({
    file,
    open: () =>
      injector
        .get(UploadGameUpdateUseCase)
        .execute({ file, filename, gameId, version, executableName }),
    // What the upload hands over comes first in the spread, so the names given here win over equal
    // ones in it.
    close: (uploaded) =>
      injector
        .get(CompleteGameUploadUseCase)
        .execute({ ...uploaded, fileName: filename, gameId, version }),
    sendManifest: (url) => {
      const manifest = JSON.stringify({ path: executableName, version: '2.0' });
      const manifestFile = new File([manifest], 'manifest.json', { type: 'application/json' });
      return injector.get(UploadGameManifestUseCase).execute({ url, manifestFile });
    },
  });
  const progress: number[] = [];
  // Never rejects through the upload: an error resolves it too, with its message and the progress
  // so far. With leaveAt 50, the percentages 20, 40, 60 give [20, 40]: takeWhile drops the 60,
  // unsubscribes from the upload and completes, so leaving early looks like an end without error.
  return new Promise<{ progress: number[]; error?: string }>((done) =>
    upload.pipe(takeWhile((percent) => percent < leaveAt)).subscribe({
      next: (percent) => progress.push(percent),
      error: ({ message }: Error) => done({ progress, error: message }),
      complete: () => done({ progress }),
    }),
  );
}

Object.assign(window, { uploadLinuxBuild });
