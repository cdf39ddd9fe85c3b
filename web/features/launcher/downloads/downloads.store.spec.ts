/*
 * Plays the server, the main process and the settings around the downloads store, and checks what
 * the store sends, what it shows and what becomes of the queue. Each test calls start, which makes
 * new surroundings, injects the store and opens the bar, because the store begins downloads only
 * once the bar has handed it its hooks. A test then dispatches actions, answers the
 * prepare-download request and speaks as the main process. The order counts: 'download' goes out
 * only after the server has answered, so a test that plays a whole download answers first.
 */
import { TestBed } from '@angular/core/testing';
import { desktopFeature } from '@kernel/desktop/desktop.feature';
import type { DownloadStatus } from '@kernel/desktop/messages';
import { FakeSurroundings, game } from '../testing/fake-surroundings';
import { DownloadsStore } from './downloads.store';

const { installGame, queueGame, resumeDownload } = desktopFeature;
/**
 * Names neither a size nor a version. Each answer adds the size it needs, and without a version
 * the store falls back on the one the game itself carries.
 */
const parts = { urls: ['/part?Range=bytes%3D0-9'], fileName: 'games/7/linux/game.zip' };

describe('DownloadsStore', () => {
  // One mock serves all tests, so start clears the calls that an earlier test left on it.
  const onDownloadStarts = vi.fn();
  let around: FakeSurroundings;
  let store: InstanceType<typeof DownloadsStore>;

  /** As the bar does it, which is made anew with every page frame. */
  function openBar(): void {
    store.checkIfPausedDownloadExists();
    store.hearResumeDownloads({ onDownloadStarts });
    store.hearInstallation({ onDownloadStarts });
  }

  function start(options?: { platform: string; settings?: object }): void {
    onDownloadStarts.mockClear();
    around = new FakeSurroundings(options);
    // Has to come before openBar, which reads the paused record from the settings at once.
    Object.assign(around.settings, options?.settings);
    store = TestBed.inject(DownloadsStore);
    openBar();
  }

  // The columns are the platform, whether the HTML build is wanted, the os asked of the server,
  // the os told to the main process, and the version written down at the end. An HTML build is
  // asked for as 'html', yet the main process still hears the computer's own system. Any platform
  // that is not Linux, such as MacIntel here, gets the Windows build.
  it.each([
    ['Linux x86_64', false, 'Linux', 'Linux', { linuxVersion: '2' }],
    ['Win32', false, 'Windows', 'Windows', { windowsVersion: '2' }],
    ['MacIntel', false, 'Windows', 'Windows', { windowsVersion: '2' }],
    ['Linux x86_64', true, 'html', 'Linux', { htmlVersion: '3' }],
  ])('on %s installs (HTML: %s) the build for %s', async (platform, isHtml, build, os, version) => {
    start({ platform });
    const wanted = game(7, { htmlVersion: '3' });
    around.dispatch(installGame({ game: wanted, isHtml }));
    // The store counts as downloading before the server has answered. Progress is undefined rather
    // than 0, since no status has come yet.
    expect([store.state(), store.progress()]).toEqual(['downloading', undefined]);

    // The size comes as the string '10' and has to reach the main process as the number 10.
    await around.answer(`GET games/7/prepare-download?os=${build}`, { ...parts, fileSize: '10' });
    expect(around.sentAs('download')).toEqual([
      { ...parts, fileSize: 10, game: wanted, isHtml, os },
    ]);
    expect(onDownloadStarts).toHaveBeenCalled();

    // The queue knows no 'installing': the store derives it from 'downloading' together with its
    // own note that the archive is complete.
    await around.say('downloaded');
    expect(store.state()).toBe('installing');
    await around.say('installed', isHtml);
    expect(around.sentAs('update-game-status')).toEqual([
      { id: 7, status: true, isHtmlGame: isHtml, ...version },
    ]);
    expect(store.state()).toBe('finished');
    expect(around.queue.state).toBe('idle');

    // The id comes as a string here, while the game holds a number, so the store compares them as
    // strings. Forgetting the ended game brings it back to 'idle'.
    await around.say('uninstalled', '7');
    expect([store.state(), store.processingGame()]).toEqual(['idle', undefined]);
  });

  it('goes on with the queue after every end, in its order', async () => {
    start();
    around.dispatch(
      installGame({ game: game(1), isHtml: false }),
      ...[2, 3].map((id) => queueGame({ game: game(id), isHtml: id === 3 })),
    );
    await around.answer('GET games/1/prepare-download?os=Linux', { ...parts, fileSize: 10 });
    // Leaves out the actions of the setup, so that the next check sees just what the end of game 1
    // sets off.
    around.actions.length = 0;

    await around.say('installed', false);
    // The next game is installed before it is taken off the queue.
    expect(around.actions).toEqual(['Game Installed', 'Install Game', 'Remove From Queue']);
    expect(around.queue).toMatchObject({ state: 'downloading', processingGame: { id: 2 } });

    await around.answer('GET games/2/prepare-download?os=Linux', { ...parts, fileSize: 10 });
    // An abort without a reason was the player's wish: no toast appears, and game 3 follows at
    // once.
    await around.say('aborted');
    expect(around.queue.processingGame?.id).toBe(3);
    await around.answer('GET games/3/prepare-download?os=html', { ...parts, fileSize: 10 });
    expect(around.queue.gameDownloadQueue).toEqual([]);
    expect(around.toasts).toEqual([]);
  });

  it('keeps an installed game for the time without a connection', async () => {
    start();
    around.dispatch(installGame({ game: game(7), isHtml: false }));
    await around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 10 });
    await around.say('installed', false);
    const record = { id: 7, cover: expect.stringMatching('^data:'), linuxFile: 'game.zip' };
    // The store doesn't wait for the offline record before it goes on, so the message may come
    // later than the end of the installation.
    await vi.waitFor(() =>
      expect(around.sentAs('store-game-offline')).toEqual([expect.objectContaining(record)]),
    );
  });

  it('starts one download for each request, however many bars there were', async () => {
    start();
    // The second bar, as start has opened one already. Its hooks replace those of the first, whose
    // subscription ends.
    openBar();
    around.dispatch(installGame({ game: game(7), isHtml: false }));
    await around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 10 });
    expect(around.sentAs('download')).toHaveLength(1);
  });

  describe('with a paused download', () => {
    const record = { lastByte: 4, fileSize: 10, fileName: 'game.zip', isHtmlGame: false };
    const paused = JSON.stringify({ ...record, game: game(7) });

    it('shows it after a start, and resumes it from its last byte', async () => {
      start({ platform: 'Linux', settings: { paused } });
      // 4 of 10 bytes are there, which makes 40 percent.
      expect([store.state(), store.progress()]).toEqual(['pause', 40]);
      expect(around.queue).toMatchObject({ state: 'pause', processingGame: { id: 7 } });
      // A paused download found at the start is no start of a download. Only the game queued
      // behind it calls the hook.
      expect(onDownloadStarts).not.toHaveBeenCalled();
      around.dispatch(queueGame({ game: game(8), isHtml: false }));
      expect(onDownloadStarts).toHaveBeenCalled();

      around.dispatch(resumeDownload({ game: game(7) }));
      // The settings still hold the paused record while the server is being asked. A new bar must
      // not take it for a pause and stop the download that is just going on.
      openBar();
      expect(store.state()).toBe('downloading');
      await around.answer('GET games/7/prepare-download?os=Linux&start=4', {
        ...parts,
        fileSize: 10,
      });
      expect(around.sentAs('download')).toHaveLength(1);
    });

    it('starts anew when the game has become smaller', async () => {
      start({ platform: 'Linux', settings: { paused } });
      around.dispatch(resumeDownload({ game: game(7) }));
      // Status 400 means that byte 4 lies beyond the archive offered now, so the request is
      // repeated without a start.
      await around.answer('GET games/7/prepare-download?os=Linux&start=4', {}, 400);
      await around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 3 });
      expect(around.sentAs('download')).toEqual([expect.objectContaining({ fileSize: 3 })]);
    });

    it('keeps it when the server refuses to let it go on', async () => {
      start({ platform: 'Linux', settings: { paused } });
      around.dispatch(
        resumeDownload({ game: game(7) }),
        queueGame({ game: game(8), isHtml: true }),
      );
      // Unlike 400, a 404 doesn't lead to a second request. Since the download had a start byte,
      // it goes back to 'pause' with a toast, and game 8 stays in the queue instead of taking its
      // place.
      await around.answer('GET games/7/prepare-download?os=Linux&start=4', {}, 404);
      expect(around.toasts).toHaveLength(1);
      expect(around.queue).toMatchObject({ state: 'pause', gameDownloadQueue: [{}] });
    });

    it('leaves its abort to the main process, also while it is being resumed', () => {
      start({ platform: 'Linux', settings: { paused } });
      around.dispatch(resumeDownload({ game: game(7) }));
      store.abortDownload();
      // Dropping the open request isn't enough here, because a paused record exists. The main
      // process is told, and the queue stays at 'downloading' until it answers.
      expect(around.sentAs('abort')).toHaveLength(1);
      expect(around.queue.state).toBe('downloading');
    });
  });

  it('tells the queue of a pause', async () => {
    start();
    around.dispatch(installGame({ game: game(7), isHtml: false }));
    await around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 10 });
    await around.say('paused', 4);
    expect([store.state(), around.queue.state]).toEqual(['pause', 'pause']);
  });

  it('ends a download that the main process has not heard of by itself', async () => {
    start();
    around.dispatch(installGame({ game: game(7), isHtml: false }));
    store.abortDownload();
    expect([store.state(), around.queue.state]).toEqual(['aborted', 'idle']);
    // The late answer finds its request dropped, so nothing is sent.
    await around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 10 });
    expect(around.sentAs('download')).toEqual([]);
  });

  // The last column names a method of the surroundings, and 'as const' keeps those names exact
  // enough to index with.
  it.each([
    ['is out of reach', 'loseConnection'],
    ['never answers', 'keepSilent'],
  ] as const)('waits for a server that %s, and can be paused meanwhile', async (_name, fail) => {
    start();
    around.dispatch(
      installGame({ game: game(7), isHtml: true }),
      queueGame({ game: game(8), isHtml: false }),
    );
    await around[fail]('games/7/prepare-download');
    expect([store.state(), store.isWaiting()]).toEqual(['downloading', true]);
    store.pauseDownload();
    // The pause drops the open request without a word to the main process. With no byte
    // downloaded, progress reads 0 while paused.
    expect([store.state(), store.isWaiting(), store.progress()]).toEqual(['pause', false, 0]);

    // No paused record exists, so the store takes the build from its own isHtml and asks without a
    // start byte.
    around.dispatch(resumeDownload({ game: game(7) }));
    await around.answer('GET games/7/prepare-download?os=html', {}, 502);
    // After the 502 the server is asked again 2000 milliseconds later, so the limit has to be
    // longer than that.
    await vi.waitFor(
      () => around.answer('GET games/7/prepare-download?os=html', { ...parts, fileSize: 10 }),
      5000,
    );
    expect(around.sentAs('download')).toHaveLength(1);
    expect(around.toasts).toEqual([]);
    expect(around.queue.gameDownloadQueue).toHaveLength(1);
  });

  it('says why a download has stopped, and keeps it and the queue', async () => {
    start();
    around.dispatch(
      installGame({ game: game(7), isHtml: false }),
      queueGame({ game: game(8), isHtml: false }),
    );
    await around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 10 });
    await around.say('paused', 4);
    // The failure only brings the toast. The pause came with the message before it, and game 8
    // doesn't move up.
    await around.say('download-failed', 'no-space');
    expect(around.toasts).toEqual([expect.stringContaining('There is not enough space')]);
    expect(around.queue).toMatchObject({ state: 'pause', processingGame: { id: 7 } });
  });

  it('follows a download that an earlier page has begun', async () => {
    start();
    const followed = { game: game(7), isHtml: true };
    const status = { progress: 40 } as DownloadStatus;
    await around.say('followed', { ...followed, isUnpacking: false, status });
    expect([store.state(), store.progress(), store.isHtml()]).toEqual(['downloading', 40, true]);
    // No installGame was dispatched: the hook is called because the queue's state has become
    // 'downloading'.
    expect(onDownloadStarts).toHaveBeenCalled();
    await around.say('followed', { ...followed, isUnpacking: true, status });
    expect([store.state(), around.queue.state]).toEqual(['installing', 'downloading']);
    await around.say('installed', true);
    expect(around.sentAs('update-game-status')).toMatchObject([{ id: 7 }]);
    expect(around.sentAs('download')).toEqual([]);
  });

  // The failures are functions because this table is built before start has assigned the
  // surroundings.
  it.each<[string, () => Promise<void>, string]>([
    [
      'the server has no such build',
      () => around.answer('GET games/7/prepare-download?os=Linux', {}, 404),
      "Game 7: This game can't be downloaded right now",
    ],
    [
      'its files are damaged',
      async () => {
        await around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 10 });
        await around.say('aborted', 'damaged');
      },
      'Game 7: The downloaded files are damaged',
    ],
  ])('says why it ends when %s, and goes on', async (_name, fail, text) => {
    start();
    around.dispatch(
      installGame({ game: game(7), isHtml: false }),
      queueGame({ game: game(8), isHtml: false }),
    );
    await fail();
    expect(around.toasts).toEqual([expect.stringContaining(text)]);
    expect(around.queue.processingGame?.id).toBe(8);
  });

  it('begins anew, once, when the build was replaced meanwhile, and keeps its new version', async () => {
    start({ platform: 'Linux x86_64' });
    around.dispatch(installGame({ game: game(7), isHtml: false }));
    const answer = (version: string) =>
      around.answer('GET games/7/prepare-download?os=Linux', { ...parts, fileSize: 10, version });
    await answer('2');
    // The first replacement sets isRenewed and installs the same game again, so the server is
    // asked a second time.
    await around.say('aborted', 'replaced');
    await answer('3');
    expect(store.state()).toBe('downloading');
    expect(around.sentAs('download')).toMatchObject([
      { game: { linuxVersion: '2' } },
      { game: { linuxVersion: '3' } },
    ]);
    await around.say('installed', false);
    // The version of the last answer wins over the one the game was installed with.
    expect(around.sentAs('update-game-status')).toMatchObject([{ linuxVersion: '3' }]);

    // The finished installation has reset isRenewed, so this download may begin anew once more.
    // The second 'replaced' then ends it as damaged.
    around.dispatch(installGame({ game: game(7), isHtml: false }));
    await answer('3');
    await around.say('aborted', 'replaced');
    await answer('3');
    await around.say('aborted', 'replaced');
    expect(store.state()).toBe('aborted');
    expect(around.toasts.at(-1)).toMatch(/damaged/);
  });
});
