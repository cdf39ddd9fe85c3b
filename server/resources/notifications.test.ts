/*
 * Tests notifications from the action that causes them to the page, list or push service that gets
 * them. The tests share one running platform and one moderator, but register users of their own,
 * so that lists and counts start from nothing. Most notifications are made by strikes, as one call
 * gives exactly one. Pages are real socket connections, while push requests are caught before they
 * leave. The last test calls the function that writes push messages directly.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import https from 'node:https';
import { connect as connectTo } from 'node:net';
import { Readable, Writable } from 'node:stream';
import { after, afterEach, before, describe, it, mock } from 'node:test';
import { io, type Socket } from 'socket.io-client';
import { pushMessage } from '../notifications/push-message.ts';
import { addGame } from '../testing/games.ts';
import { addJam } from '../testing/jams.ts';
import { TestPlatform, type TestUser } from '../testing/test-platform.ts';

/** The next event of that name. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
const next = (socket: Socket, event: string): Promise<any> =>
  new Promise((done) => socket.once(event, done));

describe('notifications', () => {
  let platform: TestPlatform;
  let moderator: TestUser;
  // Every client socket that a test opens belongs in here. One left connected would still count as
  // online in a later test.
  const sockets: Socket[] = [];
  before(async () => {
    platform = await TestPlatform.start();
    moderator = await platform.register('MODERATOR');
  });
  afterEach(() => {
    // `splice(0)` empties the list while handing over what was in it, so the next test starts with
    // none.
    for (const socket of sockets.splice(0)) socket.disconnect();
    mock.restoreAll();
  });
  after(() => platform[Symbol.asyncDispose]());

  // Needs no more than an id, for tests that have taken their user apart.
  const strike = ({ id }: Pick<TestUser, 'id'>, reason: string) =>
    platform.call(`PUT /api/users/strike/${id}`, { token: moderator.token, body: { reason } });
  const list = async ({ token }: TestUser) =>
    (await platform.call('GET /api/notifications', { token })).body.notifications;

  // Also resolves when the server refuses the connection, so the caller has to look at the socket
  // to know. Without `forceNew`, the client could share one connection between sockets to the same
  // server, and two open pages would be one.
  async function connect(jwt?: string): Promise<Socket> {
    const socket = io(platform.settings.server, { auth: { jwt }, forceNew: true });
    sockets.push(socket);
    await Promise.race([next(socket, 'connect'), next(socket, 'connect_error')]);
    return socket;
  }

  it('reach every open page of their user at once, and nobody else', async () => {
    const [user, stranger] = [await platform.register(), await platform.register()];
    const pages = await Promise.all([connect(user.token), connect(user.token)]);
    const others = await connect(stranger.token);
    others.on('notification', () => assert.fail('not meant for this user'));
    // The listeners have to stand before the strike, since an event that nobody listens for is
    // lost.
    const heard = pages.map((page) => next(page, 'notification'));
    await strike(user, 'Rude');
    const [first, second] = await Promise.all(heard);
    assert.equal(first.type, 'userStrike');
    // One comparison for three facts: both pages heard the same, the list holds it in the same
    // form, and it holds nothing else.
    assert.deepEqual([first, [first]], [second, await list(user)]);
  });

  it('go on after a restart, which nobody holds up, and after a new password', async () => {
    const { id, token, password } = await platform.register();
    let jwt = token;
    // As a function, this is asked anew for each connection, so the page comes back with whatever
    // `jwt` holds by then. A plain object would keep the first token.
    const auth = (answer: (fields: object) => void) => answer({ jwt });
    const page = io(platform.settings.server, { auth, forceNew: true });
    sockets.push(page);
    await next(page, 'connect');
    // A phone that is out of reach, and so never confirms that the connection ends.
    const { hostname, port } = new URL(platform.settings.server);
    // A bare TCP connection instead of a client, because a client would answer when the server
    // closes the WebSocket. The handshake is therefore written by hand.
    const phone = connectTo(Number(port), hostname).on('error', () => undefined);
    phone.write(
      'GET /socket.io/?EIO=4&transport=websocket HTTP/1.1\r\nHost: phone\r\n' +
        'Connection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\n' +
        `Sec-WebSocket-Key: ${Buffer.alloc(16).toString('base64')}\r\n\r\n`,
    );
    // The server's answer shows that the connection stands; before that, the shutdown might not
    // meet it at all.
    await once(phone, 'data');

    const since = performance.now();
    await platform.shut();
    // A shutdown that waited for the phone without end would not get here in time.
    assert.ok(performance.now() - since < 10_000);
    await platform.open();
    // Nobody calls `connect` again: the client has to find its way back by itself.
    await next(page, 'connect');

    // This one keeps the old token for good, so the new password has to lock it out, while the
    // page above moves on to the new token.
    const elsewhere = await connect(token);
    const refused = next(elsewhere, 'connect_error');
    const body = { currentPassword: password, newPassword: 'another-secret' };
    jwt = (await platform.call('POST /api/auth/update-password', { token, body })).body
      .access_token;
    // Both are awaited before the strike, as the page would miss a notification sent while it is
    // still reconnecting.
    await Promise.all([next(page, 'connect'), refused]);
    const heard = next(page, 'notification');
    await strike({ id }, 'Rude');
    assert.equal((await heard).type, 'userStrike');
    // An inactive socket won't try to connect again, so the refusal is final and not a passing
    // failure.
    assert.equal(elsewhere.active, false);
  });

  it('come a hundred at a time, and are counted all', async () => {
    const user = await platform.register();
    // Sent one after the other, so the reasons `0` to `102` tell the order in which they were
    // made.
    for (let number = 0; number < 103; number++) await strike(user, `${number}`);
    const ask = async (query = '') =>
      (await platform.call(`GET /api/notifications${query}`, { token: user.token })).body;
    const newest = await ask();
    assert.deepEqual([newest.hasOlder, newest.unread], [true, 103]);
    // Newest first, a full page of 100 reaches from 102 down to 102 - 99 = 3.
    assert.deepEqual(
      [newest.notifications[0].reason, newest.notifications[99].reason],
      ['102', '3'],
    );
    // The notification named by `before` is not part of the answer: 3 was the last one shown, and
    // 2, 1 and 0 remain.
    const oldest = await ask(`?before=${newest.notifications[99].id}`);
    assert.equal(oldest.hasOlder, false);
    assert.deepEqual(
      oldest.notifications.map(({ reason }: { reason: string }) => reason),
      ['2', '1', '0'],
    );
  });

  it('end with what they are about, also when that goes with its developer', async () => {
    const [reader, developer] = [await platform.register(), await platform.register()];
    const games = [addGame(platform, developer), addGame(platform, developer)];
    // Three notifications in this order: one about the developer's profile and one for each game.
    // They are written straight into the table, so that what they are about can be set freely.
    for (const about of [{ profileId: developer.id }, ...games.map((gameId) => ({ gameId }))]) {
      platform.change(
        "INSERT INTO notifications (userId, type, details, date) VALUES (?, 'gameCommentReply', ?, '')",
        reader.id,
        JSON.stringify(about),
      );
    }
    const remove = (path: string) =>
      platform.call(`DELETE /api/${path}?password=${encodeURIComponent(developer.password)}`, {
        token: developer.token,
      });
    // Only the notification about the first game goes. Of the two left, the later comes first, and
    // the one about the profile has no `gameId`, hence the `undefined`.
    await remove(`games/delete-published/${games[0]}`);
    assert.deepEqual(
      (await list(reader)).map(({ gameId }: { gameId?: number }) => gameId),
      [games[1], undefined],
    );
    // Takes the profile and the second game at once, though that game is not deleted by a request
    // of its own.
    await remove('auth/delete-account');
    assert.deepEqual(await list(reader), []);
  });

  it('are read and deleted, each by its own kind', async () => {
    const user = await platform.register();
    await strike(user, 'First');
    await strike(user, 'Second');
    const { token } = user;
    await platform.call('PUT /api/notifications/mark-as-read', { token, body: {} });
    // The latest strike leads the list, so the names are in reverse order of the calls.
    const [second, first] = await list(user);
    assert.deepEqual([second.reason, second.isRead, first.reason], ['Second', true, 'First']);

    const remove = (path: string, as = user) =>
      platform.call(`DELETE /api/notifications/${path}`, { token: as.token });
    // Neither call may delete anything: the first comes from somebody else, and the second names
    // another kind than the notification has. The unchanged list shows it.
    await remove(`user-strike/${first.id}`, moderator);
    await remove(`user-banned/${first.id}`);
    assert.deepEqual(await list(user), [second, first]);
    assert.equal((await remove(`user-strike/${first.id}`)).status, 200);
    assert.deepEqual(await list(user), [second]);
    assert.equal((await remove('all')).status, 200);
    assert.deepEqual(await list(user), []);
  });

  it('tell who wrote a comment, and forget users who leave', async () => {
    const [owner, author] = [await platform.register(), await platform.register()];
    const comment = { token: author.token, body: { comment: '<p>Hi</p>' } };
    await platform.call(`POST /api/profile-comments/${owner.id}`, comment);
    // Destructuring takes the first notification, which is the only one as the owner is new.
    const [{ type, fromUserData, comment: shown }] = await list(owner);
    assert.deepEqual(
      { type, fromUserData, shown },
      {
        type: 'profileComment',
        fromUserData: { name: author.nick, avatar: 'default-avatar.svg' },
        shown: { id: shown.id, body: '<p>Hi</p>' },
      },
    );
    // With the author gone, the notification has nobody left to name and must leave the owner's
    // list.
    await platform.call(`DELETE /api/auth/delete-account?password=${author.password}`, author);
    assert.deepEqual(await list(owner), []);
  });

  it('are not filled by what somebody does and undoes', async () => {
    const [host, pest] = [await platform.register(), await platform.register()];
    const call = (route: string, body?: object) =>
      platform.call(route, { token: pest.token, ...(body && { body }) });
    const comment = () => call(`POST /api/profile-comments/${host.id}`, { comment: 'Ha!' });
    const { newComment } = (await comment()).body;
    await call(`DELETE /api/profile-comments/${newComment.id}`);
    // Deleting the comment took its notification along, and the same comment sent again is refused
    // with 400, so the host's list stays empty.
    assert.deepEqual([(await comment()).status, await list(host)], [400, []]);

    const game = addGame(platform, pest);
    const entry = { gameId: game, isPendingGame: false };
    const jam = addJam(platform, host, { startDate: '2020-01-01' });
    await call(`POST /api/jams/${jam}/join`, {});
    // Each entry must succeed, or a refused one would keep the list short for the wrong reason.
    for (let times = 0; times < 25; times++) {
      assert.equal((await call(`PUT /api/jams/${jam}/submit-game`, entry)).status, 200);
      await call(`DELETE /api/jams/${jam}/remove-submission?gameId=${game}&isPendingGame=false`);
    }
    // 25 entries leave 20 notifications: those of withdrawn games stay, but no more are added
    // beyond that number.
    assert.equal((await list(host)).length, 20);
    // A notification of another kind still arrives, so the limit doesn't silence the rest.
    await strike(host, 'Something else');
    assert.equal((await list(host)).length, 21);
  });

  it('count who is online, each user once', async () => {
    const user = await platform.register();
    // Without a token the connection is refused, and so this visitor is missing from the counts
    // below.
    const anonymous = await connect();
    assert.equal(anonymous.connected, false);
    // Two pages of the same user, who must count as one.
    const [page] = await Promise.all([connect(user.token), connect(user.token)]);
    // The server answers with an event of the same name. Listening after `emit` is early enough,
    // because no answer can be handled before this code gives way.
    const ask = async (question: string, ...payload: object[]) => {
      page.emit(question, ...payload);
      return next(page, question);
    };
    assert.equal(await ask('usersOnline'), 1);
    assert.equal(await ask('isUserOnline', { userId: user.id }), true);
    assert.equal(await ask('isUserOnline', { userId: moderator.id }), false);

    // Whoever has asked hears of every change.
    const arrival = next(page, 'usersOnline');
    const other = await connect(moderator.token);
    assert.equal(await arrival, 2);
    // Needs a listener of its own, as the one for the arrival was used up by its first event.
    const departure = next(page, 'usersOnline');
    other.disconnect();
    assert.equal(await departure, 1);
  });

  it('are pushed to subscribed browsers, which hold nothing up and may be gone', async (t) => {
    const user = await platform.register();
    const keys = {
      p256dh:
        'BNcRdreALRFXTkOOUHK1EtK2wtaz5Ry4YfYCA_0QTpQtUbVlUls0VJXg7A8u-Ts1XbjhazAkj7I99e8QcYP7DkM',
      auth: 'tBHItJI5svbpez7KI4CCXg',
    };
    const subscribe = (endpoint: string) =>
      platform.call('POST /api/push-subscriptions/create', {
        token: user.token,
        body: { locale: 'es', subscription: { endpoint, expirationTime: null, keys } },
      });
    // The server sends requests to the endpoint that a browser names, so plain HTTP, its own host
    // and addresses of private networks are turned down.
    for (const inside of ['http://push.example.com', 'https://localhost', 'https://10.0.0.1']) {
      assert.equal((await subscribe(inside)).status, 400);
    }
    assert.equal((await subscribe('https://push.example.com/1')).status, 200);
    await subscribe('https://push.example.com/2');
    // The route takes a JSON list of endpoints in the query. Ending the second subscription leaves
    // one that can be pushed to.
    const ended = encodeURIComponent('["https://push.example.com/2"]');
    await platform.call(`DELETE /api/push-subscriptions?endpoints=${ended}`, user);

    // Plays a push service that is slow and has dropped the subscription: `write` never calls
    // back, so the body is never taken in full, and the answer 410 comes only after the current
    // work is done. `setTimeout` is added because a plain `Writable` has none.
    const request = mock.method(https, 'request', (_: object, answer: (gone: object) => void) => {
      setImmediate(answer, Object.assign(Readable.from([]), { statusCode: 410 }));
      return Object.assign(new Writable({ write: () => undefined }), {
        setTimeout: () => undefined,
      });
    });
    // The strike is answered although the push request can't finish writing.
    assert.equal((await strike(user, 'Rude')).status, 200);
    // The push goes on after the answer, so its failure has to be waited for in the log. Striking
    // again earlier could still find the subscription in place.
    await t.waitFor(() => assert.match(platform.log.join(), /push\.example\.com failed: 410/));
    await strike(user, 'Rude again');
    // One request for two strikes: the ended subscription got none, and the other was given up
    // after its 410.
    assert.equal(request.mock.callCount(), 1);
  });

  it('are pushed in the language of the browser, with the page they lead to', () => {
    // The second paragraph is 100 characters long once `&amp;` is read as `&`, which is more than
    // a message shows.
    const comment = { id: 1, body: `<p>Uy.</p><p>${'ñ&amp;'.repeat(50)}</p>` };
    const fromUserData = { name: 'Ana', avatar: '' };
    const { notification } = JSON.parse(
      pushMessage(
        { id: 1, type: 'gameComment', isRead: false, date: '', gameId: 7, fromUserData, comment },
        3,
        'es',
        'https://example.com',
      ),
    );
    assert.equal(notification.title, 'Ana ha escrito un comentario');
    // Paragraphs are joined by a space, and entities are decoded before the text is cut. `Uy. `
    // has 4 characters, 37 pairs make 74, and with one more letter and the ellipsis that gives 80.
    assert.equal(notification.body, `Uy. ${'ñ&'.repeat(37)}ñ…`);
    // The language of the browser decides the path as well as the title, and `gameId` 7 the page.
    assert.equal(notification.data.onActionClick.default.url, 'https://example.com/es/games/7');
  });
});
