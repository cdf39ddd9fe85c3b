import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { TestPlatform } from '../../testing/test-platform.ts';

describe('registration and login', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start()));
  after(() => platform[Symbol.asyncDispose]());

  it('refuses an address that has an account, in any letter case, and bad input', async () => {
    const { email } = await platform.register();
    const fine = { email: 'new@example.com', nick: 'New', password: '12345678' };
    const refused: [object, RegExp][] = [
      [{ ...fine, email }, /already registered/],
      [{ ...fine, email: email.toUpperCase() }, /already registered/],
      [{ ...fine, email: 'nobody' }, /email/],
      [{ ...fine, password: '1234567' }, /password/],
      [{ ...fine, nick: ' ' }, /nick/],
      [[], /email/],
    ];
    for (const [body, message] of refused) {
      const answer = await platform.call('POST /api/auth/register', { body });
      assert.equal(answer.status, 400);
      assert.match(answer.body.message, message);
    }
    const answer = await platform.call('POST /api/auth/register', { body: fine });
    assert.deepEqual([answer.status, answer.body], [200, {}]);
  });

  it('answers wrong credentials with 400, never with 401', async () => {
    const user = await platform.register();
    for (const body of [
      { email: user.email, password: 'something else' },
      { email: 'unknown@example.com', password: user.password },
    ]) {
      const answer = await platform.call('POST /api/auth/login', { body });
      assert.deepEqual([answer.status, answer.body.message], [400, 'Invalid credentials']);
    }
  });

  it('never logs passwords, tokens or queries', async () => {
    const user = await platform.register();
    await platform.call('GET /api/genres?secret=in-the-query', { token: user.token });
    const log = platform.log.join('\n');
    assert.match(log, /POST \/api\/auth\/login 200/);
    for (const secret of [user.password, user.token, 'in-the-query']) {
      assert.ok(!log.includes(secret));
    }
  });
});
