/*
 * Drives registration, password login and two-factor login over HTTP against one test platform,
 * started before the tests and disposed of after them. Each test registers users of its own, but
 * the counts of failed tries live in the shared platform. Tests that use up a sender's tries
 * therefore send x-forwarded-for addresses of their own.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { TestPlatform } from '../../testing/test-platform.ts';

describe('registration and login', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start()));
  after(() => platform[Symbol.asyncDispose]());

  it('refuses an address that has an account, in any letter case, and bad input', async () => {
    const { email } = await platform.register();
    // The nick holds pieces that a mail program could turn into links. The mail at the end has to
    // show them broken up, with a space after the colon and after both kinds of dot.
    const fine = {
      email: 'new@example.com',
      nick: 'http://3627734734 a.b。c',
      password: '12345678',
    };
    // Each row but the last spoils one field of a body that is accepted in the end, so nothing
    // else can be the cause; seven characters are one short of the least. The last is a list
    // without fields, which fails at the first field read, the email.
    const refused: [object, RegExp][] = [
      [{ ...fine, email }, /already registered/],
      [{ ...fine, email: email.toUpperCase() }, /already registered/],
      [{ ...fine, email: 'nobody' }, /email/],
      [{ ...fine, password: '1234567' }, /password/],
      [{ ...fine, nick: ' ' }, /nick/],
      [[], /email/],
    ];
    for (const [body, message] of [...refused, ...refused]) {
      const answer = await platform.call('POST /api/auth/register', { body });
      assert.equal(answer.status, 400);
      assert.match(answer.body.message, message);
    }
    // None of them was a mail, of which each address gets few.
    const recovery = await platform.call('POST /api/auth/send-password-recovery', {
      body: { email },
    });
    assert.equal(recovery.status, 200);
    const answer = await platform.call('POST /api/auth/register', { body: fine });
    assert.deepEqual([answer.status, answer.body], [200, {}]);
    assert.match(await platform.mailTo(fine), /^Hi http: \/\/3627734734 a\. b。 c,$/m);
  });

  it('answers wrong credentials with 400, and as slowly if there is no such account', async () => {
    const user = await platform.register();
    // Holds the time for a known address first, then for an unknown one. If the first took 100 ms,
    // the second must take more than 20 ms.
    const times: number[] = [];
    for (const body of [
      { email: user.email, password: 'something else' },
      { email: 'unknown@example.com', password: user.password },
    ]) {
      const start = performance.now();
      const answer = await platform.call('POST /api/auth/login', { body });
      times.push(performance.now() - start);
      assert.deepEqual([answer.status, answer.body.message], [400, 'Invalid credentials']);
    }
    // Without a password to check it would be a fiftieth.
    assert.ok(times[1]! > times[0]! / 5, times.join(' ms, '));
  });

  it('tells who has tried too often when to come back, and lets everybody else in', async () => {
    const [user, other] = [await platform.register(), await platform.register()];
    const login = ({ email, password }: typeof user, sender: string) =>
      platform.call('POST /api/auth/login', {
        body: { email, password },
        headers: { 'x-forwarded-for': sender, 'accept-language': 'es' },
      });
    // Each guess has another email and another address, yet the addresses begin alike and are
    // counted as one sender. Thirty failures are admitted, so of 31 exactly one is refused.
    const guesses = Array.from({ length: 31 }, (_, guess) =>
      login({ ...user, email: `guess${guess}@example.com` }, `2001:db8::${guess}`),
    );
    const refused = (await Promise.all(guesses)).filter(({ status }) => status === 429);
    assert.equal(refused.length, 1);
    assert.equal(
      refused[0]!.body.message,
      'Demasiados intentos. Vuelve a intentarlo en 15 minutos.',
    );
    // The right password does not help a sender who is locked out, while the same account gets in
    // from elsewhere: the count belongs to the sender.
    assert.equal((await login(user, '2001:db8::1')).status, 429);
    assert.equal((await login(user, '192.0.2.1')).status, 200);
    assert.equal((await login(other, '192.0.2.1')).status, 200);
    // A school has one address, and its lessons one beginning.
    const lesson = await Promise.all(Array.from({ length: 40 }, () => login(other, '192.0.2.2')));
    assert.deepEqual([...new Set(lesson.map(({ status }) => status))], [200]);
  });

  it('takes no more guesses from who asks for the answer to a right one again and again', async () => {
    const user = await platform.register();
    const login = (password: string) =>
      platform.call('POST /api/auth/login', {
        body: { ...user, password },
        headers: { 'x-forwarded-for': '192.0.2.3', 'idempotency-key': 'login' },
      });
    for (let time = 0; time < 5; time++) assert.equal((await login(user.password)).status, 200);
    // The guesses carry the idempotency key of the five right logins. Exactly one refusal means
    // that each guess was counted and the right logins were not: with them it would be 36 tries
    // and six refusals.
    const guesses = await Promise.all(Array.from({ length: 31 }, (_, guess) => login(`${guess}`)));
    assert.equal(guesses.filter(({ status }) => status === 429).length, 1);
  });

  it('counts no right password as a guess because the line broke before the answer', async () => {
    const user = await platform.register();
    const login = (body: object, signal: AbortSignal | null = null) =>
      fetch(`${platform.settings.server}/api/auth/login`, {
        method: 'POST',
        headers: { 'content-type': 'application/json', 'x-forwarded-for': '192.0.2.4' },
        body: JSON.stringify(body),
        signal,
      });
    // One less than may fail.
    for (let time = 0; time < 29; time++) await login({});
    await login(user, AbortSignal.timeout(30)).catch(() => null);
    // Comes behind it.
    await platform.signIn(user);
    // After 29 failures there is room for one more. Had the broken login counted as the thirtieth,
    // this one would get 429.
    assert.equal((await login(user)).status, 200);
  });

  it('takes few guesses of a two-factor code, and each code once', async () => {
    const user = await platform.register();
    const { code } = await platform.enable2fa(user);
    const login = (twoFactorCode: string) =>
      platform.call('POST /api/auth/login', { body: { ...user, twoFactorCode } });
    const right = await code();
    const both = await Promise.all([login(right), login(right)]);
    assert.deepEqual(both.map(({ status }) => status).sort(), [200, 400]);

    const wrong = right === '000000' ? '000001' : '000000';
    // Twelve is far below the thirty failures the login route admits, so a refusal has to come
    // from a tighter limit on codes.
    const guesses = await Promise.all(Array.from({ length: 12 }, () => login(wrong)));
    assert.ok(guesses.some(({ status }) => status === 429));
    assert.equal((await login(await code())).status, 429);
  });

  it('never logs passwords, tokens or queries', async () => {
    const user = await platform.register();
    await platform.call('GET /api/genres?secret=in-the-query', { token: user.token });
    const log = platform.log.join('\n');
    // Shows that the log does record requests; without it the absence of the secrets would prove
    // nothing.
    assert.match(log, /POST \/api\/auth\/login 200/);
    for (const secret of [user.password, user.token, 'in-the-query']) {
      assert.ok(!log.includes(secret));
    }
  });
});
