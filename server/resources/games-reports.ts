/*
 * Takes reports about games from signed-in accounts, and leaves reading and discarding them to
 * helpers that are told which table and columns to use.
 */
import { signedIn } from '../frame/caller.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { visibleGame } from '../games/game.ts';
import { addReport, allowDiscarding, allowReading } from '../reports/report.ts';

/**
 * UNIQUE (gameId, informerId) leaves room for one report per account and game.
 */
const gamesReports: Resource = {
  schema: [
    `CREATE TABLE gamesReports (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      gameId INTEGER NOT NULL REFERENCES games (id) ON DELETE CASCADE,
      informerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      reason TEXT NOT NULL,
      date TEXT NOT NULL,
      UNIQUE (gameId, informerId)
    ) STRICT;
    CREATE INDEX gamesReportsOfInformer ON gamesReports (informerId);`,
  ],

  routes(app, { database }) {
    app.post('/api/games-reports', { onRequest: signedIn }, (request) => {
      const { account, body } = request;
      // The account has to be able to see the game it reports, and the number stored is that of
      // the game found.
      const { id } = visibleGame(database, new Fields(body).integer('gameId'), account);
      addReport(database, 'game', { gameId: id }, request);
      return {};
    });

    // report in the join stands for a row of gamesReports, and about adds the game's data under
    // the key "game".
    allowReading(app, database, '/api/games-reports', {
      table: 'gamesReports',
      join: 'JOIN games ON games.id = report.gameId',
      about: `'game', json_object(
        'id', games.id, 'cover', games.cover, 'title', games.title, 'bannedSince', games.bannedSince
      )`,
      searched: 'games.title',
    });
    allowDiscarding(app, database, '/api/games-reports', 'gamesReports');
  },
};

export default gamesReports;
