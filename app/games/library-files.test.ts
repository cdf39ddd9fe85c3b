/*
 * Exercises the launcher's game handlers with real files, processes and HTTP requests, in a
 * launcher home that each test makes for itself. `put` fills the games folder, `start` wires the
 * parts together over one settings object, and the listening page collects replies in `events` for
 * the assertions. The games are small shell scripts that leave a mark in a file, and `content`
 * waits for that mark. The last test gives up the process's rights if it has an administrator's,
 * so its place in the order matters.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { existsSync, readdirSync } from 'node:fs';
import { chmod, mkdir, readFile, readdir, symlink, writeFile } from 'node:fs/promises';
import { get, type IncomingMessage } from 'node:http';
import { dirname, join } from 'node:path';
import { text } from 'node:stream/consumers';
import { test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import type { OfflineGameRecord } from '../../web/kernel/desktop/messages.ts';
import { LauncherHome, ListeningPage } from '../testing/launcher-files.ts';
import { finishRemovals } from './build-removal.ts';
import { GameFolders } from './game-folders.ts';
import { HtmlGames } from './html-games.ts';
import { InstallStatus } from './install-status.ts';
import { LibraryFiles } from './library-files.ts';
import { OfflineLibrary } from './offline-library.ts';

/**
 * Names are relative to the games folder, so "../bin/cmd" lands beside it. Files are written
 * without the right to execute, which scripts get either from the launcher or from a `chmod` in
 * the test.
 */
async function put(home: LauncherHome, files: Record<string, string>): Promise<void> {
  for (const [name, content] of Object.entries(files)) {
    const path = join(home.games, name);
    await mkdir(dirname(path), { recursive: true });
    await writeFile(path, content);
  }
}

/**
 * All parts share one settings object, so a test can change or watch it and the handlers notice.
 * The folder picker answers like one that was cancelled, and the HTML server listens only after a
 * test calls `htmlGames.start()`.
 */
function start(home: LauncherHome) {
  const settings = home.settings();
  const folders = new GameFolders(settings);
  const htmlGames = new HtmlGames(folders, settings);
  const shell = { pickFolder: async () => undefined };
  const status = new InstallStatus(settings);
  const options = { settings, folders, status, htmlGames, shell, pickerTitle: '', noPicker: '' };
  const library = new LibraryFiles(options);
  return { settings, htmlGames, library, handlers: library.handlers, page: new ListeningPage() };
}

/** What a game writes, once it has started. */
async function content(file: string): Promise<string> {
  for (;;) {
    const text = await readFile(file, 'utf8').catch(() => '');
    // The shell creates the file before `echo` fills it, so an empty file means the same as a
    // missing one: look again in 20 ms.
    if (text) return text.trim();
    await wait(20);
  }
}

// The first path lacks the folder, so the program has to be searched for. The next two name its
// real place, one with a backslash. The last names a folder that isn't there and writes ñ as n
// with a combining tilde, so only its normalized file name leads to the program.
for (const path of ['añil.sh', '.bin/añil.sh', '.bin\\añil.sh', 'x\\an\u0303il.sh']) {
  test(`starts the executable "${path}" in its folder, though nobody marked it as one`, async () => {
    await using home = await LauncherHome.make();
    const mark = join(home.folder, 'started');
    await put(home, {
      '7/manifest.json': JSON.stringify({ path }),
      '7/.bin/añil.sh': `#!/bin/sh\necho "$PWD/\${0##*/}" > "${mark}"\n`,
    });
    // Mode 644 has no right to execute, so the start succeeds only because the launcher adds the
    // owner's bit, making it 744.
    await chmod(join(home.games, '7/.bin/añil.sh'), 0o644);
    const { handlers, page } = start(home);
    await handlers.play(page, { id: '7' });
    assert.match(await content(mark), /\.bin\/añil\.sh$/);
  });
}

test('starts a program that is a link, under the name of the link', async () => {
  await using home = await LauncherHome.make();
  const mark = join(home.folder, 'started');
  await put(home, {
    '7/manifest.json': '{"path":"game"}',
    '7/Kite/bin/game-2.1': `#!/bin/sh\necho "$0" > "${mark}"\n`,
  });
  // The target is relative to the link's own folder, `7/Kite`. The search passes `bin/game-2.1`,
  // whose name differs, and takes the link; `$0` then shows the path that was started, not the
  // target's.
  await symlink('bin/game-2.1', join(home.games, '7/Kite/game'));
  const { handlers, page } = start(home);
  await handlers.play(page, { id: 7 });
  assert.match(await content(mark), /Kite\/game$/);
});

test("starts a Windows game's batch file, whose name can't change the command", async () => {
  await using home = await LauncherHome.make();
  const mark = join(home.folder, 'started');
  const name = 'kite & calc %PATH%.CMD';
  // A shell script named `cmd` plays the Windows shell and writes down its arguments and the
  // variable that carries the file's path. The batch file may stay empty, as nothing runs it.
  await put(home, {
    '7/manifest.json': JSON.stringify({ path: name }),
    [`7/${name}`]: '',
    '../bin/cmd': `#!/bin/sh\necho "$* $QUORVEL_GAME" > "${mark}"\n`,
  });
  // Needed here because the launcher sets the right to execute only on the game's file, and not at
  // all when the platform is win32.
  await chmod(join(home.games, '../bin/cmd'), 0o755);
  const { platform, env } = process;
  Object.defineProperty(process, 'platform', { value: 'win32' });
  // For a shell on win32, Node.js runs the program in `comspec` with `/d /s /c`. The script's
  // folder comes first in PATH, so the plain name `cmd` finds it.
  process.env = { ...env, comspec: 'cmd', PATH: `${join(home.games, '../bin')}:${env['PATH']}` };
  try {
    const { handlers, page } = start(home);
    await handlers.play(page, { id: 7 });
  } finally {
    // Platform and environment belong to the whole process: left changed, they would make the
    // later tests run as if on Windows.
    Object.defineProperty(process, 'platform', { value: platform });
    process.env = env;
  }
  const file = join(home.games, '7', name);
  // Node.js puts one pair of quotes around the command, which has a pair already, hence two on
  // each side. The file's `&` and `%PATH%` appear only in the variable's value, never in the
  // command.
  assert.equal(await content(mark), `/d /s /c ""%QUORVEL_GAME%"" ${file}`);
});

test('a double click starts a game once', async () => {
  await using home = await LauncherHome.make();
  // `>>` appends, so a second start would show as a second x instead of overwriting the first.
  const count = '#!/bin/sh\necho x >> "$(dirname "$0")/started"\n';
  for (const id of [7, 8]) {
    await put(home, { [`${id}/manifest.json`]: '{"path":"game.sh"}', [`${id}/game.sh`]: count });
  }
  const { handlers, page } = start(home);
  // One id is a number and one a string: both have to become the same key, or the second click
  // would pass as another game.
  await Promise.all([7, '7'].map((id) => handlers.play(page, { id })));
  await content(join(home.games, '7/started'));
  // What had been started before would have left its mark by now.
  await handlers.play(page, { id: 8 });
  await content(join(home.games, '8/started'));
  assert.equal(await content(join(home.games, '7/started')), 'x');
});

test('never starts or removes anything outside the games folder', async () => {
  await using home = await LauncherHome.make();
  const mark = join(home.folder, 'started');
  await put(home, {
    '7/manifest.json': '{"path":"../../evil.sh"}',
    '../evil.sh': `#!/bin/sh\necho x > "${mark}"\n`,
    '8/manifest.json': '{"path":"game.sh"}',
    '8/game.sh': '#!/bin/sh\necho x > "$(dirname "$0")/started"\n',
  });
  const { handlers, page } = start(home);
  await handlers.play(page, { id: 7 });
  assert.deepEqual(page.events, [['play-failed', '7']]);
  // A bad id throws before the handler's own error handling begins, so no 'play-failed' is sent.
  // The async wrapper turns even a synchronous throw into a rejection.
  await assert.rejects(async () => handlers.play(page, { id: '../..' }));
  await assert.rejects(async () => handlers.uninstall(page, { id: '..', path: '/' }));
  // What had been started before would have left its mark by now.
  await handlers.play(page, { id: 8 });
  await content(join(home.games, '8/started'));
  // A started `evil.sh` would have added "started" to this list, and a removal outside the games
  // folder would have shortened it.
  assert.deepEqual((await readdir(home.folder)).sort(), ['Games', 'evil.sh', 'settings.json']);
});

test('uninstalls the build that the page means', async () => {
  await using home = await LauncherHome.make();
  await put(home, { '7/game.sh': 'native', 'html/7/index.html': 'html' });
  const { handlers, page } = start(home);
  // Both builds have the id 7, so only the path tells which one is meant.
  await handlers.uninstall(page, { id: 7, path: join(home.games, 'html/7') });
  assert.deepEqual(await readdir(join(home.games, 'html')), []);
  assert.deepEqual(await readdir(join(home.games, '7')), ['game.sh']);
  await handlers.uninstall(page, { id: 7, path: join(home.games, '7') });
  // The folder is gone by now: removing what isn't there counts as done, which makes the third
  // 'uninstalled' event.
  await handlers.uninstall(page, { id: 7, path: join(home.games, '7') });
  assert.deepEqual(page.events, Array(3).fill(['uninstalled', '7']));
});

test('a game whose folder is out of reach stays installed', async () => {
  await using home = await LauncherHome.make();
  // This puts a file where the games folder should be, so nothing below it can be reached.
  await put(home, { '../Games': 'no folder' });
  const { settings, handlers, page } = start(home);
  settings.change({ '7': true });
  await handlers.uninstall(page, { id: 7, path: join(home.games, '7') });
  assert.deepEqual([page.events, settings.get('7')], [[['uninstall-failed', '7']], true]);
});

test('a game is removed as a whole when its player leaves meanwhile', async () => {
  await using home = await LauncherHome.make();
  await put(home, { '7/game.sh': 'native', 'html/7/index.html': 'html' });
  const { settings, library, handlers, page } = start(home);
  settings.change({ '7': true, '7html': true });
  // Pages that open while its files go don't offer to play it.
  const left = new Set<string>();
  // Lists the folder at the moment of a change. Finding "7.removed" among the names shows that the
  // build had already lost its usual name while the settings were being written.
  settings.onChange = () => readdirSync(home.games).forEach((name) => left.add(name));
  // Neither removal is awaited, so both are still under way when the window closes, and
  // `library.end()` has to wait for them.
  void handlers.uninstall(page, { id: 7, path: join(home.games, '7') });
  void handlers.uninstall(page, { id: 7, path: join(home.games, 'html/7') });
  page.closeWindow();
  await library.end();
  assert(left.has('7.removed'));
  assert.deepEqual([await readdir(home.games), settings.get('7')], [['html'], false]);
  assert.deepEqual([await readdir(join(home.games, 'html')), settings.get('7html')], [[], false]);
});

test('a game can be removed from a disk that is full', async () => {
  await using home = await LauncherHome.make();
  await put(home, { '7/game.sh': 'native' });
  const { settings, handlers, page } = start(home);
  settings.change({ '7': true });
  // Bound before the method is replaced, so that the new one can still call it on the same object.
  const change = settings.change.bind(settings);
  // Writing fails for as long as "7.removed" exists, as on a disk that has room again only once
  // the files are gone. The flag must become false all the same, and the page must hear of
  // success.
  settings.change = (changes) => {
    if (existsSync(join(home.games, '7.removed'))) throw new Error('No space left on the device');
    change(changes);
  };
  await handlers.uninstall(page, { id: 7, path: join(home.games, '7') });
  assert.deepEqual([page.events, settings.get('7')], [[['uninstalled', '7']], false]);
});

test('the next start ends the removal that a launcher had begun when it was killed', async () => {
  await using home = await LauncherHome.make();
  // The second one was installed again, with the files of a program that still ran left over.
  await put(home, { '7.removed/a': '', '8.removed/a': '', '8/a': '', 'html/9.removed/a': '' });
  const { settings } = start(home);
  // "9" and "9html" are two builds of one game. Only the HTML one was being removed, so the native
  // flag has to stay.
  settings.change({ '7': true, '8': true, '9': true, '9html': true });
  await finishRemovals(new GameFolders(settings), new InstallStatus(settings));
  const states = ['7', '8', '9', '9html'].map((key) => settings.get(key));
  // "8" stays true because a folder `8` stands beside `8.removed`: the game is installed again,
  // and only the leftovers go.
  assert.deepEqual(states, [false, true, true, false]);
  const isLeft = (name: string) => existsSync(join(home.games, name));
  // The flags are right as soon as `finishRemovals` returns, but the files may take longer, hence
  // the loop.
  while (['7.removed', '8.removed', 'html/9.removed'].some(isLeft)) await wait(10);
  assert(isLeft('8/a'));
});

test('a scan counts games, and changes the settings only when asked to', async () => {
  await using home = await LauncherHome.make();
  await put(home, {
    '7/manifest.json': '{"path":"a","version":"2.0"}',
    '8/manifest.json': 'not JSON',
    '9/game.sh': 'no manifest',
    'notes/manifest.json': '{}',
    'html/5/index.html': 'play',
  });
  const { settings, handlers, page } = start(home);
  // "3" and "9html" have no build in the folder, so a scan that applies must drop them; one that
  // only counts must not.
  settings.change({ '3': true, '9html': true, '5html': true, '5htmlVersion': '3', paused: '{}' });
  // In the games folder that the player had before, and may choose again.
  settings.change({ '4html': true, '4htmlVersion': '2' });
  await handlers['scan-games'](page, { apply: false });
  assert.equal(settings.get('3'), true);

  await handlers['scan-games'](page, { apply: true });
  // The two games are 7 and 8, as a manifest counts even if it can't be parsed. 9 has none,
  // "notes" is no id, and the HTML build isn't part of this number.
  assert.deepEqual(page.events, Array(2).fill(['scaned-games', { scannedGames: 2 }]));
  const platform = process.platform === 'linux' ? 'linux' : 'windows';
  // "4html" goes because its build isn't here, while "4htmlVersion" stays. 8 is installed but gets
  // no version, since its manifest can't be read.
  assert.deepEqual(settings.all(), {
    'game-download-path': home.games,
    '7': true,
    '7version': '2.0',
    [`7${platform}Version`]: '2.0',
    '8': true,
    '5html': true,
    '5htmlVersion': '3',
    '4htmlVersion': '2',
    paused: '{}',
  });
});

test('takes only a games folder that it can write to', async () => {
  await using home = await LauncherHome.make();
  await put(home, { 'file.txt': 'no folder' });
  const { settings, handlers, page } = start(home);
  await handlers['change-path'](page, join(home.games, 'file.txt'));
  assert.equal(settings.get('game-download-path'), home.games);
  // This folder doesn't exist yet, and is accepted nevertheless.
  await handlers['change-path'](page, join(home.folder, 'new'));
  assert.equal(settings.get('game-download-path'), join(home.folder, 'new'));
  assert.deepEqual(page.events, [
    ['change-path-reply', 'refused'],
    ['change-path-reply', 'ok'],
  ]);
});

test('records each build by itself, and only versions that are told', async () => {
  await using home = await LauncherHome.make();
  const settings = home.settings();
  const { handlers } = new InstallStatus(settings);
  const page = new ListeningPage();
  handlers['update-game-status'](page, { id: 7, status: true, linuxVersion: '1.0' });
  // The empty `linuxVersion` must not erase the "1.0" recorded for the native build just before.
  handlers['update-game-status'](page, {
    id: '7',
    status: true,
    isHtmlGame: true,
    linuxVersion: '',
  });
  // Clears only the flag "7"; the version and the HTML build's flag remain.
  handlers['storage-game-status'](page, 7);
  assert.deepEqual(settings.all(), {
    'game-download-path': home.games,
    '7': false,
    '7linuxVersion': '1.0',
    '7html': true,
  });
});

test('keeps the library for times without a connection', async () => {
  await using home = await LauncherHome.make();
  const folder = join(home.folder, 'Offline');
  const { handlers } = new OfflineLibrary(folder);
  const page = new ListeningPage();
  // Seven characters 20 times make 140, or 420 bytes in UTF-8, more than the 255 that common file
  // systems allow in a name. The two long titles differ only in their last character, so names
  // that were simply cut would collide.
  const long = '長い物語の題名'.repeat(20);
  // Titles that make bad file names: with separators, the parent folder, and a device name
  // reserved by Windows.
  const titles = ['../Moss / Bolt?', '..', 'aux', 'Moss & Bolt', `${long}1`, `${long}2`];
  const store = (id: number, title: string) =>
    handlers['store-game-offline'](page, { id, title } as OfflineGameRecord);
  // The library and the end of an installation may do it at the same moment.
  await Promise.all([store(1, 'Before it was renamed'), store(1, 'Before it was renamed')]);
  // The index serves as the id, so ".." is stored under id 1 and has to replace the record with
  // the earlier title.
  for (const [id, title] of titles.entries()) await store(id, title);
  await writeFile(join(folder, 'broken.json'), '{');
  await handlers['remove-store-game-offline'](page, 'Moss & Bolt');
  handlers['get-missing-offline-games'](page, titles);
  await handlers['get-store-games-offline'](page);
  const [[, missing], [, reply]] = page.events as [[string, unknown], [string, unknown]];
  assert.deepEqual(missing, ['Moss & Bolt']);
  const { games } = reply as { games: OfflineGameRecord[] };
  const left = titles.filter((title) => title !== 'Moss & Bolt');
  assert.deepEqual(games.map(({ title }) => title).sort(), left.sort());
  // The one file more is `broken.json`, which reading skips but doesn't delete. The exact count
  // also shows that renaming game 1 left no second file behind.
  assert.equal((await readdir(folder)).length, left.length + 1);
});

/** What a browser gets, which finds such names on this computer by itself. */
async function visit(address: string, path = '/', cookie = ''): Promise<string | number> {
  const { host, port } = new URL(address);
  // The game's name travels only in the `host` header, so it needn't be resolved. `path` is sent
  // as given, whereas a URL object would already have removed any "..".
  const request = get({ host: '127.0.0.1', port, path, headers: { host, cookie } });
  const [response] = (await once(request, 'response')) as [IncomingMessage];
  return response.statusCode === 200 ? text(response) : response.statusCode!;
}

test('serves each HTML game at its own address, also after a restart', async () => {
  await using home = await LauncherHome.make();
  await put(home, {
    'html/7/100% #1.txt': 'odd',
    'html/7/an\u0303o.txt': 'apart',
    'html/7/index.html': 'seven',
    'html/8/index.html': 'eight',
    '7/secret': 'x',
  });
  const { htmlGames, handlers, page } = start(home);
  await htmlGames.start();
  for (const id of ['7', '9']) await handlers['get-html-game-path'](page, id);
  const [[, address], gone] = page.events as [[string, string], unknown];
  assert.deepEqual(gone, ['html-game-path', undefined]);
  // Systems give higher ones to programs that connect somewhere.
  assert(Number(new URL(address).port) < 32_768, address);
  assert.equal(await visit(address), 'seven');
  assert.equal(await visit(htmlGames.addressOf('8')), 'eight');
  // `%25`, `%20` and `%23` stand for the percent sign, the space and the hash in the file's name.
  assert.equal(await visit(address, '/100%25%20%231.txt'), 'odd');
  assert.equal(await visit(address, '/an%CC%83o.txt'), 'apart');
  // 18 bytes 10,000 times make 180,000, far over the 16 KiB that Node.js allows for headers by
  // default, but under the server's own limit of 1 MiB.
  assert.equal(await visit(address, '/', 'of-another-game=x;'.repeat(10_000)), 'seven');
  assert.notEqual(await visit(address, '/../../7/secret'), 'x');
  assert.notEqual(await visit(address, '/..%2f..%2f7%2fsecret'), 'x');
  await symlink('../../7/secret', join(home.games, 'html/7/link'));
  // The target exists and could be read, so the 404 comes from the check that a file lies inside
  // the build.
  assert.equal(await visit(address, '/link'), 404);
  // Without the part that names the game the host is plain `localhost`, which belongs to no build.
  assert.equal(await visit(address.replace('g7.quorvel-games.', '')), 404);
  // The port must be free again before the second launcher starts, or that one would fall back to
  // another port and the addresses would differ.
  await htmlGames.close();

  const again = start(home);
  await again.htmlGames.start();
  assert.equal(again.htmlGames.addressOf('7'), address);
  await again.htmlGames.close();
});

// Comes last: nothing is out of an administrator's reach, so the process becomes somebody else.
test('a game with a folder that nobody may change stays whole', async () => {
  // Has to come before the home is made, so that its files belong to the new user. `getuid`
  // doesn't exist on Windows, hence the optional call.
  if (process.getuid?.() === 0) process.setuid!(65534);
  await using home = await LauncherHome.make();
  // "a" and "z" lie on both sides of the locked folder, so a removal that stops halfway would show
  // in whichever order it goes.
  const files = { '7/a': 'x', '7/data/level/locked': 'x', '7/z': 'x' };
  await put(home, files);
  const level = join(home.games, '7/data/level');
  // Deleting a file takes the right to write to its folder, which 555 denies, so `locked` can't
  // go.
  await chmod(level, 0o555);
  const { settings, handlers, page } = start(home);
  settings.change({ '7': true });
  await handlers.uninstall(page, { id: 7, path: join(home.games, '7') });
  assert.deepEqual([page.events, settings.get('7')], [[['uninstall-failed', '7']], true]);
  for (const name of Object.keys(files)) assert(existsSync(join(home.games, name)), name);

  await chmod(level, 0o755);
  // The same request succeeds once the folder can be changed, so the failed attempt left nothing
  // in the way of another.
  await handlers.uninstall(page, { id: 7, path: join(home.games, '7') });
  assert.deepEqual(await readdir(home.games), []);
});
