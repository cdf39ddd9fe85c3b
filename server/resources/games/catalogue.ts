/*
 * Defines the tables of games, collaborators and genres, and answers the routes that read games.
 * The list, search, popular and featured routes first pick ids among the games that meet PUBLIC,
 * and then read just those through SELECT_SUMMARIES and toSummary. The route of a single game asks
 * visibleGame instead, which takes the caller into account, and sends the fuller toGame with
 * related games.
 */
import type { Database } from '../../data/database.ts';
import { publicPart } from '../../data/rows.ts';
import { holds, lowered, wanted } from '../../data/search.ts';
import { notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { eventsOfGame } from '../../events/record.ts';
import { readFilter, readOrder } from '../../games/filters.ts';
import { GAME_ROW, PUBLIC, visibleGame, type Game } from '../../games/game.ts';
import { toDeveloper } from '../../games/people.ts';
import { relatedGames } from '../../games/related.ts';
import { genresOf, SELECT_SUMMARIES, toSummary, type SummaryRow } from '../../games/summary.ts';
import { findAccount, type Account } from '../../accounts/account.ts';
import { jamOfGame } from '../../jams/record.ts';

/** Everything that the game's own page shows. */
export function toGame(database: Database, game: Game) {
  // These columns are regrouped: the votes become score and the ban becomes banInfo, which stays
  // null while bannedSince is null. The developer's account is expected to exist, as the schema
  // deletes a game together with its developer.
  const { developerId, positive, negative, bannedSince, banReason } = game;
  // The spread comes first, so that the parsed lists and booleans after it replace raw columns of
  // the same name: an isPrivate of 0 becomes false. The text '[]' is the default of
  // codeAndTutorials, so any other text counts as having tutorials.
  return {
    ...publicPart(game, GAME_ROW),
    technologies: JSON.parse(game.technologies),
    genres: genresOf(game.genres),
    images: JSON.parse(game.images),
    videos: JSON.parse(game.videos),
    hasTutorials: game.codeAndTutorials !== '[]',
    htmlDownloadable: Boolean(game.htmlDownloadable),
    isPrivate: Boolean(game.isPrivate),
    isPublished: Boolean(game.isPublished),
    isFeatured: Boolean(game.isFeatured),
    commentsActive: Boolean(game.commentsActive),
    votesActive: Boolean(game.votesActive),
    score: { positive, negative },
    banInfo: bannedSince && {
      since: bannedSince,
      reason: banReason,
      revalidationSent: Boolean(game.revalidationSent),
    },
    developer: toDeveloper(findAccount(database, developerId)!),
    collaborators: database
      .all<Account>(
        `SELECT users.* FROM collaborators JOIN users ON users.id = userId
         WHERE gameId = ? ORDER BY users.nick`,
        game.id,
      )
      .map(toDeveloper),
    event: eventsOfGame(database, game.id),
    jam: jamOfGame(database, { gameId: game.id, isPendingGame: false }),
  };
}

/**
 * The order of the schema strings matters: the last two each drop publicGamesByTitle as an earlier
 * string made it, and gameGenres is filled from the games already there before its triggers take
 * over. DISTINCT is needed because a genre listed twice would break the primary key of gameGenres.
 * The File and Version columns must keep the platform names as their beginnings, since the build
 * routes form the column names from them.
 */
const catalogue: Resource = {
  schema: [
    `CREATE TABLE games (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      developerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      title TEXT NOT NULL,
      shortDescription TEXT NOT NULL,
      description TEXT NOT NULL,
      requirements TEXT NOT NULL,
      styles TEXT NOT NULL DEFAULT '{}',
      engine TEXT NOT NULL,
      technologies TEXT NOT NULL,
      genres TEXT NOT NULL,
      teamSize INTEGER,
      urlIdentifier TEXT UNIQUE,
      cover TEXT NOT NULL,
      favicon TEXT,
      images TEXT NOT NULL DEFAULT '[]',
      videos TEXT NOT NULL DEFAULT '[]',
      codeAndTutorials TEXT NOT NULL DEFAULT '[]',
      windowsFile TEXT,
      macFile TEXT,
      linuxFile TEXT,
      htmlFile TEXT,
      windowsVersion TEXT NOT NULL DEFAULT '',
      macVersion TEXT NOT NULL DEFAULT '',
      linuxVersion TEXT NOT NULL DEFAULT '',
      htmlVersion TEXT NOT NULL DEFAULT '',
      htmlResolution TEXT NOT NULL DEFAULT '',
      htmlDownloadable INTEGER NOT NULL DEFAULT 1,
      launchDate TEXT NOT NULL,
      isPrivate INTEGER NOT NULL DEFAULT 0,
      isPublished INTEGER NOT NULL DEFAULT 0,
      isFeatured INTEGER NOT NULL DEFAULT 0,
      commentsActive INTEGER NOT NULL DEFAULT 1,
      votesActive INTEGER NOT NULL DEFAULT 1,
      downloads INTEGER NOT NULL DEFAULT 0,
      plays INTEGER NOT NULL DEFAULT 0,
      positive INTEGER NOT NULL DEFAULT 0,
      negative INTEGER NOT NULL DEFAULT 0,
      bannedSince TEXT,
      banReason TEXT,
      revalidationSent INTEGER NOT NULL DEFAULT 0
    ) STRICT;
    CREATE INDEX gamesOfDeveloper ON games (developerId);
    CREATE INDEX gamesByLaunchDate ON games (launchDate);
    CREATE TABLE collaborators (
      gameId INTEGER NOT NULL REFERENCES games (id) ON DELETE CASCADE,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      PRIMARY KEY (gameId, userId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX collaborationsOfUser ON collaborators (userId);`,

    // The orders in which visitors see the games.
    `CREATE INDEX publicGamesByLaunchDate ON games (launchDate DESC, positive DESC, id DESC)
      WHERE isPublished AND NOT isPrivate AND bannedSince IS NULL;
    CREATE INDEX publicGamesByDownloads ON games (downloads DESC, positive DESC, id DESC, launchDate)
      WHERE isPublished AND NOT isPrivate AND bannedSince IS NULL;
    CREATE INDEX publicGamesByScore ON games (
        CAST(positive AS REAL) / NULLIF(positive + negative, 0) DESC, positive DESC, id DESC
      ) WHERE isPublished AND NOT isPrivate AND bannedSince IS NULL;
    CREATE INDEX publicGamesByVotes ON games (positive - negative DESC)
      WHERE isPublished AND NOT isPrivate AND bannedSince IS NULL;
    CREATE INDEX featuredGames ON games (isFeatured) WHERE isFeatured;
    CREATE INDEX publicGamesByTitle
      ON games (${lowered('title')}, downloads, isPublished, isPrivate, bannedSince)
      WHERE isPublished AND NOT isPrivate AND bannedSince IS NULL;`,

    // Which games have a genre; follows the games by itself.
    `CREATE TABLE gameGenres (
      genreId INTEGER NOT NULL,
      gameId INTEGER NOT NULL REFERENCES games (id) ON DELETE CASCADE,
      PRIMARY KEY (genreId, gameId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX genresOfGame ON gameGenres (gameId);
    INSERT INTO gameGenres SELECT DISTINCT value, games.id FROM games, json_each(games.genres);
    CREATE TRIGGER genresOfNewGame AFTER INSERT ON games BEGIN
      INSERT INTO gameGenres SELECT DISTINCT value, new.id FROM json_each(new.genres);
    END;
    CREATE TRIGGER genresOfChangedGame AFTER UPDATE OF genres ON games BEGIN
      DELETE FROM gameGenres WHERE gameId = new.id;
      INSERT INTO gameGenres SELECT DISTINCT value, new.id FROM json_each(new.genres);
    END;`,

    // Database tools of many systems can't read one that is as nested as the first was.
    `DROP INDEX publicGamesByTitle;
    CREATE INDEX publicGamesByTitle
      ON games (title, downloads, isPublished, isPrivate, bannedSince)
      WHERE isPublished AND NOT isPrivate AND bannedSince IS NULL;`,

    // With it, games are found by their titles and put in any order without being read.
    `DROP INDEX publicGamesByTitle;
    CREATE INDEX publicGamesByTitle ON games
      (title, downloads, launchDate, positive, negative, isPublished, isPrivate, bannedSince)
      WHERE isPublished AND NOT isPrivate AND bannedSince IS NULL;`,
  ],

  routes(app, { database }) {
    app.get('/api/games', (request) => {
      const query = new Fields(request.query);
      const limit = query.optionalInteger('limit', { min: 1, max: 100 }) ?? 15;
      const page = query.optionalInteger('page', { min: 1 }) ?? 1;
      const { where, values } = readFilter(query);
      // The count and the page share this text, so both apply the same filter. The index and the
      // join are chosen by looking for column names in where, so a new condition must write
      // games.title or users. in full. SQLite refuses INDEXED BY when the index can't serve the
      // query, so PUBLIC must keep implying the condition of that partial index. As where follows
      // PUBLIC directly, it has to be empty or bring its own AND.
      const found = `FROM games
        ${where.includes('games.title') ? 'INDEXED BY publicGamesByTitle' : ''}
        ${where.includes('users.') ? 'JOIN users ON users.id = games.developerId' : ''}
        WHERE ${PUBLIC}${where}`;
      // COUNT gives one row even when nothing matches, so the result is not undefined.
      const { totalItems } = database.get<{ totalItems: number }>(
        `SELECT COUNT(*) AS totalItems ${found}`,
        ...values,
      )!;
      // The order is needed twice: inside it decides which games fall on the page, and outside it
      // sorts them again, because IN keeps no order. It must therefore be valid in both queries.
      const order = readOrder(query);
      // The values of the filter come first, then limit and offset, as their question marks do.
      // Page 2 with a limit of 2 skips (2 - 1) * 2 = 2 games; a page past the end is empty but
      // still reports totalItems.
      const games = database.all<SummaryRow>(
        // Only the games of this page are read whole.
        `${SELECT_SUMMARIES}
         WHERE games.id IN (SELECT games.id ${found} ORDER BY ${order} LIMIT ? OFFSET ?)
         ORDER BY ${order}`,
        ...values,
        limit,
        (page - 1) * limit,
      );
      return { totalItems, games: games.map(toSummary) };
    });

    app.get('/api/games/search', (request) => {
      const patterns = wanted(new Fields(request.query).text('searchValue', { min: 1, max: 200 }));
      // Without its first character, a pattern for text anywhere matches only at the start: one
      // like *[cC]* would become [cC]*. That makes isBeginning 1 or 0, and 1 sorts first.
      // patterns[1] fills the question mark of substr, and the spread patterns fill those of
      // holds, so their number and order must agree. The limit of 20 applies before the summaries
      // are read, and the outer query sorts again because a join promises no order.
      const games = database.all<SummaryRow>(
        // Titles that begin with the text come first.
        `WITH found AS (
           SELECT id, title GLOB substr(?, 2) AS isBeginning, downloads FROM games
           WHERE ${PUBLIC} AND ${holds('title')} ORDER BY isBeginning DESC, downloads DESC LIMIT 20
         )
         ${SELECT_SUMMARIES} JOIN found USING (id) ORDER BY isBeginning DESC, games.downloads DESC`,
        patterns[1],
        ...patterns,
      );
      return { games: games.map(toSummary) };
    });

    // A game of 2 days with 5 downloads rates 5 / (2 + 14) = 0.31 and passes one of 400 days with
    // 100 downloads, at 100 / 414 = 0.24. The 14 also keeps the divisor from being near zero on
    // launch day. As julianday gives fractions, the division isn't cut to whole numbers.
    app.get('/api/games/popular', () => ({
      games: database
        .all<SummaryRow>(
          // Downloads by age, so that a new game can stand beside an old one.
          `WITH popular AS (
             SELECT id, downloads / (julianday('now') - julianday(launchDate) + 14) AS rate
             -- The index holds both, so that no game has to be read for it.
             FROM games INDEXED BY publicGamesByDownloads
             WHERE ${PUBLIC} ORDER BY rate DESC LIMIT 10
           )
           ${SELECT_SUMMARIES} JOIN popular ON popular.id = games.id ORDER BY rate DESC`,
        )
        .map(toSummary),
    }));

    // The inner query draws one id, so a single summary is read. With no featured public game it
    // gives NULL, which equals no id, and the answer is 404.
    app.get('/api/games/random-featured', () => {
      const game = database.get<SummaryRow>(
        `${SELECT_SUMMARIES} WHERE games.id =
           (SELECT id FROM games WHERE ${PUBLIC} AND isFeatured ORDER BY random() LIMIT 1)`,
      );
      if (!game) throw notFound('No game is featured');
      return { game: toSummary(game) };
    });

    // Unlike the lists, this route can show a private game, to those who made it and to staff.
    app.get<{ Params: { game: string } }>('/api/games/:game', ({ params, caller }) => {
      const game = visibleGame(database, params.game, caller);
      return { game: toGame(database, game), related: relatedGames(database, game) };
    });
  },
};

export default catalogue;
