import assert from 'node:assert/strict';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { ensureReleaseKey, releaseKey } from './release-key.ts';

test('a release is signed with the key of its package, or not at all', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-key-'));
  try {
    const env = { QUORVEL_RELEASE_KEY: join(folder, 'key.pem') };
    assert.throws(() => releaseKey(env), /QUORVEL_RELEASE_KEY/);
    const { publicKey } = ensureReleaseKey(env);
    assert.equal(ensureReleaseKey(env).publicKey, publicKey);
    assert.equal(releaseKey(env).publicKey, publicKey);
  } finally {
    await rm(folder, { recursive: true });
  }
});
