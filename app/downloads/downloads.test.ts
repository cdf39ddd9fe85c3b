/*
 * Runs downloads from request to installed build against a fake storage on this computer, then
 * checks three things: what the page has heard, what lies in the games folder, and what the
 * settings remember. The tests share one storage, which is reset before each of them, while a test
 * makes its own launcher home. Starting a second launcher over the same home plays a restart,
 * since the two have only the home in common. Broken lines, lost disks and killed launchers are
 * staged through the storage's switches, by moving folders, or by replacing functions of the file
 * system module for a while.
 */
import assert from 'node:assert/strict';
import { constants, existsSync } from 'node:fs';
import files, {
  access,
  mkdir,
  readFile,
  readdir,
  rename,
  rm,
  symlink,
  writeFile,
} from 'node:fs/promises';
import { syncBuiltinESMExports } from 'node:module';
import { basename, dirname, join } from 'node:path';
import { after, before, beforeEach, test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import type {
  DownloadRequest,
  DownloadStatus,
  FollowedDownload,
} from '../../web/kernel/desktop/messages.ts';
import { GAMES_FOLDER, GameFolders } from '../games/game-folders.ts';
import { InstallStatus } from '../games/install-status.ts';
import { FakeStorage, LauncherHome, ListeningPage, zip } from '../testing/launcher-files.ts';
import { Downloads } from './downloads.ts';
import { DownloadRecord } from './download-record.ts';
import { recoverDownload } from './recovery.ts';

/**
 * Size of the parts that request() cuts an archive into. An archive of 2500 bytes gives the ranges
 * 0-999, 1000-1999 and 2000-2499. ArchiveDownload joins parts until 100 MB have gathered or the
 * last one is reached, so archives as small as these come in one request.
 */
const PART = 1000;
/**
 * Has to stay the path of the file name in request(), with a slash before it: a test that puts its
 * archive elsewhere has to pass that other name as well.
 */
const NATIVE = '/games/7/linux/game.zip';

let storage: FakeStorage;
before(async () => (storage = await FakeStorage.open()));
after(() => storage.close());
// Tests leave these switches as they last set them, one of them with endless refusals. Without the
// reset, the next test would wait for a storage that doesn't answer.
beforeEach(() => {
  storage.files.clear();
  storage.refusals = 0;
  storage.stopsAfter = Infinity;
});

/** The launcher's downloads as they are after a start. */
function start(home: LauncherHome) {
  // Downloads and the returned record work on the same settings object, so a test sees at once
  // what a download has written. Calling start() again for the same home makes new objects
  // throughout, which is how a restart is played.
  const settings = home.settings();
  const folders = new GameFolders(settings);
  const record = new DownloadRecord(settings);
  const status = new InstallStatus(settings);
  const downloads = new Downloads({ folders, record, status, bucket: storage.origin });
  return { settings, folders, status, record, downloads };
}

/**
 * The ranges begin at the byte from which a paused download goes on, while the file size stays
 * that of the whole archive. With 2500 bytes and a start at 600 they are 600-1599 and 1600-2499. A
 * start at the archive's length gives no URLs at all, which stands for an archive that is already
 * complete on the disk.
 */
function request(archive: Buffer, from = 0, changes: Partial<DownloadRequest> = {}) {
  const urls: string[] = [];
  for (let start = from; start < archive.length; start += PART) {
    const end = Math.min(start + PART, archive.length) - 1;
    urls.push(`https://api.example/part?Range=bytes%3D${start}-${end}`);
  }
  return {
    urls,
    fileName: 'games/7/linux/game.zip',
    fileSize: archive.length,
    game: { id: 7 },
    isHtml: false,
    os: 'Linux',
    ...changes,
  } satisfies DownloadRequest;
}

/** Until the first bytes have arrived. */
async function begins(page: ListeningPage): Promise<void> {
  // What is heard includes the status reports, which the page's events leave out. So this returns
  // as soon as there is any progress, long before an event such as "downloaded".
  while (page.heard.length === 0) await wait(1);
}

/**
 * The 5000 equal bytes are stored without compression. That keeps the archive well above the 600
 * bytes at which beginDownload() stops the line, and lets a test find the bytes in it to damage
 * one.
 */
const game = () => zip({ 'game.sh': 'new', 'data/level': 'x'.repeat(5000) });
const read = (home: LauncherHome, path: string) => readFile(join(home.games, path), 'utf8');

/** A download that has come 600 bytes far, and comes no further while the line is as it is. */
async function beginDownload(home: LauncherHome) {
  // The limit has to be set before the download starts, or the small archive would arrive at once.
  // The running download is handed back inside an object: an async function that returned the bare
  // promise would wait for its end, which doesn't come while the line is stopped.
  const archive = await game();
  storage.files.set(NATIVE, archive);
  storage.stopsAfter = 600;
  const page = new ListeningPage();
  const launcher = start(home);
  const running = launcher.downloads.handlers.download(page, request(archive));
  await begins(page);
  return { ...launcher, archive, page, running };
}

/** The line breaks, and is sound from then on. */
function renewLine(): void {
  // In this order, because the download asks again as soon as its line breaks: with the old limit
  // still set, the new answer would stop after 600 bytes too.
  storage.stopsAfter = Infinity;
  storage.breakLines();
}

test('installs a native build with its manifest, an HTML build without', async () => {
  await using home = await LauncherHome.make();
  const archive = await game();
  storage.files.set(NATIVE, archive);
  storage.files.set('/games/7/linux/manifest.json', Buffer.from('{"path":"game.sh"}'));
  storage.files.set('/games/html/7/web.zip', await zip({ 'index.html': 'play' }));
  const { downloads, settings } = start(home);
  const page = new ListeningPage();

  await downloads.handlers.download(page, request(archive));
  // The HTML build goes into a folder below "html", so both builds of game 7 can be there side by
  // side. Its request needs its own file name and size, as request() otherwise describes the
  // native one.
  const html = storage.files.get('/games/html/7/web.zip')!;
  await downloads.handlers.download(
    page,
    request(html, 0, { isHtml: true, fileName: 'games/html/7/web.zip' }),
  );
  assert.deepEqual(page.events, [
    ['downloaded', undefined],
    ['installed', false],
    ['downloaded', undefined],
    ['installed', true],
  ]);
  // The exact list also shows that neither the archive's part file nor one of the folders used
  // while installing has stayed behind.
  assert.deepEqual((await readdir(join(home.games, '7'))).sort(), [
    'data',
    'game.sh',
    'manifest.json',
  ]);
  assert.deepEqual(await readdir(join(home.games, 'html/7')), ['index.html']);
  assert.equal(settings.get('paused'), undefined);
  const reports = page.heard.filter(([name]) => name === 'download-status');
  assert.equal((reports.at(-1)![1] as { progress: number }).progress, 100);
});

// The files hold 0, 500 and 2,700,000 bytes. The second round, without compression, installs over
// what the first has left.
test('unpacks small and large files, compressed or not', async () => {
  await using home = await LauncherHome.make();
  const files = {
    'data/empty': '',
    'data/small': 'x'.repeat(500),
    'data/large': 'xyz'.repeat(900_000),
  };
  for (const isCompressed of [true, false]) {
    const archive = await zip(files, isCompressed);
    storage.files.set(NATIVE, archive);
    const page = new ListeningPage();
    await start(home).downloads.handlers.download(page, request(archive));
    for (const [name, content] of Object.entries(files)) {
      // Compared inside ok(), so that a failure names the file instead of trying to show the
      // difference between two texts of up to 2.7 million characters.
      assert.ok((await read(home, `7/${name}`)) === content, name);
    }
  }
});

test('programs of an archive made on Windows can start each other', async () => {
  await using home = await LauncherHome.make();
  const archive = await zip({ 'bin/kite': 'up' });
  // In a ZIP archive, the bytes PK 1 2 open an entry of the central directory, and the four bytes
  // at offset 38 of it hold the file's attributes, with the Unix permissions among them. Zero
  // there means that the archive says nothing about who may run the program, so unpacking has to
  // grant that itself.
  archive.writeUInt32LE(0, archive.indexOf('PK\u0001\u0002') + 38);
  storage.files.set(NATIVE, archive);
  await start(home).downloads.handlers.download(new ListeningPage(), request(archive));
  await access(join(home.games, '7/bin/kite'), constants.X_OK);
});

/** Takes out the disk with the games. Answers with what connects it again. */
async function disconnect({ folder, games }: LauncherHome): Promise<() => Promise<void>> {
  // A plain file takes the place of the games folder. If there were nothing, the launcher could
  // simply make the folder anew and go on there; below a file, neither opening nor making anything
  // works. The function that is returned has to remove this file before the real folder can have
  // its name back.
  const disk = join(folder, 'disk');
  await rename(games, disk);
  await writeFile(games, 'no folder');
  return async () => {
    await rm(games);
    await rename(disk, games);
  };
}

test('goes on after a pause and a restart, byte for byte', async () => {
  await using home = await LauncherHome.make();
  const { archive, page, running, ...first } = await beginDownload(home);
  await first.downloads.handlers.pause(page);
  await running;
  const lastByte = page.events[0]![1] as number;
  assert.deepEqual(page.events, [['paused', 600]]);

  storage.stopsAfter = Infinity;
  // The new launcher knows of the pause only through the home's settings. Recovering must leave a
  // download that was paused properly at its byte.
  const second = start(home);
  await recoverDownload(second);
  assert.equal(second.record.paused?.lastByte, lastByte);
  const connect = await disconnect(home);
  // A try without the disk must not cost the position. The request after it begins at byte 600
  // again, which fits only if the record and the part file still agree on that byte.
  await second.downloads.handlers.download(page, request(archive, lastByte));
  await connect();
  assert.equal(second.record.paused?.lastByte, lastByte);
  await second.downloads.handlers.download(page, request(archive, lastByte));
  assert.deepEqual(page.events.at(-1), ['installed', false]);
  assert.equal(await read(home, '7/data/level'), 'x'.repeat(5000));
});

/** Goes on with a download that was paused when all of its archive was there. */
async function resumeWhole(home: LauncherHome, version?: string) {
  const archive = await game();
  const { downloads, record } = start(home);
  // Lays down by hand what a pause leaves. The order matters: pause() takes its data from the
  // unfinished download and does nothing when there is none. The file's name is the one that
  // partFile() makes, the archive's name with ".part0" after it.
  record.begin({ ...request(archive), folder: join(home.games, '7'), version });
  record.pause(archive.length);
  await mkdir(join(home.games, '7'), { recursive: true });
  await writeFile(join(home.games, '7/game.zip.part0'), archive);
  const page = new ListeningPage();
  await downloads.handlers.download(page, request(archive, archive.length));
  return page.events.at(-1);
}

test('unpacks an archive that was whole when it was paused', async () => {
  await using home = await LauncherHome.make();
  // The storage holds no archive here, so the build can only come from the part file.
  assert.deepEqual(await resumeWhole(home), ['installed', false]);
});

test('no build gets the manifest of a newer one', async () => {
  await using home = await LauncherHome.make();
  storage.files.set(NATIVE, await zip({ 'renamed.sh': 'newer' }));
  storage.files.set('/games/7/linux/manifest.json', Buffer.from('{"path":"renamed.sh"}'));
  // The whole archive is on the disk, but its recorded version isn't the one that the storage has
  // now. Installing it would pair the old files with a manifest that names "renamed.sh", a program
  // they don't contain, so the download ends instead.
  assert.deepEqual(await resumeWhole(home, 'older'), ['aborted', 'replaced']);
});

test('can be stopped as soon as it has been asked for', async () => {
  await using home = await LauncherHome.make();
  const archive = await game();
  storage.files.set(NATIVE, archive);
  const { downloads } = start(home);
  const page = new ListeningPage();
  for (const stop of ['pause', 'abort'] as const) {
    const running = downloads.handlers.download(page, request(archive));
    // The download isn't awaited before it is stopped, so the stop comes while it is still getting
    // ready. The abort then acts on a second download, asked for after the first was paused at
    // byte 0.
    await downloads.handlers[stop](page);
    await running;
  }
  assert.deepEqual(page.events, [
    ['paused', 0],
    ['aborted', undefined],
  ]);
  assert.deepEqual(await readdir(home.games), []);
});

test('keeps what has arrived when the window closes', async () => {
  await using home = await LauncherHome.make();
  const { page, record, running } = await beginDownload(home);
  page.closeWindow();
  await running;
  // Polled, so that the test doesn't depend on the pause being recorded by the time the download's
  // promise settles. Closing the window pauses a download; a page that merely leaves, as in the
  // reload test, doesn't.
  while (!record.paused) await wait(10);
  assert.equal(record.paused.lastByte, 600);
});

test('keeps what has arrived on a disk that is taken out', async () => {
  await using home = await LauncherHome.make();
  const { archive, record, running } = await beginDownload(home);
  await disconnect(home);
  renewLine();
  await running;
  // The whole archive counts as arrived, though its folder has moved meanwhile: the bytes that
  // came after the move are kept as well, and only the installation finds no folder to work in.
  assert.equal(record.paused?.lastByte, archive.length);
});

test('a download goes on when its page is reloaded, and the new one hears of it', async () => {
  await using home = await LauncherHome.make();
  const { downloads, page: first, running } = await beginDownload(home);
  const [second, third] = [new ListeningPage(), new ListeningPage()];
  first.leave();
  downloads.handlers['follow-download'](second);
  // Read without waiting in between, so the answer to a page that wants to follow has to come
  // within the call itself. It carries the 600 bytes that arrived before this page existed.
  const [[name, followed]] = second.events as [[string, FollowedDownload]];
  assert.deepEqual([name, followed.game, followed.isUnpacking], ['followed', { id: 7 }, false]);
  assert.equal(followed.status?.downloadedBytes, 600);

  storage.stopsAfter = Infinity;
  storage.breakLines();
  // The first event after "followed" is "downloaded", so the third page begins to follow while the
  // build is being unpacked. From then on the second page hears nothing more, and "installed" goes
  // to the third alone.
  while (second.events.length === 1) await wait(1);
  second.leave();
  downloads.handlers['follow-download'](third);
  await running;
  assert.deepEqual(second.events.slice(1), [['downloaded', undefined]]);
  assert.equal((third.events[0]![1] as FollowedDownload).isUnpacking, true);
  assert.deepEqual(third.events[1], ['installed', false]);
});

test('a build is recorded, whether or not a page hears of it', async () => {
  for (const isHeard of [true, false]) {
    await using home = await LauncherHome.make();
    const archive = await game();
    storage.files.set(NATIVE, archive);
    const page = new ListeningPage();
    const { downloads, settings } = start(home);
    const running = downloads.handlers.download(page, request(archive));
    if (!isHeard) page.leave();
    await running;
    // The game's id is the settings key that says it is installed. It has to be set even when the
    // page has left before the download got anywhere.
    assert.equal(settings.get('7'), true);
  }
});

test('a game goes into the games folder that is chosen before it is installed', async () => {
  // Just before it is unpacked, and meanwhile.
  for (const when of [(choose: () => void) => choose(), setImmediate]) {
    await using home = await LauncherHome.make();
    const archive = await game();
    storage.files.set(NATIVE, archive);
    const { downloads, settings } = start(home);
    const page = new ListeningPage();
    const chosen = join(home.folder, 'Other');
    // This caller listens for "downloaded" and changes the games folder then: in the first round
    // within the reply itself, in the second a turn of the event loop later, while the
    // installation is already under way.
    await downloads.handlers.download(
      {
        ...page,
        reply: (...[name]) => {
          if (name === 'downloaded') when(() => settings.change({ [GAMES_FOLDER]: chosen }));
        },
      },
      request(archive),
    );
    // The build has to follow the new choice, although its archive was gathered in the old folder,
    // from where the part file must be gone too.
    assert.equal(await readFile(join(chosen, '7/game.sh'), 'utf8'), 'new');
    assert.ok(!existsSync(join(home.games, '7/game.zip.part0')));
  }
});

test('a games folder that is out of reach keeps the download for another one', async () => {
  await using home = await LauncherHome.make();
  const archive = await game();
  storage.files.set(NATIVE, archive);
  await writeFile(home.games, 'no folder');
  const { downloads, settings } = start(home);
  const page = new ListeningPage();
  await downloads.handlers.download(page, request(archive));
  assert.deepEqual(page.events, [
    ['paused', 0],
    ['download-failed', 'no-access'],
  ]);
  // The same launcher goes on, without a restart: the failed try must not keep it from using the
  // folder that is chosen now.
  settings.change({ [GAMES_FOLDER]: join(home.folder, 'Other') });
  await downloads.handlers.download(page, request(archive));
  assert.deepEqual(page.events.at(-1), ['installed', false]);
});

test('an abort leaves an earlier installation alone and nothing else behind', async () => {
  await using home = await LauncherHome.make();
  await mkdir(join(home.games, '7'), { recursive: true });
  await writeFile(join(home.games, '7/party.txt'), 'mine');
  // Marks the folder as the game's own. Without this entry a folder that holds nothing but
  // party.txt would count as the player's, and the download would fail as "occupied", like the one
  // with beach.jpg further down.
  home.settings().change({ '7': true });
  const { downloads, page, record, running } = await beginDownload(home);
  await downloads.handlers.pause(page);
  // Of an earlier try, whose disk was taken out.
  await mkdir(join(home.games, '7/.installing'));
  // Two aborts at once and a third after the end have to give a single "aborted". The pause before
  // them has already ended the transfer, so the abort has to clear away a download that no longer
  // runs.
  await Promise.all([downloads.handlers.abort(page), downloads.handlers.abort(page)]);
  await running;
  await downloads.handlers.abort(page);
  assert.deepEqual(page.events, [
    ['paused', 600],
    ['aborted', undefined],
  ]);
  assert.equal(record.paused, undefined);
  assert.deepEqual(await readdir(join(home.games, '7')), ['party.txt']);
});

test('an update replaces the old files and keeps the saves', async () => {
  await using home = await LauncherHome.make();
  await mkdir(join(home.games, '7/data'), { recursive: true });
  await writeFile(join(home.games, '7/game.sh'), 'old');
  await writeFile(join(home.games, '7/data/save'), 'hours of play');
  home.settings().change({ '7': true });
  const archive = await game();
  storage.files.set(NATIVE, archive);
  const { downloads } = start(home);
  await downloads.handlers.download(new ListeningPage(), request(archive));
  // The folder "data" is in both builds, so moveOver() goes into it and moves only "level", which
  // leaves "save" where it was. The old game.sh is moved aside first and deleted at the end.
  assert.equal(await read(home, '7/game.sh'), 'new');
  assert.equal(await read(home, '7/data/save'), 'hours of play');
});

test("no game is installed among the player's own files", async () => {
  await using home = await LauncherHome.make();
  await mkdir(join(home.games, '7'), { recursive: true });
  await writeFile(join(home.games, '7/beach.jpg'), 'holidays');
  const archive = await game();
  storage.files.set(NATIVE, archive);
  const page = new ListeningPage();
  await start(home).downloads.handlers.download(page, request(archive));
  assert.deepEqual(page.events, [
    ['paused', 0],
    ['download-failed', 'occupied'],
  ]);
  // The exact list shows that the refusal comes without any part file being left among the
  // player's files.
  assert.deepEqual(await readdir(join(home.games, '7')), ['beach.jpg']);
});

test('an update brings the saves along into a folder of another name', async () => {
  await using home = await LauncherHome.make();
  const { downloads } = start(home);
  const install = async (version: string) => {
    const archive = await zip({
      [`kite-${version}/bin/kite`]: version,
      [`__MACOSX/kite-${version}/bin/._kite`]: '',
    });
    storage.files.set(NATIVE, archive);
    // The manifest gives only the program's bare name, which the launcher has to find in the
    // unpacked folders. The copy below __MACOSX is there to lead that search astray.
    const manifest = JSON.stringify({ path: 'kite', version });
    storage.files.set('/games/7/linux/manifest.json', Buffer.from(manifest));
    await downloads.handlers.download(new ListeningPage(), request(archive));
  };
  await install('1.0');
  await writeFile(join(home.games, '7/kite-1.0/save'), 'hours of play');
  // As earlier launchers have left it, which went on with the old version after an update.
  await writeFile(join(home.games, '7/manifest.json'), '{"path":"kite"}');
  await mkdir(join(home.games, '7/kite-1.0.5/bin'), { recursive: true });
  await writeFile(join(home.games, '7/kite-1.0.5/bin/kite'), '');
  await install('1.1');
  // The ways to the program are kite-1.0/bin and kite-1.1/bin. planSavesMove() drops the "bin"
  // that both end with, so the whole folder kite-1.0 is renamed to kite-1.1, in one step because
  // there is no kite-1.1 yet. That takes the save along, though it doesn't lie right beside the
  // program.
  assert(!existsSync(join(home.games, '7/kite-1.0')));
  assert.equal(await read(home, '7/kite-1.1/save'), 'hours of play');
  const manifest = { path: 'kite-1.1/bin/kite', version: '1.1' };
  assert.deepEqual(JSON.parse(await read(home, '7/manifest.json')), manifest);

  // The program starts another one in the old folder. Then it is packed without any.
  for (const [files, save] of [
    [{ 'start/kite': '', 'kite-1.1/bin/game': '' }, '7/kite-1.1/save'],
    [{ 'kite-1.1/kite': '' }, '7/kite-1.1/save'],
    [{ 'kite-1.1': '', kite: '' }, '7/save'],
    // Again with a folder, which has the earlier program's name.
    [{ 'kite/kite': '' }, '7/kite/save'],
    [{ 'game/2.0/kite': '' }, '7/game/2.0/save'],
    [{ 'game/2.1/kite': '' }, '7/game/2.1/save'],
    [{ 'game/2.1/bin/kite': '' }, '7/game/2.1/bin/save'],
    // Packed with its folder once more around it, and then as before.
    [{ 'game/game/2.1/bin/kite': '' }, '7/game/game/2.1/bin/save'],
    [{ 'game/2.1/bin/kite': '' }, '7/game/2.1/bin/save'],
    // The program moves on into a sub-folder, and one of its name that starts it takes its place.
    [{ 'game/2.1/bin/kite': '', 'game/2.1/bin/app/kite': '' }, '7/game/2.1/bin/app/save'],
  ] as const) {
    // Each round updates what the one before has left, so a single save travels through them all
    // and their order matters. From game/2.1/bin to game/game/2.1/bin, the first "game" is shared;
    // "bin" and "2.1" are dropped from the ends, and what remains is a move from "game" to
    // "game/game". The save in game/2.1/bin thus ends in game/game/2.1/bin.
    const archive = await zip(files);
    storage.files.set(NATIVE, archive);
    await downloads.handlers.download(new ListeningPage(), request(archive));
    assert.equal(await read(home, save), 'hours of play');
  }
});

/** Installs or updates the game with a build whose manifest names the program. */
async function installProgram(home: LauncherHome, path: string, files: Record<string, string>) {
  const archive = await zip(files);
  storage.files.set(NATIVE, archive);
  storage.files.set('/games/7/linux/manifest.json', Buffer.from(JSON.stringify({ path })));
  await start(home).downloads.handlers.download(new ListeningPage(), request(archive));
}

test('an update leaves the saves with their program when another one in a sub-folder starts it', async () => {
  for (const [program, files, save] of [
    ['menu/start', { kite: '', 'menu/start': '' }, '7/save'],
    // The same program, now started in its own folder.
    ['bin/kite.x86', { 'kite@': 'bin/kite.x86', 'bin/kite.x86': '' }, '7/bin/save'],
  ] as const) {
    await using home = await LauncherHome.make();
    await installProgram(home, 'kite', { kite: '' });
    await writeFile(join(home.games, '7/save'), 'hours of play');
    // Both updates rename the program and put it in a sub-folder. In the first, "kite" is still a
    // file at the top, so the saves stay beside it. In the second it is only a link, as the @
    // after its name says; lstat() doesn't take that for a file, and the saves move to "bin".
    await installProgram(home, basename(program), files);
    assert.equal(JSON.parse(await read(home, '7/manifest.json')).path, program);
    assert.equal(await read(home, save), 'hours of play');
  }
});

test('an update deletes nothing where a folder and a file have the same name', async () => {
  await using home = await LauncherHome.make();
  await mkdir(join(home.games, '7/data'), { recursive: true });
  await writeFile(join(home.games, '7/data/save'), 'hours of play');
  await writeFile(join(home.games, '7/slots'), 'more hours');
  home.settings().change({ '7': true });
  const archive = await zip({ data: 'now a file', 'slots/1': 'now in a folder' });
  storage.files.set(NATIVE, archive);
  await start(home).downloads.handlers.download(new ListeningPage(), request(archive));
  assert.equal(await read(home, '7/data'), 'now a file');
  assert.equal(await read(home, '7/slots/1'), 'now in a folder');
  const names = await readdir(join(home.games, '7'));
  // What is in the way keeps its name and gets the time in milliseconds after it, which the test
  // can't know. So it looks for the name followed by a dot.
  const kept = (name: string) => names.find((other) => other.startsWith(`${name}.`));
  assert.equal(await read(home, `7/${kept('data')}/save`), 'hours of play');
  assert.equal(await read(home, `7/${kept('slots')}`), 'more hours');

  // Nor where the folder is the program's new one.
  await installProgram(home, 'kite.sh', { 'kite.sh': '' });
  await writeFile(join(home.games, '7/kite'), 'even more');
  await installProgram(home, 'kite.sh', { 'kite/kite.sh': '' });
  // The search goes through all folders, because the file moves twice: it becomes "kite." with the
  // time after it to make room for the new folder, and then follows the program into that folder
  // with everything else from the top that the new build doesn't have there.
  const saves = await readdir(join(home.games, '7'), { recursive: true });
  const save = saves.find((name) => /(^|\/)kite\.\d+$/.test(name));
  assert.equal(await read(home, `7/${save}`), 'even more');
});

test('an update waits where Windows keeps the saves back, because the game runs', async ({
  mock,
}) => {
  await using home = await LauncherHome.make();
  const { downloads } = start(home);
  const install = async (program: string) => {
    const archive = await zip({ [program]: '' });
    storage.files.set(NATIVE, archive);
    storage.files.set('/games/7/linux/manifest.json', Buffer.from('{"path":"kite"}'));
    const page = new ListeningPage();
    await downloads.handlers.download(page, request(archive));
    return page.events.at(-1);
  };
  await install('kite-1.0/kite');
  await writeFile(join(home.games, '7/kite-1.0/save'), 'hours of play');

  // Taken before the mock is in place. The imported name of the same function is renewed by
  // syncBuiltinESMExports(), so a replacement that called it would call itself without end.
  const { rename } = files;
  const { mock: refusal } = mock.method(files, 'rename', async (from: string, to: string) => {
    if (from.endsWith('kite-1.0')) throw Object.assign(new Error('in use'), { code: 'EBUSY' });
    await rename(from, to);
  });
  // The installation imports rename() by name, and such imports see a change of the module's
  // object only after this call. The same goes for taking the change back, or later installations
  // would still be refused.
  syncBuiltinESMExports();
  try {
    assert.deepEqual(await install('kite-1.1/kite'), ['download-failed', 'unknown']);
  } finally {
    refusal.restore();
    syncBuiltinESMExports();
  }
  // The refused step is the move of the saves' folder, which comes before any file of the new
  // build is moved over. So the old build is still the one that starts, and the next try can
  // succeed.
  assert.equal(JSON.parse(await read(home, '7/manifest.json')).path, 'kite-1.0/kite');
  await install('kite-1.1/kite');
  assert.equal(await read(home, '7/kite-1.1/save'), 'hours of play');
});

test('an update that breaks off at any step leaves the saves where the game looks for them', async ({
  mock,
}) => {
  const { rename } = files;
  for (const [old, next] of [
    // The new folder has the old program's name.
    ['kite', 'kite/kite'],
    ['kite-1.0/kite', 'kite'],
  ] as const) {
    // Each round lets one rename more succeed than the round before and refuses all later ones, so
    // taking steps back fails too, as if the launcher had died there. With steps at 2, two go
    // through and the third throws. The loop ends with the first round in which the installation
    // needs no more than it is allowed.
    for (let steps = 0, isBroken = true; isBroken; steps++) {
      await using home = await LauncherHome.make();
      const install = async (program: string) => {
        const archive = await zip({ [program]: '', readme: '' });
        storage.files.set(NATIVE, archive);
        storage.files.set('/games/7/linux/manifest.json', Buffer.from('{"path":"kite"}'));
        const page = new ListeningPage();
        await start(home).downloads.handlers.download(page, request(archive));
        return page.events.at(-1)![0];
      };
      await install(old);
      // An earlier build has left a folder of the same name.
      await mkdir(join(home.games, '7/data'), { recursive: true });
      // At the top, the second one would be an archive on its way.
      const saves = ['save', 'data/save.part0'];
      for (const save of saves) {
        const file = join(home.games, '7', dirname(old), save);
        await mkdir(dirname(file), { recursive: true });
        await writeFile(file, 'hours of play');
      }

      let left = steps;
      const { mock: death } = mock.method(files, 'rename', async (from: string, to: string) => {
        if (left-- <= 0) throw new Error('killed');
        await rename(from, to);
      });
      syncBuiltinESMExports();
      try {
        isBroken = (await install(next)) !== 'installed';
      } finally {
        death.restore();
        syncBuiltinESMExports();
      }
      // Runs with the real rename() again, like the next start after the crash, and has to end the
      // installation or leave the old build usable.
      await recoverDownload(start(home));
      const { path } = JSON.parse(await read(home, '7/manifest.json'));
      // A round that broke off may end with either build. What counts is that the saves lie beside
      // the program that the manifest names, whichever it is.
      if (!isBroken) assert.equal(path, next);
      for (const save of saves) {
        assert.equal(await read(home, join('7', dirname(path), save)), 'hours of play');
      }
    }
  }
});

test('an update has come, though the launcher was killed while the old files went', async ({
  mock,
}) => {
  await using home = await LauncherHome.make();
  await mkdir(join(home.games, '7'), { recursive: true });
  await writeFile(join(home.games, '7/game.sh'), 'old');
  home.settings().change({ '7': true, '7linuxVersion': '1' });
  const archive = await game();
  storage.files.set(NATIVE, archive);
  const { rm } = files;
  const killed = Promise.withResolvers<void>();
  const { mock: death } = mock.method(files, 'rm', (...args: Parameters<typeof rm>) => {
    // Only the removal of the replaced files hangs; all others go through. By then the new files
    // are in place, but ".installed" is still there, because it is removed last. The promise that
    // never settles keeps the download from getting any further, which is why nobody waits for it.
    if (args[0] !== join(home.games, '7/.replaced')) return rm(...args);
    killed.resolve();
    return new Promise(() => undefined);
  });
  syncBuiltinESMExports();
  const wanted = request(archive, 0, { game: { id: 7, linuxVersion: '2' } as { id: number } });
  void start(home).downloads.handlers.download(new ListeningPage(), wanted);
  await killed.promise;
  death.restore();
  syncBuiltinESMExports();
  const next = start(home);
  await recoverDownload(next);
  // The version comes from the request that the first launcher recorded. The leftover ".installed"
  // tells the second one that the build has come, so it records version 2 instead of keeping 1.
  assert.equal(next.settings.get('7linuxVersion'), '2');
});

test('an update that cannot be moved into place goes as a whole, though the launcher is killed meanwhile', async ({
  mock,
}) => {
  await using home = await LauncherHome.make();
  await mkdir(join(home.games, '7'), { recursive: true });
  await writeFile(join(home.games, '7/game.sh'), 'old');
  home.settings().change({ '7': true });
  const archive = await zip({ 'game.sh': 'new', readme: '' });
  storage.files.set(NATIVE, archive);
  const { rename, rm } = files;
  const killed = Promise.withResolvers<void>();
  const refusal = mock.method(files, 'rename', async (from: string, to: string) => {
    // Refuses to move the old game.sh aside, so the update fails halfway and takes its steps back.
    if (from === join(home.games, '7/game.sh')) throw new Error('in use');
    await rename(from, to);
  });
  const death = mock.method(files, 'rm', async (...args: Parameters<typeof rm>) => {
    const folder = String(args[0]);
    // The first folder to be removed with a game.sh in it is the new build, after its steps were
    // taken back. The removal gets as far as "readme" and then hangs, which leaves half a build on
    // the disk.
    if (!existsSync(join(folder, 'game.sh'))) return rm(...args);
    await rm(join(folder, 'readme'));
    killed.resolve();
    return new Promise<void>(() => undefined);
  });
  syncBuiltinESMExports();
  void start(home).downloads.handlers.download(new ListeningPage(), request(archive));
  await killed.promise;
  for (const { mock: change } of [refusal, death]) change.restore();
  syncBuiltinESMExports();
  await recoverDownload(start(home));
  // The half build lies under ".installing", where it was moved before its removal began, and a
  // start clears that folder away. Under ".installed" it would have counted as complete, and its
  // game.sh would have replaced the old one.
  assert.equal(await read(home, '7/game.sh'), 'old');
});

test('waits for a storage that is out of reach, for as long as it takes', async () => {
  await using home = await LauncherHome.make();
  const archive = await game();
  storage.files.set(NATIVE, archive);
  storage.refusals = 3;
  const page = new ListeningPage();
  await start(home).downloads.handlers.download(page, request(archive));
  assert.deepEqual(page.events, [
    ['downloaded', undefined],
    ['installed', false],
  ]);
  // Messages without a status give undefined here. The first and the last report of waiting are
  // the first two messages, so nothing says so any more once the storage answers.
  const reports = page.heard.map(([, status]) => (status as DownloadStatus | undefined)?.isWaiting);
  assert.deepEqual([reports.indexOf(true), reports.lastIndexOf(true)], [0, 1]);
});

const damaged = Buffer.alloc(3000, 1);
/**
 * Each entry has a name, the reason that the page is told, and a function that makes two archives:
 * the one the request describes, and the one the storage really holds, or undefined for none.
 */
const failures: [string, string, () => Promise<[Buffer, Buffer | undefined]>][] = [
  ['a missing archive', 'server', async () => [await game(), undefined]],
  ['an archive that is none', 'damaged', async () => [damaged, damaged]],
  ['an archive that is shorter than it should be', 'damaged', async () => [await game(), damaged]],
  [
    'an archive with a wrong byte',
    'damaged',
    async () => {
      const archive = await game();
      const wrong = Buffer.from(archive);
      // The byte lies within the 5000 equal ones of data/level. Sizes and structure stay right, so
      // only the file's checksum can tell.
      wrong[wrong.indexOf('xxxxx') + 100] = 0;
      return [archive, wrong];
    },
  ],
  [
    'an archive with a wrong byte in a large file',
    'damaged',
    async () => {
      const archive = await zip({ 'game.pak': Buffer.alloc(3_000_000, 'level') }, true);
      const wrong = Buffer.from(archive);
      wrong[wrong.length >> 1]! ^= 1;
      return [archive, wrong];
    },
  ],
  [
    'an archive that reaches outside its folder',
    'damaged',
    async () => {
      const archive = await zip({ 'inside.txt': 'x', 'xx/evil.txt': 'x' });
      // Both names have seven characters, so all offsets in the archive stay valid, and the name
      // changes in the file's own header as well as in the central directory. As latin1, each byte
      // becomes one character and comes back unchanged.
      const evil = Buffer.from(
        archive.toString('latin1').replaceAll('xx/evil', '../evil'),
        'latin1',
      );
      return [evil, evil];
    },
  ],
];

for (const [name, reason, prepare] of failures) {
  test(`${name} ends the download, with the old build untouched`, async () => {
    await using home = await LauncherHome.make();
    await mkdir(join(home.games, '7'), { recursive: true });
    await writeFile(join(home.games, '7/game.sh'), 'old');
    home.settings().change({ '7': true });
    const [archive, stored] = await prepare();
    if (stored) storage.files.set(NATIVE, stored);
    const page = new ListeningPage();
    await start(home).downloads.handlers.download(page, request(archive));
    assert.deepEqual(page.events.at(-1), ['aborted', reason]);
    // Unpacking takes place in 7/.installing, so a file called ../evil.txt would show up in this
    // list.
    assert.deepEqual(await readdir(join(home.games, '7')), ['game.sh']);
    assert.deepEqual(await readdir(home.games), ['7']);
  });
}

test('goes on where the line broke', async () => {
  await using home = await LauncherHome.make();
  const { page, running } = await beginDownload(home);
  renewLine();
  await running;
  // The next request begins at the writer's position, byte 600. A byte that was fetched twice or
  // left out would make the archive damaged instead.
  assert.deepEqual(page.events.at(-1), ['installed', false]);
  assert.equal(await read(home, '7/data/level'), 'x'.repeat(5000));
});

test('a build that is replaced while it is downloaded ends the download for another one', async () => {
  // One new archive is shorter than the old one and the other longer, and both are longer than the
  // 600 bytes already there. So neither length nor range gives the change away in both rounds; the
  // version has to.
  for (const size of [4000, 6000]) {
    await using home = await LauncherHome.make();
    const { page, running } = await beginDownload(home);
    storage.files.set(NATIVE, await zip({ 'game.sh': 'x'.repeat(size) }));
    renewLine();
    await running;
    assert.deepEqual(page.events.at(-1), ['aborted', 'replaced']);
    assert.deepEqual(await readdir(home.games), []);
  }
});

test('a download whose line goes silent says soon that it waits', async () => {
  await using home = await LauncherHome.make();
  const { page, running } = await beginDownload(home);
  const isWaiting = () => (page.heard.at(-1)?.[1] as DownloadStatus | undefined)?.isWaiting;
  // The line isn't broken yet, only silent: no error tells the download that something is wrong,
  // and it has to notice by itself that nothing comes.
  while (!isWaiting()) await wait(10);
  renewLine();
  await running;
  assert.deepEqual(page.events.at(-1), ['installed', false]);
});

test('an update that cannot be moved into place takes every step back and can be tried again', async () => {
  await using home = await LauncherHome.make();
  const folder = join(home.games, '7');
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, 'game.sh'), 'old');
  // In the way of the folder that takes what is replaced.
  await writeFile(join(folder, '.replaced'), '');
  // Twenty new files, so that some moves are likely to be done before game.sh is reached, whatever
  // the order in which the folder is listed. At game.sh the folder ".replaced" is needed and can't
  // be made, because a file has its name.
  const names = Array.from({ length: 20 }, (_, index) => [`new${index}`, 'x']);
  const archive = await zip({ ...Object.fromEntries(names), 'game.sh': 'new' });
  storage.files.set(NATIVE, archive);
  const page = new ListeningPage();
  const { downloads } = start(home);
  await downloads.handlers.download(page, request(archive));
  assert.deepEqual(page.events.slice(-2), [
    ['paused', archive.length],
    ['download-failed', 'unknown'],
  ]);
  // All moves are undone and the file in the way is gone too, as clearing up removes ".replaced"
  // whatever it is. The archive stays, so a new try needs no second download.
  assert.deepEqual(await readdir(folder), ['game.sh', 'game.zip.part0']);
  assert.equal(await read(home, '7/game.sh'), 'old');

  // From here on the storage answers nothing, which proves that the second try works from the part
  // file alone.
  storage.refusals = Infinity;
  await downloads.handlers.download(page, request(archive, archive.length));
  assert.equal(await read(home, '7/game.sh'), 'new');
});

test('an update that could neither be ended nor taken back is ended by the next one', async () => {
  await using home = await LauncherHome.make();
  const folder = join(home.games, '7');
  await mkdir(join(folder, '.installed'), { recursive: true });
  await writeFile(join(folder, '.installed/level2'), 'earlier');
  const archive = await game();
  storage.files.set(NATIVE, archive);
  const page = new ListeningPage();
  await start(home).downloads.handlers.download(page, request(archive));
  assert.deepEqual(page.events.at(-1), ['installed', false]);
  // level2 comes from the installation that was left over. It is ended before the new archive is
  // unpacked and then counts as a file that only the old build has, which stays.
  assert.deepEqual((await readdir(folder)).sort(), ['data', 'game.sh', 'level2']);
});

test('links of a build lead to its own files only', async () => {
  await using home = await LauncherHome.make();
  const install = async (files: Record<string, string>) => {
    const archive = await zip(files);
    storage.files.set(NATIVE, archive);
    const page = new ListeningPage();
    await start(home).downloads.handlers.download(page, request(archive));
    return page.events.at(-1);
  };
  // An @ at the end of a name makes the entry a link to its content. These lead from lib.so over
  // lib.so.1 to real/lib, all within the build.
  const libraries = { 'lib.so@': 'lib.so.1', 'lib.so.1@': 'real/lib', 'real/lib': 'code' };
  assert.deepEqual(await install(libraries), ['installed', false]);
  assert.equal(await read(home, '7/lib.so'), 'code');

  // Each link by itself seems to stay inside.
  const climbing = { 'a/b/file': '', 'a/b/up@': '../..', 'out@': 'a/b/up/..' };
  // Read as text, a/b/up/.. is just a/b. Followed on the disk, "up" leads to the top of the build
  // and the two dots after it lead out of it, so links have to be judged by where they really end.
  assert.deepEqual(await install(climbing), ['aborted', 'damaged']);
  assert.deepEqual(await install({ 'out@': '/etc/hostname' }), ['aborted', 'damaged']);

  // Inside as long as "real" is a link, which the earlier build's folder of that name isn't.
  const aside = { 'a/b/file': '', 'real@': 'a/b', '.replaced@': 'real/../..', 'lib.so': 'new' };
  assert.deepEqual(await install(aside), ['installed', false]);
  // In the game's folder "real" is a real folder, so real/../.. is the games folder. If the
  // build's own ".replaced" were kept, the old lib.so would be moved there and appear beside "7".
  assert.deepEqual(await readdir(home.games), ['7']);
});

test("an update moves none of the player's files that lie beside the game", async () => {
  await using home = await LauncherHome.make();
  const desktop = join(home.games, 'Desktop');
  await mkdir(desktop, { recursive: true });
  await writeFile(join(desktop, 'beach.jpg'), 'holidays');
  await symlink(join(home.games, '7/real/kite'), join(desktop, 'Play'));
  // "out" leads outside as soon as "real" is a folder.
  await installProgram(home, 'a/b/kite', { 'a/b/kite': '', 'real@': 'a/b', 'out@': 'real/../..' });
  // Now "real" is a folder, so the "out" of the first build leads to the games folder, and
  // out/Desktop/Play reaches the game's program by way of the player's desktop.
  await installProgram(home, 'out/Desktop/Play', { 'real/kite': '' });
  // If that way were taken at its word, the desktop would be the folder beside the old program,
  // and its files would move to "new" as if they were saves.
  await installProgram(home, 'new/kite', { 'new/kite': '' });
  assert.deepEqual((await readdir(desktop)).sort(), ['Play', 'beach.jpg']);
});

/** What a launcher leaves that is killed while it downloads. */
async function kill(home: LauncherHome, files: Record<string, string | Buffer>) {
  const folder = join(home.games, '7');
  const launcher = start(home);
  const { record, settings } = launcher;
  // Nothing is really running here: the record and the files are laid down as a killed launcher
  // would leave them. The stated size of 20 million bytes makes a part file of 10 million an
  // unfinished one. With no files, not even the game's folder is made.
  record.begin({ ...request(Buffer.alloc(0)), fileSize: 20_000_000, folder });
  for (const [name, content] of Object.entries(files)) {
    await mkdir(dirname(join(folder, name)), { recursive: true });
    await writeFile(join(folder, name), content);
  }
  await recoverDownload(launcher);
  return { record, settings };
}

test('a download of a launcher that was killed waits to be resumed', async () => {
  await using home = await LauncherHome.make();
  // At first, the disk with it is not connected.
  assert.ok((await kill(home, {})).record.unfinished);
  const files = { 'game.zip.part0': Buffer.alloc(10_000_000), 'level.part1': 'of the game' };
  const { record } = await kill(home, files);
  const { lastByte } = record.paused!;
  // Recovery doesn't take the file's full length for granted: it goes back some way from the 10
  // million bytes, but keeps more than half of them.
  assert.ok(lastByte > 5_000_000 && lastByte < 10_000_000);
  // level.part1 looks much like a part file but belongs to the game, so it has to stay.
  assert.deepEqual((await readdir(join(home.games, '7'))).sort(), Object.keys(files));
});

test('an installation of a launcher that was killed is ended or cleared away', async () => {
  await using home = await LauncherHome.make();
  const half = await kill(home, { '.installing/game.sh': 'new', 'game.zip.part0': 'x' });
  // A build that was still being unpacked can't be used, and here its archive isn't kept for
  // another try either: the record, the part file and the game's folder all go.
  assert.equal(half.record.unfinished, undefined);
  assert.deepEqual(await readdir(home.games), []);

  const nearlyDone = { '.installed/game.sh': 'new', save: 'mine', 'game.zip.part0': 'x' };
  const { record, settings } = await kill(home, nearlyDone);
  // With ".installed" there, the build was complete, so recovery moves it into place and records
  // the game as installed. The player's save stays, and only the archive is removed.
  assert.deepEqual([settings.get('7'), record.unfinished], [true, undefined]);
  assert.deepEqual((await readdir(join(home.games, '7'))).sort(), ['game.sh', 'save']);
});
