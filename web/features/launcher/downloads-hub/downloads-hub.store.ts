/*
 * Combines two sources for the downloads page: the running download from DownloadsStore and the
 * waiting games from the root store. It holds no state itself. Pausing and aborting are passed on
 * to DownloadsStore, while resuming and changes to the queue are dispatched as actions, whose
 * results come back through the queue selector.
 */
import { computed, inject } from '@angular/core';
import { signalStore, withComputed, withMethods } from '@ngrx/signals';
import { Store } from '@ngrx/store';
import { desktopFeature, type QueuedGame } from '@kernel/desktop/desktop.feature';
import type { LibraryGame } from '@kernel/records/game';
import { DownloadsStore } from '../downloads/downloads.store';

const MEGABYTE = 1024 * 1024;

/**
 * Undefined and 0 are passed through as they are; 1572864 bytes give 1.5.
 */
const megabytes = (bytes: number | undefined) => bytes && bytes / MEGABYTE;

/** Hours, minutes and seconds, two digits each. */
export function getTimeLeftFromSeconds(seconds: number): string {
  // For 3725.9 the whole seconds are 3725: one hour, 62 % 60 = 2 minutes and 5 seconds, so
  // 01:02:05. The hours wrap at 24. The input has to be finite, which downloadEta checks before it
  // calls this.
  const whole = Math.trunc(seconds);
  return [Math.trunc(whole / 3600) % 24, Math.trunc(whole / 60) % 60, whole % 60]
    .map((part) => String(part).padStart(2, '0'))
    .join(':');
}

/** What the downloads hub shows and does: the running download in figures, and the queue. */
export const DownloadsHubStore = signalStore(
  withComputed((_, downloads = inject(DownloadsStore), root = inject(Store)) => {
    const status = downloads.status;
    const queue = root.selectSignal(desktopFeature.getDownloadQueue);

    return {
      state: downloads.state,
      processingGame: downloads.processingGame,
      progress: downloads.progress,
      isWaiting: downloads.isWaiting,
      // The last status may still carry a speed after a pause, so 0 is shown in its place.
      downloadSpeed: () => (downloads.state() === 'pause' ? 0 : status().speed),
      /** Nothing as long as no byte has come, and no end is in sight. */
      downloadEta: () => {
        // A paused or waiting download gets no remaining time, even if its last status has one.
        const isRunning = downloads.state() !== 'pause' && !downloads.isWaiting();
        const eta = isRunning ? status().eta : undefined;
        return eta !== undefined && Number.isFinite(eta) ? getTimeLeftFromSeconds(eta) : undefined;
      },
      downloadedSize: () => megabytes(status().downloadedBytes),
      fileSize: () => megabytes(status().fileSize),
      _queue: queue,
      gameQueue: computed(() => queue().map(({ game }) => game)),
    };
  }),

  withMethods((store, root = inject(Store), downloads = inject(DownloadsStore)) => ({
    pauseDownload: () => downloads.pauseDownload(),

    resumeDownload(): void {
      // With no game in progress there is nothing to resume, and no action is sent.
      const game = store.processingGame();
      if (game) root.dispatch(desktopFeature.resumeDownload({ game }));
    },

    abortDownload: () => downloads.abortDownload(),

    removeFromQueue: (game: LibraryGame) => root.dispatch(desktopFeature.removeFromQueue({ game })),

    /** Queues all games anew, in the order that the player wants. */
    moveGameOnQueue({ id }: LibraryGame, direction: 'up' | 'down'): void {
      // A copy, because the swap below must not change the array held in the root store.
      const queue: QueuedGame[] = [...store._queue()];
      const from = queue.findIndex(({ game }) => game.id === id);
      const to = from + (direction === 'up' ? -1 : 1);
      // Covers both ends of the queue and an unknown game: findIndex then gives -1, and no entry
      // stands at that index.
      if (!queue[from] || !queue[to]) return;
      // With games 2, 3 and 4 queued, moving 4 up swaps the indexes 2 and 1 and gives 2, 4, 3.
      [queue[from], queue[to]] = [queue[to], queue[from]];

      // The loops run over the local copy, so emptying the stored queue does not disturb them. The
      // second loop hands on isHtmlGame, which would otherwise be lost with the removed entry.
      queue.forEach(({ game }) => root.dispatch(desktopFeature.removeFromQueue({ game })));
      queue.forEach(({ game, isHtmlGame }) =>
        root.dispatch(desktopFeature.queueGame({ game, isHtml: isHtmlGame })),
      );
    },
  })),
);
