/*
 * Runs the key routes against a started platform with one registered user. The setup plants one
 * waiting and one late request, the first test turns the waiting one into a key, and the second
 * limits and deletes that key, so the two depend on their order.
 */
import assert from 'node:assert/strict';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { Database } from '../../data/database.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';
import { addCliRequest } from './api-keys.ts';

describe('API keys of the command-line tool', () => {
  let platform: TestPlatform;
  let user: TestUser;
  before(async () => {
    platform = await TestPlatform.start();
    user = await platform.register();
    // A second connection to the platform's own database file plants the requests directly. A
    // minute ahead or behind gives both states without any waiting.
    const database = new Database(join(platform.settings.data, 'platform.db'));
    addCliRequest(database, 'waiting', new Date(Date.now() + 60_000));
    addCliRequest(database, 'late', new Date(Date.now() - 60_000));
    database.close();
  });
  after(() => platform[Symbol.asyncDispose]());

  const call = (route: string, body?: object) =>
    platform.call(route, { token: user.token, ...(body && { body }) });
  const poll = async (token: string) =>
    (await call(`GET /api/auth/cli-poll?pollToken=${token}`)).body.status;
  const authorize = (pollToken: string) => call('PUT /api/auth/authorize-cli', { pollToken });
  const keys = async () => (await call('GET /api/auth/api-keys')).body;

  it('come from a request that waits, once', async () => {
    assert.deepEqual(await Promise.all(['waiting', 'late', 'unknown'].map(poll)), [
      'pending',
      'expired',
      'null',
    ]);
    assert.equal((await authorize('late')).status, 400);
    assert.equal((await authorize('waiting')).status, 200);
    assert.equal((await authorize('waiting')).status, 400);
    assert.equal(await poll('waiting'), 'authorized');
    const [key, ...others] = await keys();
    // A new key stands alone in the list and has no end until one is set.
    assert.deepEqual([others, key.expiresAt], [[], null]);
  });

  it('are limited and deleted by their owner only', async () => {
    const [{ apiKey }] = await keys();
    const stranger = await platform.register();
    const path = `DELETE /api/auth/api-key?apiKey=${apiKey}`;
    await platform.call(path, { token: stranger.token });
    // The delete route answers the same whether or not it removed a row, so only the owner's list
    // shows that the key is still there.
    assert.equal((await keys()).length, 1);

    const limit = (expiration: string) =>
      call('PUT /api/auth/api-key-expiration', { apiKey, expiration });
    assert.equal((await limit('2 months')).status, 400);
    assert.equal((await limit('3 months')).status, 200);
    const days = (Date.parse((await keys())[0].expiresAt) - Date.now()) / 86_400_000;
    // Three calendar months last 89 to 92 days, depending on the date; the bounds leave a day's
    // room on either side.
    assert.ok(days > 88 && days < 93);

    assert.equal((await call(path)).status, 200);
    assert.deepEqual(await keys(), []);
  });
});
