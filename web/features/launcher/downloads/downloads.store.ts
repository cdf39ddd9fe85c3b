import { inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import {
  patchState,
  signalStore,
  withComputed,
  withHooks,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, merge, switchMap, tap } from 'rxjs';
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
import { FAILURE_TEXTS } from './download-failure';
import { type Download, DownloadRequests } from './download-requests';

type DownloadState = 'idle' | 'downloading' | 'pause' | 'installing' | 'finished' | 'aborted';

/** Which game is being downloaded or paused stands in the root state alone. */
export interface DownloadsState {
  /** It is that game's HTML build. */
  readonly isHtml: boolean;
  /** Of the build that is offered now; nothing when the server has not said it. */
  readonly version: string | undefined;
  /** The archive was replaced while it was downloaded, and the download began anew. */
  readonly isRenewed: boolean;
  /** Its archive is complete and being unpacked. */
  readonly isUnpacking: boolean;
  /** What the main process last said of the download. */
  readonly status: Partial<DownloadStatus>;
  /** How the last download has ended, while there is no other one. */
  readonly ended:
    { readonly state: 'finished' | 'aborted'; readonly game: LibraryGame } | undefined;
}

interface StartHooks {
  /** Called when a download starts, and again when the main process has been asked for it. */
  readonly onDownloadStarts: () => void;
}

const {
  installGame,
  pauseGame,
  resumeDownload,
  followDownload,
  queueGame,
  removeFromQueue,
  gameInstalled,
  gameAborted,
} = desktopFeature;

/** Only the build that was installed: another one of the game may still have an update. */
function installedVersion(
  game: LibraryGame,
  isHtml: boolean,
  version: string | undefined,
): Partial<GameStatusUpdate> {
  if (isHtml) return { htmlVersion: version ?? game.htmlVersion ?? undefined };
  return computerSystem() === 'Linux'
    ? { linuxVersion: version ?? game.linuxVersion ?? undefined }
    : { windowsVersion: version ?? game.windowsVersion ?? undefined };
}

/**
 * Runs the downloads, one after the other. It stays when the bar that shows it leaves with the
 * page's frame: downloads go on then.
 */
export const DownloadsStore = signalStore(
  { providedIn: 'root' },
  withState<DownloadsState>({
    isHtml: false,
    version: undefined,
    isRenewed: false,
    isUnpacking: false,
    status: {},
    ended: undefined,
  }),
  withProps((_, root = inject(Store)) => ({
    _current: root.selectSignal(desktopFeature.getAll),
  })),
  withComputed(({ _current, isUnpacking, status, ended }) => ({
    state: (): DownloadState => {
      const { state } = _current();
      if (state === 'idle') return ended()?.state ?? 'idle';
      return state === 'downloading' && isUnpacking() ? 'installing' : state;
    },
    /** The game being downloaded, or the last one that was. */
    processingGame: () => _current().processingGame ?? ended()?.game,
    /** Nothing while the first byte is on its way, which pages show as moving. */
    progress: () => status().progress ?? (_current().state === 'pause' ? 0 : undefined),
    isWaiting: () => _current().state === 'downloading' && status().isWaiting === true,
  })),

  withMethods((store, ipc = inject(IpcService), root = inject(Store)) => ({
    downloadNextQueuedGame(): void {
      const [next] = store._current().gameDownloadQueue;
      if (!next) return;
      root.dispatch(installGame({ game: next.game, isHtml: next.isHtmlGame }));
      root.dispatch(removeFromQueue({ game: next.game }));
    },

    playGame: (id: number) => ipc.send('play', { id }),

    /** What the launcher shows of an installed game while there is no connection. */
    async keepForOffline(game: LibraryGame): Promise<void> {
      const [record, failure] = await toResultPair(offlineRecordOf(game));
      if (record) ipc.send('store-game-offline', record);
      else console.error(failure);
    },

    /** The paused download that the settings remember, also from an earlier run. */
    _pausedDownload(): (PausedDownloadRecord & { game: LibraryGame }) | undefined {
      const record = ipc.get('paused');
      return typeof record === 'string' ? JSON.parse(record) : undefined;
    },
  })),

  withMethods((store, root = inject(Store), toasts = inject(ToastService)) => {
    const tellFailure = (failure: DownloadFailure) =>
      toasts.error(store.processingGame()?.title ?? '', FAILURE_TEXTS[failure]);

    return {
      _tellFailure: tellFailure,

      _tellRenewal: () => toasts.info(store.processingGame()?.title ?? '', FAILURE_TEXTS.replaced),

      _pause(): void {
        const game = store._current().processingGame;
        if (game) root.dispatch(pauseGame({ game }));
      },

      /** Without a failure it was the player's wish. */
      _endAborted(failure?: DownloadFailure): void {
        const game = store.processingGame();
        if (failure) tellFailure(failure);
        patchState(store, { isRenewed: false, ended: game && { state: 'aborted', game } });
        root.dispatch(gameAborted());
        store.downloadNextQueuedGame();
      },
    };
  }),

  withMethods(
    (
      store,
      ipc = inject(IpcService),
      root = inject(Store),
      actions = inject(Actions),
      requests = inject(DownloadRequests),
    ) => {
      function start(download: Download, { onDownloadStarts }: StartHooks): void {
        // The speed of an earlier run says nothing about this one.
        const { progress, downloadedBytes, fileSize } = store.status();
        const status =
          download.startByte === undefined ? {} : { progress, downloadedBytes, fileSize };
        patchState(store, { isHtml: download.isHtml, isUnpacking: false, status });
        onDownloadStarts();
        void requests.send(download, {
          onSuccess: ({ version }) => {
            patchState(store, { version });
            onDownloadStarts();
          },
          onWaiting: () => patchState(store, { status: { ...status, isWaiting: true } }),
          onError: () => {
            if (download.startByte === undefined) return store._endAborted('server');
            // What has been downloaded stays, and may be wanted another time.
            store._tellFailure('server');
            store._pause();
          },
        });
      }

      return {
        /**
         * Starts every download from now on, and tells of one that is running already or keeps others
         * waiting. A later call takes the place of an earlier one.
         */
        hearInstallation: rxMethod<StartHooks>(
          switchMap((hooks) =>
            merge(
              actions.pipe(
                ofType(installGame),
                tap((download) => start(download, hooks)),
              ),
              // A queued game waits for a paused one, which may be that of somebody else.
              actions.pipe(
                ofType(queueGame),
                filter(() => store._current().state === 'pause'),
                tap(hooks.onDownloadStarts),
              ),
              root.select(desktopFeature.getInstallationState).pipe(
                filter((state) => state === 'downloading'),
                tap(hooks.onDownloadStarts),
              ),
            ),
          ),
        ),

        /** Lets paused downloads go on. A later call takes the place of an earlier one. */
        hearResumeDownloads: rxMethod<StartHooks>(
          switchMap((hooks) =>
            actions.pipe(
              ofType(resumeDownload),
              tap(({ game }) => {
                const paused = store._pausedDownload();
                // It was paused before a byte of it had come.
                if (!paused) return start({ game, isHtml: store.isHtml() }, hooks);
                const { isHtmlGame: isHtml, lastByte: startByte } = paused;
                start({ game: paused.game, isHtml, startByte }, hooks);
              }),
            ),
          ),
        ),

        checkIfPausedDownloadExists(): void {
          const paused = store._pausedDownload();
          // The settings still remember a download that has just been resumed.
          if (!paused || store._current().state === 'downloading') return;
          const { game, isHtmlGame: isHtml, lastByte: downloadedBytes, fileSize } = paused;
          const progress = Math.round((downloadedBytes / fileSize) * 100);
          patchState(store, { isHtml, status: { progress, downloadedBytes, fileSize } });
          root.dispatch(pauseGame({ game }));
        },

        pauseDownload(): void {
          if (requests.drop()) store._pause();
          else ipc.send('pause');
        },

        abortDownload(): void {
          const isRunning = !requests.drop() && store.state() === 'downloading';
          // The main process answers for every download that it has begun.
          if (isRunning || store._pausedDownload()) ipc.send('abort');
          else store._endAborted();
        },
      };
    },
  ),

  withHooks({
    /** Follows the main process. */
    onInit(store, ipc = inject(IpcService), root = inject(Store)) {
      ipc.on('download-status')?.subscribe((status) => patchState(store, { status }));

      ipc.on('downloaded')?.subscribe(() => patchState(store, { isUnpacking: true }));

      ipc.on('followed')?.subscribe(({ game, isHtml, isUnpacking, status = {} }) => {
        patchState(store, { isHtml, isUnpacking, status });
        root.dispatch(followDownload({ game: game as LibraryGame }));
      });
      ipc.send('follow-download');

      ipc.on('paused')?.subscribe(() => store._pause());

      ipc.on('download-failed')?.subscribe((failure) => store._tellFailure(failure));

      ipc.on('installed')?.subscribe((isHtml) => {
        const game = store._current().processingGame;
        if (!game) return;
        const version = installedVersion(game, isHtml, store.version());
        ipc.send('update-game-status', {
          id: game.id,
          status: true,
          isHtmlGame: isHtml,
          ...version,
        });
        patchState(store, { isHtml, isRenewed: false, ended: { state: 'finished', game } });
        // The player may have added it on another computer, so that this one has no record yet.
        void store.keepForOffline(game);
        root.dispatch(gameInstalled());
        store.downloadNextQueuedGame();
      });

      ipc.on('aborted')?.subscribe((failure) => {
        const game = store._current().processingGame;
        if (failure !== 'replaced' || !game) return store._endAborted(failure);
        // Once: a line that changes files on their way would have no end.
        if (store.isRenewed()) return store._endAborted('damaged');
        store._tellRenewal();
        patchState(store, { isRenewed: true });
        root.dispatch(installGame({ game, isHtml: store.isHtml() }));
      });

      ipc.on('uninstalled')?.subscribe((id) => {
        if (String(store.ended()?.game.id) === id) patchState(store, { ended: undefined });
      });
    },
  }),
);
