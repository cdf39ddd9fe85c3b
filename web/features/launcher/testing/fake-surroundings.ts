import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  type TestRequest,
  provideHttpClientTesting,
} from '@angular/common/http/testing';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, withComponentInputBinding } from '@angular/router';
import { HttpGamesService } from '@backend/games/http-games.service';
import { desktopFeature } from '@kernel/desktop/desktop.feature';
import { IpcService } from '@kernel/desktop/ipc.service';
import type { LauncherMessages, PageMessages } from '@kernel/desktop/messages';
import { environment } from '@kernel/environment/environment';
import { GamesService } from '@kernel/ports/games.service';
import type { LibraryGame } from '@kernel/records/game';
import { ToastService } from '@kernel/toasts/toast.service';
import { provideEffects } from '@ngrx/effects';
import { type Action, ScannedActionsSubject, Store, provideStore } from '@ngrx/store';
import { Subject, filter, map, take } from 'rxjs';
import { vi } from 'vitest';

export const game = (id: number, rest: Partial<LibraryGame> = {}): LibraryGame => ({
  id,
  title: `Game ${id}`,
  cover: 'cover-large.webp',
  images: ['first-large.webp'],
  shortDescription: '',
  windowsFile: 'game.zip',
  linuxFile: 'game.zip',
  windowsVersion: '2',
  linuxVersion: '2',
  ...rest,
});

/** What a launcher page meets: the main process, the server and the root state. */
export class FakeSurroundings {
  /** Messages to the main process. */
  readonly sent: unknown[][] = [];
  /** The launcher's settings file. */
  readonly settings: Record<string, unknown> = { 'game-download-path': '/games' };
  readonly toasts: string[] = [];
  /** Types of the actions of the download queue, without their source. */
  readonly actions: string[] = [];
  private readonly messages = new Subject<{ name: string; payload: unknown }>();

  constructor({ platform = 'Linux x86_64', providers = [] as Provider[] } = {}) {
    vi.spyOn(navigator, 'platform', 'get').mockReturnValue(platform);
    vi.spyOn(window, 'fetch').mockImplementation(async () => new Response('picture'));
    const hear = (name: string) =>
      this.messages.pipe(
        filter((message) => message.name === name),
        map(({ payload }) => payload),
      );
    const ipc = {
      on: hear,
      once: (name: string) => hear(name).pipe(take(1)),
      send: (...message: unknown[]) => this.sent.push(message),
      get: (key: string) => this.settings[key],
      openDialogDirectory: () => this.sent.push(['openChangeGamesDirectory']),
    };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([], withComponentInputBinding()),
        provideStore({ [desktopFeature.name]: desktopFeature.reducer }),
        provideEffects(),
        { provide: GamesService, useExisting: HttpGamesService },
        { provide: IpcService, useValue: ipc },
        ...providers,
      ],
    });
    TestBed.inject(ToastService).toastEvents$.subscribe(({ title, message }) =>
      this.toasts.push(`${title}: ${message}`),
    );
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }) => {
      if (type.startsWith('[Desktop] ')) this.actions.push(type.slice('[Desktop] '.length));
    });
  }

  get queue() {
    return TestBed.inject(Store).selectSignal(desktopFeature.getAll)();
  }

  /** The messages of that name that were sent. */
  sentAs(name: keyof PageMessages): unknown[] {
    return this.sent.filter(([sent]) => sent === name).map(([, payload]) => payload);
  }

  dispatch(...actions: Action[]): void {
    actions.forEach((action) => TestBed.inject(Store).dispatch(action));
  }

  /** Speaks as the main process, and lets the pages react. */
  async say<Name extends keyof LauncherMessages>(
    name: Name,
    payload?: LauncherMessages[Name],
  ): Promise<void> {
    this.messages.next({ name, payload });
    await settled();
  }

  /** Answers the waiting request, such as "GET user-games". */
  async answer(request: string, reply: object, status = 200): Promise<void> {
    const [method, path] = request.split(' ');
    TestBed.inject(HttpTestingController)
      .expectOne(
        ({ method: sent, urlWithParams }) =>
          sent === method && urlWithParams === `${environment.SERVER}/api/${path}`,
      )
      .flush(reply, { status, statusText: String(status) });
    await settled();
  }

  /** The waiting request never reaches the server. */
  async loseConnection(path: string): Promise<void> {
    this.waitingRequest(path).error(new ProgressEvent('error'));
    await settled();
  }

  /** The server takes the waiting request and never answers: only a limit of its own can end it. */
  async keepSilent(path: string): Promise<void> {
    const waiting = this.waitingRequest(path);
    if (waiting.request.timeout) waiting.error(new ProgressEvent('timeout'));
    await settled();
  }

  private waitingRequest(path: string): TestRequest {
    return TestBed.inject(HttpTestingController).expectOne(
      ({ url }) => url === `${environment.SERVER}/api/${path}`,
    );
  }
}

/** Lets every promise end that is not waiting for the test, and the page show the outcome. */
async function settled(): Promise<void> {
  await new Promise((done) => setTimeout(done));
  TestBed.tick();
}
