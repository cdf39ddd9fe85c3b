/*
 * Runs the user routes from outside, against one platform for all the tests: profiles, settings,
 * search, bans and strikes. Each test registers its own users, so none relies on what another has
 * left behind. Most changes go through `save`, which sends the settings form, and are read back
 * with `profile`, which asks without a token and so sees what a stranger sees. Dates of bans and
 * links between games and users are set directly in the database where a test needs them.
 */
import assert from 'node:assert/strict';
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import sharp from 'sharp';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

describe('users', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start()));
  after(() => platform[Symbol.asyncDispose]());

  // Gives undefined for a user who doesn't exist, as the error body has no `userProfile`.
  const profile = async (key: string | number) => {
    const { body } = await platform.call(`GET /api/users/${key}`);
    return body.userProfile?.user;
  };
  /** Saves the settings page, as it sends them: always with both pictures. */
  function save(user: TestUser, changes: Record<string, string | Blob>, headers = {}) {
    const body = new FormData();
    // Both pictures are sent as text here, not as files, so the server keeps the present ones
    // unless a test passes a Blob.
    const fields = { nick: user.nick, biography: '', avatar: 'as-before.webp?1', banner: '?1' };
    for (const [name, value] of Object.entries({ ...fields, ...changes })) {
      // A cropped picture comes without its own name and type.
      if (typeof value === 'string') body.append(name, value);
      else body.append(name, value, 'cropped-image.png');
    }
    return platform.call('PUT /api/users/update-profile', { token: user.token, body, headers });
  }
  const storedPictures = () => readdir(join(platform.settings.data, 'storage/users'));

  it('are found by number and by address word', async () => {
    const user = await platform.register();
    assert.equal((await save(user, { urlIdentifier: 'my-cool-profile' })).status, 200);
    assert.equal((await profile('my-cool-profile')).id, user.id);
    assert.equal((await profile(user.id)).urlIdentifier, 'my-cool-profile');
    assert.equal((await platform.call('GET /api/users/nobody')).status, 404);

    const other = await platform.register();
    const exists = async (word: string, { token }: TestUser) =>
      (await platform.call(`GET /api/users/url-identifier-exists?urlIdentifier=${word}`, { token }))
        .body.alreadyExists;
    // The same word is free for its owner and taken for everybody else, as the loop below shows.
    assert.equal(await exists('my-cool-profile', user), false);
    assert.equal(await exists('', other), false);
    // Numbers and the API's own words would hide a profile.
    for (const word of ['my-cool-profile', '12', 'search']) {
      // The check and the save must agree: a word that the page reports as taken is refused when
      // it is sent all the same. The header then picks the Spanish text of the refusal.
      assert.equal(await exists(word, other), true, word);
      const refusal = await save(other, { urlIdentifier: word }, { 'accept-language': 'es' });
      assert.deepEqual(refusal.body, { message: 'Esta URL no está disponible' });
    }
  });

  it('have names that can be seen, and that leave alone what stands beside them', async () => {
    const user = await platform.register();
    // `undefined` stands for a nick that is refused, since nothing visible is left of it. The
    // others are cleaned: line breaks shrink to one space, the mark that turns the writing
    // direction goes, and of twenty accents on one letter six remain. The last one must survive
    // whole, with the invisible joiner that holds its emoji together.
    const names: [sent: string, kept: string | undefined][] = [
      ['\u200b\u3164\u2800', undefined],
      ['\0', undefined],
      ['Ann\u202e \r\n\r\nVisit us', 'Ann Visit us'],
      [`Z${'\u0301'.repeat(20)}`, `Z${'\u0301'.repeat(6)}`],
      ['سارة 👩‍🚀', 'سارة 👩‍🚀'],
    ];
    for (const [sent, kept] of names) {
      const { status } = await save(user, { nick: sent });
      assert.equal(status, kept ? 200 : 400, JSON.stringify(sent));
      if (kept) assert.equal((await profile(user.id)).nick, kept);
    }
  });

  it('show the games they made, and hidden ones to themselves', async () => {
    const [developer, friend] = [await platform.register(), await platform.register()];
    const shared = addGame(platform, developer, { title: 'Shared' });
    addGame(platform, developer, { title: 'Hidden', isPrivate: 1 });
    platform.change('INSERT INTO collaborators VALUES (?, ?)', shared, friend.id);
    const titles = async (user: TestUser, visitor: TestUser) => {
      const { token } = visitor;
      const { games, collaborativeGames } = (
        await platform.call(`GET /api/users/${user.id}`, { token })
      ).body.userProfile;
      // Sorted, because the server orders by launch date, which may be the same for both games.
      return [games, collaborativeGames].map((list) =>
        list.map(({ title }: { title: string }) => title).sort(),
      );
    };
    // The friend works on one of the games but still doesn't see the hidden one; only the owner of
    // the profile does. The second list stays empty, as one's own games are not collaborations.
    assert.deepEqual(await titles(developer, friend), [['Shared'], []]);
    assert.deepEqual(await titles(developer, developer), [['Hidden', 'Shared'], []]);
    assert.deepEqual(await titles(friend, developer), [[], ['Shared']]);
  });

  it('get their pictures in three sizes, and the old ones go', async () => {
    const user = await platform.register();
    // Larger than the largest avatar, so each of the three sizes has to be scaled down.
    const create = { width: 1200, height: 800, channels: 3, background: 'teal' } as const;
    const png = new Blob([await sharp({ create }).png().toBuffer()]);
    const { newAvatar, newBanner } = (await save(user, { avatar: png })).body;
    // The answer names only the large picture. The other two differ from it in that one word,
    // which is how their names are built below.
    assert.match(newAvatar, /\blarge\b/);
    assert.equal(newBanner, '');
    for (const [size, width] of [
      ['large', 400],
      ['medium', 200],
      ['small', 100],
    ] as const) {
      const name = newAvatar.replace(/\blarge\b/, size);
      // Fetched from the address where pages find pictures. The number after the question mark
      // must not change which file comes back.
      const picture = await fetch(`${platform.settings.bucket}/users/${name}?17`);
      assert.equal((await sharp(await picture.arrayBuffer()).metadata()).width, width);
    }

    // This is the page's usual save: the avatar is the name of the present picture with a query
    // behind it, so no file arrives and the name stays.
    const unchanged = await save(user, { avatar: `${newAvatar}?123`, country: 'ES' });
    assert.equal(unchanged.body.newAvatar, newAvatar);
    // Taken after the successful saves, so the comparison below shows just what the two refused
    // ones leave.
    const stored = await storedPictures();
    // Neither a broken picture nor a refusal after a good one leaves anything behind.
    assert.equal((await save(user, { avatar: png, banner: new Blob(['no picture']) })).status, 400);
    // A bare number is no free address word. By the time it is refused, the new avatar has already
    // been stored and has to be taken away again.
    assert.equal((await save(user, { avatar: png, urlIdentifier: '1' })).status, 400);
    assert.deepEqual(await storedPictures(), stored);
    assert.equal((await save(user, { avatar: png })).status, 200);
    // The stored files are looked up by the large name only, the one that the profile held until
    // this save.
    assert.ok(!(await storedPictures()).includes(newAvatar));
  });

  it('clear what they leave empty and keep what the page does not send', async () => {
    const user = await platform.register();
    const full = { web: 'https://example.com', interests: '["Godot"]', country: 'ES' };
    await save(user, { ...full, biography: 'Hello' });
    // This save sends an empty `web`, no interests and no country, and the empty biography that
    // `save` fills in. So the link and the biography are cleared, the interests stay, and the
    // country becomes null.
    await save(user, { web: '' });
    const { web, interests, country, biography } = await profile(user.id);
    assert.deepEqual([web, interests, country, biography], ['', '["Godot"]', null, '']);
    // Each value breaks one rule: an empty nick, one character more than the 300 allowed, capitals
    // in an address word, and JSON that is not a list.
    for (const [name, value] of [
      ['nick', ''],
      ['biography', 'x'.repeat(301)],
      ['urlIdentifier', 'Not-Kebab'],
      ['interests', '{}'],
    ] as const) {
      assert.equal((await save(user, { [name]: value })).status, 400, name);
    }
  });

  it('restyle their page with harmless properties only', async () => {
    const { id, token } = await platform.register();
    // Styles are JSON within JSON: a section's value is itself a text that holds the properties.
    // This explains the doubled quotes and backslashes in the stored value at the end.
    const style = (css: unknown) =>
      platform.call('PUT /api/users/update-profile-styles', {
        token,
        body: { styles: JSON.stringify({ background: css }) },
      });
    assert.equal((await style('{"color":"red"}')).status, 200);
    // The first two are well-formed but name properties that are not allowed, the next is no JSON,
    // then comes a list where an object is due, and last an object where a text is due.
    for (const wrong of ['{"position":"fixed"}', '{"minWidth":"9px"}', 'color: red', '[]', {}]) {
      assert.equal((await style(wrong)).status, 400);
    }
    // Still the first, accepted style: none of the refused ones has touched the row.
    assert.equal((await profile(id)).styles, '{"background":"{\\"color\\":\\"red\\"}"}');
  });

  it('are found by a part of their nick, and by their number', async () => {
    const { id, nick, token } = await platform.register('FOUNDER');
    const search = async (text: string) =>
      (await platform.call(`GET /api/users/search?searchValue=${text}`, { token })).body.users;
    // Without its first letter and in capitals, the nick is found only if the search looks inside
    // nicks and ignores case.
    assert.deepEqual(
      (await search(nick.slice(1).toUpperCase())).map((user: TestUser) => user.id),
      [id],
    );
    // Only the first hit counts, since other nicks may contain the same digits; an exact number is
    // sorted before them.
    assert.equal((await search(String(id)))[0].id, id);
    assert.deepEqual(await search(''), []);
  });

  it('change nothing that others see while they are banned', async () => {
    const user = await platform.register();
    const game = addGame(platform, user, { title: 'Before' });
    platform.change("UPDATE users SET bannedUntil = '2033-12-12' WHERE id = ?", user.id);
    // Gives just the status, and sends an empty object where a route needs no fields.
    const call = async (route: string, body: object = {}) =>
      (await platform.call(route, { token: user.token, body })).status;
    for (const [route, body] of [
      [`PUT /api/games/${game}/init-upload`, { fileName: 'a.zip', fileSize: 9, version: 'linux' }],
      [`PUT /api/games/${game}/vote`, { isPositive: true }],
      ['PUT /api/users/update-profile-styles', { styles: '{}' }],
    ] as const) {
      assert.equal(await call(route, body), 403, route);
    }
    assert.equal((await save(user, { nick: 'Other' })).status, 403);
    // Pages take 403 there as "wrong invitation code".
    assert.equal(await call('POST /api/jams/any/join', { invitationCode: 'right' }), 400);

    // What concerns only the user stays open during a ban, such as read notifications and the
    // password, and so does counting a play.
    assert.equal(await call('PUT /api/notifications/mark-as-read'), 200);
    assert.equal(await call(`PUT /api/games/${game}/increment-plays`), 200);
    const { password } = user;
    const change = { currentPassword: password, newPassword: 'another secret' };
    assert.equal(await call('POST /api/auth/update-password', change), 200);
  });

  it('are banned and struck by staff', async () => {
    const [moderator, other] = [
      await platform.register('MODERATOR'),
      await platform.register('MODERATOR'),
    ];
    const user = await platform.register();
    const ban = (by: TestUser, whom: TestUser, until: string, reason = 'Spam') =>
      platform.call(`POST /api/users/ban/${whom.id}`, { token: by.token, body: { until, reason } });

    // The user fails at the guard for staff. The moderator below passes it and is refused for the
    // rank of the other one, which the message tells apart from the first 403.
    assert.equal((await ban(user, moderator, '1 day')).status, 403);
    const refused = await ban(moderator, other, '1 day');
    assert.deepEqual([refused.status, /Only admin/.test(refused.body.message)], [403, true]);
    // Only the listed lengths are accepted, and a reason must have at least one character.
    assert.equal((await ban(moderator, user, '2 days')).status, 400);
    assert.equal((await ban(moderator, user, '1 day', '')).status, 400);
    assert.equal((await ban(moderator, user, '1 week')).status, 200);
    const { isBanned, bannedUntil } = await profile(user.id);
    // The divisor is the milliseconds of a day. The margin of 0.1 day, or 2.4 hours, covers the
    // time the test takes and an hour lost or gained when clocks change, as the server counts
    // calendar days.
    const days = (Date.parse(bannedUntil) - Date.now()) / 86_400_000;
    assert.ok(isBanned && days > 6.9 && days < 7.1);

    await ban(moderator, user, 'permanent');
    // The shorter ban is accepted but must not shorten the permanent one, whose date is expected
    // next.
    await ban(moderator, user, '1 day');
    assert.equal((await profile(user.id)).bannedUntil, '2033-12-12');
    // A date in the past ends the ban by itself: the profile shows null although the column still
    // holds the date.
    platform.change("UPDATE users SET bannedUntil = '2020-01-01' WHERE id = ?", user.id);
    assert.equal((await profile(user.id)).bannedUntil, null);

    const strike = { token: moderator.token, body: { reason: 'Rude' } };
    await platform.call(`PUT /api/users/strike/${user.id}`, strike);
    assert.equal((await profile(user.id)).strikes, 1);
  });
});
