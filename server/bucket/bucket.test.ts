/*
 * Runs the bucket over real HTTP against a platform that is started once and shared by all the
 * tests. They write files straight into its storage folder, ask for them at the bucket's address
 * and check status, headers and body. Tests that need files of their own use separate paths, so
 * that none depends on what another left, while the files laid down at the start are only read.
 * Requests go through `fetch`, which follows redirects and unpacks bodies, except where a path
 * must reach the server unchanged.
 */
import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { rmSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { brotliCompressSync, gunzipSync, gzipSync } from 'node:zlib';
import { TestPlatform } from '../testing/test-platform.ts';

describe('the bucket', () => {
  let platform: TestPlatform;
  let bucket: string;

  before(async () => {
    platform = await TestPlatform.start();
    ({ bucket } = platform.settings);
    const storage = join(platform.settings.data, 'storage');
    // Being recursive, this also makes the storage folder itself, which the next two writes need.
    await mkdir(join(storage, 'pending-games/1'), { recursive: true });
    await writeFile(join(storage, 'ten bytes.txt'), '0123456789');
    await writeFile(join(storage, 'pending-games/1/game.zip'), 'secret');
  });
  after(() => platform[Symbol.asyncDispose]());

  // Offsets count from 0 and include both ends, so 2-4 is three bytes. An end past the file is
  // cut, so 8-99 gives the last two, but a start at 10 is already behind the last byte, 9.
  const ranges: [string | undefined, number, string][] = [
    [undefined, 200, '0123456789'],
    ['bytes=2-4', 206, '234'],
    ['bytes=7-', 206, '789'],
    ['bytes=-1', 206, '9'],
    ['bytes=8-99', 206, '89'],
    ['bytes=10-', 416, ''],
  ];
  for (const [range, status, text] of ranges) {
    it(`answers ${range ?? 'a whole file'} with ${status}`, async () => {
      const response = await fetch(`${bucket}/ten%20bytes.txt?17000`, {
        headers: range ? { range } : {},
      });
      assert.equal(response.status, status);
      // The empty text of the 416 case skips this, so the body of a refusal is left open.
      if (text) assert.equal(await response.text(), text);
    });
  }

  it('tells size and tag without sending the file, and spares what a browser has', async () => {
    const head = await fetch(`${bucket}/ten%20bytes.txt`, { method: 'HEAD' });
    assert.equal(head.headers.get('content-length'), '10');
    const tag = head.headers.get('etag')!;
    // Without a `cache-control` of its own, `fetch` adds `no-cache` to a conditional request,
    // which asks for the file anew instead of a 304.
    const again = await fetch(`${bucket}/ten%20bytes.txt`, {
      headers: { 'if-none-match': tag, 'cache-control': 'max-age=0' },
    });
    assert.equal(again.status, 304);
  });

  it('goes on after a file was removed while somebody asked for it', async () => {
    const file = join(platform.settings.data, 'storage', 'cover.txt');
    // A stream error that nobody listens to reaches the process, not the answer, so the answers
    // alone would not show it.
    const crashes: Error[] = [];
    const count = (error: Error) => void crashes.push(error);
    process.on('uncaughtException', count);
    for (let round = 0; round < 300; round++) {
      await writeFile(file, '0123456789');
      const asking = fetch(`${bucket}/cover.txt`).then(async (response) => {
        // Both outcomes are right, depending on which comes first. A 200 with a shortened body is
        // not.
        assert.match(`${response.status} ${await response.text()}`, /^(200 0123456789$|404 )/);
      });
      // Removes the file 0 to 29 turns of the event loop after asking, each delay ten times in 300
      // rounds, to hit the moments between finding, opening and reading it.
      for (let turns = round % 30; turns > 0; turns--) await setImmediate();
      rmSync(file);
      await asking;
    }
    process.off('uncaughtException', count);
    assert.deepEqual(crashes, []);
  });

  it('tells browsers to unpack what Unity compresses, and nothing else', async () => {
    const folder = join(platform.settings.data, 'storage/games/html/1/data/Build');
    await mkdir(folder, { recursive: true });
    for (const [name, file, type] of [
      ['kite.framework.js.br', brotliCompressSync('up'), 'text/javascript'],
      ['kite.wasm.gz', gzipSync('up'), 'application/wasm'],
    ] as const) {
      await writeFile(join(folder, name), file);
      const response = await fetch(`${bucket}/games/html/1/data/Build/${name}`);
      // `fetch` unpacks only what `content-encoding` names, so reading "up" proves that header
      // too.
      assert.deepEqual([response.headers.get('content-type'), await response.text()], [type, 'up']);
    }
    await writeFile(join(folder, '../level.gz'), gzipSync('up'));
    const level = await fetch(`${bucket}/games/html/1/data/level.gz`);
    // Here the bytes must arrive still packed: had the answer named an encoding, `fetch` would
    // have unpacked them and this would throw.
    assert.equal(gunzipSync(await level.arrayBuffer()).toString(), 'up');
  });

  it('lets browsers keep the pictures of the platform, not those of a game, which may change', async () => {
    const storage = join(platform.settings.data, 'storage');
    await mkdir(join(storage, 'games/html/3/data'), { recursive: true });
    // Both names end in "-large.webp"; only the 36 characters of the UUID before it mark a picture
    // of the platform.
    for (const [path, isKept] of [
      [`games/${randomUUID()}-large.webp`, true],
      ['games/html/3/data/sky-large.webp', false],
    ] as const) {
      await writeFile(join(storage, path), '');
      const { headers } = await fetch(`${bucket}/${path}`);
      assert.equal(/immutable/.test(headers.get('cache-control') ?? ''), isKept, path);
    }
  });

  it('finds what a game asks for at the top of the site', async () => {
    const folder = join(platform.settings.data, 'storage/games/html/2/data/assets');
    await mkdir(folder, { recursive: true });
    await writeFile(join(folder, 'main.js'), 'up');
    const ask = (path: string) =>
      fetch(bucket + path, { headers: { referer: `${bucket}/games/html/2/data/index.html` } });
    assert.equal(await (await ask('/assets/main.js?v=2')).text(), 'up');
    // After the redirect the address already begins with the build's folder, so the handler
    // answers 404 instead of redirecting again.
    assert.equal((await ask('/assets/other.js')).status, 404);
    // Without a referer nothing tells which build is asking.
    assert.equal((await fetch(`${bucket}/assets/main.js`)).status, 404);
  });

  it('leads from a page with the address of a replaced build to the game as it is now', async () => {
    // Redirects stay unfollowed, so that `location` can be read.
    const ask = (accept: string) =>
      fetch(`${bucket}/games/7/windows/old.zip`, { headers: { accept }, redirect: 'manual' });
    const { headers } = await ask('text/html,*/*;q=0.8');
    assert.equal(headers.get('location'), `${platform.settings.server}/games/7`);
    assert.equal((await ask('*/*')).status, 404, 'launchers begin anew by themselves');
  });

  it('lets the pages of the site and the launcher read files and tags', async () => {
    for (const [origin, allowed] of [
      [platform.settings.server, platform.settings.server],
      ['https://launcher.quorvel.localhost', 'https://launcher.quorvel.localhost'],
      ['http://elsewhere.example', null],
    ] as const) {
      const { headers } = await fetch(`${bucket}/ten%20bytes.txt`, { headers: { origin } });
      assert.equal(headers.get('access-control-allow-origin'), allowed);
      if (allowed) assert.equal(headers.get('access-control-expose-headers'), 'ETag');
    }
  });

  // Sent as they are; fetch would resolve the dots first.
  const statusOf = (path: string) =>
    new Promise((resolve, reject) => {
      const { port } = new URL(bucket);
      // The body is discarded with `resume`, since an unread one would hold up its connection.
      request({ port, path }, (response) => resolve(response.resume().statusCode))
        .on('error', reject)
        .end();
    });

  // The first three climb out of the storage folder, with plain or encoded slashes. The others
  // spell the way to a file that does exist, so a 404 for it comes from the refusal.
  for (const path of [
    '/../secrets.json',
    '/..%2fsecrets.json',
    '/x/..%2f..%2fsecrets.json',
    '/pending-games/1/game.zip',
    '/./pending-games/1/game.zip',
    '//pending-games/1/game.zip',
    '/x/../pending-games/1/game.zip',
  ]) {
    it(`does not give out ${path}`, async () => {
      assert.ok([400, 403, 404].includes((await statusOf(path)) as number));
    });
  }

  it('takes files at signed addresses only', async () => {
    const write = (query: string) =>
      fetch(`${bucket}/games/1/linux/manifest.json${query}`, { method: 'PUT', body: '{}' });
    assert.equal((await write('')).status, 403);
    // The expiry lies far ahead, so that the signature is what fails, not the age.
    assert.equal((await write('?expires=99999999999999&signature=x')).status, 403);
  });
});
