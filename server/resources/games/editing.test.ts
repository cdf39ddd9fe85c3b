/*
 * Exercises the routes that edit a game, from texts and pictures to collaborators, deletion,
 * publishing and bans. The tests of the first suite share one platform, developer and game, and
 * build on what earlier ones left; the last deletes the game and so has to stay last. There, `put`
 * acts as the developer unless another user is given, and `shown` reads the game back, so that
 * checks go by what was stored. The second suite starts a platform of its own and follows one game
 * through its states.
 */
import assert from 'node:assert/strict';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { formOf, pictureFile } from '../../testing/forms.ts';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type Answer, type TestUser } from '../../testing/test-platform.ts';

describe('the developers of a game', () => {
  let platform: TestPlatform;
  let developer: TestUser;
  let game: number;

  before(async () => {
    platform = await TestPlatform.start();
    developer = await platform.register();
    // Occupies an address word, so that a later test can be refused the same one.
    addGame(platform, developer, { urlIdentifier: 'taken' });
    // Starts with one video, which shows later whether an update adds videos or replaces them.
    game = addGame(platform, developer, {
      videos: '["https://www.youtube.com/embed/aaaaaaaaaaa"]',
    });
  });
  after(() => platform[Symbol.asyncDispose]());

  const put = (action: string, body: object, { token } = developer) =>
    platform.call(`PUT /api/games/${game}/${action}`, { token, body });
  const shown = async () =>
    (await platform.call(`GET /api/games/${game}`, { token: developer.token })).body.game;

  it('change its texts, pictures and settings in one go', async () => {
    const answer = await put(
      'update',
      formOf({
        title: 'New name',
        requirements: '{"storage":"2 GB"}',
        genres: '[26,32]',
        videos: '["https://www.youtube.com/watch?v=dQw4w9WgXcQ&t=4"]',
        codeAndTutorials: '[{"title":"","parts":[{"title":"","type":"text","content":"Hi"}]}]',
        urlIdentifier: 'new-name',
        teamSize: '3',
        isPrivate: 'true',
        cover: [await pictureFile()],
        favicon: [await pictureFile()],
        images: [await pictureFile(), await pictureFile('webp')],
      }),
    );
    assert.equal(answer.status, 200, answer.body.message);
    const changed = await shown();
    // `shortDescription` was not sent and keeps the value it had: an update touches just the
    // fields it contains.
    assert.deepEqual(
      [changed.title, changed.shortDescription, changed.urlIdentifier, changed.teamSize],
      ['New name', 'A game', 'new-name', 3],
    );
    assert.deepEqual(changed.genres, [
      { id: 26, name: 'Horror' },
      { id: 32, name: 'Puzzle' },
    ]);
    assert.equal(JSON.parse(changed.requirements).storage, '2 GB');
    // `hasTutorials` was never sent itself; it follows from the course in `codeAndTutorials`.
    assert.deepEqual(
      [changed.isPrivate, changed.hasTutorials, changed.images.length],
      [true, true, 2],
    );
    // The new video is appended to the one from the start. The last 11 characters are YouTube's id
    // for it, so the check also proves that `&t=4` was cut off.
    assert.deepEqual(
      changed.videos.map((video: string) => video.slice(-11)),
      ['aaaaaaaaaaa', 'dQw4w9WgXcQ'],
    );
    const { bucket } = platform.settings;
    // The game names the large version of a picture, and the other sizes lie beside it under the
    // same name with the size exchanged. The favicon's name lacks the game's folder, so that is
    // put in front.
    for (const file of [
      changed.cover,
      changed.cover.replace('large', 'small'),
      changed.images[1].replace('large', 'medium'),
      `${game}/${changed.favicon}`,
    ]) {
      assert.equal((await fetch(`${bucket}/games/${file}`)).status, 200, file);
    }
  });

  it('keep a course of code and tutorials, which everybody can read', async () => {
    const course = (): Promise<Answer> =>
      platform.call(`GET /api/games/${game}/code-and-tutorials`, { token: developer.token });
    const part = { title: '', type: 'code', content: 'let a', language: 'js', description: null };
    const untouched = { title: '', parts: [{ ...part, type: 'video', content: '' }] };
    // An untouched section stands before the filled one and another is sent after it. The one in
    // front is kept and the one at the end dropped, so three sections are sent and two come back.
    const begun = [untouched, { title: 'Two', parts: [part] }];
    const codeAndTutorials = JSON.stringify(begun);
    const sent = JSON.stringify([...begun, untouched]);
    await put('update', formOf({ codeAndTutorials: sent }));
    assert.equal((await course()).body.codeAndTutorials, codeAndTutorials);

    await put('delete-code-tutorials', {});
    const { body } = await course();
    assert.deepEqual([body.codeAndTutorials, body.gameData.id], ['[]', game]);
  });

  it('empty what may be empty', async () => {
    // An empty address word and a team size of 0 both clear the value, and are read back as
    // `null`.
    await put('update', formOf({ urlIdentifier: '', teamSize: '0', isPrivate: 'false' }));
    const { urlIdentifier, teamSize, isPrivate } = await shown();
    assert.deepEqual([urlIdentifier, teamSize, isPrivate], [null, null, false]);
  });

  it('are refused wrong values, and then nothing changes', async () => {
    const before = await shown();
    const text = new Uint8Array(Buffer.from('no picture'));
    // Each entry pairs the wrong fields with a pattern that the message must match, which proves
    // that the request failed for the intended reason.
    const refused: [Parameters<typeof formOf>[0], RegExp][] = [
      [{ title: 'x'.repeat(61) }, /title/],
      [{ genres: '[1]' }, /genres/],
      [{ technologies: '[]' }, /technologies/],
      [{ teamSize: '2.5' }, /teamSize/],
      [{ htmlResolution: '800' }, /htmlResolution/],
      [{ urlIdentifier: 'taken' }, /URL/],
      // Words of the API's own, also where the game waited for approval.
      [{ urlIdentifier: 'popular' }, /URL/],
      [{ urlIdentifier: 'approve' }, /URL/],
      [{ urlIdentifier: '2048' }, /URL/],
      [{ urlIdentifier: 'Two Words' }, /kebab/],
      [{ videos: '["https://example.com/watch?v=dQw4w9WgXcQ"]' }, /video/],
      [{ images: [await pictureFile(), text] }, /picture/],
      [{ images: Array(11).fill(await pictureFile()) }, /Max/],
      [{ favicon: [text] }, /favicon/],
    ];
    for (const [fields, message] of refused) {
      // The valid `description` goes along each time. Were part of a refused update stored, the
      // comparison after the loop would find the changed text.
      const answer = await put('update', formOf({ description: 'changed', ...fields }));
      assert.equal(answer.status, 400);
      assert.match(answer.body.message, message);
    }
    assert.deepEqual(await shown(), before);
  });

  it('find each picture once that they sent again, because no answer came', async () => {
    const [first, second] = [await pictureFile(), await pictureFile('webp')];
    // Sends an update under the name of an attempt and returns how many pictures the game has
    // afterwards.
    const send = async (attempt: string, title: string, ...images: (typeof first)[]) => {
      const { status } = await put('update', formOf({ title, attempt, images }));
      assert.equal(status, 200);
      return (await shown()).images.length;
    };
    const before = (await shown()).images.length;
    // The first try was still at work when the line broke.
    await Promise.all([send('a', 'Kite', first), send('a', 'Kites', first)]);
    // Three requests of attempt `a` carried `first`, and one of them `second` too. Each picture
    // was added once, which makes two more than before.
    assert.equal(await send('a', 'Dragon', first, second), before + 2);
    // A new attempt means that the same picture is wanted again, so the count rises to three more.
    assert.equal(await send('b', 'Dragon', first), before + 3, 'wanted another time');
    const { images } = await shown();
    // New pictures stand at the end of the list, so the slice holds exactly the three added here.
    // They are deleted one after another.
    for (const imageName of images.slice(before)) await put('delete-image', { imageName });
    // Attempt `b` has sent this picture before, but it is no longer in the gallery, so it is added
    // again instead of being taken for a repetition.
    assert.equal(await send('b', 'Dragon', first), before + 1, 'was deleted meanwhile');
  });

  it('manage the gallery', async () => {
    const { body } = await put('upload-images', formOf({ images: [await pictureFile()] }));
    const last = body.images.at(-1);
    // The second window asks for a picture that is already gone and still gets 200.
    for (const window of ['first', 'second']) {
      assert.equal((await put('delete-image', { imageName: last })).status, 200, window);
    }
    assert.ok(!(await shown()).images.includes(last));
    // The file has to be gone from the bucket too, not just its name from the list.
    assert.equal((await fetch(`${platform.settings.bucket}/games/${last}`)).status, 404);
    const video = 'https://www.youtube.com/embed/bbbbbbbbbbb';
    // The short link is stored in its embed form, and that is also the name by which it is
    // deleted.
    const attached = await put('attach-video', { video: 'https://youtu.be/bbbbbbbbbbb' });
    assert.equal(attached.body.videos.at(-1), video);
    assert.equal((await put('delete-video', { videoName: video })).status, 200);
    assert.ok(!(await shown()).videos.includes(video));
    // Two digits and nine letters give 11 characters, the length of a YouTube id. The links from
    // 10 to 20 are therefore well formed and distinct, and can be refused for their number alone.
    const many = Array.from(
      { length: 11 },
      (_, index) => `https://youtu.be/${10 + index}ccccccccc`,
    );
    const { status } = await put('update', formOf({ videos: JSON.stringify(many) }));
    assert.equal(status, 403, 'not to be taken for a wrong link');
    assert.match(
      (await put('update-cover', formOf({ cover: [await pictureFile()] }))).body.newCover,
      /large/,
    );
  });

  it('leave no cover behind that two windows replace at the same moment', async () => {
    const pictures = join(platform.settings.data, 'storage', 'games');
    const save = async () => put('update', formOf({ cover: [await pictureFile()] }));
    // Gives the game a cover first, so that the saves below replace files instead of adding the
    // first ones.
    await save();
    const { length } = readdirSync(pictures);
    await Promise.all([save(), save()]);
    // Each cover brings as many files as it replaces. A higher count would mean that one of the
    // two simultaneous saves left its files behind.
    assert.equal(readdirSync(pictures).length, length);
  });

  it('work with others, who may edit but not delete', async () => {
    const friend = await platform.register();
    const stranger = await platform.register();
    const collaborators = JSON.stringify([friend.id]);
    const add = await platform.call(`POST /api/games/${game}/add-collaborators`, {
      token: developer.token,
      body: { collaborators },
    });
    assert.equal(add.status, 200);
    // The styles are JSON text whose values are JSON text again, hence the doubled escapes. A
    // colour is accepted, while `position` below is refused.
    const change = { styles: '{"background":"{\\"color\\":\\"red\\"}"}' };
    assert.equal((await put('update-styles', change, friend)).status, 200);
    assert.equal((await put('update-styles', change, stranger)).status, 403);
    const styles = { styles: '{"background":"{\\"position\\":\\"fixed\\"}"}' };
    assert.equal((await put('update-styles', styles)).status, 400);

    const remove = ({ token }: TestUser, id: number) =>
      platform.call(`DELETE /api/games/${game}/remove-collaborator?collaboratorId=${id}`, {
        token,
      });
    // A collaborator cannot remove anybody, not even themselves.
    assert.equal((await remove(friend, friend.id)).status, 403);
    const erase = ({ token }: TestUser, password: string) =>
      platform.call(`DELETE /api/games/delete-published/${game}?password=${password}`, { token });
    // The password is the friend's own and correct, so the refusal comes from the missing right to
    // delete. The developer's wrong password further down gives 400 instead.
    assert.equal((await erase(friend, friend.password)).status, 403);
    assert.equal((await remove(developer, friend.id)).status, 200);
    // The same change that the friend could make before is refused as soon as they are removed.
    assert.equal((await put('update-styles', change, friend)).status, 403);
    assert.equal((await erase(developer, 'wrong')).status, 400);
    assert.equal((await erase(developer, developer.password)).status, 200);
    assert.equal((await platform.call(`GET /api/games/${game}`)).status, 404);
  });
});

describe('the life of a published game', () => {
  it('goes from its launch to a ban and back', async () => {
    await using platform = await TestPlatform.start();
    const developer = await platform.register();
    const moderator = await platform.register('MODERATOR');
    const admin = await platform.register('ADMIN');
    const game = addGame(platform, developer, { isPublished: 0 });
    const put = async (action: string, { token }: TestUser, body = {}) =>
      (await platform.call(`PUT /api/games/${game}/${action}`, { token, body })).status;
    // Asks without a token, and so sees what a visitor sees.
    const isPublic = async () => (await platform.call(`GET /api/games/${game}`)).status === 200;

    assert.equal(await isPublic(), false);
    assert.equal(await put('publish', developer), 200);
    assert.equal(await isPublic(), true);
    assert.equal(await put('feature', moderator), 403);
    assert.equal(await put('feature', admin), 200);
    // There is no ban yet, so there is nothing to ask a new look for. The same request succeeds
    // once the game is banned.
    assert.equal(await put('send-revalidation', developer), 400);
    assert.equal(await put('ban', developer, { reason: 'Mine' }), 403);
    assert.equal(await put('ban', moderator, { reason: 'Stolen pictures' }), 200);
    assert.equal(await isPublic(), false);
    assert.equal(await put('send-revalidation', developer), 200);
    // Read with the developer's token, because the banned game is hidden from visitors. It is
    // still marked as featured: the ban leaves that flag alone.
    const { body } = await platform.call(`GET /api/games/${game}`, { token: developer.token });
    assert.deepEqual(
      [body.game.isFeatured, body.game.banInfo.reason, body.game.banInfo.revalidationSent],
      [true, 'Stolen pictures', true],
    );
    const news = await platform.call('GET /api/notifications', { token: developer.token });
    assert.equal(news.body.notifications[0].type, 'gameBanned');
    assert.equal(await put('unban', moderator), 200);
    // Lifting the ban is enough to make the game public; it need not be published again.
    assert.equal(await isPublic(), true);
  });
});
