/*
 * Runs the search for updates against a local HTTP server that serves the entries of a map, so a
 * test decides what the bucket holds. publish puts a signed feed there, fetchUpdate runs a new
 * Updater as version 1.9.3, and the log lines tell how it went. Server and download folder are
 * shared by the tests, which therefore depend on their order.
 */
import assert from 'node:assert/strict';
import { createHash, generateKeyPairSync } from 'node:crypto';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { mkdtemp, readFile, readdir, rm } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, beforeEach, test } from 'node:test';
import { isNewer, signRelease, type Release } from './release-feed.ts';
import { Updater } from './updater.ts';

const keys = generateKeyPairSync('ed25519');
const image = Buffer.from('the new launcher');
const files = new Map<string, Buffer | string>();
let server: Server;
let folder: string;
let log: string[];

before(async () => {
  folder = await mkdtemp(join(tmpdir(), 'quorvel-update-'));
  server = createServer((request, response) => {
    const file = files.get(request.url!);
    response.writeHead(file === undefined ? 404 : 200).end(file);
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
});
after(async () => {
  server.close();
  await rm(folder, { recursive: true, force: true });
});
// The download folder is not emptied here, so a test finds what the one before it left there.
beforeEach(() => {
  files.clear();
  files.set('/desktop/image', image);
  log = [];
});

/**
 * By default this is a release that must be taken: 1.10.0 is newer than 1.9.3 by number, though
 * not as text. file changes the entry for linux, change replaces whole fields of the release.
 */
function publish(change: Partial<Release> = {}, file = {}, privateKey = keys.privateKey): void {
  const sha512 = createHash('sha512').update(image).digest('base64');
  const linux = { name: 'image', size: image.length, sha512, ...file };
  const release = { version: '1.10.0', date: '2026-01-01', files: { linux }, ...change };
  files.set('/desktop/latest.json', signRelease(release, privateKey));
}

function fetchUpdate(): Promise<string | undefined> {
  const { port } = server.address() as AddressInfo;
  return new Updater({
    bucket: `http://127.0.0.1:${port}`,
    publicKey: keys.publicKey,
    version: '1.9.3',
    system: 'linux',
    folder,
    log: { info: (line) => log.push(line), error: (line) => log.push(line.split('\n')[0]!) },
  }).fetchUpdate();
}

test('brings a newer version and tells of it', async () => {
  publish();
  const path = await fetchUpdate();
  assert.deepEqual(await readFile(path!), image);
  assert.deepEqual(log, ['Update available: 1.10.0', 'Update downloaded: 1.10.0']);
});

test('keeps a version that was not installed yet, also without a connection, and no other', async () => {
  publish();
  const path = await fetchUpdate();
  files.clear();
  assert.equal(await fetchUpdate(), undefined);
  // Only the feed comes back, not the image, so a new download would end in a 404. The same path
  // shows that the file on disk was used again for its matching hash.
  publish();
  assert.equal(await fetchUpdate(), path);
  files.set('/desktop/next', image);
  publish({ version: '1.11.0' }, { name: 'next' });
  await fetchUpdate();
  assert.deepEqual(await readdir(folder), ['next']);
  publish({ version: '1.9.3' });
  await fetchUpdate();
  assert.equal(existsSync(folder), false);
});

const refused: [string, () => void, RegExp][] = [
  ['the same version', () => publish({ version: '1.9.3' }), /^No updates/],
  ['an older version', () => publish({ version: '1.9.2' }), /^No updates/],
  ['a release for other systems only', () => publish({ files: {} }), /^No updates/],
  ['no feed', () => undefined, /answered 404/],
  [
    'a feed of a stranger',
    () => publish({}, {}, generateKeyPairSync('ed25519').privateKey),
    /signed/,
  ],
  ['a wrong hash', () => publish({}, { sha512: 'AAAA' }), /damaged/],
  ['a cut download', () => publish({}, { size: image.length + 1 }), /not complete/],
  ['too much data', () => publish({}, { size: 3 }), /larger/],
  ['a path as file name', () => publish({}, { name: '../image' }), /no file name/],
];

// These need the folder gone, as the test above leaves it: without a feed, for example, an image
// from before would stay and fail the last assertion.
for (const [name, prepare, reason] of refused) {
  test(`leaves everything as it is with ${name}`, async () => {
    prepare();
    assert.equal(await fetchUpdate(), undefined);
    assert.match(log.at(-1)!, reason);
    assert.equal(existsSync(join(folder, 'image')), false);
  });
}

test('compares versions by their numbers', () => {
  // 152 beats 151 before the 9 counts, a missing part counts as 0, and 9 is less than 10.
  assert.deepEqual(
    [isNewer('0.152', '0.151.9'), isNewer('1.0.0', '1.0'), isNewer('0.9.0', '0.10.0')],
    [true, false, false],
  );
});
