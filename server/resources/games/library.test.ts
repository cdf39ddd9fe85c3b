/*
 * Tests what a player can do with a game: keep it in the library, vote on it and have downloads
 * and plays counted. The tests share one platform, one player and one game and run in order, so
 * each finds what the earlier ones left. Changes that no route offers here, such as a ban or new
 * build columns, go straight into the database, and a test that bans the game lifts the ban before
 * it ends.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

describe('a player and a game', () => {
  let platform: TestPlatform;
  let player: TestUser;
  let developer: TestUser;
  let game: number;

  before(async () => {
    platform = await TestPlatform.start();
    player = await platform.register();
    developer = await platform.register();
    game = addGame(platform, developer, { urlIdentifier: 'the-game' });
  });
  after(() => platform[Symbol.asyncDispose]());

  // Calls in the name of the player. Without a body argument the key is left out of the request
  // altogether.
  const call = (route: string, body?: object) =>
    platform.call(route, { token: player.token, ...(body && { body }) });
  const relation = async () =>
    (await call('GET /api/games/the-game/personal-data-about-game')).body;

  it('meet in the library', async () => {
    assert.equal((await call(`GET /api/user-games/${game}`)).status, 404);
    // Adding the game a second time must succeed as well, and the list below must still hold it
    // once.
    for (let time = 0; time < 2; time++) {
      assert.equal((await call(`POST /api/user-games/${game}`, {})).status, 200);
    }
    const { body } = await call('GET /api/user-games');
    assert.deepEqual(
      body.games.map(({ id }: { id: number }) => id),
      [game],
    );
    assert.equal((await call(`GET /api/user-games/${game}`)).body.game.id, game);
    assert.equal((await relation()).hasGame, true);
    assert.equal((await call(`DELETE /api/user-games/${game}`)).status, 200);
    assert.equal((await relation()).hasGame, false);
    assert.equal((await call('POST /api/user-games/999', {})).status, 404);
    assert.equal((await platform.call('GET /api/user-games')).status, 401);
  });

  it('part from builds that can no longer be downloaded', async () => {
    // Adds the game first, since the test before has removed it. The answer to that call is not
    // checked: while the game is banned, the player's entry from an earlier call is what counts.
    // The developer's entry is first made during the ban, so the game must still be visible to
    // them.
    const library = async ({ token }: TestUser) => {
      await platform.call(`POST /api/user-games/${game}`, { token, body: {} });
      return (await platform.call('GET /api/user-games', { token })).body.games[0];
    };
    const versions = async () => {
      const { linuxVersion, htmlVersion } = await library(player);
      return [linuxVersion, htmlVersion];
    };
    const change = (changes: string) =>
      platform.change(`UPDATE games SET ${changes} WHERE id = ?`, game);
    change("linuxFile = 'a.zip', linuxVersion = '2', htmlDownloadable = 1");
    change("htmlFile = 'b.zip', htmlVersion = '2'");
    assert.deepEqual(await versions(), ['2', '2']);
    // The build is still there, but without permission to download it the version is blank, while
    // the Linux one stays at 2.
    change('htmlDownloadable = 0');
    assert.deepEqual(await versions(), ['2', '']);
    change("bannedSince = '2026-01-01'");
    assert.deepEqual(await versions(), ['', '']);
    const { linuxFile, htmlFile } = await library(player);
    assert.deepEqual([linuxFile, htmlFile], [null, null]);
    assert.equal((await library(developer)).linuxFile, 'a.zip');
    // The tests that follow read the same game as the player, so the ban must not outlast this
    // one.
    change('bannedSince = NULL');
  });

  it('vote once, and may change their mind', async () => {
    // Gives the flag from the answer on success and the status otherwise, so one comparison covers
    // both: true for a first vote, false for a changed one, 400 for a repeated one.
    const vote = async (isPositive: boolean) => {
      const { status, body } = await call(`PUT /api/games/${game}/vote`, { isPositive });
      return status === 200 ? body.isFirstTimeVoting : status;
    };
    const score = async () => (await call(`GET /api/games/${game}`)).body.game.score;
    assert.equal((await relation()).vote, '');
    assert.equal(await vote(true), true);
    assert.equal(await vote(true), 400);
    assert.deepEqual(await score(), { positive: 1, negative: 0 });
    // A changed mind moves the vote from one side to the other: 1 and 0 become 0 and 1, not 1 and
    // 1.
    assert.equal(await vote(false), false);
    assert.deepEqual(await score(), { positive: 0, negative: 1 });
    assert.equal((await relation()).vote, 'negative');
    assert.equal((await call(`DELETE /api/games/${game}/remove-vote`)).status, 200);
    assert.deepEqual(await score(), { positive: 0, negative: 0 });

    // A vote can be withdrawn during a ban too. The score is read after the ban is lifted, and
    // must be back at zero.
    await vote(true);
    platform.change("UPDATE games SET bannedSince = '2026-01-01' WHERE id = ?", game);
    assert.equal((await call(`DELETE /api/games/${game}/remove-vote`)).status, 200);
    platform.change('UPDATE games SET bannedSince = NULL WHERE id = ?', game);
    assert.deepEqual(await score(), { positive: 0, negative: 0 });
  });

  it('count downloads and plays of visitors too', async () => {
    for (const counter of ['downloads', 'plays']) {
      // No token goes along, so these calls come from somebody who is not signed in.
      await platform.call(`PUT /api/games/${game}/increment-${counter}`, { body: {} });
    }
    const { body } = await call(`GET /api/games/${game}`);
    assert.deepEqual([body.game.downloads, body.game.plays], [1, 1]);
  });
});
