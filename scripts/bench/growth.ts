/*
 * Asks the same API routes of two platforms, one with 1,000 games and one with 20,000, and reports
 * how much slower the large one answers. `grow` starts a platform once to get a database, lets
 * `fill` write the rows while it is closed, and starts it again. `measure` then asks both in turns
 * and keeps the best of nine runs for each route. Servers and client share this process and the
 * time is that of the whole process, so requests must go one after another.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { Secrets } from '../../server/data/secrets.ts';
import { Tokens } from '../../server/frame/tokens.ts';
import { startPlatform } from '../../server/platform.ts';
import { readSettings, type Settings } from '../../server/settings.ts';
import { freePort } from '../../server/testing/test-platform.ts';
import type { Account } from '../../server/accounts/account.ts';

const SMALL = 1000;
/**
 * Twenty times SMALL: a route whose work grows with the rows tends towards a ratio of 20, while
 * one that finds its rows through an index stays near 1.
 */
const LARGE = 20_000;
const RUNS = 9;
/** In milliseconds: nobody notices a difference below. */
const UNNOTICED = 5;

/** The user with thousands of notifications, who is an administrator too. */
const VETERAN = 1;

/**
 * Opens a statement with a table `n` that holds the numbers from 1 to `rows`, so the INSERT after
 * it can make one row from each `i`.
 */
const count = (rows: number) =>
  `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < ${rows})`;

/** Texts of the usual length, so that rows take the room that they take in life. */
const WORDS = 'substr(hex(randomblob(400)), 1, 600 + abs(random()) % 200)';
/**
 * Takes an SQL expression, not a number, and counts it in days from now; negative is past. With
 * '-i % 900', row 950 gets a date 50 days ago.
 */
const DATE = (days: string) => `strftime('%Y-%m-%dT%H:%M:%fZ', 'now', (${days}) || ' days')`;

/** A platform of this many games and users, with ten times as many comments. */
function fill(file: string, size: number): void {
  const database = new DatabaseSync(file);
  // Gives 16 jams for 1,000 games and 304 for 20,000.
  const jams = Math.ceil(size / 66);
  // One transaction spares a commit for each statement, and foreign keys are off so that no
  // reference is checked on the way. The rows are uneven on purpose of the routes below: every
  // tenth comment goes to game 1, which makes 1,000 of them on the small platform and 20,000 on
  // the large. The submissions all go to jam 1, and the notifications all to the veteran. OR
  // IGNORE drops a vote that would break a uniqueness rule.
  database.exec(`
    PRAGMA foreign_keys = OFF;
    BEGIN;
    ${count(size)} INSERT INTO users (id, email, nick, role, urlIdentifier, isEmailVerified, registerDate)
      SELECT i, 'user' || i || '@example.com', 'User ' || i, iif(i = ${VETERAN}, 'ADMIN', 'USER'),
        'user-' || i, 1, ${DATE('-i % 900')} FROM n;
    ${count(size)} INSERT INTO games (id, developerId, title, shortDescription, description, requirements,
        engine, technologies, genres, urlIdentifier, cover, images, launchDate, isPublished, isFeatured,
        downloads, positive, negative, linuxFile)
      SELECT i, i, 'Game ' || (i * 7919 % 99991), 'Short', ${WORDS}, '{}',
        'Godot', '["C#"]', json_array(1 + i % 20, 1 + (i + 7) % 20), 'game-' || i, 'x-large.webp', '[]',
        ${DATE('-i % 1500')}, 1, i % 500 = 0, i * 31 % 5000, i * 17 % 300, i * 13 % 100, 'a.zip' FROM n;
    ${count(size * 10)} INSERT INTO gameComments (pageId, userId, parentId, comment, date)
      SELECT iif(i % 10 = 0, 1, 1 + i % ${size}), 1 + i * 31 % ${size}, NULL, ${WORDS}, ${DATE('-i % 900')} FROM n;
    ${count(size)} INSERT INTO profileComments (pageId, userId, parentId, comment, date)
      SELECT 1 + i % 9, 1 + i * 31 % ${size}, NULL, ${WORDS}, ${DATE('-i % 900')} FROM n;
    ${count(jams)} INSERT INTO jams (id, url, creatorId, name, description, text, icon, banner,
        primaryColor, secondaryColor, timeZone, startDate, endDate, votingStart, votingEnd, votingType,
        votingScope, votingCategories, maxWinners)
      SELECT i, 'jam-' || i, i, 'Jam ' || i, 'Short', ${WORDS}, 'x.webp', 'x.webp', '#000', '#fff', 'UTC',
        ${DATE('i * 2 - 300')}, ${DATE('i * 2 - 290')}, ${DATE('i * 2 - 290')}, ${DATE('i * 2 + 900')},
        'rating', 'all', '["Fun","Art"]', 3 FROM n;
    ${count(Math.min(500, size / 10))} INSERT INTO jamSubmissions (jamId, userId, gameId, answers, date)
      SELECT 1, i, i, '[]', ${DATE('-i % 9')} FROM n;
    ${count(size / 2)} INSERT OR IGNORE INTO jamVotes (submissionId, userId, ratings)
      SELECT 1 + i % ${Math.min(500, size / 10)}, 1 + i * 3 % ${size}, '[3,4]' FROM n;
    ${count(size / 4)} INSERT INTO notifications (userId, type, fromUserId, details, date)
      SELECT ${VETERAN}, 'gameComment', 2 + i % 900, '{"gameId":1,"comment":{"body":"<p>Hello</p>"}}', ${DATE('-i % 90')} FROM n;
    COMMIT;`);
  database.close();
}

/**
 * The names and ids must exist at both sizes, as game-7, user-9 and jam-1 do. Page 40 with 18
 * games each needs 720 games, which the small platform still has.
 */
const ROUTES = [
  'games?page=1&limit=18',
  'games?page=40&limit=18',
  'games?page=1&limit=18&orderBy=downloads',
  'games?page=1&limit=18&orderBy=score',
  'games?page=1&limit=18&genres=3,5',
  'games?page=1&limit=18&title=game 1',
  'games/search?searchValue=game 12',
  'games/popular',
  'games/random-featured',
  'games/game-7',
  'games/developed',
  'games/admin?page=1&limit=15',
  'game-comments/1?page=1&limit=18',
  'game-comments/1?page=5&limit=18',
  'profile-comments/1?page=1&limit=18',
  'profile-comments/1?page=5&limit=18',
  'users/user-9',
  'users/search?searchValue=user 12',
  'users?page=1&limit=15',
  'jams?page=1',
  'jams/jam-1',
  'jams/jam-1/submissions?page=2&limit=14',
  'jams/jams-dates',
  'jams/my-jams',
  'events?page=1',
  'notifications',
  'notifications?before=150',
];

/** A running platform of one size, for its veteran. */
async function grow(size: number) {
  const data = await mkdtemp(join(tmpdir(), 'quorvel-growth-'));
  const settings: Settings = {
    ...readSettings(),
    server: `http://127.0.0.1:${await freePort()}`,
    bucket: `http://127.0.0.1:${await freePort()}`,
    data,
  };
  const start = () => startPlatform(settings, { log: () => undefined, hasSamples: false });
  // `fill` only inserts, so the tables must come from this first start. Closing it leaves the file
  // to `fill` alone.
  await (await start()).close();
  fill(join(data, 'platform.db'), size);
  const platform = await start();
  // Issued from the secrets in the same data folder, so no login is needed. The cast is there
  // because only the id and the session are given.
  const token = await new Tokens(new Secrets(data)).issue({ id: VETERAN, session: 0 } as Account);
  return {
    /** Milliseconds of the processor's time, which others on a busy computer take nothing of. */
    async timeOf(route: string): Promise<number> {
      const since = process.cpuUsage();
      const answer = await fetch(`${settings.server}/api/${route}`, {
        headers: { authorization: `Bearer ${token}` },
      });
      // Reads the whole body before the clock is read again, so that sending a long list counts
      // too.
      await answer.arrayBuffer();
      if (!answer.ok) throw new Error(`${route}: ${answer.status}`);
      // Both figures are microseconds since the first reading, and the client's share is in them
      // as well.
      const { user, system } = process.cpuUsage(since);
      return (user + system) / 1000;
    },
    async [Symbol.asyncDispose]() {
      await platform.close();
      await rm(data, { recursive: true, force: true });
    },
  };
}

/** How much slower each list and page answers once the platform has grown, the worst one last. */
export async function measure(): Promise<string[]> {
  // `await using` closes both platforms and removes their folders when `measure` ends, also after
  // an error.
  await using small = await grow(SMALL);
  await using large = await grow(LARGE);
  const lines: { ratio: number; line: string }[] = [];
  for (const route of ROUTES) {
    // In turns, and the best of each: what else the process does slows both.
    const best = { small: Infinity, large: Infinity };
    for (let run = 0; run < RUNS; run++) {
      best.small = Math.min(best.small, await small.timeOf(route));
      best.large = Math.min(best.large, await large.timeOf(route));
    }
    // Up to 5 ms on the large platform the ratio is set to 1, however fast the small one was: 4 ms
    // against 0.5 counts as 1, while 12 ms against 3 gives 4 and misses the aim.
    lines.push({
      ratio: best.large <= UNNOTICED ? 1 : best.large / best.small,
      line: `${best.large.toFixed(1)} ms with ${LARGE} games, ${best.small.toFixed(1)} with ${SMALL}: ${route}`,
    });
  }
  return lines
    .sort((one, other) => one.ratio - other.ratio)
    .map(({ ratio, line }) => `${ratio.toFixed(1)} (aim: at most 3)  ${line}`);
}
