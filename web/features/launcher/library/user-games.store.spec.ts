/*
 * Runs the library store together with the downloads store and the query handler, while
 * FakeSurroundings plays the server, the launcher and the toasts. A test opens the store with a
 * first list, then alternates calls on it with scripted events: answer gives a server reply, say a
 * launcher message, dispatch a root action. What was sent, dispatched or shown is read back from
 * the same object. Many calls are deliberately not awaited, because their promises settle only
 * after a reply that the test gives further down.
 */
import { TestBed } from '@angular/core/testing';
import { GetUserGamesUseCase } from '@backend/games/get-user-games.use-case';
import { desktopFeature } from '@kernel/desktop/desktop.feature';
import type { OfflineGameRecord } from '@kernel/desktop/messages';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { LibraryGame } from '@kernel/records/game';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { Subject } from 'rxjs';
import { FakeSurroundings, game } from '../testing/fake-surroundings';
import { DownloadsStore } from '../downloads/downloads.store';
import { GetUserGamesGamesHandler } from './get-user-games.handler';
import { UserGamesStore } from './user-games.store';

const { gameAborted, pauseGame } = desktopFeature;
const parts = { urls: [], fileName: 'game.zip', fileSize: 10 };

describe('UserGamesStore', () => {
  let around: FakeSurroundings;
  let store: InstanceType<typeof UserGamesStore>;
  // One subject serves all the tests, while each open builds a new store that subscribes to it.
  const connections = new Subject<boolean>();
  const titles = () => store.userGames().map(({ title }) => title);
  const stateOf = (id: number) => store.userGames().find((shown) => shown.id === id)?.state;

  // The property is mocked before the event goes out, because the store reads navigator.onLine
  // while it handles the event. The other way round it would load for the old state.
  function setOnline(isOnline: boolean): void {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  }

  async function open(games: LibraryGame[], settings: object = {}, platform = 'Linux') {
    const providers = [
      provideQueryBus([GetUserGamesGamesHandler]),
      GetUserGamesUseCase,
      UserGamesStore,
      { provide: WebsocketService, useValue: { connections: () => connections } },
    ];
    around = new FakeSurroundings({ platform, providers });
    // The settings must be filled before the server answers, since the store reads them while it
    // processes the list.
    Object.assign(around.settings, settings);
    TestBed.inject(DownloadsStore).hearInstallation({ onDownloadStarts: () => undefined });
    store = TestBed.inject(UserGamesStore);
    // Creating the store is enough to start the first load: its onInit hook does so.
    expect(store.state()).toBe('loading');
    await around.answer('GET user-games', { games });
    expect(store.state()).toBe('idle');
    // A first list with installed games already makes the store ask for missing offline records.
    // Emptying the log lets a test see only what it causes itself.
    around.sent.length = 0;
  }

  // Each row holds a name, a platform, the launcher's settings and the part of the state that must
  // match. A setting's key is the game's id, alone or followed by html or a version field: 7 tells
  // whether the native build is installed, 7linuxVersion which Linux version it is.
  it.each<[string, string, Record<string, unknown>, object]>([
    ['nothing is recorded', 'Linux', {}, { isInstalled: false, isHtmlInstalled: false }],
    ['it is in the library only', 'Linux', { 7: false }, { isInstalled: false }],
    ['its version is recorded', 'Linux', { 7: true, '7linuxVersion': '2' }, { hasUpdate: false }],
    ['the version is a number', 'Linux', { 7: true, '7linuxVersion': 2 }, { hasUpdate: false }],
    [
      'another system is up to date',
      'Linux',
      { 7: true, '7windowsVersion': '2' },
      { hasUpdate: true },
    ],
    ['that system is this one', 'Win32', { 7: true, '7windowsVersion': '2' }, { hasUpdate: false }],
    ['the system has no builds', 'MacIntel', { 7: true }, { isInstalled: true, hasUpdate: false }],
    ['its old HTML build is there', 'Linux', { '7html': true }, { hasHtmlUpdate: true }],
    [
      'HTML is up to date',
      'Linux',
      { '7html': true, '7htmlVersion': '3' },
      { hasHtmlUpdate: false },
    ],
  ])('knows what a game has here when %s (%s)', async (_name, platform, settings, expected) => {
    await open([game(7, { htmlVersion: '3' })], settings, platform);
    expect(stateOf(7)).toMatchObject(expected);
  });

  it('offers no update of builds that were withdrawn', async () => {
    const settings = { 7: true, '7linuxVersion': '2', '7html': true, '7htmlVersion': '3' };
    await open([game(7, { linuxVersion: '', htmlVersion: '' })], settings);
    expect(stateOf(7)).toMatchObject({ hasUpdate: false, hasHtmlUpdate: false });
  });

  it('shows installed games first, then those for the page, then by title', async () => {
    const named = (id: number, title: string) => game(id, { title });
    const games = [named(1, 'c'), { ...named(2, 'b'), htmlFile: 'b.zip' }, named(3, 'A')];
    await open([...games, named(4, 'd')], { 4: true });
    // Game 4 is the only installed one and b the only one with an HTML file. orderByInstalled
    // ignores that file, so A then moves ahead of b.
    expect(titles()).toEqual(['d', 'b', 'A', 'c']);
    store.orderByInstalled();
    expect(titles()).toEqual(['d', 'A', 'b', 'c']);
  });

  it('installs a game and those that the queue starts after it', async () => {
    await open([game(1), game(2), game(3)], { 2: true, '2linuxVersion': '1' });
    store.installGame(game(1), false);
    await around.answer('PUT games/1/increment-downloads', {});
    expect(store.state()).toBe('installing');
    expect(stateOf(1)).toMatchObject({ isInstalling: true, isInstalled: false });

    // There is one download at a time.
    store.installGame(game(2), false);
    // Game 2 is installed in version 1 and waits for its update, so being queued and being
    // installed go together.
    expect(stateOf(2)).toMatchObject({ isOnQueue: true, hasUpdate: true });
    await around.answer('GET games/1/prepare-download?os=Linux', parts);
    // It came out after the library was loaded.
    Object.assign(around.settings, { 1: true, '1linuxVersion': '3' });
    // The settings already hold the new version when the message comes, because the store copies
    // it from there into its list.
    await around.say('installed', false);
    expect(stateOf(1)).toMatchObject({ isInstalling: false, isInstalled: true });
    // The queue starts game 2 without a call from the test, so the store's state stays
    // "installing" across the change.
    expect(stateOf(2)).toMatchObject({ isOnQueue: false, isInstalling: true });
    expect(store.state()).toBe('installing');

    await around.answer('GET games/2/prepare-download?os=Linux', parts);
    await around.say('aborted');
    // An aborted update leaves the recorded version 1 in place, so the game is still installed and
    // still has an update.
    expect(stateOf(2)).toMatchObject({ isInstalling: false, isInstalled: true, hasUpdate: true });
    expect(store.state()).toBe('idle');

    // This message makes the store compare all settings with its list again. Game 1 stays up to
    // date because its listed version became 3 on installation; against the version first loaded,
    // the recorded 3 would count as an update.
    await around.say('uninstalled', '3');
    expect(stateOf(1)).toMatchObject({ isInstalled: true, hasUpdate: false });
  });

  it('follows a paused download', async () => {
    await open([game(1)]);
    // The action alone is enough, as isPaused is derived from the root state. Games are matched by
    // id, so a separate object for game 1 will do.
    around.dispatch(pauseGame({ game: game(1) }));
    expect(stateOf(1)).toMatchObject({ isPaused: true, isInstalling: false });
    expect(store.state()).toBe('installing');
    around.dispatch(gameAborted());
    expect(stateOf(1)).toMatchObject({ isPaused: false });
  });

  it.each([
    [false, '/games/7', { isInstalled: false, isHtmlInstalled: true }],
    [true, '/games/html/7', { isInstalled: true, isHtmlInstalled: false, hasHtmlUpdate: false }],
  ])('uninstalls one build (HTML: %s)', async (isHtml, path, expected) => {
    await open([game(7, { htmlVersion: '3' })], { 7: true, '7html': true });
    void store.uninstallGame(7, isHtml);
    expect(store.state()).toBe('uninstalling');
    expect(around.sentAs('uninstall')).toEqual([{ id: 7, path }]);

    // The setting changes before the message, since the store takes what is left from the settings
    // and not from the message.
    around.settings[isHtml ? '7html' : '7'] = false;
    await around.say('uninstalled', '7');
    expect(stateOf(7)).toMatchObject(expected);
    expect(store.state()).toBe('idle');

    // Its old files may take longer to go than it takes to install it again, and to remove that too.
    void store.uninstallGame(7, isHtml);
    around.settings[isHtml ? '7html' : '7'] = true;
    await around.say('uninstalled', '7');
    // The setting is true again when the message of the removal arrives, so the build counts as
    // installed.
    expect(stateOf(7)).toMatchObject({ isInstalled: true, isHtmlInstalled: true });
    // The store only reads here. A status of its own could mark the reinstalled build as gone.
    expect(around.sentAs('update-game-status')).toEqual([]);
    around.settings[isHtml ? '7html' : '7'] = false;
    // No uninstallGame call waits for this second message; the lasting subscription from onInit
    // handles it.
    await around.say('uninstalled', '7');
    expect(stateOf(7)).toMatchObject(expected);
  });

  it('keeps a game that can’t be uninstalled, and says so', async () => {
    await open([game(7)], { 7: true });
    void store.uninstallGame(7, false);
    await around.say('uninstall-failed', '7');
    expect([store.state(), stateOf(7)?.isInstalled]).toEqual(['idle', true]);
    expect(around.toasts).toEqual([expect.stringContaining('Game 7: ')]);
  });

  it('takes a game out of the library only when the server agrees', async () => {
    await open([game(7)]);
    store.addToQueue(game(7), false);
    const onSuccess = vi.fn();
    vi.spyOn(console, 'error').mockReturnValue();
    void store.removeGameFromAccount(7, { onSuccess });
    await around.answer('DELETE user-games/7', {}, 500);
    expect(titles()).toEqual(['Game 7']);
    // The refused removal must leave the queue alone as well as the list.
    expect(around.queue.gameDownloadQueue).toHaveLength(1);
    expect(onSuccess).not.toHaveBeenCalled();

    void store.removeGameFromAccount(7, { onSuccess });
    await around.answer('DELETE user-games/7', {});
    expect(titles()).toEqual([]);
    expect(around.queue.gameDownloadQueue).toEqual([]);
    expect(onSuccess).toHaveBeenCalled();
    // Two attempts, but one message: the failed one returns before anything is sent to the
    // launcher.
    expect(around.sent).toEqual([['remove-store-game-offline', 'Game 7']]);
  });

  it('stops the download of a game that leaves the library, and of no other one', async () => {
    await open([game(7), game(8)]);
    store.installGame(game(7), false);
    await around.answer('GET games/7/prepare-download?os=Linux', parts);
    // Game 8 leaves first, while game 7 is downloading. The check at the start of the second pass
    // thus also proves that removing game 8 aborted nothing.
    for (const id of [8, 7]) {
      void store.removeGameFromAccount(id, { onSuccess: () => undefined });
      expect(around.sentAs('abort')).toEqual([]);
      await around.answer(`DELETE user-games/${id}`, {});
    }
    expect(around.sentAs('abort')).toHaveLength(1);
  });

  it('plays a game, whether or not the server counts it', async () => {
    await open([game(7)]);
    store.playGame(7);
    await around.answer('PUT games/7/increment-plays', {}, 500);
    // The launcher is told to play before the count is known, and the failed count shows no toast.
    expect(around.sent).toEqual([['play', { id: 7 }]]);
    expect(around.toasts).toEqual([]);
    await around.say('play-failed', '7');
    expect(around.toasts).toEqual([expect.stringContaining("Game 7: This game can't be started")]);
  });

  it('shows the launcher’s own records while there is no connection', async () => {
    await open([game(7), game(8)], { 7: true, '7linuxVersion': '2' });
    setOnline(false);
    expect(store.isOffline()).toBe(true);
    expect(around.sent).toEqual([['get-store-games-offline']]);
    // Compared with the installed version 2, this record's version 1 would count as an update; the
    // store masks that while it is offline.
    const old = game(7, { linuxVersion: '1' }) as unknown as OfflineGameRecord;
    await around.say('stored-offline-games', { games: [old] });
    expect(titles()).toEqual(['Game 7']);
    // The record is older than the installed build; that is no reason not to play.
    expect(stateOf(7)).toMatchObject({ isInstalled: true, hasUpdate: false });

    // Cleared so that the empty list below proves that installGame dispatches nothing without a
    // connection.
    around.actions.length = 0;
    store.installGame(game(7), false);
    expect(around.actions).toEqual([]);

    setOnline(true);
    await around.answer('GET user-games', { games: [game(7), game(8)] });
    expect(titles()).toEqual(['Game 7', 'Game 8']);
  });

  it('drops a list that comes when the connection has changed again', async () => {
    await open([game(7)]);
    setOnline(false);
    setOnline(true);
    // The request to the server is still open here. Were the launcher's late, empty answer
    // accepted, game 7 would vanish from the list.
    await around.say('stored-offline-games', { games: [] });
    expect(titles()).toEqual(['Game 7']);
  });

  it('can be loaded again after a failure', async () => {
    await open([game(7)]);
    vi.spyOn(console, 'error').mockReturnValue();
    void store.getUserGames();
    await around.answer('GET user-games', {}, 500);
    // A failed load keeps the old list and returns to idle.
    expect([store.hasFailed(), store.state(), titles()]).toEqual([true, 'idle', ['Game 7']]);
    void store.getUserGames();
    await around.answer('GET user-games', { games: [] });
    expect([store.hasFailed(), titles()]).toEqual([false, []]);
  });

  it('does without the platform when it is out of reach, until it is back', async () => {
    // The list has to be empty, because the store falls back to the launcher's records only when
    // it has nothing to show.
    await open([]);
    vi.spyOn(console, 'error').mockReturnValue();
    store.load();
    await around.loseConnection('user-games');
    await around.say('stored-offline-games', {
      games: [game(7) as unknown as OfflineGameRecord],
    });
    expect([store.isOffline(), titles()]).toEqual([true, ['Game 7']]);
    // A connection report leads to a new load only while the store is offline or its last load has
    // failed; here it is offline.
    connections.next(true);
    await around.answer('GET user-games', { games: [game(8)] });
    expect([store.isOffline(), titles()]).toEqual([false, ['Game 8']]);

    // Also when it has a list already.
    store.load();
    await around.loseConnection('user-games');
    // With a list in place there is no fallback, and hasFailed is what lets the next connection
    // report load again.
    expect([store.hasFailed(), titles()]).toEqual([true, ['Game 8']]);
    connections.next(true);
    await around.answer('GET user-games', { games: [game(9)] });
    expect([store.hasFailed(), titles()]).toEqual([false, ['Game 9']]);
  });

  it('does not wait for a platform that says nothing, and takes its answer when it comes', async () => {
    await open([]);
    // Fake timers have to be in force when load starts its timer, and real ones return before the
    // awaited messages.
    vi.useFakeTimers();
    store.load();
    vi.advanceTimersByTime(5000);
    vi.useRealTimers();
    await around.say('stored-offline-games', {
      games: [game(7) as unknown as OfflineGameRecord],
    });
    expect([store.isOffline(), store.state(), titles()]).toEqual([true, 'idle', ['Game 7']]);
    // The fallback did not cancel the request, so its late answer replaces the records and ends
    // the offline state.
    await around.answer('GET user-games', { games: [game(7), game(8)] });
    expect([store.isOffline(), titles()]).toEqual([false, ['Game 7', 'Game 8']]);
  });

  it('reads the settings again after a search of the games folder', async () => {
    await open([game(7)]);
    around.settings['7'] = true;
    await around.say('scaned-games', { scannedGames: 1 });
    expect(stateOf(7)).toMatchObject({ isInstalled: true });
    // It came with its folder: without a connection, nobody would see it.
    expect(around.sentAs('get-missing-offline-games')).toEqual([['Game 7']]);
    await around.say('missing-offline-games', ['Game 7']);
    // Storing a game goes on after the message is handled, so the check is repeated until it
    // holds.
    await vi.waitFor(() =>
      expect(around.sentAs('store-game-offline')).toEqual([expect.objectContaining({ id: 7 })]),
    );

    // This one was found while another page was open.
    around.settings['8'] = true;
    store.load();
    await around.answer('GET user-games', { games: [game(7), game(8)] });
    // Games 7 and 8 are both installed by now, but only game 8 is named as missing, so game 7 is
    // not stored twice.
    await around.say('missing-offline-games', ['Game 8']);
    await vi.waitFor(() =>
      expect(around.sentAs('store-game-offline')).toMatchObject([{ id: 7 }, { id: 8 }]),
    );
  });
});
