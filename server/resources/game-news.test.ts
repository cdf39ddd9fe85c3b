/*
 * Sends requests to the news routes of a running platform and follows posts from writing through
 * change to deletion, fetching covers from the bucket to see which files exist. One platform, one
 * developer and one game serve the whole suite, so posts pile up from test to test. The first test
 * counts the game's posts exactly and has to run before others add theirs. The helper for writing
 * fills in a valid form, so a test names only what matters to it.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { formOf, pictureFile } from '../testing/forms.ts';
import { addGame } from '../testing/games.ts';
import { TestPlatform, type TestUser } from '../testing/test-platform.ts';

describe('the news of a game', () => {
  let platform: TestPlatform;
  let developer: TestUser;
  let stranger: TestUser;
  let game: number;
  let picture: Uint8Array<ArrayBuffer>[];

  before(async () => {
    platform = await TestPlatform.start();
    developer = await platform.register();
    stranger = await platform.register();
    // The word lets the tests name the game as "comet" as well as by its number.
    game = addGame(platform, developer, { urlIdentifier: 'comet' });
    picture = [await pictureFile()];
  });
  after(() => platform[Symbol.asyncDispose]());

  // Whatever is in changes wins over the default words. A post has neither url nor cover unless a
  // test gives one.
  const write = (
    route: string,
    changes: Parameters<typeof formOf>[0] = {},
    { token } = developer,
  ) =>
    platform.call(route, {
      token,
      body: formOf({ title: 'Version 2', body: '<p>Out now</p>', gameId: `${game}`, ...changes }),
    });
  // Goes out without a token, so it sees what a visitor who is not signed in sees.
  const read = (path: string) => platform.call(`GET /api/game-news${path}`);
  // Asks the bucket itself, so 200 or 404 tells whether the file exists, whatever the post's row
  // says.
  const coverStatus = async (cover: string) =>
    (await fetch(`${platform.settings.bucket}/game-news/${game}/${cover}`)).status;

  it('lists the latest posts first, by page and by title', async () => {
    // Written one after the other. Should two fall into the same millisecond, the higher id still
    // puts the later one first.
    for (const title of ['Patch 1', 'Hello', 'Patch 2']) {
      assert.equal((await write('POST /api/game-news', { title })).status, 200);
    }
    const list = async (query: string) => {
      const { body } = await read(`?gameId=comet&${query}`);
      return [body.totalItems, ...body.gameNews.map(({ title }: { title: string }) => title)];
    };
    // Three posts at two a page: the total stays 3 on both pages, and the second holds the one
    // that is left.
    assert.deepEqual(await list('page=1&limit=2'), [3, 'Patch 2', 'Hello']);
    assert.deepEqual(await list('page=2&limit=2'), [3, 'Patch 1']);
    // Case does not matter to the search, and the total counts the two hits rather than all three
    // posts.
    assert.deepEqual(await list('page=1&limit=6&value=pATCH'), [2, 'Patch 2', 'Patch 1']);
    assert.equal((await read('?gameId=nothing&page=1')).status, 404);
  });

  it('keeps a post with its cover until it is changed and deleted', async () => {
    const { body: made } = await write('POST /api/game-news', { url: 'version-2', cover: picture });
    assert.equal(await coverStatus(made.newCover), 200);
    const { gameNew, gameInfo } = (await read('/version-2')).body;
    assert.deepEqual([gameNew.id, gameInfo.urlIdentifier], [made.newId, 'comet']);

    const route = `/api/game-news/${made.newId}`;
    const kept = await write(`PUT ${route}`, { title: 'Version 3' });
    // No cover was sent, so the answer names none, yet the post keeps the one it had. The url was
    // left out as well, and that turns it into null, as the next check shows.
    assert.deepEqual(kept.body, { newCover: '' });
    const changed = (await read(`/${made.newId}`)).body.gameNew;
    assert.deepEqual(
      [changed.title, changed.url, changed.cover],
      ['Version 3', null, made.newCover],
    );
    const { newCover } = (await write(`PUT ${route}`, { cover: picture })).body;
    // The replaced file is gone from the bucket and the new one is there.
    assert.deepEqual([await coverStatus(made.newCover), await coverStatus(newCover)], [404, 200]);

    await platform.call(`DELETE ${route}`, { token: developer.token });
    assert.deepEqual(
      [(await read(`/${made.newId}`)).status, await coverStatus(newCover)],
      [404, 404],
    );
  });

  it('has a post once that is sent again, with other words, because no answer came', async () => {
    // Each sending carries the same attempt, and the same url unless a test changes it.
    const send = (changes: Parameters<typeof formOf>[0]) =>
      write('POST /api/game-news', { attempt: '1-2', url: 'again', ...changes });
    const first = (await send({ cover: picture })).body;
    // The title differs, but body and url are those of the first sending, which is enough to find
    // the post again.
    const { newId } = (await send({ title: 'Version 2.0' })).body;
    assert.equal(newId, first.newId);
    assert.equal((await read('/again')).body.gameNew.title, 'Version 2.0');
    // The second sending had no cover and replaces the post as a whole, so the file of the first
    // is removed.
    assert.equal(await coverStatus(first.newCover), 404);
    // Title, body and url all differ from the stored post, so the same attempt alone does not make
    // this a repeat.
    const next = (await send({ title: 'Version 3', body: 'Else', url: 'next' })).body;
    assert.notEqual(next.newId, newId, 'the next post out of the same form');
    // The same attempt and the same body come from another developer here; the game it is for
    // keeps the two posts apart.
    const other = `${addGame(platform, stranger)}`;
    const { body } = await write(
      'POST /api/game-news',
      { attempt: '1-2', gameId: other },
      stranger,
    );
    assert.notEqual(body.newId, newId);
  });

  it('refuses words that another post has or that read like a number', async () => {
    const { body } = await write('POST /api/game-news', { url: 'taken' });
    // The first word belongs to the post just made, the second would be looked up as a number, and
    // the third is not in the form an address word needs.
    for (const [url, message] of [
      ['taken', 'This url slug is already taken'],
      ['2026', 'The url slug needs a letter'],
      ['A b', 'url must be kebab case'],
    ] as const) {
      assert.deepEqual((await write('POST /api/game-news', { url })).body, { message });
    }
    // Its own word is no obstacle to a post.
    assert.equal((await write(`PUT /api/game-news/${body.newId}`, { url: 'taken' })).status, 200);
  });

  it('is written by the developers only, whichever game a request names', async () => {
    const { body } = await write('POST /api/game-news');
    // The stranger may write for this game, so naming it in the change tests that the right is
    // judged by the game the post belongs to.
    const own = `${addGame(platform, stranger)}`;
    const answers = [
      await write('POST /api/game-news', {}, stranger),
      await write(`PUT /api/game-news/${body.newId}`, { gameId: own }, stranger),
      await platform.call(`DELETE /api/game-news/${body.newId}`, { token: stranger.token }),
    ];
    assert.deepEqual(
      answers.map(({ status }) => status),
      [403, 403, 403],
    );
  });
});
