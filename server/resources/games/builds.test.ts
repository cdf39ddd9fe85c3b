/*
 * Tests how builds are uploaded, checked, released, downloaded and removed, over HTTP and against
 * the files on disk. A build goes through `init-upload`, PUT requests for its parts and
 * `complete-upload`, and then waits until `update-game-version` releases it to players. The tests
 * share one platform and, for the most part, one game, and they build on each other: the page
 * released in an early one is expected by a later one, so their order matters. Several of them
 * imitate a killed server by rearranging the storage folders by hand.
 */
import assert from 'node:assert/strict';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { mkdir, readFile, readdir, rename, utimes, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import { addGame, zipOf } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

/**
 * The size at which files are cut up here, 10,485,760 bytes. It has to agree with the server's,
 * which decides how many addresses it hands out.
 */
const PART = 10 * 1024 * 1024;

describe('the builds of a game', () => {
  let platform: TestPlatform;
  let developer: TestUser;
  let game: number;

  before(async () => {
    platform = await TestPlatform.start();
    developer = await platform.register();
    // Just the row claims this Windows build. Later tests check that it is left alone by updates
    // of other platforms, and that it is the last one that can't be removed.
    game = addGame(platform, developer, { windowsFile: 'old.zip', windowsVersion: '1' });
  });
  after(() => platform[Symbol.asyncDispose]());

  // Sends no token: the address handed out by the server is all that the request carries.
  const put = (url: string, body: string | Buffer, type = 'application/zip') =>
    fetch(url, {
      method: 'PUT',
      headers: { 'content-type': type },
      body: new Uint8Array(Buffer.from(body)),
    });

  // Acts as the game's developer unless a test passes another user.
  const change = (action: string, body: object, { token } = developer) =>
    platform.call(`PUT /api/games/${game}/${action}`, { token, body });

  // Does everything up to the completion, which it returns as a function so that tests can
  // complete late, twice or wrongly. Mind that `version` names the platform here, such as `linux`
  // or `html`; the version that players see comes with the release.
  async function upload(file: Buffer, fileName: string, version: string) {
    const opened = await change('init-upload', { fileSize: file.length, fileName, version });
    assert.equal(opened.status, 200, opened.body.message);
    const { urls, uploadId, manifestUrl } = opened.body;
    const parts: { ETag: string | null; PartNumber: number }[] = [];
    // The addresses are keyed from "0", while part numbers start at 1: key "1" sends the bytes
    // from 10,485,760 on as part 2. `subarray` stops at the end of the file, so the last part may
    // be shorter.
    for (const [index, url] of Object.entries<string>(urls)) {
      const from = Number(index) * PART;
      const { headers } = await put(url, file.subarray(from, from + PART));
      parts.push({ ETag: headers.get('etag'), PartNumber: Number(index) + 1 });
    }
    // The given changes override the correct values, which lets a test spoil a single one.
    const complete = (changes = {}) =>
      change('complete-upload', { fileName, uploadId, parts, version, ...changes });
    return { urls, parts, manifestUrl, complete };
  }

  // The address names its own range in the query. It is sent as a header, and the answer must be
  // 206, a part and not the whole file.
  const download = async (url: string) => {
    const range = new URL(url).searchParams.get('Range')!;
    const response = await fetch(url, { headers: { range } });
    assert.equal(response.status, 206);
    return Buffer.from(await response.arrayBuffer());
  };

  it('arrive in parts, and players fetch them in ranges, also from the middle on', async () => {
    const file = await zipOf({ 'bin/play.sh': 'echo hello', data: randomBytes(2.4 * PART) });
    // Macs take accents apart.
    const name = 'C# Canción 100%.zip'.normalize('NFD');
    const { urls, complete, manifestUrl } = await upload(file, name, 'linux');
    // The data alone is 2.4 parts long, so the file needs three.
    assert.equal(Object.keys(urls).length, 3);
    const completed = await complete();
    assert.equal(completed.status, 200, completed.body.message);
    const manifest = '{"path":"play.sh","version":"2"}';
    assert.equal((await put(manifestUrl, manifest, 'application/json')).status, 200);
    const prepare = `GET /api/games/${game}/prepare-download?os=Linux`;
    // Uploaded completely and with its manifest, the build still can't be downloaded: it has not
    // been released.
    assert.equal((await platform.call(prepare, { token: developer.token })).status, 404);

    // The page of whoever updates this build still knows an older one of another.
    const versions = { linuxFileName: name, linuxVersion: '2', windowsVersion: '0.9' };
    assert.equal((await change('update-game-version', versions)).status, 200);
    const { body } = await platform.call(prepare, { token: developer.token });
    assert.deepEqual([body.fileName, body.fileSize], [`games/${game}/linux/${name}`, file.length]);
    const parts = await Promise.all(body.urls.map(download));
    assert.ok(Buffer.concat(parts).equals(file));
    // Resuming at 10,485,765, five bytes into the second part, shows that ranges need not begin
    // where a part did.
    const resumed = await platform.call(`${prepare}&start=${PART + 5}`, { token: developer.token });
    const rest = await Promise.all(resumed.body.urls.map(download));
    assert.ok(Buffer.concat(rest).equals(file.subarray(PART + 5)));

    // Resolving against the download address replaces the file's name and drops the query, which
    // gives the manifest beside the archive.
    const stored = await fetch(new URL('manifest.json', body.urls[0]));
    assert.equal(await stored.text(), manifest);
    const shown = await platform.call(`GET /api/games/${game}`);
    // The Windows version 0.9 that was sent along without a file has changed nothing.
    assert.deepEqual(
      [shown.body.game.linuxVersion, shown.body.game.windowsVersion, shown.body.game.windowsFile],
      ['2', '1', 'old.zip'],
    );
  });

  it('are played in a page when they are made for it', async () => {
    const page = async () =>
      (await fetch(`${platform.settings.bucket}/games/html/${game}/data/index.html`)).text();
    const release = (version: string) =>
      change('update-game-version', { htmlFileName: 'data.zip', htmlVersion: version });
    const first = await upload(await zipOf({ 'index.html': 'first' }), 'data.zip', 'html');
    assert.equal((await first.complete()).status, 200);
    assert.equal((await release('1')).status, 200);
    assert.equal(await page(), 'first');

    const second = await upload(await zipOf({ 'index.html': 'second' }), 'data.zip', 'html');
    assert.equal((await second.complete()).status, 200);
    assert.equal(await page(), 'first', 'the update is not out yet');
    // The second build waits, but a release under the version already in use is refused and leaves
    // the first page up.
    assert.equal((await release('1')).body.message, 'Invalid version');
    assert.equal(await page(), 'first');
    assert.equal((await release('2')).status, 200);
    // Repeating a release that went through succeeds as well, although its files are no longer
    // waiting.
    assert.equal((await release('2')).status, 200, 'its developer has heard nothing of the first');
    assert.equal(await page(), 'second');

    // The server was killed while it put a third build in the place of this one.
    const folder = join(platform.settings.data, 'storage/games/html', String(game));
    // The old page has been moved aside and the new one is not complete. After a restart the old
    // one must be back under its name, with neither of the two leftovers beside it.
    await rename(join(folder, 'data'), join(folder, 'data.old'));
    await mkdir(join(folder, 'data.unfinished'));
    await platform.shut();
    await platform.open();
    assert.equal(await page(), 'second');
    assert.deepEqual((await readdir(folder)).sort(), ['data', 'data.zip']);
  });

  it('change hands together: a part of an update changes nothing', async () => {
    const archive = await zipOf({ play: 'new' });
    const windows = await upload(archive, 'old.zip', 'windows');
    assert.equal((await windows.complete()).status, 200);
    const names = { windowsFileName: 'old.zip', windowsVersion: '3' };
    const release = (more = {}) => change('update-game-version', { ...names, ...more });
    // A build for a computer needs its manifest, which tells the launcher what to start, so the
    // release is refused while that is missing.
    assert.match((await release()).body.message, /manifest/);
    await put(windows.manifestUrl, '{"path":"play","version":"3"}', 'application/json');
    // The Windows build is ready this time, but the Mac one was never uploaded. The whole release
    // fails, and the Windows manifest must not have become public on its own.
    const missing = { macFileName: 'mac.zip', macVersion: '3' };
    assert.match((await release(missing)).body.message, /mac\.zip has not been uploaded/);
    const manifest = `${platform.settings.bucket}/games/${game}/windows/manifest.json`;
    assert.equal((await fetch(manifest)).status, 404);
    assert.equal((await release()).status, 200);
    assert.deepEqual(await (await fetch(manifest)).json(), { path: 'play', version: '3' });

    // Its developer heard nothing, and gives it another version in the next try.
    await put(windows.manifestUrl, '{"path":"play","version":"4"}', 'application/json');
    // A new manifest is enough for this: the archive went out with the release before and is not
    // sent again.
    assert.equal((await release({ windowsVersion: '4' })).status, 200);
    assert.deepEqual(await (await fetch(manifest)).json(), { path: 'play', version: '4' });
  });

  it("are refused when they can't be played in a page, or unfold beyond all measure", async () => {
    const page = async () =>
      (await fetch(`${platform.settings.bucket}/games/html/${game}/data/index.html`)).text();
    // The page lies in a folder within the archive, while it is looked for at the top.
    const broken = await upload(await zipOf({ 'web/index.html': 'second' }), 'web.zip', 'html');
    assert.match((await broken.complete()).body.message, /index\.html/);

    const bomb = await zipOf({ 'index.html': '' });
    // Its list of files tells both sizes of each.
    const listed = bomb.indexOf('PK\u0001\u0002');
    // In an entry of the central directory, the compressed size is at offset 20 and the unpacked
    // one at 24. Both are set to 600 MB, over the limit of 500, though the archive itself stays
    // tiny. The refusal therefore has to come from the declared sizes.
    for (const place of [20, 24]) bomb.writeUInt32LE(600 * 1024 * 1024, listed + place);
    const large = await upload(bomb, 'web.zip', 'html');
    assert.match((await large.complete()).body.message, /at most 500 MB unpacked/);
    // One file more than the 10,000 allowed. None of them is an `index.html`, yet the answer is
    // about their number.
    const names = Array.from({ length: 10_001 }, (_, name) => [name, '']);
    const many = await upload(await zipOf(Object.fromEntries(names)), 'web.zip', 'html');
    assert.match((await many.complete()).body.message, /at most 10000 files/);
    // The three refused uploads have left the released page from the earlier test in place.
    assert.equal(await page(), 'second');
  });

  it('bring their files under the names that were typed, also from a Mac', async () => {
    const file = await zipOf({ 'index.html': '', ['canción.txt'.normalize('NFD')]: 'la' });
    // A Mac doesn't tell that the names are in UTF-8.
    for (let at = 0; (at = file.indexOf('PK\u0001\u0002', at + 1)) > 0;)
      file.writeUInt16LE(0, at + 8);
    const { complete } = await upload(file, 'mac.zip', 'html');
    assert.equal((await complete()).status, 200);
    const names = { htmlFileName: 'mac.zip', htmlVersion: '3' };
    assert.equal((await change('update-game-version', names)).status, 200);
    // The archive holds the accent as a separate character, but the file must be found under both
    // spellings, since a page may ask for the composed one.
    for (const form of ['NFC', 'NFD']) {
      const name = encodeURIComponent('canción.txt'.normalize(form));
      const answer = await fetch(`${platform.settings.bucket}/games/html/${game}/data/${name}`);
      assert.equal(await answer.text(), 'la');
    }
  });

  it("never write outside their folder, however their files' names are read", async () => {
    // The name starts with a byte order mark. A decoder that drops it would be left with
    // `../beside`, which leads out of the folder, while a check of the raw name would not see it
    // start with dots.
    const file = await zipOf({ 'index.html': '', '\ufeff../beside': '' });
    const { complete } = await upload(file, 'web.zip', 'html');
    assert.match((await complete()).body.message, /invalid relative path/);
  });

  it('are refused when a link leads out of them, where no launcher would follow it', async () => {
    // Both kinds are checked, although only the one for pages is unpacked on the server.
    for (const platform of ['linux', 'html']) {
      const send = async (target: string) => {
        // The second argument of `zipOf` names the entries that are links; their content is the
        // target.
        const files = { 'index.html': '', 'env/bin/python3': target };
        const file = await upload(await zipOf(files, ['env/bin/python3']), 'env.zip', platform);
        return (await file.complete()).body.message;
      };
      // From `env/bin`, two steps up reach the top of the archive, so this link stays inside. A
      // successful answer has no message.
      assert.equal(await send('../../index.html'), undefined);
      // One target is absolute, the other climbs three steps from a folder that is two deep, and
      // so ends outside.
      for (const target of ['/usr/bin/python3', '../../../play']) {
        assert.match(await send(target), /"env\/bin\/python3" leads out/);
      }
    }
  });

  it('end no server when they are damaged', async () => {
    const crashes: Error[] = [];
    // Errors that escape in this process are collected here instead of ending it, so that the test
    // can count them.
    const count = (error: Error) => void crashes.push(error);
    process.on('uncaughtException', count);
    // No file can have this name, and what it says about its content is wrong too.
    const names = (await zipOf({ 'index.html0': 'x'.repeat(500) })).toString('latin1');
    // Read as latin1, each byte is one character, so the archive survives the way to a string and
    // back. The replacement is just as long as the original, which keeps all offsets valid.
    const damaged = Buffer.from(names.replaceAll('html0', 'html\0'), 'latin1');
    const DEFLATED = 8;
    // The method of compression stands at offset 8 in the file's own header and at offset 10 in
    // the central directory. Both now claim deflated data, while the content is plain letters.
    damaged.writeUInt16LE(DEFLATED, damaged.indexOf('PK\u0003\u0004') + 8);
    damaged.writeUInt16LE(DEFLATED, damaged.indexOf('PK\u0001\u0002') + 10);
    const { complete } = await upload(damaged, 'web.zip', 'html');
    assert.match((await complete()).body.message, /cannot be unpacked/);
    // An error from a stream can come after the answer has been sent, so the test waits a moment
    // before it counts.
    await wait(50);
    process.off('uncaughtException', count);
    assert.deepEqual(crashes, []);
  });

  it('stay as they are while an upload is wrong or unfinished', async () => {
    // One and a half parts make an upload of two, the least with which parts can be missing or
    // swapped.
    const file = await zipOf({ data: randomBytes(1.5 * PART) });
    const { parts, complete, urls } = await upload(file, 'parts.zip', 'mac');
    // Wrong in turn: a part missing, the order reversed, a tag that looks like a path, no tag,
    // another file's name and an upload that doesn't exist.
    const refused: [object, number][] = [
      [{ parts: parts.slice(0, 1) }, 400],
      [{ parts: parts.toReversed() }, 400],
      [{ parts: [parts[0], { ...parts[1], ETag: '"../../x"' }] }, 400],
      [{ parts: [parts[0], { ...parts[1], ETag: null }] }, 400],
      [{ fileName: 'other.zip' }, 400],
      [{ uploadId: 'unknown' }, 404],
    ];
    // Sent one after the other for the same upload. None of these may use it up, because the
    // correct completion below still has to succeed.
    for (const [changes, status] of refused) assert.equal((await complete(changes)).status, status);
    // Completing may be repeated, at the same moment or afterwards: a client that missed the first
    // answer gets the same one again.
    const answers = await Promise.all([complete(), complete()]);
    assert.deepEqual(
      [...answers, await complete()].map(({ status }) => status),
      [200, 200, 200],
    );
    // Once completed, the upload takes no more parts, so a late one can't alter a finished build.
    assert.equal((await put(urls['0'], 'late')).status, 404);

    // Ten bytes of plain text arrive without trouble as one part; that they are no archive is
    // noticed on completion.
    const text = await upload(Buffer.from('no archive'), 'text.zip', 'mac');
    assert.match((await text.complete()).body.message, /not a valid zip/);
  });

  it('arrive once more while the line still hangs on which they came first', async () => {
    // Eight bytes are announced, exactly the length of "complete". The hanging request sends just
    // the four of "half".
    const opened = { fileSize: 8, fileName: 'again.zip', version: 'mac' };
    const { urls, uploadId } = (await change('init-upload', opened)).body;
    const headers = { 'content-type': 'application/zip', 'content-length': 8 };
    const hanging = request(urls['0'], { method: 'PUT', headers });
    // Listens before anything is written, since an `error` event without a listener would end the
    // process.
    const isCutOff = once(hanging, 'error');
    hanging.write('half');
    const file = join(platform.settings.data, 'uploads', uploadId, 'whole');
    // Waits until the first half is really on disk. Otherwise the second request might come first,
    // and nothing would show that it replaces older bytes.
    while ((await readFile(file, 'utf8')) !== 'half') await wait(10);
    // The second request for the same part wins and cuts off the first, which must not write
    // anything into the file any more.
    assert.equal((await put(urls['0'], 'complete')).status, 200);
    await isCutOff;
    assert.equal(await readFile(file, 'utf8'), 'complete');
  });

  it('bring their own files when another update arrives at the same moment', async () => {
    const { bucket, data } = platform.settings;
    const updates = ['first', 'second'];
    // Both updates are uploaded in full before either is released, so they wait side by side.
    // Releasing one must pick its own manifest and page, not those that arrived last.
    for (const name of updates) {
      const page = await upload(await zipOf({ 'index.html': name }), `${name}-html.zip`, 'html');
      assert.equal((await page.complete()).status, 200);
      const native = await upload(await zipOf({ [name]: '' }), `${name}.zip`, 'linux');
      assert.equal((await native.complete()).status, 200);
      const manifest = JSON.stringify({ path: name, version: name });
      await put(native.manifestUrl, manifest, 'application/json');
    }
    for (const name of updates) {
      const versions = { linuxVersion: name, htmlVersion: name };
      const files = { linuxFileName: `${name}.zip`, htmlFileName: `${name}-html.zip` };
      assert.equal((await change('update-game-version', { ...versions, ...files })).status, 200);
      const manifest = await fetch(`${bucket}/games/${game}/linux/manifest.json`);
      assert.deepEqual(await manifest.json(), { path: name, version: name });
      const page = await fetch(`${bucket}/games/html/${game}/data/index.html`);
      assert.equal(await page.text(), name);
    }

    // Its page is not beside it: a server from before has unpacked it elsewhere.
    const { complete } = await upload(await zipOf({ 'index.html': 'third' }), 'third.zip', 'html');
    assert.equal((await complete()).status, 200);
    const waiting = join(data, 'storage/updates/games/html', String(game));
    // Moves the unpacked page to a name that doesn't contain the archive's. The release must then
    // be refused, as it can't tell that this page belongs to `third.zip`.
    await rename(join(waiting, 'third.zip.data'), join(waiting, 'data'));
    const names = { htmlFileName: 'third.zip', htmlVersion: 'third' };
    assert.equal((await change('update-game-version', names)).status, 400);
  });

  it('leave nothing behind when nobody wants them any more', async () => {
    const { complete } = await upload(await zipOf({ 'index.html': '' }), 'left.zip', 'html');
    assert.equal((await complete()).status, 200);
    const folder = join(platform.settings.data, 'storage/updates/games/html', String(game));
    const left = async () => (await readdir(folder)).filter((name) => name.startsWith('left'));
    // Two things wait for release: the archive and its unpacked page.
    assert.equal((await left()).length, 2);
    // Dates them back to 1970, so that they count as abandoned without the test having to wait.
    for (const name of await left()) await utimes(join(folder, name), 0, 0);
    await platform.shut();
    await platform.open();
    // The clearing may still be running once the platform is open, hence the polling. Fresh
    // uploads are told apart by their age alone.
    while ((await left()).length) await wait(10);
  });

  it('leave one whole build when two developers replace it at the same moment', async () => {
    const folder = join(platform.settings.data, 'storage/games', String(game), 'linux');
    // Which of the two comes out last is open, so several rounds make it likelier that an unlucky
    // order shows up.
    for (const round of [1, 2, 3, 4, 5]) {
      const names = [`one${round}.zip`, `two${round}.zip`];
      for (const name of names) {
        const { complete, manifestUrl } = await upload(await zipOf({ play: name }), name, 'linux');
        assert.equal((await complete()).status, 200);
        await put(manifestUrl, '{"path":"play","version":"3"}', 'application/json');
      }
      const release = (linuxFileName: string) =>
        change('update-game-version', { linuxFileName, linuxVersion: `3.${round}` });
      // The answers are not checked, since either release may be the one that loses.
      await Promise.all(names.map(release));
      const { linuxFile } = (await platform.call(`GET /api/games/${game}`)).body.game;
      // Whoever won, the folder must hold the archive named in the database and one manifest, with
      // nothing left of the other.
      assert.deepEqual((await readdir(folder)).sort(), ['manifest.json', linuxFile]);
    }
  });

  it('come out with the next try when the server was killed while they did', async () => {
    const folder = join(platform.settings.data, 'storage');
    const native = await upload(await zipOf({ play: 'cut' }), 'cut.zip', 'linux');
    const page = await upload(await zipOf({ 'index.html': 'cut' }), 'cut.zip', 'html');
    for (const { complete } of [native, page]) assert.equal((await complete()).status, 200);
    await put(native.manifestUrl, '{"path":"play","version":"cut"}', 'application/json');
    for (const place of [`games/${game}/linux`, `games/html/${game}`]) {
      // Imitates a release that was cut short: the archives are already in their public places,
      // while the manifest and the unpacked page still wait. The next try has to finish this and
      // not complain about a missing upload.
      await rename(join(folder, 'updates', place, 'cut.zip'), join(folder, place, 'cut.zip'));
    }
    const files = { linuxFileName: 'cut.zip', htmlFileName: 'cut.zip' };
    const update = { ...files, linuxVersion: 'cut', htmlVersion: 'cut' };
    assert.equal((await change('update-game-version', update)).status, 200);
    const { bucket } = platform.settings;
    const manifest = await fetch(`${bucket}/games/${game}/linux/manifest.json`);
    assert.deepEqual(await manifest.json(), { path: 'play', version: 'cut' });
    const shown = await fetch(`${bucket}/games/html/${game}/data/index.html`);
    assert.equal(await shown.text(), 'cut');
  });

  it('take the place of earlier ones after the server was killed while others did', async () => {
    const send = async () => {
      const { complete } = await upload(await zipOf({ 'index.html': '' }), 'again.zip', 'html');
      return (await complete()).status;
    };
    assert.equal(await send(), 200);
    const folder = join(platform.settings.data, 'storage/updates/games/html', String(game));
    // A folder from a replacement that was cut short while it was being removed. It isn't empty,
    // so simply renaming another folder onto it would fail.
    await mkdir(join(folder, 'again.zip.data.old/half-removed'), { recursive: true });
    assert.equal(await send(), 200);
  });

  it('go with their game, also while an update of it comes out', async () => {
    const { token } = await platform.register('ADMIN');
    const storage = join(platform.settings.data, 'storage');
    for (let round = 0; round < 10; round++) {
      // A new game for every round, as each one is deleted at the end.
      const id = addGame(platform, developer, { htmlFile: 'old.zip', htmlVersion: '1' });
      const uploaded = join(storage, `updates/games/html/${id}`);
      await mkdir(join(uploaded, 'new.zip.data'), { recursive: true });
      const files = Array.from({ length: 300 }, (_, file) => `new.zip.data/${file}`);
      // Written straight into the folder where uploads wait, which is quicker than uploading. The
      // many files give the release and the deletion more time to get in each other's way.
      for (const name of ['new.zip', ...files]) await writeFile(join(uploaded, name), '');
      const body = { htmlFileName: 'new.zip', htmlVersion: '2' };
      const updated = platform.call(`PUT /api/games/${id}/update-game-version`, {
        token: developer.token,
        body,
      });
      // Waits 0 to 4 milliseconds by turns, so that the deletion meets the update at different
      // stages.
      await wait(round % 5);
      const deleted = await platform.call(`DELETE /api/games/delete.php?id=${id}`, { token });
      // The update may succeed or fail, but has to be over before the folder is looked for: it
      // must not bring the folder back after the deletion.
      await updated;
      assert.equal(deleted.status, 200);
      assert.equal(existsSync(join(storage, `games/html/${id}`)), false);
    }
  });

  it('go with their game, also while another one is unpacked', async () => {
    const { token } = await platform.register('ADMIN');
    const id = addGame(platform, developer);
    const folder = join(
      platform.settings.data,
      `storage/updates/games/html/${id}/a.zip.data.draft`,
    );
    let isUnpacking = true;
    // Plays an unpacking that goes on: it recreates the folder whenever it has been removed and
    // adds another file. A write can fail if the folder goes just before it, and that is ignored.
    const unpack = async (name: string) => {
      for (let file = 0; isUnpacking; file++) {
        await mkdir(folder, { recursive: true });
        await writeFile(join(folder, name + file), '').catch(() => undefined);
      }
    };
    // Three at once make it likely that a file appears while the deletion is emptying the folder.
    const unpacking = ['a', 'b', 'c'].map(unpack);
    await wait(50);
    const deleted = await platform.call(`DELETE /api/games/delete.php?id=${id}`, { token });
    // Ends the loops before anything is asserted; a failed assertion would otherwise leave them
    // running.
    isUnpacking = false;
    await Promise.all(unpacking);
    assert.equal(deleted.status, 200);
  });

  it('are out of reach for the upload addresses of other games', async () => {
    const victim = addGame(platform, await platform.register());
    const { manifestUrl } = await upload(await zipOf({ play: '' }), 'a.zip', 'linux');
    // Read as an address, the folders in between cancel each other out. As a file's name they don't.
    const detour = `..%2F..%2F..%2F..%2Fgames%2F${victim}%2Flinux%2Fx/../manifest.json`;
    // Keeps the address that was handed out for the developer's own manifest, query included, and
    // changes the file's name alone.
    const path = manifestUrl
      .slice(platform.settings.bucket.length)
      .replace('manifest.json', detour);
    // `fetch` would resolve the `..` before sending. A plain request sends the path as it is
    // written, which is the point here.
    const sending = request(platform.settings.bucket, {
      path,
      method: 'PUT',
      headers: { 'content-type': 'application/json' },
    }).end('{"path":"virus","version":"1"}');
    const [{ statusCode }] = await once(sending, 'response');
    assert.equal(statusCode, 403);
    const manifest = `${platform.settings.bucket}/games/${victim}/linux/manifest.json`;
    // Besides the refusal, nothing may have been written to the other game.
    assert.equal((await fetch(manifest)).status, 404);
  });

  it('are changed by the developers only, with plain file names', async () => {
    const stranger = await platform.register();
    // Valid as it stands, so each refusal below is due to the one value that is replaced.
    const request = { fileSize: 5, fileName: 'a.zip', version: 'linux' };
    assert.equal((await change('init-upload', request, stranger)).status, 403);
    // A path, a hidden file, the name that the manifest itself needs, an empty file, and a
    // platform in the wrong case.
    for (const wrong of [
      { fileName: '../a.zip' },
      { fileName: '.a.zip' },
      { fileName: 'manifest.json' },
      { fileSize: 0 },
      { version: 'Linux' },
    ]) {
      assert.equal((await change('init-upload', { ...request, ...wrong })).status, 400);
    }
  });

  it('can be removed, except for the last one', async () => {
    const remove = (version: string) => change('remove-version', { version });
    assert.equal((await remove('linux')).status, 200);
    const gone = `${platform.settings.bucket}/games/${game}/linux/`;
    assert.equal((await fetch(`${gone}new.zip`)).status, 404);
    assert.equal((await fetch(`${gone}manifest.json`)).status, 404);
    assert.equal((await remove('html')).status, 200);
    // Linux and HTML have gone, so the Windows build from the beginning is the last one left. The
    // Mac uploads don't count, since none of them was released.
    assert.equal((await remove('windows')).status, 400);
  });

  it('may arrive several at once for the same place', async () => {
    const files = Array.from({ length: 300 }, (_, index) => [index, 'x']);
    const file = await zipOf({ 'index.html': 'x', ...Object.fromEntries(files) });
    const uploads = [];
    // The uploads are opened and sent one by one; it is their completions that run at the same
    // time and unpack to the same place.
    for (let count = 0; count < 5; count++) uploads.push(await upload(file, 'page.zip', 'html'));
    const answers = await Promise.all(uploads.map(({ complete }) => complete()));
    assert.deepEqual([...new Set(answers.map(({ status }) => status))], [200]);

    // So may the wish to let players have it, from all who work on the game.
    const folder = join(platform.settings.data, 'storage/games/html', String(game), 'data');
    // Puts an empty folder where the page is to go, so the releases meet one that already exists.
    await mkdir(folder, { recursive: true });
    const names = { htmlFileName: 'page.zip', htmlVersion: '9' };
    const released = await Promise.all(uploads.map(() => change('update-game-version', names)));
    // Some of the simultaneous releases may be refused, but none may fail with an error of the
    // server.
    assert(released.every(({ status }) => status < 500));
    // The 300 numbered files and `index.html`: the page is whole, whichever release brought it.
    assert.equal((await readdir(folder)).length, 301);
  });
});
