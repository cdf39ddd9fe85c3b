/*
 * Sets up two developers and three games, and checks which games one of them gets, in what order,
 * and with which score and number of comments.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { addGame } from '../../testing/games.ts';
import { TestPlatform } from '../../testing/test-platform.ts';

it('developers get the games that they work on, with what players say about them', async () => {
  await using platform = await TestPlatform.start();
  const [ana, ben] = [await platform.register(), await platform.register()];
  // Ana's game is unpublished and the shared one private, yet both have to appear in her list.
  const own = addGame(platform, ana, { positive: 2, negative: 1, isPublished: 0 });
  const shared = addGame(platform, ben, { isPrivate: 1, launchDate: '2020-01-01T00:00:00.000Z' });
  // Ana has no part in this game of Ben's, so it must be missing below.
  addGame(platform, ben);
  platform.change('INSERT INTO collaborators (gameId, userId) VALUES (?, ?)', shared, ana.id);
  const comment = { comment: '<p>Hi</p>' };
  await platform.call(`POST /api/game-comments/${own}`, { token: ana.token, body: comment });

  const { token } = ana;
  const { games } = (await platform.call('GET /api/games/developed', { token })).body;
  assert.deepEqual(
    games.map(({ id }: { id: number }) => id),
    [own, shared],
  );
  // Two of three votes are positive, which gives 66.67 percent, sent without rounding.
  assert.deepEqual(games[0].score, { positive: 2, negative: 1, total: 200 / 3 });
  assert.deepEqual([games[0].totalComments, games[0].requirements], [1, { storage: '1 MB' }]);
  assert.deepEqual([games[1].score.total, games[1].totalComments], [0, 0]);
});
