/*
 * Runs the jam routes against one started platform, from creating and editing to mails, deletion
 * and the daily limit. The tests share the platform, a host, a guest and one picture, and they
 * build on each other's leftovers: addresses stay taken, and tries to create stay counted per
 * account. Their order therefore matters, and a new test should bring its own jam address and,
 * where limits or lists are concerned, its own users. The helpers send requests as a given user
 * and fill in a complete form, so a test names just what differs.
 */
import assert from 'node:assert/strict';
import { existsSync } from 'node:fs';
import { rename } from 'node:fs/promises';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { formOf, pictureFile } from '../../testing/forms.ts';
import { addGame } from '../../testing/games.ts';
import { addJam, inDays } from '../../testing/jams.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

/**
 * Taken from formOf itself, so the two cannot drift apart.
 */
type Form = Parameters<typeof formOf>[0];

describe('hosting a jam', () => {
  let platform: TestPlatform;
  let host: TestUser;
  let guest: TestUser;
  let picture: Uint8Array<ArrayBuffer>;
  before(async () => {
    platform = await TestPlatform.start();
    [host, guest] = [await platform.register(), await platform.register()];
    // Reaches the accounts that exist at this moment. Users registered inside the tests come later
    // and stay unverified, which one of them relies on.
    platform.change('UPDATE users SET isEmailVerified = 1');
    picture = await pictureFile();
  });
  after(() => platform[Symbol.asyncDispose]());

  // The body key is left out when there is none, rather than sent as undefined.
  const send = (user: TestUser, route: string, body?: object) =>
    platform.call(route, { token: user.token, ...(body && { body }) });
  // A form that is accepted as it stands; changes come last and replace single fields. The default
  // address can be used once, so other tests pass their own url.
  const create = (changes: Form = {}, user = host) =>
    send(
      user,
      'POST /api/jams',
      formOf({
        name: 'Duck Jam',
        text: '<p>Quack</p>',
        description: 'About ducks',
        url: 'duck-jam',
        primaryColor: '#0d0d0f',
        secondaryColor: '#0d6a97',
        icon: [picture],
        banner: [picture],
        votingType: 'rating',
        votingScope: 'participants',
        hiddenVotes: 'true',
        isPrivate: 'false',
        maxWinners: '1',
        automaticFinish: 'true',
        timeZone: 'Europe/Madrid',
        votingCategories: '["Art"]',
        ...changes,
      }),
    );
  const update = (jam: number, changes: Form, user = host) =>
    send(user, `PUT /api/jams/${jam}/update`, formOf(changes));
  // Takes an id or an address, as the route does. It gives undefined when the answer holds no jam.
  const read = async (jam: number | string, user = host) =>
    (await send(user, `GET /api/jams/${jam}`)).body.jam;
  // Looks at the disk, as a name in the answer does not prove that the file exists.
  const isStored = (name: string) =>
    existsSync(join(platform.settings.data, 'storage', 'jams', name));

  it('starts with a jam as it was described, open at its address', async () => {
    // No id is sent, so this code belongs to no jam until the form below brings it along.
    const { invitationCode } = (await send(host, 'PUT /api/jams/generate-invitation', {})).body;
    const customFields = [{ name: 'Tools', type: 'radio', options: ['Pen', 'Code'] }];
    const { status, body } = await create({
      isPrivate: 'true',
      invitationCode,
      startDate: inDays(1),
      endDate: inDays(3),
      customFields: JSON.stringify(customFields),
      tags: '["ducks"]',
      hosts: `[${guest.id},${host.id}]`,
    });
    assert.equal(status, 200, body.message);
    const jam = await read('duck-jam');
    assert.equal(jam.id, body.lastId);
    assert.deepEqual(
      [jam.invitationCode, jam.needsInvitation, jam.customFields, jam.tags, jam.votingEnd],
      [invitationCode, true, customFields, ['ducks'], null],
    );
    // The creator was in the list as well, but is not kept as a host of the own jam.
    assert.deepEqual(
      jam.hosts.map(({ id }: TestUser) => id),
      [guest.id],
    );
    assert.ok(isStored(jam.icon) && isStored(jam.banner));
    // Hosts find the jam here too. The guest manages no other one yet, which lets the whole list
    // be compared.
    const managed = await send(guest, 'GET /api/jams/managed-jams');
    assert.deepEqual(managed.body.jams, [{ id: jam.id, name: 'Duck Jam' }]);
  });

  it('is one jam when it is sent again with other words, as no answer came', async () => {
    // The attempt marks the form, so a second sending can be told from a new jam. End date and
    // host are here in order to be missing next time.
    const sent = { url: 'once', attempt: '1-2', endDate: inDays(1), hosts: `[${guest.id}]` };
    const first = (await create(sent)).body.lastId;
    const { icon } = await read(first);
    const address = 'GET /api/jams/url-exists?url=once&attempt=1-2';
    // The host's own earlier try does not block the address, while the guest, with the same
    // attempt, is told that it is taken.
    assert.equal((await send(host, address)).body.alreadyExists, false);
    assert.equal((await send(guest, address)).body.alreadyExists, true);
    // Leaves out the end date and the host, and changes the name.
    const again = await create({ url: 'once', attempt: '1-2', name: 'Goose Jam' });
    assert.deepEqual([again.status, again.body.lastId], [200, first]);
    const jam = await read('once');
    // What the second sending omits is emptied, not kept from the first.
    assert.deepEqual([jam.name, jam.endDate, jam.hosts], ['Goose Jam', null, []]);
    // The first icon has been replaced on the disk too, so a repeated form leaves no stray file.
    assert.deepEqual([isStored(icon), isStored(jam.icon)], [false, true]);
    // Another attempt is another jam, and for that the address is taken.
    assert.equal((await create({ url: 'once', attempt: '3-4' })).status, 400);

    // Its creator has found it all the same, and makes the next one out of the same form.
    const next = await create({ url: 'twice', attempt: '1-2', name: 'Swan Jam' });
    // The attempt alone is not enough: with a different address the same form makes a second jam.
    assert.notEqual(next.body.lastId, first);
    // From here on the first jam has a participant and is no longer found as an earlier try.
    await send(guest, `POST /api/jams/${first}/join`, {});
    // Same attempt and address as before, yet now refused like any taken address, and the jam
    // keeps its name.
    assert.equal((await create({ url: 'once', attempt: '1-2', name: 'Swan Jam' })).status, 400);
    assert.equal((await read(first)).name, 'Goose Jam');
  });

  it('refuses what no jam can be, and who may not host', async () => {
    // Each entry pairs the expected message with the one change that causes it. The first two
    // addresses would be ambiguous: jams are read by id and by address on the same route, so
    // "2026" could be an id, and "managed-jams" is a route of its own.
    const refused: [string, Form][] = [
      ['This URL is not available', { url: '2026' }],
      ['This URL is not available', { url: 'managed-jams' }],
      ['name must not be empty', { name: '' }],
      ['icon must be a file', { icon: [] }],
      ['That file is not a picture we can read', { banner: [new Uint8Array(9)] }],
      ['The jam must end after it starts', { startDate: inDays(2), endDate: inDays(1) }],
      [
        'Nobody could take part in this jam any more: choose later dates',
        { startDate: inDays(-2), endDate: inDays(-1) },
      ],
      ['Ratings need at least one category', { votingCategories: '[]' }],
      ['"How?" needs options', { customFields: '[{"name":"How?","type":"radio","options":[]}]' }],
      ['hosts must hold numbers of users', { hosts: '[99999]' }],
    ];
    // All of them share an address unless they test it. A jam left behind by one refusal would
    // show at the end, when that address is read.
    for (const [message, changes] of refused) {
      const { status, body } = await create({ url: 'another-jam', ...changes });
      assert.deepEqual([status, body.message], [400, message]);
    }
    assert.equal((await send(host, 'GET /api/jams/another-jam')).status, 404);
    // Registered after the start, so the email is not verified. The form itself is fine, and the
    // account is what gets refused.
    assert.equal((await create({}, await platform.register())).status, 403);
  });

  it('tells which addresses are free, a jam its own among them', async () => {
    // This jam keeps its address for the rest of the run; the next test needs it to be taken.
    const jam = addJam(platform, host, { url: 'taken' });
    // The query is put in as it is, so a call can append a second parameter.
    const isTaken = async (query: string) =>
      (await send(host, `GET /api/jams/url-exists?url=${query}`)).body.alreadyExists;
    assert.deepEqual(
      [await isTaken('taken'), await isTaken(`taken&jamId=${jam}`), await isTaken('free')],
      [true, false, false],
    );
  });

  it('changes only what was sent, for those who manage the jam', async () => {
    const { lastId: jam } = (await create({ url: 'moving-jam', endDate: inDays(1) })).body;
    // Kept for comparing the whole jam after the update, not just the changed fields.
    const before = await read(jam);
    assert.equal((await update(jam, { name: 'Mine' }, guest)).status, 403);
    // The address belongs to the jam of the test before.
    assert.equal((await update(jam, { url: 'taken' })).status, 400);
    // The text 'null' empties a date. Leaving the field out would keep the old one.
    const changes = { name: 'Goose Jam', endDate: 'null', banner: [picture] };
    assert.equal((await update(jam, { ...changes, newHosts: `[${guest.id}]` })).status, 200);
    const after = await read(jam);
    // Hosts and banner are blanked on both sides, because they are meant to differ. Everything
    // else has to be equal, which also catches a field that changes by accident.
    assert.deepEqual(
      { ...after, hosts: [], banner: '' },
      { ...before, name: 'Goose Jam', endDate: null, hosts: [], banner: '' },
    );
    assert.deepEqual([isStored(before.banner), isStored(after.banner)], [false, true]);

    // The same guest was refused above; the difference is newHosts in the update between.
    assert.equal((await update(jam, { description: 'From a host' }, guest)).status, 200);
    const remove = (user: TestUser) =>
      send(user, `DELETE /api/jams/${jam}/remove-host?hostId=${guest.id}`);
    // The guest is a host and may manage the jam, but the number is their own, and nobody removes
    // themselves.
    assert.equal((await remove(guest)).status, 403);
    assert.equal((await remove(host)).status, 200);
    // Shows that the right to edit went with the place among the hosts.
    assert.equal((await update(jam, { name: 'Mine' }, guest)).status, 403);
  });

  // The series is first, second, banned, fourth, each one pointing to the one before it.
  it('leads to each other edition, also of a series in which each continues the one before', async () => {
    const first = addJam(platform, host);
    const second = addJam(platform, host, { editionOf: first });
    // The gap in the middle: it must not be shown, but the series has to hold together across it.
    const banned = addJam(platform, host, { editionOf: second, bannedSince: inDays(-1) });
    const fourth = addJam(platform, host, { editionOf: banned });
    // Gives the id of the jam before, undefined if there is none to show, and the ids of the
    // others in the order they come.
    const editions = async (jam: number) => {
      const { editionOf, otherEditions } = await read(jam);
      return [editionOf?.id, otherEditions.map(({ id }: { id: number }) => id)];
    };
    // The first one lists the fourth and then the second, newest first, although the way to the
    // fourth leads through the banned jam.
    assert.deepEqual(await editions(first), [undefined, [fourth, second]]);
    assert.deepEqual(await editions(second), [first, [fourth]]);
    // The jam before the fourth is the banned one, so no predecessor is named, yet the two older
    // editions are still listed.
    assert.deepEqual(await editions(fourth), [undefined, [second, first]]);
  });

  it('keeps what votes rest on once the voting has begun, and what winners rest on after its end', async () => {
    // Voting began a day ago and has not ended, the state in which the first set of changes is
    // refused.
    const jam = addJam(platform, host, { votingStart: inDays(-1) });
    const customFields = JSON.stringify([{ name: 'Why?', type: 'input', options: [] }]);
    const later = { votingEnd: inDays(9), maxWinners: '3', customFields };
    // Each value differs from what the jam has where it matters to the votes already cast.
    const votes = { votingType: 'none', votingScope: 'hosts', votingCategories: '["Art"]' };
    // Sends each field in a request of its own, so that one refusal cannot hide another.
    // Promise.all keeps the order of the fields, whichever answer comes first.
    const statuses = async (fields: object) => {
      const changes = Object.entries(fields).map(([name, value]) => update(jam, { [name]: value }));
      return (await Promise.all(changes)).map(({ status }) => status);
    };
    assert.deepEqual(await statuses({ ...votes, endDate: inDays(9) }), [400, 400, 400, 400]);
    // Winners and questions do not touch votes, so they stay open until the end. These values are
    // stored now, and the last step sends them again.
    assert.deepEqual(await statuses(later), [200, 200, 200]);
    // Ends the jam directly in the table, which spares the test the way through the voting.
    platform.change('UPDATE jams SET finished = 1 WHERE id = ?', jam);
    const tooLate = { votingEnd: inDays(10), maxWinners: '1', customFields: '[]' };
    assert.deepEqual(await statuses(tooLate), [400, 400, 400]);
    assert.deepEqual(await statuses({ name: 'Crane Jam', isPrivate: 'false' }), [200, 200]);
    // The fields in later are closed by now, but they repeat what is stored: 3 winners against 3
    // winners is no change. A form that sends everything can still change the name.
    assert.equal((await update(jam, { name: 'Swan Jam', ...later })).status, 200);
  });

  it('gets no late games once it has ended', async () => {
    // Finished while its games were to be rated.
    const jam = addJam(platform, host, { finished: 1 });
    const openLate = () => send(host, `PUT /api/jams/${jam}/generate-late-submission`, {});
    assert.equal((await openLate()).status, 400);
    // Without voting the outcome has to be the same, so the refusal does not hang on the type of
    // voting.
    platform.change("UPDATE jams SET votingType = 'none' WHERE id = ?", jam);
    assert.equal((await openLate()).status, 400, 'its hosts have closed it');
  });

  it('takes the news that were sent about it along to its new address', async () => {
    // Made through the route rather than addJam, so that it has a real icon to be replaced.
    const { lastId: jam } = (await create({ url: 'old-place' })).body;
    await send(guest, `POST /api/jams/${jam}/join`, {});
    // The guest gets news when the jam is finished. For that its end has to lie in the past, and
    // without voting there is nothing else to wait for.
    platform.change('UPDATE jams SET endDate = ? WHERE id = ?', inDays(-1), jam);
    platform.change("UPDATE jams SET votingType = 'none' WHERE id = ?", jam);
    await send(host, `PUT /api/jams/${jam}/finish-jam-manual`, {});
    await update(jam, { url: 'new-place', name: 'Goose Jam', icon: [picture] });
    const { notifications } = (await send(guest, 'GET /api/notifications')).body;
    const { jamId, jamName, jamIcon } = notifications[0];
    // The news names the jam by its address. Its icon has to be on the disk, since the update has
    // removed the file the news was first sent with.
    assert.deepEqual([jamId, jamName, isStored(jamIcon)], ['new-place', 'Goose Jam', true]);
  });

  it('keeps answers with their questions when those change, and tells of new games', async () => {
    const [how, tools] = [
      { name: 'How?', type: 'input', options: [] },
      { name: 'Tools', type: 'check', options: ['Pen', 'Code'] },
    ];
    // The order counts: answers are sent as a list, and each one belongs to the question at the
    // same place.
    const jam = addJam(platform, host, { customFields: JSON.stringify([how, tools]) });
    const gameId = addGame(platform, guest, { launchDate: inDays(-1) });
    await send(guest, `POST /api/jams/${jam}/join`, {});
    // The second answer marks options by position: [false, true] leaves out "Pen" and chooses
    // "Code".
    const answers = ['By chance', [false, true]];
    // The questions go along with the answers as the sender saw them, which lets the server notice
    // that they have changed meanwhile.
    const submit = async (customFields: object[]) => {
      const entry = { gameId, isPendingGame: false, customJamFields: answers, customFields };
      return (await send(guest, `PUT /api/jams/${jam}/submit-game`, entry)).status;
    };
    // The hosts have changed them while the form was filled in.
    assert.equal(await submit([{ ...how, name: 'Who?' }, tools]), 403);
    // The same answers with the questions as they stand. The refusal before has left no entry that
    // would be in the way.
    assert.equal(await submit([how, tools]), 200);
    const { notifications } = (await send(host, 'GET /api/notifications')).body;
    assert.deepEqual(
      [notifications[0].type, notifications[0].fromUserName],
      ['jamGameUploaded', guest.nick],
    );
    // Three things at once: "Ink" moves "Code" from the second to the third place, a question is
    // put in between, and the other one gets a new name.
    const changed = [
      { ...tools, options: ['Ink', 'Pen', 'Code'] },
      { name: 'New', type: 'radio', options: ['Yes'] },
      { ...how, name: 'How come?' },
    ];
    // A new name alone, with the number of questions and their places unchanged.
    const reworded = [tools, { ...how, name: 'How did you find us?' }];
    // The rounds build on each other, each starting from the questions the last one left. First,
    // "Tools" as a text field stays empty and the answer goes to the unchanged question. Then
    // order, type and wording change without a loss. In the last round "Code" is still found
    // despite its new place, while the question that was both renamed and moved comes out as null.
    for (const [questions, responses] of [
      [
        [{ ...tools, type: 'input' }, how, tools],
        [null, 'By chance', 'Code'],
      ],
      [
        [tools, how],
        ['Code', 'By chance'],
      ],
      [
        [
          { ...tools, type: 'radio' },
          { ...how, type: 'textarea' },
        ],
        ['Code', 'By chance'],
      ],
      [reworded, ['Code', 'By chance']],
      [changed, ['Code', null, null]],
    ]) {
      await update(jam, { customFields: JSON.stringify(questions) });
      // Read from the game's page, without a token, so the answers are checked in the form
      // visitors get: the chosen option by name.
      const { game } = (await platform.call(`GET /api/games/${gameId}`)).body;
      assert.deepEqual(game.jam.customFieldsResponses, responses);
    }
  });

  it('puts chosen games first, in the order of their choice', async () => {
    const jam = addJam(platform, host);
    const games: number[] = [];
    // Each game gets its own author and is entered straight into the table, which skips joining
    // and the form.
    for (const user of [await platform.register(), await platform.register()]) {
      games.push(addGame(platform, user, { launchDate: inDays(-1) }));
      platform.change(
        'INSERT INTO jamSubmissions (jamId, userId, gameId, date) VALUES (?, ?, ?, ?)',
        ...[jam, user.id, games.at(-1)!, inDays(-1)],
      );
    }
    const [first, second] = games;
    // The list travels as JSON text inside the body, with one object per game.
    const select = (user: TestUser, ...ids: (number | undefined)[]) =>
      send(user, `POST /api/jams/${jam}/add-game-selection`, {
        games: JSON.stringify(ids.map((id) => ({ id }))),
      });
    const selected = async () =>
      (await send(host, `GET /api/jams/${jam}/submissions-selection`)).body.selection.map(
        ({ id }: { id: number }) => id,
      );
    // The guest neither made this jam nor hosts it.
    assert.equal((await select(guest, first)).status, 403);
    // An id that no game has.
    const gone = 99_999;
    // With nothing else in the list there is nothing to choose, so this is an error.
    assert.equal((await select(host, gone)).status, 404);
    // A missing game next to a real one is passed over, and choosing a game twice is no error
    // either.
    for (const ids of [[second], [gone, first], [second]]) {
      assert.equal((await select(host, ...ids)).status, 200);
    }
    // The second game was chosen first and keeps that place, although it was chosen once more at
    // the end.
    assert.deepEqual(await selected(), [second, first]);
    const query = `gameId=${second}&isPendingGame=false`;
    await send(host, `DELETE /api/jams/${jam}/remove-game-selection?${query}`);
    assert.deepEqual(await selected(), [first]);
  });

  it('lets people in or sends them away, and writes to them one by one', async () => {
    const jam = addJam(platform, host, { isPrivate: 1 });
    // One will ask to be let in, the other has nothing to do with the jam for now.
    const [waiting, stranger] = [await platform.register(), await platform.register()];
    await send(waiting, `POST /api/jams/${jam}/join`, {});
    const participants = async (user = host) =>
      (await send(user, `GET /api/jams/${jam}/participants?page=1&name=USER`)).body;
    // The body comes last, so a call can replace the title; what it leaves alone makes the same
    // letter again.
    const write = (body: object) =>
      send(host, `POST /api/jams/${jam}/send-jam-email`, { title: 'Soon', body: 'Hi', ...body });
    // Taking part does not open the list: the answer holds no participants at all, rather than an
    // empty list.
    assert.equal((await participants(waiting)).participants, undefined);
    assert.deepEqual(
      (await participants()).participants.map(
        ({ id, accepted }: TestUser & { accepted: boolean }) => [id, accepted],
      ),
      [[waiting.id, false]],
    );
    // Its host would think that they have read it.
    assert.equal((await write({ query: 'all' })).status, 400);
    assert.doesNotMatch(await platform.mailTo(waiting), /Subject: Soon/);

    const accept = ({ id }: TestUser) =>
      send(host, `PUT /api/jams/${jam}/accept-participant`, { participantId: id });
    // The stranger has not asked to join, so there is nobody to accept.
    assert.equal((await accept(stranger)).status, 404);
    assert.equal((await accept(waiting)).status, 200);
    const { notifications } = (await send(waiting, 'GET /api/notifications')).body;
    assert.equal(notifications[0].type, 'jamUserAccepted');
    await write({ query: 'all' });
    const mail = await platform.mailTo(waiting);
    // [^]+ also runs across line breaks, and with the m flag $ stands for the end of a line: the
    // link to the jam has to close its line.
    assert.match(mail, new RegExp(`Subject: Soon[^]+Hi[^]+/jams/${jam}$`, 'm'));
    // Participants must not learn the host's address from the letter.
    assert.doesNotMatch(mail, new RegExp(host.email));
    // The first letter once more, from a page that was loaded anew.
    await write({ query: 'all', title: 'Later' });
    // The repeated letter is accepted, but the mail read next is still "Later": who already has a
    // letter does not get it twice.
    assert.equal((await write({ query: 'all' })).status, 200);
    assert.match(await platform.mailTo(waiting), /Subject: Later/);

    // Whoever could not be written to gets the letter with the next try.
    const outbox = join(platform.settings.data, 'outbox');
    // Without its folder no mail can be put down, so sending fails on the server's side.
    await rename(outbox, `${outbox}.away`);
    assert.equal((await write({ query: 'all', title: 'Held up' })).status, 500);
    await rename(`${outbox}.away`, outbox);
    // The same letter as the failed one. Had the failure been noted as sent, it would be held back
    // now and never arrive.
    assert.equal((await write({ query: 'all', title: 'Held up' })).status, 200);
    assert.match(await platform.mailTo(waiting), /Subject: Held up/);

    // The value decodes to "üser", and ordinary users are to be found by it all the same.
    const found = await send(host, `GET /api/jams/${jam}/search-users?searchValue=%C3%BCser`);
    // Both sides are sorted because the order of the results does not matter here. The host can be
    // found as well as the participants.
    assert.deepEqual(
      found.body.users.map(({ id }: TestUser) => id).sort(),
      [host.id, waiting.id].sort(),
    );
    // A list of one's own choice does not reach beyond the jam: the stranger has no part in it,
    // the host does.
    assert.equal((await write({ query: 'custom', usersId: `[${stranger.id}]` })).status, 400);
    assert.equal((await write({ query: 'custom', usersId: `[${host.id}]` })).status, 200);
    assert.match(await platform.mailTo(host), /Subject: Soon/);

    await send(host, `DELETE /api/jams/${jam}/remove-participant?participantId=${waiting.id}`);
    assert.equal((await participants()).totalItems, 0);

    // Gives the marks in the order of the list, here first the one who joined first.
    const areAccepted = async () =>
      (await participants()).participants.map(({ accepted }: { accepted: boolean }) => accepted);
    // One after the other, so that the order of joining is certain. Having been accepted before
    // does not help: after the removal, waiting starts again.
    for (const user of [waiting, stranger]) await send(user, `POST /api/jams/${jam}/join`, {});
    // Becoming a host accepts the stranger, while the other goes on waiting.
    await update(jam, { newHosts: `[${stranger.id}]` });
    assert.deepEqual(await areAccepted(), [false, true], 'a host waits for nobody');
    // Once the jam is open there is nothing to wait for, so the update lets in whoever is left.
    await update(jam, { isPrivate: 'false' });
    assert.deepEqual(await areAccepted(), [true, true]);
  });

  it('lets nobody write to the whole platform', async () => {
    // A creator of its own, as the letters written here use up a daily allowance.
    const creator = await platform.register();
    const jam = addJam(platform, creator);
    // One more than the limit of 20. Each call gives the id of the new user, and the index keeps
    // the addresses apart.
    const ids = Array.from({ length: 21 }, (_, index) =>
      platform.change(
        "INSERT INTO users (email, nick, registerDate, language) VALUES (?, 'Somebody', '2026-01-01', 'en')",
        `somebody-${index}@example.com`,
      ),
    );
    const addHosts = (hosts: number[]) =>
      send(creator, `PUT /api/jams/${jam}/update`, formOf({ newHosts: JSON.stringify(hosts) }));
    // The list is refused as a whole, not cut down to 20.
    assert.match((await addHosts(ids)).body.message, /20 hosts at most/);
    // Leaving out the first makes exactly 20, which is still allowed.
    assert.equal((await addHosts(ids.slice(1))).status, 200);

    const write = () =>
      send(creator, `POST /api/jams/${jam}/send-jam-email`, {
        query: 'hosts',
        title: 'Buy',
        body: 'Now',
      });
    // The limit counts letters, not recipients: ten to all 20 hosts pass, even with the same words
    // each time, and the eleventh is refused.
    for (let letter = 0; letter < 10; letter++) assert.equal((await write()).status, 200);
    assert.match((await write()).body.message, /10 emails a day/);

    // Somebody who has written nothing yet, so that the refusal cannot come from the daily limit.
    const other = await platform.register();
    const banned = addJam(platform, other, { bannedSince: '2026-01-01' });
    const letter = { query: 'hosts', title: 'Buy', body: 'Now' };
    const refused = await send(other, `POST /api/jams/${banned}/send-jam-email`, letter);
    // The status alone could also mean a missing right, so the message has to mention the ban.
    assert.deepEqual([refused.status, /banned/.test(refused.body.message)], [403, true]);
  });

  it('goes on with a host or an administrator when its creator leaves, if others take part', async () => {
    const [creator, banned, other] = [
      await platform.register(),
      await platform.register(),
      await platform.register(),
    ];
    // Two administrators, of whom the first is about to be banned and must be passed over.
    const [away, administrator] = [
      await platform.register('ADMIN'),
      await platform.register('ADMIN'),
    ];
    for (const { id } of [banned, away]) {
      platform.change("UPDATE users SET bannedUntil = '2033-12-12' WHERE id = ?", id);
    }
    // One jam for each outcome: with hosts, with a participant but no host, and with somebody who
    // is still waiting.
    const [hosted, joined, waitedFor] = [
      addJam(platform, creator),
      addJam(platform, creator),
      addJam(platform, creator, { isPrivate: 1 }),
    ];
    // The banned host is entered first, so simply taking the first one would give the wrong
    // successor.
    for (const { id } of [banned, other]) {
      platform.change('INSERT INTO jamHosts (jamId, userId) VALUES (?, ?)', hosted, id);
    }
    // The guest takes part in the first two at once, but the third is private, and there the guest
    // just waits.
    for (const jam of [hosted, joined, waitedFor])
      await send(guest, `POST /api/jams/${jam}/join`, {});
    const query = new URLSearchParams({ password: creator.password });
    assert.equal((await send(creator, `DELETE /api/auth/delete-account?${query}`)).status, 200);
    // The first jam goes to the host who is not banned, the second, having no hosts, to the
    // administrator who is not banned. The third is gone, as a person who waits does not count as
    // taking part.
    assert.deepEqual(
      [(await read(hosted)).creator.id, (await read(joined)).creator.id, await read(waitedFor)],
      [other.id, administrator.id, undefined],
    );
    // The new creator has left the list of hosts, and the banned one keeps the place.
    assert.deepEqual(
      (await read(hosted)).hosts.map(({ id }: TestUser) => id),
      [banned.id],
    );
  });

  it('ends for good with the password of its creator', async () => {
    // Comes from the route, so that there are stored pictures whose removal can be checked.
    const { lastId: jam } = (await create({ url: 'short-jam' })).body;
    const { icon } = await read(jam);
    // The password is part of the address, so its special characters have to be encoded.
    const remove = (user: TestUser, password: string) =>
      send(user, `DELETE /api/jams/delete-jam/${jam}?password=${encodeURIComponent(password)}`);
    // Not even an administrator deletes the jam this way. The refusal comes before the password is
    // looked at, hence 403 and not 400.
    assert.equal((await remove(await platform.register('ADMIN'), 'x')).status, 403);
    assert.equal((await remove(host, 'wrong')).status, 400);
    assert.equal((await remove(host, host.password)).status, 200);
    assert.equal((await send(host, `GET /api/jams/${jam}`)).status, 404);
    // The name was read before the deletion, as the jam can no longer tell it.
    assert.equal(isStored(icon), false);
  });

  it('fills the list with no more jams a day than anybody needs', async () => {
    // Refused late, so that none of them takes long.
    const answers = [];
    // The guest has created no jam in the tests before, so the count starts at zero. With the
    // host, earlier tries would bring the refusal sooner.
    for (let jams = 0; jams < 31; jams++) {
      // The address is taken already, but that is checked after the pictures, so the broken icon
      // is what each try fails on.
      answers.push((await create({ url: 'duck-jam', icon: [new Uint8Array(1)] }, guest)).body);
    }
    // Index 29 is the 30th try: still let through the count and refused for its picture.
    assert.match(answers[29].message, /not a picture/);
    // Index 30 is the 31st, stopped by the count before the picture is read. Failed tries count as
    // well, for none of the 30 made a jam.
    assert.match(answers[30].message, /30 jams a day/);
  });
});
