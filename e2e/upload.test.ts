/*
 * Sends archives from a real browser to a running platform, and checks both what the developer
 * sees and which requests go out. The platform and the archive are made once for all tests, while
 * each test opens a page of its own. Where requests are compared, recording starts before sending,
 * because earlier ones are not seen afterwards.
 */
import assert from 'node:assert/strict';
import { randomBytes } from 'node:crypto';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { after, before, describe, it } from 'node:test';
import { ZipFile } from 'yazl';
import { Site } from './support/site.ts';
import { UploadsPage } from './support/uploads-page.ts';

const MIB = 1024 * 1024;

describe('upload of a build', () => {
  let site: Site;
  let folder: string;
  let archive: string;
  let content: Buffer;

  before(async () => {
    site = await Site.start();
    folder = await mkdtemp(join(tmpdir(), 'quorvel-upload-'));
    archive = join(folder, 'build.zip');
    const zip = new ZipFile();
    // The mode stands for a regular file that everybody may run.
    zip.addBuffer(Buffer.from('#!/bin/sh\n'), 'game/run.sh', { mode: 0o100755 });
    // Random bytes, stored uncompressed, keep the archive at a little over 25 MiB, enough for
    // several parts.
    zip.addBuffer(randomBytes(25 * MIB), 'game/data', { compress: false });
    zip.end();
    content = await buffer(zip.outputStream);
    await writeFile(archive, content);
  });

  after(async () => {
    await site.stop();
    await rm(folder, { recursive: true, force: true });
  });

  it('brings all parts to the players, with a progress that never falls', async () => {
    const uploads = await UploadsPage.open(site);
    const { progress, error } = await uploads.send(archive);
    assert.equal(error, undefined);
    // Sorting makes a copy, so the progress is compared with its own ascending order: 0, 40, 40,
    // 100 passes, and 0, 40, 30 does not.
    assert.deepEqual(
      progress,
      progress.toSorted((a, b) => a - b),
    );
    assert.equal(progress.at(-1), 100);
    assert.ok(content.equals(await uploads.download()));
  });

  it('fails when the storage refuses a part, and sends no more', async () => {
    const uploads = await UploadsPage.open(site);
    const requests = record(uploads);
    await uploads.page.setRequestInterception(true);
    uploads.page.on('request', (request) => {
      // Only the part numbered 1 is changed: "/1?signature=ab" becomes "/1?signature=wrongab".
      // Other addresses stay as they are, but have to be continued too, since interception holds
      // back every request.
      const url = request.url().replace(/(\/1\?.*signature=)/, '$1wrong');
      void request.continue({ url });
    });
    const { error } = await uploads.send(archive);
    assert.equal(error, 'Upload failed');
    assert.deepEqual(requests, ['PUT init-upload', 'PUT 0', 'PUT 1']);
  });

  it('stops in the middle when the developer leaves', async () => {
    const uploads = await UploadsPage.open(site);
    const requests = record(uploads);
    // Slow enough to be caught in the middle of a part.
    await uploads.page.emulateNetworkConditions({ upload: 15 * MIB, download: -1, latency: 0 });
    // Listening begins before the upload, as the request can fail before send returns.
    const aborted = new Promise((done) => uploads.page.once('requestfailed', done));
    await uploads.send(archive, { leaveAt: 45 });
    await aborted;
    // At 45 per cent part 1 is on its way, and part 2 must never be asked for.
    assert.deepEqual(requests, ['PUT init-upload', 'PUT 0', 'PUT 1']);
  });

  it('refuses a file that only calls itself an archive', async () => {
    const uploads = await UploadsPage.open(site);
    const requests = record(uploads);
    const impostor = join(folder, 'impostor.zip');
    await writeFile(impostor, 'no archive');
    const { error } = await uploads.send(impostor);
    assert.match(error!, /must be a Zip file/);
    // Not even "init-upload" went out, so the file was refused within the browser.
    assert.deepEqual(requests, []);
  });
});

/** Method and last word of each request that carries data. */
function record({ page }: UploadsPage): string[] {
  // The caller gets this list at once, and it keeps growing while the page sends. It has to be
  // compared after the upload, not copied before.
  const requests: string[] = [];
  page.on('request', (request) => {
    const name = new URL(request.url()).pathname.split('/').at(-1);
    if (request.method() === 'PUT') requests.push(`PUT ${name}`);
  });
  return requests;
}
