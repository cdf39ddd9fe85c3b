/*
 * Sends a running test platform the same request several times under one `idempotency-key`, and
 * checks the answers as well as what the server holds afterwards. The tests share one platform,
 * one developer and one game, set up once before them. Their counts therefore depend on order: the
 * totals in the first test hold because nothing has commented on the shared game before it. Where
 * a test needs a clean account or game, it makes its own.
 */
import assert from 'node:assert/strict';
import { connect } from 'node:net';
import { after, before, describe, it } from 'node:test';
import { formOf, pictureFile } from '../testing/forms.ts';
import { addGame } from '../testing/games.ts';
import { TestPlatform, type TestUser } from '../testing/test-platform.ts';

describe('a request that comes once more', () => {
  let platform: TestPlatform;
  let developer: TestUser;
  let game: number;

  before(async () => {
    platform = await TestPlatform.start();
    developer = await platform.register();
    game = addGame(platform, developer);
  });
  after(() => platform[Symbol.asyncDispose]());

  // The default is read at each call, so it finds the `developer` that `before` has set by then.
  const comment = (text: string, attempt: string, { token } = developer) =>
    platform.call(`POST /api/game-comments/${game}`, {
      token,
      body: { comment: text },
      headers: { 'idempotency-key': attempt },
    });
  const total = async () =>
    (await platform.call(`GET /api/game-comments/${game}`)).body.totalItems as number;

  it('gets the answer to the first, and nothing is done twice', async () => {
    const first = await comment('Hello', 'a');
    assert.equal(first.status, 200);
    for (const tries of [2, 3]) {
      assert.deepEqual((await comment('Hello', 'a')).body, first.body, `${tries}`);
    }
    assert.equal(await total(), 1);
    // The same text under a new key is handled as a new comment and refused, so the matching
    // answers above came from the key.
    assert.equal((await comment('Hello', 'b')).status, 400);
    const other = await platform.register();
    // A key counts per account: the same key and text from somebody else add a second comment.
    assert.equal((await comment('Hello', 'a', other)).status, 200);
    assert.equal(await total(), 2);
  });

  it('takes nothing back once more', async () => {
    const member = await platform.register();
    const own = addGame(platform, member, { images: '["a-large.webp","b-large.webp"]' });
    const remove = () =>
      platform.call(`PUT /api/games/${own}/delete-image`, {
        token: member.token,
        headers: { 'idempotency-key': 'j' },
        body: { imageName: 'a-large.webp' },
      });
    await remove();
    const first = await comment('Once', 'k', member);
    // The status alone doesn't tell a replay from a second run, as `answerErrors` turns a 404 on
    // such a path into 200 too.
    assert.equal((await remove()).status, 200);
    assert.deepEqual((await comment('Once', 'k', member)).body, first.body);
  });

  it('is made anew when the first was refused', async () => {
    const member = await platform.register();
    assert.equal((await comment('', 'c', member)).status, 400);
    assert.equal((await comment('Now with text', 'c', member)).status, 200);
  });

  it('waits for a first one that is still at work after its line broke', async () => {
    const cover = [await pictureFile()];
    const write = () =>
      platform.call('POST /api/game-news', {
        token: developer.token,
        headers: { 'idempotency-key': 'd' },
        body: formOf({ title: 'New', body: '<p>Out</p>', gameId: `${game}`, cover }),
      });
    // Sent together, so that the later ones can arrive while the first is still at work.
    const answers = await Promise.all([write(), write(), write()]);
    assert.equal(new Set(answers.map(({ body }) => body.newId)).size, 1);

    const { hostname, port } = new URL(platform.settings.server);
    // Plain ASCII, so `body.length` in characters is also the `Content-Length` in bytes.
    const body = JSON.stringify({ title: 'Cut', body: '<p>Off</p>', gameId: game });
    const socket = connect(Number(port), hostname);
    const request =
      `POST /api/game-news HTTP/1.1\r\nHost: ${hostname}\r\nIdempotency-Key: e\r\n` +
      `Authorization: Bearer ${developer.token}\r\nContent-Type: application/json\r\n` +
      `Content-Length: ${body.length}\r\n\r\n${body}`;
    // Destroying the socket before the write is through could drop the request itself, instead of
    // just the way back for its answer.
    await new Promise((sent) => socket.write(request, sent));
    socket.destroy();
    const again = await platform.call('POST /api/game-news', {
      token: developer.token,
      headers: { 'idempotency-key': 'e' },
      body: JSON.parse(body),
    });
    assert.equal(again.status, 200);
    const news = await platform.call(`GET /api/game-news?gameId=${game}&page=1&limit=6`);
    // One entry from the three forms and one from the cut request with its repeat; a third would
    // mean that something ran twice.
    assert.equal(news.body.totalItems, 2);
  });

  it('is made once more when something else has happened there since', async () => {
    const { token } = await platform.register();
    const vote = (isPositive: boolean, name: string) =>
      platform.call(`PUT /api/games/${game}/vote`, {
        token,
        body: { isPositive },
        headers: { 'idempotency-key': name },
      });
    const score = async () => (await platform.call(`GET /api/games/${game}`)).body.game.score;
    await vote(true, 'f');
    await vote(false, 'g');
    // The votes go 1/0, then 0/1, and this one has to bring back 1/0; a mere replay of the first
    // answer would leave 0/1. After the removal below, it would likewise leave 0/0.
    await vote(true, 'f');
    assert.deepEqual(await score(), { positive: 1, negative: 0 });
    await platform.call(`DELETE /api/games/${game}/remove-vote`, { token });
    await vote(true, 'f');
    assert.deepEqual(await score(), { positive: 1, negative: 0 });
  });

  it('answers who has changed the password, though the old sign-in is over', async () => {
    const { token, password } = await platform.register();
    const change = () =>
      platform.call('POST /api/auth/update-password', {
        token,
        headers: { 'idempotency-key': 'h' },
        body: { currentPassword: password, newPassword: 'Another long secret 1' },
      });
    const first = await change();
    assert.equal(first.status, 200);
    // The repeat still carries the old token and the old password, so it can't succeed as a new
    // change.
    assert.deepEqual((await change()).body, first.body);
  });

  it('answers visitors each time they ask again', { timeout: 20_000 }, async () => {
    const register = () =>
      platform.call('POST /api/auth/register', {
        headers: { 'idempotency-key': 'i' },
        body: { email: 'thrice@example.com', nick: 'Thrice', password: 'secret-12' },
      });
    for (const tries of [1, 2, 3]) assert.equal((await register()).status, 200, `${tries}`);
  });

  it('tells a visitor nothing who only knows the name of the try', async () => {
    const { email, password } = await platform.register();
    const signIn = (secret: string) =>
      platform.call('POST /api/auth/login', {
        headers: { 'idempotency-key': 'i' },
        body: { email, password: secret },
      });
    assert.equal((await signIn(password)).status, 200);
    // Key and email are the same as before and just the password differs; if the key alone chose
    // the answer, this guess would receive that of the successful sign-in.
    assert.equal((await signIn('a guess')).status, 400);
  });
});
