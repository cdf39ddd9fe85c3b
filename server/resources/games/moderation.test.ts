/*
 * Follows one game through a ban, the developer's request to look again, and the unban. After each
 * step it checks what the public, the developer and staff get to see, so the steps depend on their
 * order.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

it('a banned game is hidden until its developer has asked staff for a new review', async () => {
  await using platform = await TestPlatform.start();
  const [developer, moderator] = [await platform.register(), await platform.register('MODERATOR')];
  const id = addGame(platform, developer, { title: 'Kite' });
  // Sends the reason with each action, though just the ban reads it.
  const put = async ({ token }: TestUser, action: string) =>
    (await platform.call(`PUT /api/games/${id}/${action}`, { token, body: { reason: 'Spam' } }))
      .status;
  const isPublic = async () => (await platform.call(`GET /api/games/${id}`)).status === 200;
  const waiting = async () => (await platform.call('GET /api/games/revalidation', moderator)).body;

  assert.equal(await put(developer, 'ban'), 403);
  assert.equal(await put(moderator, 'ban'), 200);
  assert.equal(await isPublic(), false);
  // [^] also matches line breaks, so the pattern can span the lines of the mail. The \n demands
  // that the link ends its line.
  const mail = new RegExp(`Kite has been banned[^]+/games/${id}\n[^]+Reason: Spam`);
  assert.match(await platform.mailTo(developer), mail);
  const { notifications } = (await platform.call('GET /api/notifications', developer)).body;
  assert.deepEqual([notifications[0].type, notifications[0].reason], ['gameBanned', 'Spam']);
  // A ban alone puts nothing on the staff's list; the developer's request does.
  assert.deepEqual(await waiting(), { games: [] });

  assert.equal(await put(developer, 'send-revalidation'), 200);
  const [game] = (await waiting()).games;
  assert.deepEqual([game.id, game.banInfo.reason], [id, 'Spam']);
  assert.equal(await put(moderator, 'unban'), 200);
  assert.deepEqual([await waiting(), await isPublic()], [{ games: [] }, true]);
});
