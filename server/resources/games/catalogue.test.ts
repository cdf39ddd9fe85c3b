/*
 * Checks the public list, the search, the popular and featured picks and the access to hidden
 * games against one running platform. The games added before the first test are shared by the
 * whole suite, and later tests add more and mark some as featured. The expected lists and the
 * total of 4 therefore hold only while those tests come first.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import { addGame } from '../../testing/games.ts';
import { TestPlatform, type TestUser } from '../../testing/test-platform.ts';

/**
 * Dates count back from now, so that the interval and popularity cases don't change as time
 * passes.
 */
const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();

describe('the games list', () => {
  let platform: TestPlatform;
  let ana: TestUser;

  before(async () => {
    platform = await TestPlatform.start();
    ana = await platform.register();
    // Ben registers second, and the developerName=user2 case finds his only game, Elm.
    const ben = await platform.register();
    // Only Ana is given this country, which is why country=ES leaves out Elm.
    platform.change('UPDATE users SET country = ? WHERE id = ?', 'ES', ana.id);
    const tutorials = '[{"title":"","parts":[]}]';
    const games: Parameters<typeof addGame>[2][] = [
      { title: 'Ash', genres: '[26,32]', launchDate: daysAgo(2), downloads: 5, positive: 1 },
      {
        title: 'Birch 100%',
        launchDate: daysAgo(20),
        teamSize: 1,
        linuxFile: 'a.zip',
        positive: 9,
      },
      { title: 'Cedar', launchDate: daysAgo(200), teamSize: 4, engine: 'Unity', negative: 3 },
    ];
    for (const game of games) addGame(platform, ana, game);
    addGame(platform, ben, {
      title: 'Elm',
      launchDate: daysAgo(400),
      technologies: '["C#","Blender","Ñu","Música"]',
      windowsFile: 'b.zip',
      codeAndTutorials: tutorials,
      teamSize: 12,
      positive: 9,
      negative: 1,
    });
    // Each of these three fails one condition for public games, so none may show up in the lists
    // or in the total.
    addGame(platform, ana, { title: 'Hidden', isPrivate: 1 });
    addGame(platform, ana, { title: 'Unpublished', isPublished: 0 });
    addGame(platform, ana, { title: 'Banned', bannedSince: daysAgo(1) });
  });
  after(() => platform[Symbol.asyncDispose]());

  // Shortens an answer to the first letters of its titles, which works because the four public
  // games begin with different ones.
  const titles = async (query: string) => {
    const { status, body } = await platform.call(`GET /api/games?${query}`);
    assert.equal(status, 200, body.message);
    return body.games.map(({ title }: { title: string }) => title[0]).join('');
  };

  // By score, Birch (9 of 9) and Ash (1 of 1) tie at 1, Elm has 0.9 and Cedar 0. More positive
  // votes break the tie in both directions, so ascending gives CEBA and not CEAB. The title "_"
  // finds nothing because it is taken literally, not as a wildcard.
  const lists: Record<string, string> = {
    '': 'ABCE',
    'order=asc': 'ECBA',
    'orderBy=downloads&limit=1': 'A',
    'orderBy=score': 'BAEC',
    'orderBy=score&order=asc': 'CEBA',
    'limit=2&page=2': 'CE',
    'title=100%25': 'B',
    'title=_': '',
    'genres=32,17': 'A',
    'engine=unity': 'C',
    'technologies=blender': 'E',
    'technologies=%C3%91u': 'E',
    'technologies=M%C3%9ASICA': 'E',
    'system=linux,windows': 'BE',
    'interval=30d': 'AB',
    'interval=always&country=ES': 'ABC',
    'teamSize=1': 'B',
    'teamSize=2-5': 'C',
    'teamSize=10%2B': 'E',
    'hasTutorials=true': 'E',
    'isJamGame=true': '',
    'developerName=user2': 'E',
  };
  for (const [query, expected] of Object.entries(lists)) {
    it(`answers "${query}"`, async () => assert.equal(await titles(query), expected));
  }

  it('counts all matches, not only those of the page', async () => {
    const { body } = await platform.call('GET /api/games?limit=1');
    assert.equal(body.totalItems, 4);
  });

  for (const query of [
    'page=0',
    'page=x',
    'orderBy=id;',
    'system=dos',
    'teamSize=few',
    'interval=1',
  ]) {
    it(`refuses "${query}"`, async () => {
      const { status, body } = await platform.call(`GET /api/games?${query}`);
      assert.equal(status, 400);
      // The message has to name the refused parameter, which is the part of the query before "=".
      assert.match(body.message, new RegExp(query.split('=')[0]!));
    });
  }

  // Both titles contain a "c", but only Cedar begins with one and so comes first.
  it('finds titles while they are typed', async () => {
    const { body } = await platform.call('GET /api/games/search?searchValue=c');
    assert.deepEqual(
      body.games.map((game: { title: string }) => game.title),
      ['Cedar', 'Birch 100%'],
    );
  });

  // Case and accents make no difference, while characters with a meaning in patterns, such as %,
  // _, [ and *, must match themselves.
  for (const [title, typed] of [
    ['Läufer', 'laufer'],
    ['Zoe 50%_[a]*\\', 'ZOË 50%_[a]*\\'],
    ['Łódź, ПРИВЕТ', 'łodz, привет'],
  ] as const) {
    it(`finds "${title}" by "${typed}"`, async () => {
      addGame(platform, ana, { title });
      // The search reads searchValue and the list reads title, so one query string serves both.
      const search = new URLSearchParams({ searchValue: typed, title: typed });
      for (const path of ['games/search', 'games']) {
        const { body } = await platform.call(`GET /api/${path}?${search}`);
        assert.deepEqual(
          body.games.map((game: { title: string }) => game.title),
          [title],
        );
      }
    });
  }

  // Ash leads with about 5 / (2 + 14) = 0.31 downloads a day. Hidden is featured too but private,
  // which leaves Cedar as the only possible random pick.
  it('offers popular games, and one of the featured', async () => {
    const popular = await platform.call('GET /api/games/popular');
    assert.equal(popular.body.games[0].title, 'Ash');
    assert.equal((await platform.call('GET /api/games/random-featured')).status, 404);
    platform.change("UPDATE games SET isFeatured = 1 WHERE title IN ('Cedar', 'Hidden')");
    const featured = await platform.call('GET /api/games/random-featured');
    assert.equal(featured.body.game.title, 'Cedar');
  });

  // Those who may not see the game get 404, by its number as well as by its urlIdentifier.
  it('shows hidden games to those who made them and to staff', async () => {
    const id = addGame(platform, ana, { isPrivate: 1, urlIdentifier: 'only-mine' });
    const moderator = await platform.register('MODERATOR');
    const stranger = await platform.register();
    const statusFor = async (key: string | number, token?: string) =>
      (await platform.call(`GET /api/games/${key}`, { token })).status;
    assert.equal(await statusFor(id), 404);
    assert.equal(await statusFor('only-mine', stranger.token), 404);
    assert.equal(await statusFor(id, ana.token), 200);
    assert.equal(await statusFor('only-mine', moderator.token), 200);
  });
});
