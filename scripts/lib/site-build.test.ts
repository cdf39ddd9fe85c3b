/*
 * Checks with made-up environments that a production build insists on a captcha key, while any
 * other build takes an empty one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { readSiteSettings } from './site-build.ts';

test('a release is not built without its captcha key', () => {
  const origins = { server: 'https://quorvel.example', bucket: 'https://bucket.example' };
  const release = { QUORVEL_PRODUCTION: 'true' };
  // The message has to name the variable to set.
  assert.throws(() => readSiteSettings(origins, release), /QUORVEL_CAPTCHA_KEY/);
  assert.equal(
    readSiteSettings(origins, { ...release, QUORVEL_CAPTCHA_KEY: 'key' }).captchaKey,
    'key',
  );
  assert.equal(readSiteSettings(origins, {}).captchaKey, '');
});
