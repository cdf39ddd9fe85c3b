/*
 * Follows reports from the users who send them to the staff who discard them or act on them. The
 * tests share one platform and a `culprit` with a comment on their own profile. Similar kinds of
 * report run through the same steps in a loop, so a new kind mostly needs another row in the
 * table. The second test brings its own users, so that strikes and open reports of the first do
 * not disturb its counts.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { addGame } from '../testing/games.ts';
import { addJam } from '../testing/jams.ts';
import { TestPlatform, type TestUser } from '../testing/test-platform.ts';

describe('reports', () => {
  let platform: TestPlatform;
  let culprit: TestUser;
  let commentId: number;
  before(async () => {
    platform = await TestPlatform.start();
    culprit = await platform.register();
    const call = { token: culprit.token, body: { comment: 'Buy my coins!' } };
    const answer = await platform.call(`POST /api/profile-comments/${culprit.id}`, call);
    commentId = answer.body.newComment.id;
  });
  after(() => platform[Symbol.asyncDispose]());

  it('are taken once from each user who is not banned, until staff discard them', async () => {
    const [user, banned] = [await platform.register(), await platform.register()];
    const moderator = await platform.register('MODERATOR');
    platform.change("UPDATE users SET bannedUntil = '2033-12-12' WHERE id = ?", banned.id);
    const gameId = addGame(platform, culprit);
    // One body serves all three routes, each of which reads the ids it needs. The comment's text
    // differs from the stored one on purpose; see the check of `comment` below.
    const about = { userId: culprit.id, gameId, commentId, comment: 'as the page saw it' };
    // Where to send a report, and where staff list and discard it. Reports on comments are sent to
    // a path with the kind of page, but read from a common one.
    for (const [path, discard] of [
      ['/api/users-reports', '/api/users-reports'],
      ['/api/games-reports', '/api/games-reports'],
      ['/api/comments-reports/profile', '/api/comments-reports'],
    ]) {
      const report = ({ token }: TestUser, changes = {}) =>
        platform.call(`POST ${path}`, { token, body: { ...about, reason: 'Spam', ...changes } });
      assert.equal((await report(banned)).status, 403);
      assert.equal((await report(user, { reason: '' })).status, 400);
      // So few users, games and comments exist here that 99 is none of them.
      assert.equal((await report(user, { userId: 99, gameId: 99, commentId: 99 })).status, 404);
      // Succeeds although the same user was refused twice just before: only an accepted report
      // uses up the one that each user has.
      assert.equal((await report(user)).status, 200);
      const again = await report(user);
      assert.deepEqual([again.status, /already/.test(again.body.message)], [400, true]);

      // A test user can stand in for the options of a call, as it has a `token`.
      assert.equal((await platform.call(`GET ${discard}`, user)).status, 403);
      const { reports, totalItems } = (await platform.call(`GET ${discard}`, moderator)).body;
      assert.equal(totalItems, 1);
      const { reason, informer, game, user: who, comment } = reports[0];
      assert.deepEqual([reason, informer], ['Spam', { id: user.id, name: user.nick }]);
      // A report on a game names the game, the others the user. The id has to fit whichever is
      // there.
      assert.equal(game?.id ?? who.id, game ? gameId : culprit.id);
      // Staff see the comment as it is stored, not the text that the informer sent along. Reports
      // without a comment pass by the default.
      assert.equal(comment?.body ?? 'Buy my coins!', 'Buy my coins!');
      const nothing = await platform.call(`GET ${discard}?value=nobody`, moderator);
      assert.deepEqual(nothing.body, { reports: [], totalItems: 0 });

      // The accepted report is the first of its list and has id 1, as the refused ones have stored
      // nothing.
      assert.equal((await platform.call(`DELETE ${discard}/1`, user)).status, 403);
      assert.equal((await platform.call(`DELETE ${discard}/1`, moderator)).status, 200);
      // Discarding what is already gone succeeds too, so two moderators may do it one after the
      // other.
      assert.equal((await platform.call(`DELETE ${discard}/1`, moderator)).status, 200);
      // With the old report discarded, the same user may report the same thing again.
      assert.equal((await report(user)).status, 200);
    }
  });

  it('lead to one decision each, though two moderators decide at the same moment', async () => {
    const moderators = [await platform.register('MODERATOR'), await platform.register('MODERATOR')];
    // Two are needed for two open reports on the same thing, since each user has only one.
    const informers = [await platform.register(), await platform.register()];
    const rude = await platform.register();
    const [gameId, jamId] = [addGame(platform, rude), addJam(platform, rude)];
    const body = { comment: 'Buy my coins!' };
    const comments = `/api/game-comments/${gameId}`;
    const { newComment } = (await platform.call(`POST ${comments}`, { ...rude, body })).body;
    const about = { userId: rude.id, gameId, jamId, commentId: newComment.id };

    // The last column is the field in which a decision names the report that it settles. It
    // differs for the ban, which is decided on a comment here.
    for (const [list, path, decision, name] of [
      ['users-reports', '', `PUT /api/users/strike/${rude.id}`, 'reportId'],
      ['comments-reports', '/game', `POST /api/users/ban/${rude.id}`, 'commentReportId'],
      ['jams-reports', '', `PUT /api/jams/${jamId}/ban`, 'reportId'],
      ['games-reports', '', `PUT /api/games/${gameId}/ban`, 'reportId'],
    ] as const) {
      for (const { token } of informers) {
        const report = { token, body: { ...about, reason: 'Spam' } };
        assert.equal((await platform.call(`POST /api/${list}${path}`, report)).status, 200, list);
      }
      const read = async () =>
        (await platform.call(`GET /api/${list}`, moderators[0])).body.reports;
      const open = async () => (await read()).map(({ id }: { id: number }) => id);
      const [settled, other] = await open();
      // Both moderators send the same decision on the same report, without waiting for each other.
      const answers = await Promise.all(
        moderators.map(({ token }) => {
          const body = { reason: 'Spam', until: '1 day', [name]: settled };
          return platform.call(decision, { token, body });
        }),
      );
      // Sorted, because either of them may come first. The slower one gets 404, as the report is
      // settled by then.
      assert.deepEqual(answers.map(({ status }) => status).sort(), [200, 404], list);
      const left = await open();
      // The comment is gone, and with it what others have reported about it.
      const isOtherOpen = list !== 'comments-reports';
      assert.deepEqual([left.includes(settled), left.includes(other)], [false, isOtherOpen], list);
      // For users the entry has neither game nor jam, and for comments no report is left at all;
      // both skip the check.
      const { game, jam } = (await read())[0] ?? {};
      if (game ?? jam) assert.ok((game ?? jam).bannedSince, 'the other one asks for no second ban');
    }
    const { strikes } = (await platform.call(`GET /api/users/${rude.id}`)).body.userProfile.user;
    // Two moderators asked for a strike, and one was given.
    assert.equal(strikes, 1);
    const left = await platform.call(`GET ${comments}`, moderators[0]);
    assert.deepEqual(left.body.comments, []);
  });

  it('of bugs come from any signed-in user', async () => {
    const body = { bug: 'The dragon is upside down' };
    assert.equal((await platform.call('POST /api/bug-reports', { body })).status, 401);
    const { token } = culprit;
    assert.equal((await platform.call('POST /api/bug-reports', { body, token })).status, 200);
    const empty = await platform.call('POST /api/bug-reports', { body: { bug: '' }, token });
    assert.equal(empty.status, 400);

    const moderator = await platform.register('MODERATOR');
    const { reports, total } = (await platform.call('GET /api/bug-reports', moderator)).body;
    const { description, informer } = reports[0];
    assert.deepEqual([total, description], [1, 'The dragon is upside down']);
    // `informer` is a bare id in this list, unlike the object with id and name in the others.
    const sender = await platform.call(`GET /api/users/${informer}`);
    assert.equal(sender.body.userProfile.user.id, culprit.id);

    // Sends 29 more, which makes 30 with the first; the empty one was refused and does not count.
    // The next is the 31st.
    for (let sent = 1; sent < 30; sent++)
      await platform.call('POST /api/bug-reports', { body, token });
    const { message } = (await platform.call('POST /api/bug-reports', { body, token })).body;
    assert.match(message, /30 bugs a day/);
  });
});
