import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { TestPlatform, tokenData } from '../../testing/test-platform.ts';

describe('sign-in with outside providers', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start()));
  after(() => platform[Symbol.asyncDispose]());

  // Sends the form as the consent page would. Without a cookie the browser is unknown, and the
  // language is Spanish unless the fields say otherwise.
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

    // Keeps the name and value only, as a browser sends them back, without Path, Max-Age and the
    // rest.
    let cookie = first.headers.get('set-cookie')!.split(';')[0]!;
    const page = await platform.call('GET /api/auth/github', { headers: { cookie } });
    assert.match(page.body, /Ana/);
    // Somebody else may use the browser, too.
    const second = await consent({ nick: 'Bea', email: 'bea@example.com' }, cookie);
    cookie = second.headers.get('set-cookie')!.split(';')[0]!;
    const [, bea] = second.headers.get('location')!.split('token=');
    assert.notEqual(tokenData((await finish(bea!)).body.access_token).id, id);
    const both = await platform.call('GET /api/auth/github', { headers: { cookie } });
    // New identities are appended to the cookie, so Ana comes before Bea. The s flag lets the dot
    // match line breaks between them.
    assert.match(both.body, /Ana.*Bea/s);
    const account = String(id);
    // An account's id is worth nothing without the cookie: the request is then taken for a new
    // account and refused, as it has no nick.
    assert.equal((await consent({ account })).status, 400);
    const again = await consent({ account }, cookie);
    const { body } = await finish(again.headers.get('location')!.slice(login.length));
    assert.equal(tokenData(body.access_token).id, id);

    const { code } = await platform.enable2fa({ token });
    const pending = await consent({ account }, cookie);
    // With codes turned on, the redirect names its token 2faToken, not token.
    const [, temporalToken] = pending.headers.get('location')!.split('/es/login?2faToken=');
    // It survives a wrong code, and is good for nothing else.
    assert.equal((await finish(temporalToken!, '12345')).status, 400);
    assert.equal(
      (await platform.call('GET /api/auth/personal-data', { token: temporalToken })).status,
      401,
    );
    assert.equal(tokenData((await finish(temporalToken!, await code())).body.access_token).id, id);

    // Having signed somebody in, the codes stay when the account gets its first password by mail.
    const email = 'ana@example.com';
    const hashFor = async (page: string) =>
      (await platform.mailTo({ email })).match(`/${page}/(\\w+)`)![1];
    const verification = { hash: await hashFor('verify-email') };
    // Sent with the user's own token, this marks the address as their own, not merely verified.
    // The reset below therefore leaves the provider's identity in place.
    await platform.call('POST /api/auth/verify-email', { token, body: verification });
    // Mails follow the language of the pages.
    await platform.call('GET /api/auth/personal-profile', { token });
    await platform.call('POST /api/auth/send-password-recovery', { body: { email } });
    const password = 'brand new one';
    // The account was made in Spanish; the en in the pattern shows that the profile call above has
    // changed the language of its mails.
    const recovery = { hash: await hashFor('en/password-recovery'), password };
    await platform.call('POST /api/auth/reset-password', { body: recovery });
    const signIn = await platform.call('POST /api/auth/login', { body: { email, password } });
    // The new password alone doesn't finish the sign-in, which proves that the codes are still on.
    assert.deepEqual(signIn.body, { status: 'pending-2fa' });
  });

  // Verifying the address without being signed in to the account must not protect what the
  // stranger set up, so both cases have to end alike.
  for (const opens of ['ignores', 'opens']) {
    it(`are gone once the address's owner recovers the account, who ${opens} the first mail`, async () => {
      const email = `owner-${opens}@example.com`;
      // Checks the status at each step, so that a failed preparation shows up where it happens.
      const post = async (path: string, body: object) => {
        const answer = await platform.call(`POST /api/auth/${path}`, { body });
        assert.equal(answer.status, 200);
        return answer.body;
      };
      const hashFor = async (page: string) =>
        (await platform.mailTo({ email })).match(`/${page}/(\\w+)`)![1];
      const stranger = await consent({ nick: 'Stranger', email });
      const cookie = stranger.headers.get('set-cookie')!.split(';')[0]!;
      const [, temporalToken] = stranger.headers.get('location')!.split('token=');
      const { access_token: token } = await post('login-2fa-oauth', { temporalToken });
      const account = String(tokenData(token).id);
      await platform.enable2fa({ token });
      const profile = () => platform.call('GET /api/auth/personal-profile', { token });

      if (opens === 'opens') {
        // On a phone, say, while the account is signed in elsewhere.
        await post('verify-email', { hash: await hashFor('verify-email') });
        const { isEmailVerified, is2FAEnabled } = (await profile()).body.personal;
        assert.deepEqual([isEmailVerified, is2FAEnabled], [true, true]);
        // Until the recovery, the stranger's cookie still opens the account; without this, the
        // refusal further down would prove little.
        assert.equal((await consent({ account }, cookie)).status, 303);
      }

      await post('send-password-recovery', { email });
      const password = 'known to the owner';
      await post('reset-password', { hash: await hashFor('password-recovery'), password });
      // The reset shuts three ways in: the stranger's access token, the identity in their cookie,
      // and the codes, which would otherwise stop the owner from signing in with just a password.
      assert.equal((await profile()).status, 401);
      assert.equal((await consent({ account }, cookie)).status, 400);
      assert.ok(await platform.signIn({ email, password }));
    });
  }

  it('opens no account that exists already', async () => {
    const user = await platform.register();
    const answer = await consent({ nick: '<b>', email: user.email });
    assert.equal(answer.status, 400);
    assert.match(answer.body, /ya está registrado/);
    // The refused form comes back with what was typed, so the nick has to be escaped in the page.
    assert.ok(!answer.body.includes('<b>'));
  });
});
