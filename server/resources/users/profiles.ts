import { DEFAULT_AVATAR, isBanned, type Account } from '../../accounts/account.ts';
import type { Database } from '../../data/database.ts';
import { holds, lowered, wanted } from '../../data/search.ts';
import { signedIn } from '../../frame/caller.ts';
import { notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import type { Services } from '../../frame/services.ts';
import { PUBLIC } from '../../games/game.ts';
import { toPendingSummary, type PendingGame } from '../../games/pending-game.ts';
import { SELECT_SUMMARIES, toSummary, type SummaryRow } from '../../games/summary.ts';

/** `key` is a user's number or address word, which always holds a letter. */
const findProfile = (database: Database, key: string): Account | undefined =>
  /^\d+$/.test(key)
    ? database.get<Account>('SELECT * FROM users WHERE id = ?', Number(key))
    : database.get<Account>('SELECT * FROM users WHERE urlIdentifier = ?', key);

const PART_IN_GAME = {
  developer: 'games.developerId = ?',
  collaborator: 'games.id IN (SELECT gameId FROM collaborators WHERE userId = ?)',
};

/** The games that a user has made; those that are not public only for that user. */
const gamesOf = (
  database: Database,
  part: keyof typeof PART_IN_GAME,
  account: Account,
  visitor: Account | null,
) =>
  database
    .all<SummaryRow>(
      `${SELECT_SUMMARIES} WHERE ${PART_IN_GAME[part]} AND (${PUBLIC} OR ?) ORDER BY launchDate DESC`,
      account.id,
      visitor?.id === account.id,
    )
    .map((row) => ({ ...toSummary(row), isPendingGame: false }));

/** Games that wait for approval, newest first. */
const waitingGamesOf = (services: Services, { id }: Account) =>
  Promise.all(
    services.database
      .all<PendingGame>('SELECT * FROM pendingGames WHERE developerId = ? ORDER BY id DESC', id)
      .map((game) => toPendingSummary(services, game)),
  );

/** What everybody may know of a user. */
const toProfile = (account: Account) => ({
  id: account.id,
  nick: account.nick,
  urlIdentifier: account.urlIdentifier,
  avatar: account.avatar,
  banner: account.banner,
  biography: account.biography,
  country: account.country,
  interests: account.interests,
  web: account.web,
  twitter: account.twitter,
  youtube: account.youtube,
  role: account.role,
  registerDate: account.registerDate,
  strikes: account.strikes,
  isBanned: isBanned(account),
  bannedUntil: isBanned(account) ? account.bannedUntil : null,
  bossWin: Boolean(account.bossWin),
  commentsActive: Boolean(account.commentsActive),
  styles: account.styles,
});

const profiles: Resource = {
  schema: [
    `CREATE TABLE users (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      email TEXT NOT NULL UNIQUE COLLATE NOCASE,
      passwordHash TEXT,
      nick TEXT NOT NULL,
      role TEXT NOT NULL DEFAULT 'USER',
      avatar TEXT NOT NULL DEFAULT '${DEFAULT_AVATAR}',
      banner TEXT NOT NULL DEFAULT '',
      urlIdentifier TEXT UNIQUE,
      biography TEXT NOT NULL DEFAULT '',
      country TEXT,
      interests TEXT NOT NULL DEFAULT '[]',
      web TEXT NOT NULL DEFAULT '',
      twitter TEXT NOT NULL DEFAULT '',
      youtube TEXT NOT NULL DEFAULT '',
      styles TEXT NOT NULL DEFAULT '{}',
      registerDate TEXT NOT NULL,
      isEmailVerified INTEGER NOT NULL DEFAULT 0,
      has2fa INTEGER NOT NULL DEFAULT 0,
      twoFactorSecret TEXT,
      commentsActive INTEGER NOT NULL DEFAULT 1,
      strikes INTEGER NOT NULL DEFAULT 0,
      bannedUntil TEXT,
      banReason TEXT,
      bossWin INTEGER NOT NULL DEFAULT 0,
      language TEXT NOT NULL DEFAULT 'en',
      session INTEGER NOT NULL DEFAULT 0
    ) STRICT;`,
    // When the last accepted two-factor code was shown, in steps of half a minute.
    'ALTER TABLE users ADD COLUMN lastCodeStep INTEGER NOT NULL DEFAULT 0;',
    // For the search by name, which reads nothing else of the users.
    `CREATE INDEX usersByNick ON users (${lowered('nick')}, urlIdentifier);`,
    // Whether an address that the account had before its present one was verified.
    'ALTER TABLE users ADD COLUMN hadVerifiedEmail INTEGER NOT NULL DEFAULT 0;',
    // Whether the present address was proven by somebody who was in the account, too.
    `ALTER TABLE users ADD COLUMN isEmailOwn INTEGER NOT NULL DEFAULT 0;
    UPDATE users SET isEmailOwn = isEmailVerified;`,
    // Database tools of many systems can't read one that is as nested as the first was.
    `DROP INDEX usersByNick;
    CREATE INDEX usersByNick ON users (nick, urlIdentifier);`,
    // The address at which two-factor codes were set up that have signed nobody in yet. Of those that
    // are on already nobody knows, so they count as used: their owners may rely on them.
    'ALTER TABLE users ADD COLUMN unusedCodesEmail TEXT;',
  ],

  routes(app, services) {
    const { database } = services;

    app.get('/api/users/:key', async ({ params, caller }) => {
      const account = findProfile(database, new Fields(params).text('key'));
      if (!account) throw notFound({ en: 'There is no such user', es: 'Ese usuario no existe' });
      const waiting = caller?.id === account.id ? await waitingGamesOf(services, account) : [];
      return {
        userProfile: {
          user: toProfile(account),
          games: [...waiting, ...gamesOf(database, 'developer', account, caller)],
          collaborativeGames: gamesOf(database, 'collaborator', account, caller),
        },
      };
    });

    app.get('/api/users/search', { onRequest: signedIn }, ({ query }) => {
      const text = new Fields(query).text('searchValue', { max: 100 }).trim().toLowerCase();
      if (!text) return { users: [] };
      const patterns = wanted(text);
      // Whoever is meant exactly comes first, then nicks that begin with the text.
      const order = 'isMeant DESC, isBeginning DESC, length(nick) > length(?1), nick';
      const users = database.all(
        `WITH found AS (
           SELECT id, ?1 IN (id || '', urlIdentifier) IS TRUE AS isMeant,
             nick GLOB substr(?2, 2) AS isBeginning
           FROM users WHERE id = ?1 OR instr(urlIdentifier, ?1) OR ${holds('nick')}
           ORDER BY ${order} LIMIT 10
         )
         SELECT users.id, nick, avatar, banner, biography, urlIdentifier
         FROM found JOIN users USING (id) ORDER BY ${order}`,
        text,
        patterns[1],
        ...patterns,
      );
      return { users };
    });
  },
};

export default profiles;
