/*
 * Takes events through creation, change, entry of games, display on the home page and deletion,
 * over HTTP and with looks into the stored files. One platform, an administrator, a host and a
 * picture are shared, while each test creates its own events with words from a counter, so that
 * addresses and keys do not collide. The home page is the exception: its test expects no active
 * event when it starts, so the tests before it must not leave one on.
 */
import assert from 'node:assert/strict';
import { access, readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { formOf, pictureFile } from '../../testing/forms.ts';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

type Fields = Parameters<typeof formOf>[0];

describe('events', () => {
  let platform: TestPlatform;
  let admin: TestUser;
  let host: TestUser;
  let picture: Uint8Array<ArrayBuffer>;
  before(async () => {
    platform = await TestPlatform.start();
    admin = await platform.register('ADMIN');
    host = await platform.register();
    picture = await pictureFile();
  });
  after(() => platform[Symbol.asyncDispose]());

  // Without a body the property is left out altogether, and without a user the token is undefined,
  // which makes the call an anonymous one.
  const send = (user: TestUser | undefined, route: string, body?: object) =>
    platform.call(route, { token: user?.token, ...(body && { body }) });

  // Gives each event a word of its own: the first has the address event-1 and the key "key of
  // event-1".
  let created = 0;
  // The changes are spread last, so a test can replace any default field. The word is returned
  // even if the address was replaced, as tests derive the key and title from it.
  const create = async (changes: Fields = {}, user = admin) => {
    const word = `event-${++created}`;
    const fields: Fields = {
      name: word,
      description: '<p>Games</p>',
      url: word,
      eventKey: `key of ${word}`,
      primaryColor: '#000',
      secondaryColor: '#fff',
      icon: [picture],
      banner: [picture],
      homeBanner: [picture],
      hosts: `[${host.id}]`,
      ...changes,
    };
    const { status, body } = await send(user, 'POST /api/events', formOf(fields));
    return { status, message: body.message as string, id: body.id as number, word };
  };
  const read = async (event: number | string, user?: TestUser) =>
    (await send(user, `GET /api/events/${event}`)).body.event;
  const change = (id: number, fields: Fields, user = host) =>
    send(user, `PUT /api/events/${id}`, formOf(fields));

  it('are created by administrators, at an address and with a key of their own', async () => {
    const first = await create({ startDate: '2027-03-01T18:00:00.000Z', country: 'AR' });
    assert.equal(first.status, 200);
    const { name, startDate, endDate, country, styles, hosts, icon, homeBanner, active } =
      await read(first.word);
    assert.deepEqual(
      { name, startDate, endDate, country, styles, active, host: hosts[0].id },
      {
        name: first.word,
        startDate: '2027-03-01T18:00:00.000Z',
        endDate: null,
        country: 'AR',
        styles: null,
        active: false,
        host: host.id,
      },
    );
    // The pictures lie in different folders: the icon under the id of its event, the home banner
    // in a folder without an event id, under the name in its file property.
    for (const file of [`events/${first.id}/${icon}`, `home-banners/${homeBanner.file}`]) {
      assert.equal((await fetch(`${platform.settings.bucket}/${file}`)).status, 200, file);
    }
    assert.equal((await create({}, host)).status, 403);
    // Each row spoils one point of a body that is otherwise accepted. An address of digits could
    // be taken for an id, and add-game is part of a route. The key with a space at its end counts
    // as the one in use, since keys are trimmed.
    const refused: Fields[] = [
      { url: first.word },
      { url: '2027' },
      { url: 'add-game' },
      { url: 'My Event' },
      { eventKey: `key of ${first.word} ` },
      { eventKey: '' },
      { primaryColor: 'url(http://10.0.0.1/x)' },
      { homeBanner: '' },
      { banner: [new Uint8Array(4 * 1024 * 1024)] },
      { hosts: '[999]' },
      { startDate: 'soon' },
      { startDate: '2027-03-02T10:00Z', endDate: '2027-03-01T18:00Z' },
    ];
    for (const fields of refused) {
      assert.equal((await create(fields)).status, 400, JSON.stringify(Object.keys(fields)));
    }
    const isTaken = async (query: string) =>
      (await send(admin, `GET /api/events/url-exists?${query}`)).body.alreadyExists;
    // An event's own address does not count as taken when its id is sent along. The name of a
    // route does, although no event has it.
    assert.deepEqual(
      [
        await isTaken(`url=${first.word}`),
        await isTaken(`url=${first.word}&eventId=${first.id}`),
        await isTaken('url=url-exists'),
        await isTaken('url='),
      ],
      [true, false, true, false],
    );
  });

  it('are there once when they are sent again with other words, as no answer came', async () => {
    const first = await create({ attempt: '1-2' });
    const { icon } = await read(first.id);
    const game = addGame(platform, host);
    // Entries go with their event when it is deleted, so finding this one later proves that the
    // second request changed the row and did not replace it.
    platform.change('INSERT INTO eventGames (eventId, gameId) VALUES (?, ?)', first.id, game);
    const address = { url: first.word, eventKey: `key of ${first.word}` };
    // The same attempt and address stand for the same event: the answer has the old id, and the
    // new words and pictures win.
    const again = await create({ ...address, attempt: '1-2', name: 'Another name', hosts: '[]' });
    assert.deepEqual([again.status, again.id], [200, first.id]);
    const event = await read(first.word);
    assert.deepEqual([event.name, event.hosts], ['Another name', []]);
    const { games } = (await platform.call(`GET /api/events/${first.id}/games`)).body;
    assert.equal(games.length, 1, 'a game had entered it meanwhile');
    const statusOf = async (name: string) =>
      (await fetch(`${platform.settings.bucket}/events/${first.id}/${name}`)).status;
    assert.deepEqual([await statusOf(icon), await statusOf(event.icon)], [404, 200]);
    // With another attempt the taken address is an ordinary refusal; with the same attempt but a
    // new address, an event of its own is made.
    assert.equal((await create({ ...address, attempt: '3-4' })).status, 400);
    assert.notEqual((await create({ attempt: '1-2' })).id, first.id);
  });

  it('tell their key only to those who look after them', async () => {
    const { id, word } = await create();
    const keys = [undefined, await platform.register(), host, await platform.register('MODERATOR')];
    const told = await Promise.all(keys.map(async (user) => (await read(id, user)).eventKey));
    assert.deepEqual(told, [undefined, undefined, `key of ${word}`, `key of ${word}`]);
    const { events } = (await platform.call(`GET /api/events?title=${word}`)).body;
    assert.equal(events[0].eventKey, undefined);
  });

  it('are changed by hosts and staff, who may empty what is optional', async () => {
    const { id, word } = await create({ webLink: 'https://example.com', country: 'ES' });
    const before = await read(id);
    const newHost = await platform.register();
    // A form carries text, so the word null empties an optional field, while an empty description
    // stays an empty text.
    const fields: Fields = {
      url: `${word}-again`,
      description: '',
      webLink: 'null',
      country: 'null',
      startDate: '2027-03-01T18:00:00.000Z',
      endDate: 'null',
      newHosts: `[${newHost.id}]`,
      icon: [picture],
      homeBannerId: '12345',
    };
    assert.equal((await change(id, fields, newHost)).status, 403);
    assert.equal((await change(id, fields)).status, 200);
    const after = await read(`${word}-again`, newHost);
    assert.deepEqual(
      [after.description, after.webLink, after.country, after.startDate, after.banner],
      ['', null, null, '2027-03-01T18:00:00.000Z', before.banner],
    );
    // The field newHosts adds to the hosts, it does not replace them.
    assert.equal(after.hosts.length, 2);
    const storage = join(platform.settings.data, 'storage/events', String(id));
    await access(join(storage, after.icon));
    await assert.rejects(access(join(storage, before.icon)));

    const other = await create();
    const taken = await change(id, { url: other.word });
    assert.deepEqual([taken.status, taken.body.message], [400, 'This URL is not available']);
    // Only the end is sent, so it has to be compared with the stored start, which is 18:00, an
    // hour later.
    const early = await change(id, { endDate: '2027-03-01T17:00:00.000Z' });
    assert.equal(early.body.message, 'The event must end after it starts');

    const remove = (user: TestUser, hostId: number) =>
      send(user, `DELETE /api/events/${id}/remove-host?hostId=${hostId}`);
    // Being added as a host is not enough to remove hosts, not even oneself; the first host may do
    // it.
    assert.equal((await remove(newHost, newHost.id)).status, 403);
    assert.equal((await remove(host, newHost.id)).status, 200);
    assert.equal((await remove(newHost, host.id)).status, 403);
  });

  it('leave no picture behind when two hosts change them at once', async () => {
    const { id } = await create();
    const storage = join(platform.settings.data, 'storage/events', String(id));
    const { length } = await readdir(storage);
    // All three saves are under way before the first is awaited. Each brings two pictures, so up
    // to six files would be left over if replaced ones were not deleted.
    const saves = [1, 2, 3].map(() => change(id, { icon: [picture], banner: [picture] }));
    for (const { status } of await Promise.all(saves)) assert.equal(status, 200);
    assert.equal((await readdir(storage)).length, length);
  });

  it('show their banner on the home page from their start to their end', async () => {
    const banner = async () => (await platform.call('GET /api/home-banners/active')).body;
    const older = await create();
    const newer = await create();
    const turn = async (id: number, action: string, user = host) =>
      (await send(user, `PUT /api/events/${id}/${action}`, {})).status;
    assert.deepEqual(await banner(), { banner: null, link: null });
    assert.equal(await turn(newer.id, 'set-active', await platform.register()), 403);
    assert.equal(await turn(newer.id, 'set-active'), 200);
    // Both are active now, and the one turned on last is shown.
    assert.equal(await turn(older.id, 'set-active'), 200);
    const { link } = await banner();
    assert.equal(link, `${platform.settings.server}/events/${older.word}`);
    await change(older.id, { url: `${older.word}-moved`, homeBanner: [picture] });
    // The banner follows a new address and picture without the event being turned on again; the
    // constant link still holds the old address.
    assert.deepEqual(await banner(), {
      banner: (await read(older.id)).homeBanner.file,
      link: `${link}-moved`,
    });
    // It ends, and its hosts forget to say so.
    await change(older.id, { endDate: new Date().toISOString() });
    assert.equal((await banner()).link, `${platform.settings.server}/events/${newer.word}`);
    // Without an end the older event is current again and takes back its place, as its active mark
    // was not lost.
    await change(older.id, { endDate: 'null' });
    assert.equal((await banner()).link, `${link}-moved`);
    assert.equal(await turn(older.id, 'finish'), 200);
    assert.equal((await banner()).link, `${platform.settings.server}/events/${newer.word}`);
    assert.equal(await turn(older.id, 'set-active'), 400);
    assert.equal((await send(host, `DELETE /api/events/${newer.id}`)).status, 200);
    assert.equal((await banner()).link, null);
    assert.equal((await platform.call(`GET /api/events/${newer.id}`)).status, 404);
    // Finishing leaves active at true, so code that picks a banner has to look at finished as
    // well.
    const { active, finished } = await read(older.id);
    assert.deepEqual([active, finished], [true, true]);
  });

  it('take games from their developers, who know the key', async () => {
    const { id, word } = await create();
    const [developer, friend] = [await platform.register(), await platform.register()];
    const [kite, hidden] = [
      addGame(platform, developer, { title: 'Kite' }),
      addGame(platform, developer, { title: 'Kiwi', isPublished: 0 }),
    ];
    platform.change('INSERT INTO collaborators (gameId, userId) VALUES (?, ?)', kite, friend.id);
    const enter = async (user: TestUser, gameId: number, eventKey = `key of ${word}`) => {
      const { status, body } = await send(user, 'POST /api/events/add-game', { gameId, eventKey });
      return `${status} ${body.message ?? ''}`;
    };
    assert.match(await enter(developer, kite, 'guess'), /^400 .*Invalid/);
    assert.match(await enter(host, kite), /^403/);
    // A collaborator may enter the game too, and white space around the key does not matter.
    assert.match(await enter(friend, kite, ` key of ${word}\n`), /^200/);
    assert.match(await enter(developer, kite), /^400 .*already/);
    assert.match(await enter(developer, hidden), /^200/);

    const list = async (query = '') =>
      (await platform.call(`GET /api/events/${word}/games?page=1${query}&limit=12`)).body;
    const { games, totalItems } = await list();
    // Two games have entered, but the unpublished one is not counted.
    assert.equal(totalItems, 1);
    assert.deepEqual(
      [games[0].id, games[0].developer.id, games[0].collaborators[0].id],
      [kite, developer.id, friend.id],
    );
    // An empty search filters nothing, and letter case does not matter: IT finds Kite.
    assert.equal((await list('&title=')).totalItems, 1);
    assert.equal((await list('&title=IT')).totalItems, 1);
    assert.equal((await list('&title=boat')).totalItems, 0);
    const entry = (await platform.call(`GET /api/events?title=${word.toUpperCase()}`)).body;
    assert.deepEqual([entry.totalItems, entry.events[0].totalGames], [1, 1]);
    const { game } = (await platform.call(`GET /api/games/${kite}`)).body;
    assert.deepEqual(
      game.event.map(({ url }: { url: string }) => url),
      [word],
    );

    const remove = `DELETE /api/events/${id}/remove-game?gameId=${kite}`;
    assert.equal((await send(developer, remove)).status, 403);
    assert.equal((await send(host, remove)).status, 200);
    assert.equal((await list()).totalItems, 0);
  });

  it('keep their keys from those who try one after another', async () => {
    const { word } = await create();
    const guesser = await platform.register();
    const gameId = addGame(platform, guesser);
    const guess = (eventKey: string) =>
      send(guesser, 'POST /api/events/add-game', { gameId, eventKey });
    for (let key = 0; key < 20; key++) assert.equal((await guess(`${key}`)).status, 400);
    // After twenty wrong keys even the right one is refused, so going on gives no hint of a hit.
    assert.equal((await guess(`key of ${word}`)).status, 429);
    // Hosts of other events would hear that the key is taken.
    const other = (await create({ hosts: `[${guesser.id}]` })).id;
    // The guesser is host of this event, so the refusal is no matter of rights: choosing a key
    // draws on the same count as guessing one.
    const choose = await change(other, { eventKey: word }, guesser);
    assert.equal(choose.status, 429);
  });

  it('are restyled by hosts and administrators, not by moderators', async () => {
    const { id } = await create();
    const restyle = async (user: TestUser, games: string) => {
      // The value of games is itself JSON text inside the JSON text of styles.
      const body = { styles: JSON.stringify({ games }) };
      return (await send(user, `PUT /api/events/${id}/update-styles`, body)).status;
    };
    const moderator = await platform.register('MODERATOR');
    assert.equal(await restyle(moderator, '{"color":"red"}'), 403);
    // Not every CSS property is admitted: position is refused, color passes.
    assert.equal(await restyle(host, '{"position":"fixed"}'), 400);
    assert.equal(await restyle(host, '{"color":"red"}'), 200);
    assert.deepEqual(JSON.parse((await read(id)).styles), { games: '{"color":"red"}' });
    const relation = `GET /api/events/${id}/personal-data-about-event`;
    assert.deepEqual((await send(moderator, relation)).body, { isHost: false, role: 'MODERATOR' });
    assert.deepEqual((await send(host, relation)).body, { isHost: true, role: 'USER' });
    assert.equal((await platform.call(relation)).status, 401);
  });
});
