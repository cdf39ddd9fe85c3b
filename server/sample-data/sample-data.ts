/*
 * Fills a new platform in two stages. First comes the asynchronous work: games are read, passwords
 * hashed, pictures painted and files stored. Then one transaction writes the rows and matches them
 * with those results by position alone. The id of a game is its position plus one in both stages,
 * so the list from readGames must keep its order in between. addSampleData decides whether this
 * happens at all and then reads the demo accounts back from the secrets, so that later starts can
 * answer with the same passwords.
 */
import { randomBytes } from 'node:crypto';
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import sharp from 'sharp';
import { findAccountByEmail } from '../accounts/account.ts';
import { hashPassword } from '../accounts/passwords.ts';
import type { Database } from '../data/database.ts';
import { insertRow, type Row } from '../data/rows.ts';
import type { Services } from '../frame/services.ts';
import { SCREENSHOT } from '../games/pictures.ts';
import { addCliRequest } from '../resources/auth/api-keys.ts';
import { addToLibrary } from '../resources/games/library.ts';
import { GENRES } from '../games/genres.ts';
import { addEventPictures, addEvents } from './event-rows.ts';
import { addGameFiles, paint } from './game-files.ts';
import { addNewsCovers } from './game-news.ts';
import { homePageRows } from './home-page.ts';
import { addJamPictures, addJams } from './jam-rows.ts';
import { addressWord, type Known } from './known.ts';
import {
  DEMO_ROLES,
  PEOPLE,
  PROFILE_COMMENTS,
  type DemoAccount,
  type Person,
  type Profile,
} from './people.ts';
import { portrait } from './portrait.ts';
import { postcards } from './postcards.ts';
import type { SampleGame } from './sample-game.ts';

/**
 * Keeps the first hash next to the password, so that a changed password can be noticed later by
 * comparing hashes. addSampleData leaves the hash out of its answer.
 */
interface KeptAccount extends DemoAccount {
  readonly passwordHash: string;
}

const DAY = 24 * 60 * 60 * 1000;
const AVATAR = { large: 400, medium: 200, small: 100 };

const persons = Object.entries(PEOPLE) as [Person, Profile][];
const emailOf = (person: string) => `${person}@quorvel.example`;
const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();

async function readGames(): Promise<SampleGame[]> {
  const folder = join(import.meta.dirname, 'games');
  // Sorted because positions become ids and readdir promises no order. Each file in the folder is
  // imported and must have a game as its default export.
  const names = (await readdir(folder)).sort();
  const modules = await Promise.all(
    names.map((name) => import(pathToFileURL(join(folder, name)).href)),
  );
  return [...modules.map((module: { default: SampleGame }) => module.default), ...postcards];
}

const makeAccounts = (): Promise<KeptAccount[]> =>
  Promise.all(
    Object.keys(DEMO_ROLES).map(async (person) => {
      // Nine random bytes make exactly twelve characters, without padding.
      const password = randomBytes(9).toString('base64url');
      const passwordHash = await hashPassword(password);
      return { role: person, email: emailOf(person), password, passwordHash };
    }),
  );

async function userRow(
  [person, profile]: [Person, Profile],
  index: number,
  games: readonly SampleGame[],
  { pictures }: Services,
): Promise<Row> {
  const { nick, country, biography, interests } = profile;
  // Postcards are passed over, so somebody who made nothing else gets no banner.
  const game = games.find(({ developer, isPostcard }) => developer === person && !isPostcard);
  // The strip covers rows 180 to 528, so the painted view must be at least 1280 wide and 529 high,
  // or sharp throws.
  const banner =
    game &&
    (await sharp(await paint(game, 2))
      .extract({ left: 0, top: 180, width: 1280, height: 349 })
      .toBuffer());
  return {
    email: emailOf(person),
    nick,
    role: DEMO_ROLES[person as keyof typeof DEMO_ROLES] ?? 'USER',
    avatar: await pictures.save('users', portrait(index), AVATAR),
    banner: banner ? await pictures.save('users', banner, SCREENSHOT) : '',
    urlIdentifier: addressWord(nick),
    country,
    biography,
    interests: JSON.stringify(interests),
    isEmailVerified: 1,
    registerDate: daysAgo(700 - index * 9),
  };
}

/**
 * The part of a row that follows from the game alone; fill adds the files and the developer. A
 * genre name that GENRES lacks makes this throw.
 */
const gameRow = (game: SampleGame, id: number, address: string): Row => ({
  id,
  urlIdentifier: address,
  title: game.title,
  shortDescription: game.shortDescription,
  description: game.description,
  requirements: JSON.stringify({
    os: '',
    cpu: '',
    gpu: '',
    ram: '',
    storage: game.storage,
    other: '',
  }),
  engine: game.engine,
  technologies: JSON.stringify(game.technologies),
  genres: JSON.stringify(
    game.genres.map((name) => GENRES.find((genre) => genre.name === name)!.id),
  ),
  teamSize: game.teamSize,
  codeAndTutorials: JSON.stringify(game.tutorials ?? []),
  htmlResolution: '960x540',
  launchDate: daysAgo(game.age),
  isPublished: 1,
  isFeatured: game.isFeatured ? 1 : 0,
  downloads: game.downloads,
  plays: game.downloads * 3,
  positive: game.votes[0],
  negative: game.votes[1],
});

function addComments(
  database: Database,
  game: SampleGame,
  pageId: number,
  ids: Known['people'],
): void {
  for (const [index, { by, text, answer }] of game.comments.entries()) {
    // Spreads the comments evenly between launch and now, oldest first: three comments on a game
    // of 100 days are 75, 50 and 25 days old.
    const age = game.age * (1 - (index + 1) / (game.comments.length + 1));
    const add = (userId: number, words: string, parentId: number | null, days: number) =>
      insertRow(database, 'gameComments', {
        pageId,
        userId,
        parentId,
        comment: `<p>${words}</p>`,
        date: daysAgo(days),
      });
    // The id that comes back ties the answer to its comment.
    const comment = add(ids[by], text, null, age);
    if (!answer) continue;
    // Nine tenths of the age puts the answer after the comment: 75 days become 67.5. The
    // notification is dated the same way.
    add(ids[game.developer], answer, comment, age * 0.9);
    insertRow(database, 'notifications', {
      userId: ids[by],
      type: 'gameCommentReply',
      fromUserId: ids[game.developer],
      details: JSON.stringify({ gameId: pageId, comment: { body: `<p>${answer}</p>` } }),
      date: daysAgo(age * 0.9),
    });
  }
}

async function fill(services: Services): Promise<void> {
  const { database, secrets, pictures, settings } = services;
  const games = await readGames();
  const accounts = await makeAccounts();
  const [users, files, newsCovers, homePage, jamPictures, eventPictures] = await Promise.all([
    Promise.all(persons.map((entry, index) => userRow(entry, index, games, services))),
    Promise.all(
      games.map((game, index) => addGameFiles(game, index + 1, addressWord(game.title), services)),
    ),
    Promise.all(games.map((game, index) => addNewsCovers(game, index + 1, pictures))),
    homePageRows(games, pictures, (title) => `${settings.server}/games/${addressWord(title)}`),
    addJamPictures(pictures),
    addEventPictures(pictures),
  ]);
  // From here on the kept accounts count and not the fresh ones, since addSampleData reads the
  // same entry later and compares its hashes with those in the users table.
  const kept = secrets.keep('demoAccounts', () => accounts);
  // The callback does not await anything, so all asynchronous work has to be finished before it.
  database.transaction(() => {
    // Follows the order of PEOPLE, in which the rows were made as well, so the index finds the
    // right one.
    const ids = Object.fromEntries(
      persons.map(([person], index) => [person, insertRow(database, 'users', users[index]!)]),
    ) as Known['people'];
    for (const { email, passwordHash } of kept) {
      database.run('UPDATE users SET passwordHash = ? WHERE email = ?', passwordHash, email);
    }
    for (const { on, by, text, age } of PROFILE_COMMENTS) {
      insertRow(database, 'profileComments', {
        pageId: ids[on],
        userId: ids[by],
        comment: `<p>${text}</p>`,
        date: daysAgo(age),
      });
    }
    for (const [index, game] of games.entries()) {
      // Set here and not left to the database, because files and news covers were already made
      // under this number.
      const id = index + 1;
      const row = gameRow(game, id, addressWord(game.title));
      insertRow(database, 'games', { ...row, ...files[index], developerId: ids[game.developer] });
      addComments(database, game, id, ids);
      for (const [place, { title, body, url, age }] of (game.news ?? []).entries()) {
        const cover = newsCovers[index]![place] ?? null;
        const post = { title, body, url: url ?? null, cover, publishDate: daysAgo(age) };
        insertRow(database, 'gameNews', { gameId: id, ...post });
      }
      if (game.developer === 'developer') addToLibrary(database, ids.player, id);
    }
    // Jams and events get people and games by number, so this has to wait until both are inserted.
    const known: Known = {
      people: ids,
      games: new Map(
        games.map(({ title, developer }, index) => [title, { id: index + 1, developer }]),
      ),
    };
    addJams(database, jamPictures, known);
    addEvents(database, eventPictures, known);
    insertRow(database, 'homeBanners', homePage.banner);
    for (const article of homePage.articles) insertRow(database, 'articles', article);
  });
}

/**
 * Makes a new platform worth opening: people, games, what they say about them, and a command-line
 * tool that waits for consent as "demo". A platform that has ever had a game is left as it is.
 * Answers with the accounts that visitors may try.
 */
export async function addSampleData(services: Services): Promise<DemoAccount[]> {
  const { database, secrets } = services;
  // SQLite keeps this entry for an autoincrement table even after its rows are deleted, so
  // removing all games does not bring the samples back.
  const hasHadGames = database.get("SELECT 1 FROM sqlite_sequence WHERE name = 'games'");
  if (!hasHadGames) await fill(services);

  addCliRequest(database, 'demo', new Date(Date.now() + 365 * DAY));
  // An account that can no longer be found has no hash to compare and drops out as well. Where
  // nothing was kept, the answer is an empty list.
  return secrets
    .keep<KeptAccount[]>('demoAccounts', () => [])
    .filter(({ email, passwordHash }) => {
      // Whoever changed the password keeps the account to themselves.
      return findAccountByEmail(database, email)?.passwordHash === passwordHash;
    })
    .map(({ role, email, password }) => ({ role, email, password }));
}
