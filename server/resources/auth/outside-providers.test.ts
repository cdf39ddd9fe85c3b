import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { TestPlatform, tokenData } from '../../testing/test-platform.ts';

describe('sign-in with outside providers', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start()));
  after(() => platform[Symbol.asyncDispose]());

  function consent(fields: Record<string, string>, cookie = '') {
    const body = new URLSearchParams({ language: 'es', ...fields });
    return platform.call('POST /api/auth/github', { body, headers: { cookie } });
  }

  it('ends on the login page with a token, and knows the browser again', async () => {
    const first = await consent({ nick: 'Ana', email: 'ana@example.com' });
    assert.equal(first.status, 303);
    const login = `${platform.settings.server}/es/login?token=`;
    const location = first.headers.get('location') ?? '';
    assert.ok(location.startsWith(login));
    const token = location.slice(login.length);
    const { id, hasPassword } = tokenData(token);
    assert.equal(hasPassword, false);

    const cookie = first.headers.get('set-cookie')!.split(';')[0]!;
    const page = await platform.call('GET /api/auth/github', { headers: { cookie } });
    assert.match(page.body, /Ana/);
    const again = await consent({}, cookie);
    assert.equal(tokenData(again.headers.get('location')!.slice(login.length)).id, id);

    const { code } = await platform.enable2fa({ token });
    const pending = await consent({}, cookie);
    const [, temporalToken] = pending.headers.get('location')!.split('/es/login?2faToken=');
    const finish = (twoFactorCode: string) =>
      platform.call('POST /api/auth/login-2fa-oauth', { body: { temporalToken, twoFactorCode } });
    // It survives a wrong code, and is good for nothing else.
    assert.equal((await finish('12345')).status, 400);
    assert.equal(
      (await platform.call('GET /api/auth/personal-data', { token: temporalToken })).status,
      401,
    );
    assert.equal(tokenData((await finish(await code())).body.access_token).id, id);
  });

  it('opens no account that exists already', async () => {
    const user = await platform.register();
    const answer = await consent({ nick: '<b>', email: user.email });
    assert.equal(answer.status, 400);
    assert.match(answer.body, /ya está registrado/);
    assert.ok(!answer.body.includes('<b>'));
  });
});
