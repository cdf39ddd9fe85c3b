/*
 * Takes one key through its life in a temporary data folder: missing, made, found again, then
 * checked against a signed feed. The order matters, since the key is compared with a feed only
 * once that file exists.
 */
import assert from 'node:assert/strict';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { test } from 'node:test';
import { LATEST, signRelease } from '../../app/updates/release-feed.ts';
import { ensureReleaseKey, releaseKey } from './release-key.ts';

test('a release is signed with the key of its package, or not at all', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-key-'));
  try {
    const env = { QUORVEL_RELEASE_KEY: join(folder, 'key.pem'), QUORVEL_DATA: folder };
    assert.throws(() => releaseKey(env), /QUORVEL_RELEASE_KEY/);
    const { privateKey, publicKey } = ensureReleaseKey(env);
    // The second call must read the file that the first one wrote, not make another key.
    assert.equal(ensureReleaseKey(env).publicKey, publicKey);

    const feed = join(folder, 'storage', LATEST);
    await mkdir(dirname(feed), { recursive: true });
    await writeFile(feed, signRelease({ version: '1.0.0', date: '', files: {} }, privateKey));
    assert.equal(releaseKey(env).publicKey, publicKey);
    // No file lies there, so a new key is made, and it cannot verify the feed signed above.
    const other = { ...env, QUORVEL_RELEASE_KEY: join(folder, 'other.pem') };
    assert.throws(() => ensureReleaseKey(other), /not the key of the last release/);
  } finally {
    await rm(folder, { recursive: true });
  }
});
