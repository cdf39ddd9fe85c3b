/*
 * Tests sign-in, mail links, passwords, addresses, two-factor codes and deletion over HTTP,
 * against one platform that is started before the tests and disposed of after them. They share its
 * database and outbox, so each registers users of its own. Links are followed by taking the hash
 * out of the mail that the platform has written. A session's end shows as status 401 when its old
 * token asks for the profile.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { request } from 'node:http';
import { after, before, describe, it } from 'node:test';
import { TestPlatform, tokenData } from '../../testing/test-platform.ts';

describe('the own account', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start()));
  after(() => platform[Symbol.asyncDispose]());

  // Without a body the property is left out altogether, as spreading undefined adds nothing.
  const call = async (user: { token: string }, route: string, body?: object) =>
    platform.call(route, { token: user.token, ...(body && { body }) });
  const profile = (user: { token: string }) => call(user, 'GET /api/auth/personal-profile');
  // Takes a whole registered user, too, so tests spread one and override what should differ, such
  // as the password.
  const login = (body: object) => platform.call('POST /api/auth/login', { body });
  // Gives undefined where the mail has no link to that page. The hash ends at the first character
  // that is no letter, digit or underscore.
  const hashIn = (mail: string, page: string) =>
    mail.match(new RegExp(`${platform.settings.server}/en/${page}/(\\w+)`))?.[1];

  it('verifies an address by the link in the mail, until it has another one', async () => {
    const user = await platform.register();
    assert.equal((await profile(user)).body.personal.isEmailVerified, false);
    const hash = hashIn(await platform.mailTo(user), 'verify-email');
    // Asks for a second mail after the hash was taken from the first, whose link has to go on
    // working.
    await call(user, 'POST /api/auth/send-confirmation-email', {});
    const verify = () => platform.call('POST /api/auth/verify-email', { body: { hash } });
    assert.equal((await verify()).status, 200);
    assert.equal((await profile(user)).body.personal.isEmailVerified, true);
    // Following the link twice is no error, as long as the address is the same.
    assert.equal((await verify()).status, 200);
    await call(user, 'POST /api/auth/update-email', { newEmail: 'another@example.com' });
    // The hash was for the former address, so it neither works nor makes the new one verified.
    assert.equal((await verify()).status, 400);
    assert.equal((await profile(user)).body.personal.isEmailVerified, false);
  });

  it('gets a new password by mail, which ends every session', async () => {
    const user = await platform.register();
    const post = (path: string, body: object) => platform.call(`POST /api/auth/${path}`, { body });
    await post('send-password-recovery', { email: user.email });
    const hash = hashIn(await platform.mailTo(user), 'password-recovery');
    // Another request must not spoil the link that was mailed before: the hash used below is from
    // the first mail.
    await post('send-password-recovery', { email: user.email });

    assert.equal((await post('verify-password-hash', { hash: 'guessed' })).status, 400);
    assert.equal((await post('verify-password-hash', { hash })).status, 200);
    // A password that is refused doesn't use up the hash, which still works below.
    assert.equal((await post('reset-password', { hash, password: 'short' })).status, 400);
    const subscribe = () =>
      platform.change(
        "INSERT INTO pushSubscriptions VALUES ('https://push.example.com/1', ?, '', '', 'en')",
        user.id,
      );
    subscribe();
    const reset = await post('reset-password', { hash, password: 'brand new one' });
    // It was gone, or this would fail.
    subscribe();
    assert.deepEqual([reset.status, reset.body], [200, {}]);
    // A hash that has set a password is spent.
    assert.equal((await post('reset-password', { hash, password: 'another one' })).status, 400);

    // The token from registration ends with the old password, though nobody signed out.
    assert.equal((await profile(user)).status, 401);
    assert.equal((await login(user)).status, 400);
    assert.equal((await login({ ...user, password: 'brand new one' })).status, 200);
  });

  it('opens to nobody who had its number before a backup was put back', async () => {
    const lost = await platform.register();
    platform.change('DELETE FROM users WHERE id = ?', lost.id);
    // SQLite hands out the number after the one noted here. If the lost user had 7, the note
    // becomes 6 and the next user gets 7 again, as after restoring a backup from before the
    // registration.
    platform.change("UPDATE sqlite_sequence SET seq = ? WHERE name = 'users'", lost.id - 1);
    const user = await platform.register();
    assert.equal(user.id, lost.id);
    // The number in the old token now belongs to somebody else, so a matching id must not be
    // enough to let it in.
    assert.equal((await profile(lost)).status, 401);
  });

  it("is nobody else's any more after a new password, whatever they had begun to send", async () => {
    const user = await platform.register();
    // Sends the headers with a token that is still good, but holds back the rest of the body until
    // the password has changed.
    const held = request(`${platform.settings.server}/api/auth/update-email`, {
      method: 'POST',
      headers: { authorization: `Bearer ${user.token}`, 'content-type': 'application/json' },
    });
    held.write('{"newEmail":');
    await platform.call('POST /api/auth/send-password-recovery', { body: { email: user.email } });
    const hash = hashIn(await platform.mailTo(user), 'password-recovery');
    const password = 'brand new one';
    // Both changes run at once, and either may come first. The password from the recovery has to
    // be the one that stands.
    await Promise.all([
      call(user, 'POST /api/auth/update-password', {
        currentPassword: user.password,
        newPassword: 'the thief has it',
      }),
      platform.call('POST /api/auth/reset-password', { body: { hash, password } }),
    ]);
    // Completes the JSON begun above. The token is judged again by now, or the address would
    // change on the strength of a session that has ended.
    held.end('"thief@example.com"}');
    const [answer] = await once(held, 'response');
    // Resuming discards the answer's body, so that the unread response doesn't hold its
    // connection.
    assert.equal(answer.resume().statusCode, 401);
    // Signing in with the former address also proves that the held request didn't move the
    // account.
    assert.equal((await login({ ...user, password })).status, 200);
  });

  it('changes the password with the present one, and goes on with a renewed token', async () => {
    const user = await platform.register();
    const change = (currentPassword: string) =>
      call(user, 'POST /api/auth/update-password', {
        currentPassword,
        newPassword: 'a new secret',
      });
    assert.equal((await change('not the one')).status, 400);
    const { body } = await change(user.password);
    // The change ends the session that asked for it as well. Only the token in its answer goes on.
    assert.equal((await profile(user)).status, 401);
    assert.equal((await profile({ token: body.access_token })).status, 200);
  });

  it('changes the address unless it is taken', async () => {
    const [user, other] = [await platform.register(), await platform.register()];
    const change = (newEmail: string) => call(user, 'POST /api/auth/update-email', { newEmail });
    // Capitals make no different address: one that somebody else has is taken in any spelling.
    assert.match((await change(other.email.toUpperCase())).body.message, /already/);
    assert.match((await change(user.email)).body.message, /already/);
    // The user's own address in another spelling is accepted, while the identical one above is
    // not.
    assert.equal((await change(user.email.toUpperCase())).status, 200);
    // Refused for another reason than being taken, so the message has to differ.
    assert.doesNotMatch((await change('nonsense')).body.message, /already/);
    assert.equal((await change('moved@example.com')).status, 200);
    assert.ok(hashIn(await platform.mailTo({ email: 'moved@example.com' }), 'verify-email'));
    assert.equal((await login({ ...user, email: 'moved@example.com' })).status, 200);
  });

  // The same steps run twice, and only a sign-in with a code sets them apart. Without it, the
  // codes might have been set up by someone who merely held the session, so a recovery through the
  // verified address removes them.
  for (const [codes, areUsed] of [
    ['loses two-factor codes that have signed nobody in', false],
    ['keeps two-factor codes that its user signs in with', true],
  ] as const) {
    it(`${codes}, once its password is recovered`, async () => {
      const user = await platform.register();
      const verification = { hash: hashIn(await platform.mailTo(user), 'verify-email') };
      await call(user, 'POST /api/auth/verify-email', verification);
      const { code } = await platform.enable2fa(user);
      // What else takes a code proves nothing: a thief with a stolen session could do it.
      await call(user, 'POST /api/auth/activate-2fa', { twoFactorCode: await code() });
      // Which is the same address, as the thief knows, too.
      const email = user.email.toUpperCase();
      await call(user, 'POST /api/auth/update-email', { newEmail: email });
      if (areUsed) {
        assert.equal((await login({ ...user, twoFactorCode: await code() })).status, 200);
      }
      await platform.call('POST /api/auth/send-password-recovery', { body: { email: user.email } });
      const hash = hashIn(await platform.mailTo({ email }), 'password-recovery');
      const password = 'brand new one';
      await platform.call('POST /api/auth/reset-password', { body: { hash, password } });
      const { status } = (await login({ ...user, password })).body;
      // Codes that were used survive, so the new password alone leaves the sign-in pending.
      assert.equal(status, areUsed ? 'pending-2fa' : 'authorized');
      const mail = await platform.mailTo({ email });
      // The mail about it is expected exactly when the codes were removed.
      assert.equal(/^Subject: Two-factor authentication is off$/m.test(mail), !areUsed);
    });
  }

  // Differs from the unused codes above in the address: it is a new one, not the verified one in
  // capitals. Recovering through it must not remove the codes, or a stolen session would be enough
  // to take the account over.
  it('keeps its two-factor codes when a thief moves it to an address of their own', async () => {
    const user = await platform.register();
    const hash = hashIn(await platform.mailTo(user), 'verify-email');
    await platform.call('POST /api/auth/verify-email', { body: { hash } });
    await platform.enable2fa(user);
    // Written straight into the database. The mail below has to break the address inside the name
    // with a space, as it greets the user with text that a thief may have chosen.
    platform.change("UPDATE users SET nick = 'visit thief.example' WHERE id = ?", user.id);
    const email = 'thief@example.com';
    assert.equal(
      (await call(user, 'POST /api/auth/update-email', { newEmail: email })).status,
      200,
    );
    // Goes to the former address, where the owner can still read it.
    const warning = await platform.mailTo(user);
    assert.match(warning, /new email address: thief@example.com/);
    assert.match(warning, /^Hi visit thief\. example,$/m);
    await platform.call('POST /api/auth/send-password-recovery', { body: { email } });
    const recovery = hashIn(await platform.mailTo({ email }), 'password-recovery');
    const password = 'chosen by a thief';
    const body = { hash: recovery, password };
    // The recovery itself succeeds. What stops the thief is the code asked for at the next
    // sign-in.
    assert.equal((await platform.call('POST /api/auth/reset-password', { body })).status, 200);
    assert.deepEqual((await login({ email, password })).body, { status: 'pending-2fa' });
  });

  it('asks for a code once two-factor authentication is active', async () => {
    const user = await platform.register();
    assert.equal(
      (await call(user, 'POST /api/auth/activate-2fa', { twoFactorCode: '000000' })).status,
      400,
    );
    const { code, token } = await platform.enable2fa(user);
    assert.deepEqual(tokenData(token), { id: user.id, hasPassword: true, has2fa: true });
    // Other devices learn of it too.
    assert.equal(tokenData((await profile(user)).body.access_token).has2fa, true);

    // The password is right, but the answer holds nothing besides the status, and so no token.
    assert.deepEqual((await login(user)).body, { status: 'pending-2fa' });
    const wrong = await login({ ...user, twoFactorCode: '12345' });
    assert.deepEqual([wrong.status, wrong.body.message], [400, 'Invalid credentials']);
    const right = await login({ ...user, twoFactorCode: await code() });
    assert.equal(right.body.status, 'authorized');

    const disable = (body: object) => call(user, 'POST /api/auth/disable-2fa', body);
    // A code alone doesn't switch it off: the password is needed with it.
    assert.equal((await disable({ twoFactorCode: await code() })).status, 400);
    const off = await disable({ twoFactorCode: await code(), password: user.password });
    assert.equal(tokenData(off.body.access_token).has2fa, false);
    assert.equal((await login(user)).body.status, 'authorized');
  });

  it('is deleted with everything it holds, after password and code', async () => {
    const user = await platform.register();
    const { code } = await platform.enable2fa(user);
    // A DELETE request carries the password and code in its query here, not in a body.
    const remove = async (query: object) =>
      call(user, `DELETE /api/auth/delete-account?${new URLSearchParams({ ...query })}`);
    // Nothing, the password alone and the code alone are each refused, and the account has to
    // outlast these tries for the last one to succeed.
    assert.equal((await remove({})).status, 400);
    assert.equal((await remove({ password: user.password })).status, 400);
    assert.equal((await remove({ twoFactorCode: await code() })).status, 400);
    const both = { password: user.password, twoFactorCode: await code() };
    assert.equal((await remove(both)).status, 200);
    assert.equal((await profile(user)).status, 401);
    assert.equal((await platform.call(`GET /api/users/${user.id}`)).status, 404);
  });
});
