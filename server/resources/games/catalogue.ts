import type { Database } from '../../data/database.ts';
import { notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { eventsOfGame } from '../../events/record.ts';
import { readFilter, readOrder } from '../../games/filters.ts';
import { PUBLIC, visibleGame, type Game } from '../../games/game.ts';
import { toDeveloper } from '../../games/people.ts';
import { relatedGames } from '../../games/related.ts';
import { genresOf, SELECT_SUMMARIES, toSummary, type SummaryRow } from '../../games/summary.ts';
import { findAccount, type Account } from '../../accounts/account.ts';
import { jamOfGame } from '../../jams/record.ts';

/** Everything that the game's own page shows. */
export function toGame(database: Database, game: Game) {
  const { developerId, positive, negative, bannedSince, banReason, ...shown } = game;
  return {
    ...shown,
    technologies: JSON.parse(game.technologies),
    genres: genresOf(game.genres),
    images: JSON.parse(game.images),
    videos: JSON.parse(game.videos),
    codeAndTutorials: undefined,
    revalidationSent: undefined,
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
    jam: jamOfGame(database, game.id),
  };
}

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
  ],

  routes(app, { database }) {
    app.get('/api/games', (request) => {
      const query = new Fields(request.query);
      const limit = query.optionalInteger('limit', { min: 1, max: 100 }) ?? 15;
      const page = query.optionalInteger('page', { min: 1 }) ?? 1;
      const { where, values } = readFilter(query);
      const { totalItems } = database.get<{ totalItems: number }>(
        `SELECT COUNT(*) AS totalItems FROM games JOIN users ON users.id = games.developerId
         WHERE ${PUBLIC}${where}`,
        ...values,
      )!;
      const games = database.all<SummaryRow>(
        `${SELECT_SUMMARIES} WHERE ${PUBLIC}${where} ORDER BY ${readOrder(query)} LIMIT ? OFFSET ?`,
        ...values,
        limit,
        (page - 1) * limit,
      );
      return { totalItems, games: games.map(toSummary) };
    });

    app.get('/api/games/search', (request) => {
      const title = new Fields(request.query).text('searchValue', { min: 1, max: 200 }).trim();
      const { where, values } = readFilter(new Fields({ title }));
      const games = database.all<SummaryRow>(
        // Titles that begin with the text come first.
        `${SELECT_SUMMARIES} WHERE ${PUBLIC}${where}
         ORDER BY instr(lower(games.title), lower(?)) > 1, games.downloads DESC LIMIT 20`,
        ...values,
        title,
      );
      return { games: games.map(toSummary) };
    });

    app.get('/api/games/popular', () => ({
      games: database
        .all<SummaryRow>(
          // Downloads by age, so that a new game can stand beside an old one.
          `${SELECT_SUMMARIES} WHERE ${PUBLIC}
           ORDER BY games.downloads / (julianday('now') - julianday(games.launchDate) + 14) DESC
           LIMIT 10`,
        )
        .map(toSummary),
    }));

    app.get('/api/games/random-featured', () => {
      const game = database.get<SummaryRow>(
        `${SELECT_SUMMARIES} WHERE ${PUBLIC} AND isFeatured ORDER BY random() LIMIT 1`,
      );
      if (!game) throw notFound('No game is featured');
      return { game: toSummary(game) };
    });

    app.get<{ Params: { game: string } }>('/api/games/:game', ({ params, caller }) => {
      const game = visibleGame(database, params.game, caller);
      return { game: toGame(database, game), related: relatedGames(database, game) };
    });
  },
};

export default catalogue;
