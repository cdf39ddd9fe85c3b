/*
 * Tests a submitted game from its creation to its approval, rejection or deletion, through the
 * real routes and with real files in the storage folder. One platform and three accounts serve the
 * tests, so games that earlier ones created are still waiting later on. Several tests aim at
 * moments within a request: they start it without awaiting it, poll the storage until files show
 * that it is under way, change something, and then look at its outcome. The helpers in between
 * submit a form, upload a build, or bring an approval to its middle.
 */
import assert from 'node:assert/strict';
import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { setImmediate, setTimeout as wait } from 'node:timers/promises';
import sharp from 'sharp';
import { formOf, pictureFile } from '../../testing/forms.ts';
import { addGame, zipOf } from '../../testing/games.ts';
import { addJam, inDays } from '../../testing/jams.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

describe('a game that waits for approval', () => {
  let platform: TestPlatform;
  let developer: TestUser;
  let stranger: TestUser;
  let moderator: TestUser;

  before(async () => {
    platform = await TestPlatform.start();
    [developer, stranger] = [await platform.register(), await platform.register()];
    moderator = await platform.register('MODERATOR');
    // Submitting needs a verified address. The stranger is left unverified, which the test of the
    // refusals relies on.
    platform.change('UPDATE users SET isEmailVerified = 1 WHERE id = ?', developer.id);
  });
  after(() => platform[Symbol.asyncDispose]());

  // Submits a complete form that is accepted as it stands. The changes are spread last, so a test
  // names just the fields that matter to it. The second argument is the account, the developer
  // unless given.
  const submit = async (changes: Parameters<typeof formOf>[0] = {}, { token } = developer) =>
    platform.call('POST /api/pending-games/create', {
      token,
      body: formOf({
        title: 'Kite',
        description: '<p>Fly</p>',
        shortDescription: 'Fly',
        requirements: '{"storage":"1 MB"}',
        cover: [await pictureFile()],
        genres: '[26]',
        engine: 'Godot',
        technologies: '["C#"]',
        immediatePublish: 'false',
        linuxVersion: '1.0',
        linuxFileName: 'a.zip',
        linuxFileSize: '10',
        images: [await pictureFile(), await pictureFile('webp')],
        ...changes,
      }),
    });
  const get = (path: string, { token } = developer) =>
    platform.call(`GET /api/pending-games/${path}`, { token });

  it('is shown to its developer and to staff, with its pictures', async () => {
    const tutorials = '[{"title":"","parts":[{"title":"","type":"video","content":""}]}]';
    const { status, body } = await submit({
      urlIdentifier: 'kite',
      collaborators: `[${stranger.id}]`,
      codeAndTutorials: tutorials,
    });
    assert.equal(status, 200, body.message);

    const { game } = (await get(body.lastId)).body;
    assert.deepEqual(
      [game.title, game.developer.id, game.collaborators[0].id, game.genres[0].name],
      ['Kite', developer.id, stranger.id, 'Horror'],
    );
    assert.equal(game.images.length, game.imageNames.length);
    for (const picture of [game.cover, ...game.images]) {
      // Base64 of the bytes FF D8 FF, with which a JPEG begins, comes out as /9j/. One of the
      // pictures was sent as WebP, so they are converted on arrival.
      assert.match(picture, /^\/9j\//, 'a JPEG in Base64');
    }
    const { bucket } = platform.settings;
    const address = `${bucket}/pending-games/${game.imageNames[0]}`;
    // While the game waits, the plain address of a picture leads nowhere; the pictures come within
    // the answer instead.
    assert.equal((await fetch(address)).status, 404);

    const onProfile = async ({ token }: TestUser) => {
      const path = `GET /api/users/${developer.id}`;
      return (await platform.call(path, { token })).body.userProfile.games;
    };
    const [listed] = await onProfile(developer);
    // Two images were sent, but the entry on the profile carries one.
    assert.deepEqual([listed.title, listed.isPendingGame, listed.images.length], ['Kite', true, 1]);
    assert.match(listed.cover, /^\/9j\//);
    // The moderator can open the game by its number, yet doesn't find it on the developer's
    // profile.
    assert.deepEqual(await onProfile(moderator), []);

    const statusFor = async (user: TestUser) => (await get(body.lastId, user)).status;
    assert.deepEqual([await statusFor(moderator), await statusFor(stranger)], [200, 403]);

    const isTakenFor = async (user: TestUser) =>
      (await get('url-identifier-exists?urlIdentifier=kite', user)).body.alreadyExists;
    // Without the mark of an attempt, the address counts as taken for the developer of the game as
    // well.
    assert.deepEqual([await isTakenFor(stranger), await isTakenFor(developer)], [true, true]);
    const again = await submit({ urlIdentifier: 'kite' });
    assert.equal(again.body.message, 'This URL is not available', 'the first one keeps it');
  });

  it('shows the jam that it was made for, with the answers to its questions', async () => {
    const [tools, story, thanks] = [
      { name: 'Tools', type: 'check', options: ['Pen', 'Code'] },
      { name: 'Story', type: 'textarea', options: [] },
      { name: 'Thanks', type: 'textarea', options: [] },
    ];
    // Five characters a thousand times make 5000, the same length to which the answer about thanks
    // is padded below.
    const long = 'Once '.repeat(1000);
    const jam = addJam(platform, developer, {
      customFields: JSON.stringify([tools, story, thanks]),
    });
    // Hands in fixed answers together with the questions they were given to. The answers go by
    // position: [false, true] ticks the second of "Pen" and "Code", and so comes back as "Code".
    const enter = (questions: object[]) =>
      submit({
        jamId: `${jam}`,
        customJamFields: JSON.stringify([[false, true], long, 'To all'.padEnd(5000, '!')]),
        customFields: JSON.stringify(questions),
      });
    // The hosts have swapped two of them while the game was described.
    assert.equal((await enter([tools, thanks, story])).status, 403);
    const { body } = await enter([tools, story, thanks]);
    const { game } = (await get(body.lastId)).body;
    assert.deepEqual([game.jam.id, game.jam.customFieldsResponses[0]], [jam, 'Code']);
    // The long answer comes back whole, with the space at its end.
    assert.equal(game.jam.customFieldsResponses[1], long);
    // A published game may have the same number.
    const published = addGame(platform, developer, { id: body.lastId });
    assert.equal((await platform.call(`GET /api/games/${published}`)).body.game.jam, undefined);
  });

  it('enters the jam as its hosts have made it while the pictures were on their way', async () => {
    const [tools, story] = ['Tools', 'Story'].map((name) => ({ name, type: 'input', options: [] }));
    const jam = addJam(platform, developer, { customFields: JSON.stringify([tools, story]) });
    const entering = submit({
      jamId: `${jam}`,
      customJamFields: '["A pen","Once"]',
      customFields: JSON.stringify([tools, story]),
    });
    const storage = join(platform.settings.data, 'storage');
    const countFiles = () => readdirSync(storage, { recursive: true }).length;
    const earlier = countFiles();
    // A new file shows that the request has passed its first checks and is busy with the pictures.
    // Yielding with setImmediate lets pending work go on between two looks; a plain loop would
    // block this process.
    while (countFiles() === earlier) await setImmediate();
    const changed = JSON.stringify([story, tools]);
    // The change falls between the start of the request and its end, so a comparison made only at
    // the start would miss it.
    platform.change('UPDATE jams SET customFields = ? WHERE id = ?', changed, jam);
    assert.equal((await entering).status, 403, 'the answers belong to other questions now');
  });

  it('is there once, however often it is handed in because no answer came', async () => {
    const first = await submit({ urlIdentifier: 'echo', attempt: '1-2' });
    // The same mark means the same submission: the second try takes the place of the first,
    // address and new title included.
    const second = await submit({ urlIdentifier: 'echo', attempt: '1-2', title: 'Echo' });
    assert.equal(second.status, 200, second.body.message);
    assert.equal((await get(first.body.lastId)).status, 404);
    assert.equal((await get(second.body.lastId)).body.game.title, 'Echo');

    const isTaken = async (query = '') =>
      (await get(`url-identifier-exists?urlIdentifier=echo${query}`)).body.alreadyExists;
    // With its mark, the developer gets the address as free, because the game that holds it would
    // be replaced by the next try.
    assert.deepEqual([await isTaken(), await isTaken('&attempt=1-2')], [true, false]);

    // Its developer has found it, and goes on to the next game out of the same form.
    await upload(second.body.lastId, await zipOf({ play: 'x' }));
    // A build has arrived for the second game, so the same mark no longer replaces it and starts
    // another game instead. That one has no build and gives way to the last, hence 200, 404 and
    // 200.
    const next = await submit({ attempt: '1-2', title: 'Reply' });
    const last = await submit({ attempt: '1-2', title: 'Answer' });
    assert.deepEqual(
      [
        (await get(second.body.lastId)).status,
        (await get(next.body.lastId)).status,
        (await get(last.body.lastId)).status,
      ],
      [200, 404, 200],
    );

    // The first try was still at work when the line broke.
    await Promise.all(['Wind', 'Winds'].map((title) => submit({ attempt: '3-4', title })));
    const { pendingGames } = (await get('personal')).body;
    // Which of the two tries remains is left open, so the pattern accepts either title; the count
    // has to be one.
    const created = pendingGames.filter(({ title }: { title: string }) => /^Winds?$/.test(title));
    assert.equal(created.length, 1);

    // The jam closes before the second try: the first one was in time.
    const jam = addJam(platform, developer);
    const enter = (attempt: string) => submit({ attempt, jamId: `${jam}` });
    assert.equal((await enter('5-6')).status, 200);
    platform.change('UPDATE jams SET endDate = ? WHERE id = ?', inDays(-1), jam);
    // The mark 5-6 belongs to a game that entered in time, and its repeat is accepted after the
    // end. The mark 7-8 is new and comes too late.
    assert.deepEqual([(await enter('5-6')).status, (await enter('7-8')).status], [200, 403]);

    const other = await platform.register();
    platform.change('UPDATE users SET isEmailVerified = 1 WHERE id = ?', other.id);
    // The mark counts per account: somebody else using 1-2 leaves the developer's game alone.
    assert.equal((await submit({ attempt: '1-2' }, other)).status, 200);
    assert.equal((await get(second.body.lastId)).status, 200, 'others change nothing of it');
  });

  it('is in a jam that ends while its pictures are made, unless its votes are counted', async () => {
    const folder = join(platform.settings.data, 'storage/pending-games');
    const side = { width: 4000, height: 4000 };
    // Pictures of 4000 by 4000 pixels take long enough to make that the jam can be changed in the
    // meantime.
    const large = sharp({ create: { ...side, channels: 3, background: 'teal' } }).png();
    const images = Array<Uint8Array<ArrayBuffer>>(4).fill(new Uint8Array(await large.toBuffer()));
    // What happens to the jam while the pictures are made, and the status expected. Passing the
    // end date does no harm; being finished does, unless the jam has no voting.
    for (const [change, status] of [
      [`endDate = '${inDays(-1)}'`, 200],
      ['finished = 1', 403],
      ["finished = 1, votingType = 'none'", 200],
    ] as const) {
      const jam = addJam(platform, developer);
      const { length } = await readdir(folder);
      const entering = submit({ title: 'Late', jamId: `${jam}`, images });
      // Another file in the folder tells that the pictures are being made, and that the jam was
      // still open when the request began.
      while ((await readdir(folder)).length === length) await wait(5);
      platform.change(`UPDATE jams SET ${change} WHERE id = ?`, jam);
      assert.equal((await entering).status, status);
    }
    // The leniency is for requests already under way: a jam that was finished beforehand refuses
    // the game even without voting.
    const closed = addJam(platform, developer, { finished: 1, votingType: 'none' });
    assert.equal((await submit({ title: 'Late', jamId: `${closed}` })).status, 403);
    // Two of these were accepted. Left waiting, they would count towards the limit of ten games
    // for the developer, who submits more in the tests below.
    platform.change("DELETE FROM pendingGames WHERE title = 'Late'");
  });

  it('gets its address, texts and builds checked', async () => {
    addGame(platform, developer, { urlIdentifier: 'taken' });
    // Pairs of one wrong field and the message for it. The rest of the form is valid, so the
    // message must come from that field.
    const refusals: [Record<string, string>, string][] = [
      [{ urlIdentifier: 'taken' }, 'This URL is not available'],
      [{ title: ' ' }, 'title must not be empty'],
      [{ genres: '[999]' }, 'genres must hold numbers of genres'],
      [{ linuxFileName: '../a.zip' }, 'linuxFileName must name a zip file'],
      [{ linuxVersion: '' }, 'linuxVersion must not be empty'],
      [{ collaborators: '[999]' }, 'collaborators must hold numbers of users'],
      [{ eventKey: 'guess' }, 'Invalid event key'],
    ];
    for (const [changes, message] of refusals) {
      const { status, body } = await submit(changes);
      assert.deepEqual([status, body.message], [400, message]);
    }
    // The form itself is fine here; the account is the reason for the refusal, and the status is
    // 403 instead of 400.
    const unverified = await submit({}, stranger);
    assert.deepEqual(
      [unverified.status, unverified.body.message],
      [403, 'You need to verify your email first'],
    );
  });

  it('has nine others beside it at most', async () => {
    // A new account, because the developer has games waiting from other tests that would shift the
    // count.
    const eager = await platform.register();
    platform.change('UPDATE users SET isEmailVerified = 1 WHERE id = ?', eager.id);
    const answers = [];
    // One after the other, so it is certain which one is refused: ten are accepted and the
    // eleventh is not.
    for (let count = 0; count < 11; count++) answers.push(await submit({}, eager));
    assert.deepEqual(
      answers.map(({ status }) => status),
      [...Array(10).fill(200), 400],
    );
    assert.match(answers.at(-1)!.body.message, /10 of your games wait/);
  });

  it('changes its pictures and texts on its page', async () => {
    const id = (await submit()).body.lastId;
    const put = (action: string, body: object, { token } = developer) =>
      platform.call(`PUT /api/pending-games/${id}/${action}`, { token, body });

    const added = await put('upload-images', formOf({ images: [await pictureFile()] }));
    // Two images come with the form, and the one added makes three.
    assert.equal(added.body.images.length, 3);
    const { imageNames } = (await get(id)).body.game;
    assert.equal((await put('delete-image', { imageName: imageNames[0] })).status, 200);
    assert.match(
      (await put('update-cover', formOf({ cover: [await pictureFile('webp')] }))).body.newCover,
      /^\/9j\//,
    );
    const changes = formOf({ title: 'Dragon', images: [await pictureFile()] });
    assert.equal((await put('update', changes, stranger)).status, 403);
    assert.equal((await put('update', changes)).status, 200);
    const { game } = (await get(id)).body;
    // Three images, less the one deleted, plus the one sent with the update, are three again.
    assert.deepEqual([game.title, game.images.length], ['Dragon', 3]);
    // The former second image is now first, so deleting and adding keep the order of the others.
    assert.equal(game.imageNames[0], imageNames[1]);

    // Another window deletes one at the same moment.
    const pictures = join(platform.settings.data, 'storage', 'pending-games');
    // Takes away the file but leaves its name in the row, as a look in the middle of a deletion
    // would find it.
    rmSync(join(pictures, game.imageNames[0]));
    assert.equal(
      (await put('upload-images', formOf({ images: [await pictureFile()] }))).status,
      200,
    );
    const later = (await get(id)).body.game;
    // Three names were listed, so the new picture is the fourth, at index 3. The missing file
    // neither stops the upload nor shifts the list.
    assert.ok(existsSync(join(pictures, later.imageNames[3])));
  });

  /** Sends a build that was announced; a native one's manifest comes last. */
  async function upload(
    id: number,
    file: Buffer,
    fileName = 'a.zip',
    hasManifest = !fileName.startsWith('web'),
  ): Promise<void> {
    // By a convention of these tests, a name that starts with "web" stands for a browser build;
    // others are native.
    const build = { fileName, isHtmlGame: fileName.startsWith('web'), isJamGame: false };
    const { token } = developer;
    const opened = await platform.call(`POST /api/pending-games/${id}/init-upload`, {
      token,
      body: { ...build, fileSize: file.length },
    });
    const { urls, uploadId, manifestUrl } = opened.body;
    // The build goes up as a single part. The addresses are keyed from 0, while the parts are
    // numbered from 1 when the upload is completed.
    const sent = await fetch(urls['0'], { method: 'PUT', body: new Uint8Array(file) });
    const parts = [{ ETag: sent.headers.get('etag'), PartNumber: 1 }];
    const body = { ...build, pendingGameId: id, uploadId, parts };
    await platform.call('PUT /api/pending-games/complete-upload', { token, body });
    // Stopping here leaves a native build without its manifest, the state of an upload that broke
    // off at the end.
    if (!hasManifest) return;
    await fetch(manifestUrl, {
      method: 'PUT',
      headers: { 'content-type': 'application/json' },
      body: '{"path":"play","version":"1.0"}',
    });
  }

  it('becomes a game with all its files when staff approve it', async () => {
    platform.change(
      `INSERT INTO events (url, name, description, icon, banner, primaryColor, secondaryColor, eventKey)
       VALUES ('expo', 'Expo', '', '', '', '', '', 'sesame')`,
    );
    const jam = addJam(platform, developer, { votingType: 'single', votingScope: 'all' });
    const fields = {
      jamId: `${jam}`,
      eventKey: 'sesame',
      title: 'Approved',
      urlIdentifier: 'approved',
      htmlVersion: '2.0',
      htmlFileName: 'web.zip',
    };
    // The form has a Linux build by default and gets a browser build from the fields above, so two
    // builds have to arrive.
    const id = (await submit({ ...fields, collaborators: `[${stranger.id}]` })).body.lastId;
    const approve = ({ token }: TestUser) =>
      platform.call(`POST /api/pending-games/approve/${id}`, { token, body: {} });
    assert.equal((await approve(developer)).status, 403);
    assert.equal((await approve(moderator)).status, 400, 'no build has arrived');
    const file = await zipOf({ play: 'x' });
    await upload(id, await zipOf({ 'index.html': 'Play' }), 'web.zip');
    // Leaves out the manifest on purpose: the file is there, but the approval must still be
    // refused.
    await upload(id, file, 'a.zip', false);
    assert.equal((await approve(moderator)).status, 400, 'no launcher could start it');
    await upload(id, file);

    assert.equal((await platform.call('GET /api/pending-games', developer)).status, 403);
    // Part of the title is enough to find the game, in lower case too.
    const list = await platform.call('GET /api/pending-games?value=appro', moderator);
    assert.equal(list.body.totalItems, 1);
    const [listed] = list.body.pendingGames;
    assert.deepEqual([listed.linuxFile, listed.developer.id], ['a.zip', developer.id]);
    // In the staff's list the cover is an address that can be fetched. The same one must be dead
    // after the approval, as checked further down.
    assert.equal((await fetch(listed.cover)).status, 200);

    // Two moderators press the button at once. One of them must succeed, and the other must not
    // create a second game.
    const answers = await Promise.all([approve(moderator), approve(moderator)]);
    assert.equal(answers.filter(({ status }) => status === 200).length, 1, 'approved once');
    const { game } = (await platform.call('GET /api/games/approved')).body;
    assert.deepEqual(
      [game.title, game.linuxVersion, game.collaborators[0].id, game.event[0].url],
      ['Approved', '1.0', stranger.id, 'expo'],
    );
    const { bucket } = platform.settings;
    const build = await fetch(`${bucket}/games/${game.id}/linux/a.zip`);
    assert.deepEqual(Buffer.from(await build.arrayBuffer()), file);
    // The browser build is unpacked for players, while the native one above is handed on byte for
    // byte as a zip.
    const page = await fetch(`${bucket}/games/html/${game.id}/data/index.html`);
    assert.equal(await page.text(), 'Play');
    for (const picture of [game.cover, ...game.images]) {
      assert.equal((await fetch(`${bucket}/games/${picture}`)).status, 200);
    }
    assert.equal((await fetch(listed.cover)).status, 404);
    assert.equal((await get(id)).body.approvedAs, game.id, 'links from before lead on');
    const deletion = `DELETE /api/pending-games/${id}?password=${developer.password}`;
    // Once approved, the waiting game can't be deleted by its old number, even with the right
    // password.
    assert.equal((await platform.call(deletion, developer)).status, 409);
    const { notifications } = (await platform.call('GET /api/notifications', developer)).body;
    assert.equal(notifications[0].type, 'gameApproved');

    // Whoever looks at the games of the jam, or hands them in, still sees it as it was.
    const vote = { token: developer.token, body: { gameId: id, isPendingGame: true } };
    // Takes the game out of the jam, so that handing it in below has something to do. Both calls
    // name it by its old number and as pending, though it has been published.
    platform.change('DELETE FROM jamSubmissions WHERE jamId = ?', jam);
    assert.equal((await platform.call(`PUT /api/jams/${jam}/submit-game`, vote)).status, 200);
    const now = new Date().toISOString();
    // Ends the submissions and opens the voting at this moment. The numbered parameter ?1 sets
    // both dates from one value.
    platform.change('UPDATE jams SET endDate = ?1, votingStart = ?1 WHERE id = ?2', now, jam);
    assert.equal((await platform.call(`POST /api/jams/${jam}/vote-game`, vote)).status, 200);
  });

  /** Folders of browser games that have been approved. */
  const approvedFolders = () => {
    const storage = join(platform.settings.data, 'storage/games/html');
    // Before the first approval of a browser game the folder may not exist, which counts as empty.
    return existsSync(storage) ? readdirSync(storage).map((name) => join(storage, name)) : [];
  };

  /** Until many files are on their way to players; another build waits to take their place. */
  async function beginApproval() {
    const id = (await submit({ htmlVersion: '1', htmlFileName: 'web.zip' })).body.lastId;
    await upload(id, await zipOf({ play: 'x' }));
    // Uploads two browser builds of 401 files each, one after the other. Every file of a build
    // holds the same word, so a single file tells which build it came from.
    for (const text of ['seen', 'new']) {
      const parts = Array.from({ length: 400 }, (_, part) => [`${part}.txt`, text]);
      const file = await zipOf({ ...Object.fromEntries(parts), 'index.html': text });
      await upload(id, file, 'web.zip');
    }
    const others = approvedFolders();
    const { token } = moderator;
    const approved = platform.call(`POST /api/pending-games/approve/${id}`, { token, body: {} });
    // A new folder means that the approval has begun to put files in place but still has many to
    // go.
    while (approvedFolders().length === others.length) await setImmediate();
    // The approval is handed back inside an object, so awaiting this function doesn't await the
    // approval too. The caller goes on while it is still running.
    return { id, others, approved };
  }

  it('becomes the game that staff have seen, also while its developer updates it', async () => {
    const { id, others, approved } = await beginApproval();
    // Not awaited at once, so the rejection and the update below both meet the running approval.
    const rejected = platform.call(`PUT /api/pending-games/reject/${id}`, {
      token: moderator.token,
      body: { reason: 'Broken' },
    });
    const updated = await platform.call(
      `PUT /api/pending-games/${id}/update-pending-game-version`,
      {
        token: developer.token,
        body: { htmlFileName: 'web.zip', htmlVersion: '2' },
      },
    );
    // The approval wins: the rejection no longer finds a waiting game, and the update is turned
    // down as a conflict.
    const answers = [await approved, await rejected, updated];
    assert.deepEqual(
      answers.map(({ status }) => status),
      [200, 404, 409],
    );
    const folder = join(
      approvedFolders().find((path) => !others.includes(path))!,
      'data',
    );
    const texts = readdirSync(folder).map((name) => readFileSync(join(folder, name), 'utf8'));
    // A single word among the files means that no file of the waiting build slipped into the
    // published game.
    assert.deepEqual([...new Set(texts)], ['seen']);
  });

  it('is gone with its developer, also while staff approve it', async () => {
    const { token } = await platform.register('ADMIN');
    const author = await platform.register();
    const { id, others, approved } = await beginApproval();
    // The helper submits as the shared developer. Handing the game to another account lets that
    // one be deleted without harm to the other tests.
    platform.change('UPDATE pendingGames SET developerId = ? WHERE id = ?', author.id, id);
    const deleted = await platform.call(`DELETE /api/users/${author.id}`, { token });
    assert.equal(deleted.status, 200);
    assert.equal((await approved).body.message, 'There is no such game');
    // The folder that the approval had begun must be gone again, leaving those from before.
    assert.deepEqual(approvedFolders(), others);
  });

  it('goes when staff reject it, and its developer hears why and gets the texts back', async () => {
    const parts = [
      { title: 'How it flies', type: 'text', content: '<p>With <b>wind</b></p><p>and luck</p>' },
      { title: '', type: 'code', content: 'List<Kite> kites;' },
    ];
    const codeAndTutorials = JSON.stringify([{ title: 'Episode', parts }]);
    const id = (await submit({ codeAndTutorials })).body.lastId;
    const reject = ({ token }: TestUser, reason: string) =>
      platform.call(`PUT /api/pending-games/reject/${id}`, { token, body: { reason } });
    assert.equal((await reject(developer, 'Mine')).status, 403);
    // A reason is required, and the refused call leaves the game in place for the next one.
    assert.equal((await reject(moderator, '')).status, 400);
    assert.equal((await reject(moderator, 'Broken')).status, 200);
    assert.equal((await get(id)).status, 404);
    const { notifications } = (await platform.call('GET /api/notifications', developer)).body;
    assert.deepEqual([notifications[0].type, notifications[0].reason], ['gameRejected', 'Broken']);
    const mail = await platform.mailTo(developer);
    assert.match(mail, /not been approved[^]+Reason: Broken/);
    // The texts arrive as plain text: tags are dropped and paragraphs set apart. The angle
    // brackets of the code part are content, not markup, and have to survive.
    assert.match(mail, /How it flies\s+With wind\s+and luck\s+List<Kite> kites;/);
  });

  it('goes with a build that is just being unpacked', async () => {
    const id = (await submit({ htmlVersion: '1', htmlFileName: 'web.zip' })).body.lastId;
    // A thousand empty files keep the unpacking busy for a while without making the upload large.
    const parts = Array.from({ length: 1000 }, (_, part) => [part, '']);
    const file = await zipOf({ ...Object.fromEntries(parts), 'index.html': '' });
    const arriving = upload(id, file, 'web.zip');
    const storage = join(platform.settings.data, 'storage');
    // The two places where files of this game may appear; whichever comes first ends the wait
    // below.
    const folders = ['pending-games', 'pending-games-html'].map(
      (name) => `${storage}/${name}/${id}`,
    );
    while (!folders.some(existsSync)) await setImmediate();
    const rejected = await platform.call(`PUT /api/pending-games/reject/${id}`, {
      token: moderator.token,
      body: { reason: 'Broken' },
    });
    assert.equal(rejected.status, 200);
    // The upload may still be working after the rejection. Looking at the folders only once it has
    // ended shows that it doesn't bring them back.
    await arriving;
    assert.deepEqual(folders.filter(existsSync), []);
  });

  it('gives its builds to its developer and to staff only, once they have arrived', async () => {
    const id = (await submit()).body.lastId;
    const file = await zipOf({ play: 'x' });
    const body = { fileName: 'a.zip', fileSize: file.length, isHtmlGame: false, isJamGame: false };
    const open = { token: stranger.token, body };
    assert.equal(
      (await platform.call(`POST /api/pending-games/${id}/init-upload`, open)).status,
      403,
    );
    // The name was announced with the form, but no file is shown until the upload is complete.
    assert.equal((await get(id)).body.game.linuxFile, null);
    await upload(id, file);
    assert.equal((await get(id)).body.game.linuxFile, 'a.zip');

    const replace = (body: object) =>
      platform.call(`PUT /api/pending-games/${id}/update-pending-game-version`, {
        token: developer.token,
        body,
      });
    // No macOS build was uploaded, so it can't be named as a new release. The Linux one has
    // arrived and may get a new version under its old file name.
    assert.equal((await replace({ macFileName: 'b.zip', macVersion: '2' })).status, 400);
    assert.equal((await replace({ linuxFileName: 'a.zip', linuxVersion: '2' })).status, 200);
    assert.equal((await get(id)).body.game.linuxVersion, '2');

    const address = (user: TestUser) => get(`download?id=${id}&os=linux`, user);
    assert.equal((await address(stranger)).status, 403);
    const { url } = (await address(moderator)).body;
    assert.deepEqual(Buffer.from(await (await fetch(url)).arrayBuffer()), file);
    // Without its query the address gives nothing, so what makes the download work is in that
    // part.
    assert.equal((await fetch(url.split('?')[0])).status, 404);
  });

  it('takes a build that was announced but never came, under the version announced', async () => {
    const id = (await submit({ htmlVersion: '1', htmlFileName: 'web.zip' })).body.lastId;
    const release = (builds: object) =>
      platform.call(`PUT /api/pending-games/${id}/update-pending-game-version`, {
        token: developer.token,
        body: builds,
      });
    const html = (htmlFileName: string) => release({ htmlFileName, htmlVersion: '1' });
    // Version 1 was announced with web.zip, but naming the file is not enough while it hasn't
    // arrived.
    assert.match((await html('web.zip')).body.message, /has not been uploaded/);
    await upload(id, await zipOf({ 'index.html': 'Play' }), 'web-2.zip');
    // A differently named file takes the place of the one that never came, and keeps version 1 as
    // announced.
    assert.equal((await html('web-2.zip')).status, 200);
    assert.equal((await get(id)).body.game.htmlFile, 'web-2.zip');
    await upload(id, await zipOf({ 'index.html': 'Play on' }), 'web-3.zip');
    assert.equal((await html('web-3.zip')).status, 200, 'no launcher knows that version yet');
    assert.equal((await get(id)).body.game.htmlFile, 'web-3.zip');

    // Likewise where the line broke before the manifest.
    await upload(id, await zipOf({ play: 'x' }), 'a.zip', false);
    await upload(id, await zipOf({ play: 'x' }), 'a-2.zip');
    // The version is the one from the form. The first upload stopped short of its manifest, so a
    // second file may still come under 1.0.
    const native = { linuxFileName: 'a-2.zip', linuxVersion: '1.0' };
    assert.equal((await release(native)).status, 200);
  });

  it('is listed for its developer, who deletes it with the password', async () => {
    const id = (await submit()).body.lastId;
    const listed = async () => (await get('personal')).body.pendingGames;
    const [newest] = await listed();
    assert.deepEqual([newest.id, newest.title], [id, 'Kite']);
    // In this list the cover is a complete data address, unlike the bare Base64 on the game's own
    // page.
    assert.match(newest.cover, /^data:image\/jpeg;base64,\/9j\//);

    const remove = (password: string, { token } = developer) =>
      platform.call(`DELETE /api/pending-games/${id}?password=${encodeURIComponent(password)}`, {
        token,
      });
    assert.equal((await remove('wrong password')).status, 400);
    // The moderator gives a password that is right for their own account, so the refusal is about
    // whose game it is.
    assert.equal((await remove(moderator.password, moderator)).status, 403);
    assert.equal((await remove(developer.password)).status, 200);
    // The list may be empty after the deletion, hence the optional access; undefined differs from
    // the number as well.
    assert.notEqual((await listed())[0]?.id, id);
  });
});
