/*
 * Runs a game's comment routes against a started platform and checks who is notified, how long
 * threads are cut, who may delete, and what closing the comments does. The tests share one
 * platform, one game and two accounts, and each leaves its changes behind. The last test closes
 * the comments for good, so tests that write as ordinary users have to stand before it. `write`
 * posts a comment, or a reply when given a longer path, and `news` reduces notifications to the
 * three values compared here.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

describe('game comments', () => {
  let platform: TestPlatform;
  let developer: TestUser;
  let player: TestUser;
  let game: number;

  before(async () => {
    platform = await TestPlatform.start();
    [developer, player] = [await platform.register(), await platform.register()];
    game = addGame(platform, developer);
  });
  after(() => platform[Symbol.asyncDispose]());

  const write = ({ token }: TestUser, comment: string, path = `${game}`) =>
    platform.call(`POST /api/game-comments/${path}`, { token, body: { comment } });
  const news = async ({ token }: TestUser) => {
    const { body } = await platform.call('GET /api/notifications', { token });
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    return body.notifications.map(({ type, gameId, comment }: any) => [type, gameId, comment.body]);
  };

  it('reach the developer, and the answers reach who talks there', async () => {
    const { newComment } = (await write(player, '<p>Lovely</p>')).body;
    const reply = `${game}/reply/${newComment.id}`;
    await write(developer, '<p>Thank you</p>', reply);
    assert.deepEqual(await news(developer), [['gameComment', game, '<p>Lovely</p>']]);
    assert.deepEqual(await news(player), [['gameCommentReply', game, '<p>Thank you</p>']]);
    const { body } = await platform.call(`GET /api/game-comments/${game}?page=1&limit=18`);
    // `totalItems` counts the comment and its reply, `totalNoRepliesItems` just the comment at the
    // top.
    assert.deepEqual([body.totalItems, body.totalNoRepliesItems], [2, 1]);

    // Player has written once already and is about to write again, so the recorded pauses are
    // emptied first.
    platform.change('DELETE FROM gameCommentsPauses');
    await write(player, 'When is the next one?', reply);
    const other = await platform.register();
    await write(other, 'Is there a map?', reply);
    // The newest stands first. One thread reaches the developer in two ways: as a reply when they
    // are among the addressees, otherwise as a plain comment on their game.
    assert.deepEqual((await news(developer)).slice(0, 2), [
      ['gameComment', game, 'Is there a map?'],
      ['gameCommentReply', game, 'When is the next one?'],
    ]);
    await write(developer, 'Press M', reply);
    assert.deepEqual(await news(other), [['gameCommentReply', game, 'Press M']]);

    // Whoever deletes their account takes the answers below their comments along.
    platform.change('DELETE FROM gameCommentsPauses');
    const leaver = await platform.register();
    const { id } = (await write(leaver, 'Hello?')).body.newComment;
    await write(other, 'Hello!', `${game}/reply/${id}`);
    // The developer took no part in this thread and still hears of the answer, as the game is
    // theirs.
    assert.equal((await news(developer))[0][2], 'Hello!');
    const query = new URLSearchParams({ password: leaver.password });
    await platform.call(`DELETE /api/auth/delete-account?${query}`, leaver);
    // With the account went its comment, the answer `Hello!` below it and the notification about
    // that answer, so an older one is first again.
    assert.equal((await news(developer))[0][2], 'Is there a map?');
  });

  it('come without the oldest of replies that would keep everybody waiting', async () => {
    const { newComment } = (await write(await platform.register(), 'Any ideas?')).body;
    // The rows go straight into the table, past the route. Their dates are equal, so the order
    // checked below cannot come from the date. The number at the start of each text survives the
    // padding, because `parseInt` stops at the first `!`.
    for (let count = 0; count < 110; count++) {
      platform.change(
        "INSERT INTO gameComments (pageId, userId, parentId, comment, date) VALUES (?, ?, ?, ?, '2026')",
        game,
        player.id,
        newComment.id,
        `${count}`.padEnd(20_000, '!'),
      );
    }
    const { body } = await platform.call(`GET /api/game-comments/${game}`);
    const [{ replies }] = body.comments;
    // Of the replies 0 to 109, 99 arrive, beginning with the newest, 109.
    assert.deepEqual([replies.length, parseInt(replies[0].comment)], [99, 109]);
  });

  it("are deleted by their authors, the game's developer and staff", async () => {
    // `null` stands for the author, who is registered anew in each round and so does not exist yet
    // when the list is made.
    for (const keeper of [null, developer, await platform.register('MODERATOR')]) {
      const author = await platform.register();
      const { newComment } = (await write(author, 'Hm')).body;
      const remove = ({ token }: TestUser) =>
        platform.call(`DELETE /api/game-comments/${newComment.id}`, { token });
      assert.equal((await remove(player)).status, 403);
      assert.equal((await remove(keeper ?? author)).status, 200);
      // Deleting again succeeds, so a repeated request does no harm.
      assert.equal((await remove(author)).status, 200, 'gone already');
    }
  });

  it('can be closed by the developer, and then those who keep the game still answer', async () => {
    // Written while comments are still open, since the replies below need a parent.
    const { newComment } = (await write(await platform.register(), 'Hm')).body;
    platform.change('UPDATE games SET commentsActive = 0 WHERE id = ?', game);
    const answer = await write(await platform.register(), 'Hello?');
    assert.deepEqual(
      [answer.status, answer.body.message],
      [400, 'Comments are disabled for this game'],
    );
    const reply = `${game}/reply/${newComment.id}`;
    assert.equal((await write(player, 'Hello?', reply)).status, 400);
    // The same path that refuses a player lets an admin through, although comments stay closed.
    assert.equal((await write(await platform.register('ADMIN'), 'Hello!', reply)).status, 200);
  });
});
