import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import {
  patchState,
  signalStore,
  withComputed,
  withHooks,
  withMethods,
  withState,
} from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { switchMap, tap } from 'rxjs';
import { desktopFeature } from '@kernel/desktop/desktop.feature';
import { IpcService } from '@kernel/desktop/ipc.service';
import type {
  DownloadFailure,
  DownloadStatus,
  GameStatusUpdate,
  PausedDownloadRecord,
} from '@kernel/desktop/messages';
import { offlineRecordOf } from '@kernel/desktop/offline-record';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { LibraryGame } from '@kernel/records/game';
import { ToastService } from '@kernel/toasts/toast.service';
import { computerSystem } from './computer';
import { FAILURE_TEXTS, failureOf } from './download-failure';
import { type Download, DownloadRequests } from './download-requests';

export interface DownloadsState {
  readonly state: 'idle' | 'downloading' | 'pause' | 'installing' | 'finished' | 'aborted';
  /** The game being downloaded, or the last one that was. */
  readonly processingGame: LibraryGame | undefined;
  /** It is that game's HTML build. */
  readonly isHtml: boolean;
  /** What the main process last said of the download. */
  readonly status: Partial<DownloadStatus>;
}

interface StartHooks {
  /** Called when a download starts, and again when the main process has been asked for it. */
  readonly onDownloadStarts: () => void;
}

const { installGame, pauseGame, resumeDownload, removeFromQueue, gameInstalled, gameAborted } =
  desktopFeature;

/** Only the build that was installed: another one of the game may still have an update. */
function installedVersion(game: LibraryGame, isHtml: boolean): Partial<GameStatusUpdate> {
  if (isHtml) return { htmlVersion: game.htmlVersion ?? undefined };
  return computerSystem() === 'Linux'
    ? { linuxVersion: game.linuxVersion ?? undefined }
    : { windowsVersion: game.windowsVersion ?? undefined };
}

/**
 * Runs the downloads, one after the other. It stays when the bar that shows it leaves with the
 * page's frame: downloads go on then.
 */
export const DownloadsStore = signalStore(
  { providedIn: 'root' },
  withState<DownloadsState>({
    state: 'idle',
    processingGame: undefined,
    isHtml: false,
    status: {},
  }),
  withComputed(({ status }) => ({ progress: () => status().progress })),

  withMethods((_, ipc = inject(IpcService), root = inject(Store)) => {
    const queue = root.selectSignal(desktopFeature.getDownloadQueue);

    return {
      downloadNextQueuedGame(): void {
        const [next] = queue();
        if (!next) return;
        root.dispatch(installGame({ game: next.game, isHtml: next.isHtmlGame }));
        root.dispatch(removeFromQueue({ game: next.game }));
      },

      playGame: (id: number) => ipc.send('play', { id }),

      /** The paused download that the settings remember, also from an earlier run. */
      _pausedDownload(): (PausedDownloadRecord & { game: LibraryGame }) | undefined {
        const record = ipc.get('paused');
        return typeof record === 'string' ? JSON.parse(record) : undefined;
      },
    };
  }),

  withMethods((store, root = inject(Store), toasts = inject(ToastService)) => ({
    /** Without a failure it was the player's wish. */
    _endAborted(failure?: DownloadFailure): void {
      patchState(store, { state: 'aborted' });
      if (failure) toasts.error(store.processingGame()?.title ?? '', FAILURE_TEXTS[failure]);
      root.dispatch(gameAborted());
      store.downloadNextQueuedGame();
    },
  })),

  withMethods(
    (
      store,
      ipc = inject(IpcService),
      root = inject(Store),
      actions = inject(Actions),
      requests = inject(DownloadRequests),
    ) => {
      function start(download: Download, { onDownloadStarts }: StartHooks): void {
        const { game: processingGame, isHtml, startByte } = download;
        const status = startByte === undefined ? {} : store.status();
        patchState(store, { state: 'downloading', processingGame, isHtml, status });
        onDownloadStarts();
        void requests.send(download, {
          onSuccess: onDownloadStarts,
          onError: (error) => store._endAborted(failureOf(error)),
        });
      }

      return {
        /** Starts every download from now on. A later call takes the place of an earlier one. */
        hearInstallation: rxMethod<StartHooks>(
          switchMap((hooks) =>
            actions.pipe(
              ofType(installGame),
              tap((download) => start(download, hooks)),
            ),
          ),
        ),

        /** Lets paused downloads go on. A later call takes the place of an earlier one. */
        hearResumeDownloads: rxMethod<StartHooks>(
          switchMap((hooks) =>
            actions.pipe(
              ofType(resumeDownload),
              tap(() => {
                const paused = store._pausedDownload();
                if (!paused) return store._endAborted();
                const { game, isHtmlGame: isHtml, lastByte: startByte } = paused;
                start({ game, isHtml, startByte }, hooks);
              }),
            ),
          ),
        ),

        checkIfPausedDownloadExists(): void {
          const paused = store._pausedDownload();
          // The settings still remember a download that has just been resumed.
          if (!paused || store.state() === 'downloading') return;
          const { game, isHtmlGame: isHtml, lastByte: downloadedBytes, fileSize } = paused;
          const progress = Math.round((downloadedBytes / fileSize) * 100);
          patchState(store, {
            state: 'pause',
            processingGame: game,
            isHtml,
            status: { progress, downloadedBytes, fileSize },
          });
          root.dispatch(pauseGame({ game }));
        },

        abortDownload(): void {
          const dropped = requests.drop();
          // The main process answers for every download that it has begun.
          if (dropped && dropped.startByte === undefined) store._endAborted();
          else ipc.send('abort');
        },
      };
    },
  ),

  withHooks({
    /** Follows the main process. */
    onInit(store, ipc = inject(IpcService), root = inject(Store)) {
      /** The player may have added it on another computer, so that this one has no record yet. */
      async function keepForOffline(game: LibraryGame): Promise<void> {
        const [record, failure] = await toResultPair(offlineRecordOf(game));
        if (record) ipc.send('store-game-offline', record);
        else console.error(failure);
      }

      ipc.on('download-status')?.subscribe((status) => patchState(store, { status }));

      ipc.on('downloaded')?.subscribe(() => patchState(store, { state: 'installing' }));

      ipc.on('paused')?.subscribe(() => {
        const game = store.processingGame();
        if (!game) return;
        patchState(store, { state: 'pause' });
        root.dispatch(pauseGame({ game }));
      });

      ipc.on('installed')?.subscribe((isHtmlGame) => {
        const game = store.processingGame();
        if (!game) return;
        const version = installedVersion(game, isHtmlGame);
        ipc.send('update-game-status', { id: game.id, status: true, isHtmlGame, ...version });
        patchState(store, { state: 'finished' });
        void keepForOffline(game);
        root.dispatch(gameInstalled());
        store.downloadNextQueuedGame();
      });

      ipc.on('aborted')?.subscribe((failure) => store._endAborted(failure));

      ipc.on('uninstalled')?.subscribe((id) => {
        if (String(store.processingGame()?.id) !== id) return;
        patchState(store, { state: 'idle', processingGame: undefined });
      });
    },
  }),
);
