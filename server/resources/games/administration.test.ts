/*
 * Plays through what administrators do with games: creating, changing, listing and deleting them,
 * with a look at both the answers and the stored files. One platform with one administrator and
 * one developer serves the whole suite. Helpers supply a full set of valid fields, send them as a
 * form and find a game by its title, so a test spells out only what differs. Because the database
 * is shared, the titles double as search words and should not be reused carelessly.
 */
import assert from 'node:assert/strict';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import sharp from 'sharp';
import { formOf, pictureFile } from '../../testing/forms.ts';
import { addGame, zipOf } from '../../testing/games.ts';
import { addJam } from '../../testing/jams.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

const MEGABYTE = 1024 * 1024;

describe('games of administrators', () => {
  let platform: TestPlatform;
  let admin: TestUser;
  let developer: TestUser;
  before(async () => {
    platform = await TestPlatform.start();
    admin = await platform.register('ADMIN');
    developer = await platform.register();
  });
  after(() => platform[Symbol.asyncDispose]());

  // A function, because developer is set only when the before hook runs; a plain object here would
  // be built too early and fail on developer.id.
  const texts = () => ({
    title: 'Kite',
    shortDescription: 'Up',
    description: '<p>Up it goes</p>',
    requirements: '{"storage":"1 GB"}',
    developer: String(developer.id),
    genre: 'Action,Puzzle',
    genreID: '16,32',
    technologies: 'C++,Lua',
    version: '1.0',
    engine: 'Unity',
  });
  const send = (
    action: 'create' | 'update',
    fields: Parameters<typeof formOf>[0],
    { token }: TestUser = admin,
  ) => platform.call(`POST /api/games/${action}.php`, { token, body: formOf(fields) });
  const archive = async (files: Parameters<typeof zipOf>[0]) => [
    new Uint8Array(await zipOf(files)),
  ];
  // Expects a path that starts with a slash, as it is joined directly to the bucket's address.
  const isThere = async (path: string) => (await fetch(platform.settings.bucket + path)).ok;
  // The first hit, or undefined when there is none, which is how the tests show that a game does
  // not exist.
  const listed = async (title: string) =>
    (await platform.call(`GET /api/games/admin?value=${title}`, admin)).body.games[0];

  it('are made with a build that players can start, however large it is', async () => {
    // Three of the four entries are programs, and only Kite/Kite.exe is the one to start: not the
    // crash handler beside it, nor the tool a folder deeper. The last entry has 81 × 1,048,576 =
    // 84,934,656 bytes before packing.
    const game = await archive({
      'Kite/CrashHandler.exe': 'help',
      'Kite/Kite.exe': 'play',
      'Kite/Data/tool.exe': 'no',
      'Kite/Data/sky.bin': Buffer.alloc(81 * MEGABYTE),
    });
    const fields = { ...texts(), game, cover: [await pictureFile()] };
    const { status, body } = await send('create', fields);
    assert.equal(status, 200, body.message);
    const { lastId, cover, gameFile } = body;
    assert.equal(await isThere(`/games/${lastId}/windows/${gameFile}`), true);
    const manifest = await fetch(
      `${platform.settings.bucket}/games/${lastId}/windows/manifest.json`,
    );
    // The manifest names the program within the archive together with the version from the form.
    assert.deepEqual(await manifest.json(), { path: 'Kite/Kite.exe', version: '1.0' });
    assert.equal((await fetch(`${platform.settings.server}/images/games/${cover}`)).status, 200);

    // Searched in lower case though the title is "Kite". The technologies were sent as "C++,Lua"
    // and come back as a list, the genres as objects with a name.
    const row = await listed('kite');
    assert.deepEqual(
      [row.developer, row.technologies, row.genres.map(({ name }: { name: string }) => name)],
      [{ id: developer.id, name: developer.nick }, ['C++', 'Lua'], ['Action', 'Puzzle']],
    );
    // Their developers complete the page first.
    assert.equal((await platform.call(`GET /api/games/${lastId}`)).status, 404);
    assert.equal((await platform.call(`GET /api/games/${lastId}`, developer)).status, 200);
  });

  it('keep what a change leaves out, and lose what it replaces', async () => {
    // No cover goes along with this build, unlike in the test above.
    const game = await archive({ 'one.exe': '1' });
    const { lastId, cover, gameFile } = (await send('create', { ...texts(), title: 'Ice', game }))
      .body;
    assert.equal(await isThere(`/games/${cover}`), true, 'a plain one stands in');
    const id = String(lastId);
    // Empty text for cover and game means no new file, so the answer has to name the present ones.
    // The version still changes, without a new build.
    const changes = { ...texts(), id, title: 'Snow', cover: '', game: '', version: '1.1' };
    assert.deepEqual((await send('update', changes)).body, { newCover: cover, file: gameFile });
    assert.equal((await listed('snow')).windowsVersion, '1.1');
    const before = await listed('snow');
    // Sends nothing but the number and a title. Comparing the whole row with the one read before
    // shows that no other field moved.
    assert.equal((await send('update', { id, title: 'Snow again' })).status, 200);
    const { games } = (await platform.call(`GET /api/games/admin?id=${id}`, admin)).body;
    assert.deepEqual(games, [{ ...before, title: 'Snow again' }]);

    const next = await archive({ 'two.exe': '2' });
    const { file } = (await send('update', { ...changes, game: next, version: '2.0' })).body;
    const folder = `/games/${id}/windows`;
    // The old build is gone once the new one is in place.
    assert.deepEqual(
      [await isThere(`${folder}/${gameFile}`), await isThere(`${folder}/${file}`)],
      [false, true],
    );

    // The developer tries first, so the game must still be there when the administrator deletes
    // it.
    const remove = `DELETE /api/games/delete.php?id=${id}`;
    assert.equal((await platform.call(remove, developer)).status, 403);
    assert.equal((await platform.call(remove, admin)).status, 200);
    assert.deepEqual(
      [await isThere(`${folder}/${file}`), await isThere(`/games/${cover}`), await listed('snow')],
      [false, false, undefined],
    );
  });

  it('stay in their jams when another one of their makers takes over and the first one leaves', async () => {
    // first starts as the developer and next as a collaborator, and the change below hands the
    // game over.
    const [first, next] = [await platform.register(), await platform.register()];
    const id = addGame(platform, first);
    // Collaborator and jam entry are written straight into the tables, the entry under the name of
    // first.
    platform.change('INSERT INTO collaborators VALUES (?, ?)', id, next.id);
    platform.change(
      "INSERT INTO jamSubmissions (jamId, userId, gameId, date) VALUES (?, ?, ?, '')",
      addJam(platform, admin),
      first.id,
      id,
    );
    const changes = { id: String(id), developer: String(next.id) };
    assert.equal((await send('update', changes)).status, 200);
    // The jam entry was made by this user, so it would be lost here if it still hung on them after
    // the handover.
    assert.equal((await platform.call(`DELETE /api/users/${first.id}`, admin)).status, 200);
    const { game } = (await platform.call(`GET /api/games/${id}`)).body;
    // next is now the developer and no longer a collaborator too, so nobody is listed twice.
    assert.deepEqual([game.developer.id, game.collaborators], [next.id, []]);
    assert.equal(game.jam?.name, 'Jam');
  });

  it('leave no build behind when they are deleted while another one arrives', async () => {
    const id = String(addGame(platform, developer));
    const game = await archive({ 'late.exe': '' });
    // Takes longer than the deletion.
    const picture = sharp({
      create: { width: 5000, height: 5000, channels: 3, background: 'teal' },
    });
    const cover = [new Uint8Array(await picture.png().toBuffer())];
    // Not awaited, since the deletion has to arrive while this request is still at work on the
    // large cover.
    const changed = send('update', { id, game, version: '2', cover });
    // Gives the change a head start of 100 ms, so that it has begun before the game is deleted.
    await wait(100);
    await platform.call(`DELETE /api/games/delete.php?id=${id}`, admin);
    // The folder is looked at only after the change has ended, as it might still write files until
    // then. Its answer does not matter here.
    await changed;
    // Looks at the disk and not through the bucket, so even an empty folder left behind would fail
    // the test.
    assert.equal(existsSync(join(platform.settings.data, 'storage/games', id)), false);
  });

  it('are refused with requirements, builds and developers that are none', async () => {
    // A real game, so that its number makes the same fields fit an update. Its title differs from
    // "Bad", which is searched for at the end.
    const id = String(addGame(platform, developer, { title: 'Old' }));
    for (const [change, message] of [
      [{ requirements: 'Windows 7' }, 'requirements must be valid JSON'],
      [{ developer: '999' }, 'There is no such developer'],
      [{ game: await archive({ 'readme.txt': '' }) }, 'The archive holds no program for windows'],
      [{ game: [new Uint8Array([1, 2, 3])] }, 'The file is not a valid zip archive'],
    ] as const) {
      // Four faults times two actions make eight requests, and creating and updating must refuse
      // each fault with the same words.
      for (const action of ['create', 'update'] as const) {
        const { status, body } = await send(action, { ...texts(), id, title: 'Bad', ...change });
        assert.deepEqual([status, body.message], [400, message]);
      }
    }
    // Shows that no refused request left a new game behind or renamed the old one.
    assert.equal(await listed('bad'), undefined);
    // A title alone is too little for a new game, although it is enough for a change.
    assert.equal((await send('create', { title: 'Kite' })).status, 400);
    assert.equal((await send('create', texts(), developer)).status, 403);
  });
});
