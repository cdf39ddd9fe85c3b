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
    const finish = async (temporalToken: string, twoFactorCode?: string) =>
      platform.call('POST /api/auth/login-2fa-oauth', { body: { temporalToken, twoFactorCode } });
    const { access_token: token } = (await finish(location.slice(login.length))).body;
    // The address stays in the browser's history.
    const late = await finish(location.slice(login.length));
    assert.deepEqual([late.status, late.body.message], [400, 'This sign-in has expired']);
    const { id, hasPassword } = tokenData(token);
    assert.equal(hasPassword, false);

    const cookie = first.headers.get('set-cookie')!.split(';')[0]!;
    const page = await platform.call('GET /api/auth/github', { headers: { cookie } });
    assert.match(page.body, /Ana/);
    const again = await consent({}, cookie);
    const { body } = await finish(again.headers.get('location')!.slice(login.length));
    assert.equal(tokenData(body.access_token).id, id);

    const { code } = await platform.enable2fa({ token });
    const pending = await consent({}, cookie);
    const [, temporalToken] = pending.headers.get('location')!.split('/es/login?2faToken=');
    // It survives a wrong code, and is good for nothing else.
    assert.equal((await finish(temporalToken!, '12345')).status, 400);
    assert.equal(
      (await platform.call('GET /api/auth/personal-data', { token: temporalToken })).status,
      401,
    );
    assert.equal(tokenData((await finish(temporalToken!, await code())).body.access_token).id, id);
  });

  for (const way of ['verify-email', 'password-recovery']) {
    it(`are gone once the address proves to be somebody else's, by ${way}`, async () => {
      const email = `owner-${way}@example.com`;
      const stranger = await consent({ nick: 'Stranger', email });
      const cookie = stranger.headers.get('set-cookie')!.split(';')[0]!;
      const [, temporalToken] = stranger.headers.get('location')!.split('token=');
      const { body } = await platform.call('POST /api/auth/login-2fa-oauth', {
        body: { temporalToken },
      });
      await platform.enable2fa({ token: body.access_token });

      if (way === 'password-recovery') {
        await platform.call('POST /api/auth/send-password-recovery', { body: { email } });
      }
      const [, hash] = (await platform.mailTo({ email })).match(`/${way}/(\\w+)`)!;
      const password = 'known to the owner';
      const route = way === 'verify-email' ? way : 'reset-password';
      const proof = await platform.call(`POST /api/auth/${route}`, { body: { hash, password } });
      assert.equal(proof.status, 200);

      const old = await platform.call('GET /api/auth/personal-data', { token: body.access_token });
      assert.equal(old.status, 401);
      assert.equal((await consent({}, cookie)).status, 400);
      if (way === 'password-recovery') assert.ok(await platform.signIn({ email, password }));
    });
  }

  it('opens no account that exists already', async () => {
    const user = await platform.register();
    const answer = await consent({ nick: '<b>', email: user.email });
    assert.equal(answer.status, 400);
    assert.match(answer.body, /ya está registrado/);
    assert.ok(!answer.body.includes('<b>'));
  });
});
