import { EnvironmentInjector, Service, createEnvironmentInjector, inject } from '@angular/core';
import { IpcService } from '@kernel/desktop/ipc.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { QueryBus, provideQueryBus } from '@kernel/queries/query-bus';
import type { LibraryGame } from '@kernel/records/game';
import { computerSystem } from './computer';
import {
  GetGameDownloadPartsHandler,
  GetGameDownloadPartsQuery,
} from './get-game-download-parts.handler';

export interface Download {
  readonly game: LibraryGame;
  /** The HTML build is wanted, not the native one. */
  readonly isHtml: boolean;
  /** Where a paused download goes on. */
  readonly startByte?: number;
}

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
  async send(download: Download, hooks: Hooks): Promise<void> {
    const { game, isHtml, startByte } = download;
    const os = computerSystem();
    this.waiting = download;
    const [parts, failure] = await toResultPair(
      this.queryBus.execute(
        new GetGameDownloadPartsQuery({ gameId: game.id, os: isHtml ? 'html' : os, startByte }),
      ),
    );
    if (this.waiting !== download) return;
    this.waiting = undefined;
    if (failure) return hooks.onError(failure);
    this.ipc.send('download', { ...parts, game, isHtml, os });
    hooks.onSuccess();
  }

  /** Answers with the download that will now not be sent, if there is one. */
  drop(): Download | undefined {
    const dropped = this.waiting;
    this.waiting = undefined;
    return dropped;
  }
}
