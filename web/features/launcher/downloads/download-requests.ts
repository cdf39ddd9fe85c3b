import { HttpErrorResponse } from '@angular/common/http';
import { EnvironmentInjector, Service, createEnvironmentInjector, inject } from '@angular/core';
import { IpcService } from '@kernel/desktop/ipc.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { QueryBus, provideQueryBus } from '@kernel/queries/query-bus';
import type { LibraryGame } from '@kernel/records/game';
import { computerSystem, versionField } from './computer';
import { isOutOfReach } from './download-failure';
import {
  type DownloadParts,
  GetGameDownloadPartsHandler,
  GetGameDownloadPartsQuery,
} from './get-game-download-parts.handler';

/** Milliseconds until a server that was out of reach is asked again. */
const RETRY_INTERVAL = 2000;

export interface Download {
  readonly game: LibraryGame;
  /** The HTML build is wanted, not the native one. */
  readonly isHtml: boolean;
  /** Where a paused download goes on. */
  readonly startByte?: number;
}

interface RequestHooks extends Hooks<Error, DownloadParts> {
  /** The server is out of reach. It is asked again until it answers. */
  readonly onWaiting: () => void;
}

/** The paused download was of a larger archive than the one that is offered now. */
const isTooFar = (error: unknown) => error instanceof HttpErrorResponse && error.status === 400;

/** Asks the server for a build's parts, and the main process to download them. */
@Service()
export class DownloadRequests {
  private readonly ipc = inject(IpcService);
  // Downloads outlive every page, so no page's bus would do.
  private readonly queryBus = createEnvironmentInjector(
    provideQueryBus([GetGameDownloadPartsHandler]),
    inject(EnvironmentInjector),
  ).get(QueryBus);
  /** The server has not answered yet, and the main process knows nothing of it. */
  private waiting: Download | undefined;

  /** Takes the place of one that still waits. Nobody hears of that one's end, nor of a dropped one's. */
  async send(download: Download, hooks: RequestHooks): Promise<void> {
    const { game, isHtml } = download;
    this.waiting = download;
    const [parts, failure] = await toResultPair(this.askForParts(download));
    if (this.waiting !== download) return;
    if (failure && isOutOfReach(failure)) {
      hooks.onWaiting();
      await new Promise((done) => setTimeout(done, RETRY_INTERVAL));
      return this.waiting === download ? this.send(download, hooks) : undefined;
    }
    this.waiting = undefined;
    if (failure) return hooks.onError(failure);
    const { urls, fileName, fileSize, version } = parts;
    const field = isHtml ? 'htmlVersion' : versionField();
    // The library may be older than the build, and this page gone before it is installed.
    const newest = field && version ? { ...game, [field]: version } : game;
    const os = computerSystem();
    this.ipc.send('download', { urls, fileName, fileSize, game: newest, isHtml, os });
    hooks.onSuccess(parts);
  }

  private async askForParts({ game, isHtml, startByte }: Download): Promise<DownloadParts> {
    const os = isHtml ? 'html' : computerSystem();
    const ask = (from?: number) =>
      this.queryBus.execute(
        new GetGameDownloadPartsQuery({ gameId: game.id, os, startByte: from }),
      );
    try {
      return await ask(startByte);
    } catch (error) {
      if (startByte === undefined || !isTooFar(error)) throw error;
      return ask();
    }
  }

  /** Answers with the download that will now not be sent, if there is one. */
  drop(): Download | undefined {
    const dropped = this.waiting;
    this.waiting = undefined;
    return dropped;
  }
}
