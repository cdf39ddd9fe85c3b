/*
 * Runs the comment routes of profiles against a started test platform. All tests share that
 * platform and one `owner`, on whose profile every comment is written, so comments pile up from
 * test to test. Therefore the test that counts them comes first, and the one that closes the
 * profile comes last. Accepted comments start a pause for their author, which `letTimePass` ends
 * by backdating the stored times.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { TestPlatform, type TestUser } from '../testing/test-platform.ts';

describe('profile comments', () => {
  let platform: TestPlatform;
  let owner: TestUser;
  before(async () => {
    platform = await TestPlatform.start();
    owner = await platform.register();
  });
  after(() => platform[Symbol.asyncDispose]());

  // Gives back the whole answer, refused or not, so that tests can look at the status themselves.
  // With `replyTo`, the comment goes below that one.
  const write = (author: TestUser, comment: string, replyTo?: number) =>
    platform.call(`POST /api/profile-comments/${owner.id}${replyTo ? `/reply/${replyTo}` : ''}`, {
      token: author.token,
      body: { comment },
    });
  const list = async (query = '') =>
    (await platform.call(`GET /api/profile-comments/${owner.id}${query}`)).body;
  /** Users may write again at once. */
  const letTimePass = () =>
    platform.change("UPDATE profileCommentsPauses SET since = '2020-01-01T00:00:00.000Z'");

  it('shows comments newest first, with their replies, in pages', async () => {
    const author = await platform.register();
    const first = (await write(author, '<p>first</p>')).body.newComment;
    assert.deepEqual(first.user, {
      id: author.id,
      name: author.nick,
      avatar: 'default-avatar.svg',
      urlIdentifier: null,
      role: 'USER',
    });
    const reply = (await write(owner, '<p>thanks</p>', first.id)).body.newComment;
    // Another user writes this one, as the first author would still have to wait.
    const second = (await write(await platform.register(), '<p>second</p>')).body.newComment;

    const { comments, totalItems, totalNoRepliesItems } = await list('?page=1&limit=18');
    // Three comments in all, of which two start a thread; the reply makes the difference.
    assert.deepEqual([totalItems, totalNoRepliesItems], [3, 2]);
    assert.deepEqual(comments, [second, { ...first, replies: [reply] }]);
    // With one thread to a page, page 2 holds the older of the two. Replies take no place of their
    // own in the paging.
    assert.deepEqual((await list('?page=2&limit=1')).comments, [comments[1]]);
    letTimePass();
  });

  it('tells apart why a comment is refused', async () => {
    const [author, banned] = [await platform.register(), await platform.register()];
    platform.change("UPDATE users SET bannedUntil = '2033-12-12' WHERE id = ?", banned.id);
    // The markup has 10,007 characters, but only 2,000 once each entity is read as the one
    // character it stands for. This passes below, while a single dot more is refused.
    const longest = `<p>${'&amp;'.repeat(2000)}</p>`;

    // The order matters: the refused comments of `author` start no pause, or the longest one would
    // fail too. That one is accepted, and so the next comes too soon.
    const cases: [TestUser, string, number, string][] = [
      [banned, 'hello', 403, 'Banned'],
      [author, `${longest}.`, 400, 'Invalid comment'],
      [author, '<p><br></p>', 400, 'needs some text'],
      [author, longest, 200, ''],
      [author, 'too soon', 400, 'wait 30 seconds'],
    ];
    for (const [who, comment, status, message] of cases) {
      const answer = await write(who, comment);
      assert.equal(answer.status, status, comment.slice(0, 20));
      if (message) assert.ok(answer.body.message.includes(message), answer.body.message);
    }
    const anonymous = await platform.call(`POST /api/profile-comments/${owner.id}`, {
      body: { comment: 'hello' },
    });
    assert.equal(anonymous.status, 401);
  });

  it('are deleted by their author, the owner and staff, with their replies', async () => {
    const users = {
      author: await platform.register(),
      stranger: await platform.register(),
      moderator: await platform.register('MODERATOR'),
      owner,
    };
    for (const [who, status] of [
      ['stranger', 403],
      ['author', 200],
      ['owner', 200],
      ['moderator', 200],
    ] as const) {
      // Each round has a comment of its own, since a successful deletion uses it up. That of the
      // stranger's round stays on the profile.
      const { id } = (await write(users.author, 'hello')).body.newComment;
      await write(users.moderator, 'a reply', id);
      const path = `DELETE /api/profile-comments/${id}`;
      assert.equal((await platform.call(path, { token: users[who].token })).status, status, who);
      const ids = (await list()).comments.map((comment: { id: number }) => comment.id);
      assert.equal(ids.includes(id), status !== 200);
      // Both the author and the moderator have written in this round and do so again in the next.
      letTimePass();
    }
  });

  it('can be closed; the owner still answers those that stand', async () => {
    const author = await platform.register();
    const { id } = (await write(author, 'hello')).body.newComment;
    // A pause is answered with 400 as well. Without this line, the refusals below could come from
    // it instead of the closed profile.
    letTimePass();
    const close = { token: owner.token, body: { commentsActive: false } };
    assert.equal((await platform.call('PUT /api/users/change-comments-active', close)).status, 200);
    assert.equal((await write(author, 'again')).status, 400);
    // Having begun the thread does not help the author; only the owner gets through below.
    assert.equal((await write(author, 'again', id)).status, 400);
    assert.equal((await write(owner, 'an answer', id)).status, 200);
  });
});
