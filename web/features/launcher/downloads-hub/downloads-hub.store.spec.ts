/*
 * Checks the format of the remaining time and then the hub store within FakeSurroundings. Before
 * each test the installation of game 1 is dispatched, so there is a download to report on.
 * Messages sent with say change the figures, and dispatched actions fill the queue, which the
 * tests read back to see its order.
 */
import { TestBed } from '@angular/core/testing';
import { desktopFeature } from '@kernel/desktop/desktop.feature';
import { DownloadsStore } from '../downloads/downloads.store';
import { FakeSurroundings, game } from '../testing/fake-surroundings';
import { DownloadsHubStore, getTimeLeftFromSeconds } from './downloads-hub.store';

const MEGABYTE = 1048576;

// The fraction of a second is cut off, not rounded, and the hours start again at 24, so 25 hours
// read as one.
it.each([
  [3725.9, '01:02:05'],
  [25 * 3600, '01:00:00'],
  [0, '00:00:00'],
])('shows %d seconds as %s', (seconds, text) => expect(getTimeLeftFromSeconds(seconds)).toBe(text));

describe('DownloadsHubStore', () => {
  let around: FakeSurroundings;
  let store: InstanceType<typeof DownloadsHubStore>;

  beforeEach(() => {
    around = new FakeSurroundings({ providers: [DownloadsHubStore] });
    // The installation is dispatched only after this call, so that somebody is listening for it.
    TestBed.inject(DownloadsStore).hearInstallation({ onDownloadStarts: () => undefined });
    around.dispatch(desktopFeature.installGame({ game: game(1), isHtml: false }));
    store = TestBed.inject(DownloadsHubStore);
  });

  it('shows the download in figures', async () => {
    const status = {
      progress: 0,
      speed: 0,
      downloadedBytes: 0,
      fileSize: 4 * MEGABYTE,
      isWaiting: false,
    };
    // An endless eta stands for no known end and shows no time, while the file size of 4 * 1048576
    // bytes still reads as 4.
    await around.say('download-status', { ...status, eta: Infinity });
    expect([store.downloadEta(), store.fileSize()]).toEqual([undefined, 4]);
    await around.say('download-status', { ...status, eta: 61, downloadedBytes: 1.5 * MEGABYTE });
    expect([store.downloadEta(), store.downloadedSize()]).toEqual(['00:01:01', 1.5]);
  });

  it('changes the order in which the queue goes on', () => {
    // Only game 4 is queued as an HTML game, so its flag can be followed when the queue is built
    // anew.
    around.dispatch(
      ...[2, 3, 4].map((id) => desktopFeature.queueGame({ game: game(id), isHtml: id === 4 })),
    );
    const ids = () => around.queue.gameDownloadQueue.map((queued) => queued.game.id);

    store.moveGameOnQueue(game(4), 'up');
    expect(ids()).toEqual([2, 4, 3]);
    expect(around.queue.gameDownloadQueue[1]?.isHtmlGame).toBe(true);
    store.moveGameOnQueue(game(2), 'down');
    expect(ids()).toEqual([4, 2, 3]);
    // The first game cannot go further up nor the last one further down, so both calls leave the
    // order alone.
    store.moveGameOnQueue(game(4), 'up');
    store.moveGameOnQueue(game(3), 'down');
    expect(ids()).toEqual([4, 2, 3]);
    store.removeFromQueue(game(2));
    expect(store.gameQueue()).toEqual([game(4), game(3)]);
  });
});
