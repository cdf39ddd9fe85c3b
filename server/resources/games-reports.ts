import { signedIn } from '../frame/caller.ts';
import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { visibleGame } from '../games/game.ts';
import { allowDiscarding, allowReading, readReason } from '../reports/report.ts';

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
    app.post('/api/games-reports', { onRequest: signedIn }, ({ account, body }) => {
      const fields = new Fields(body);
      const reason = readReason(fields);
      const game = visibleGame(database, fields.integer('gameId'), account);
      const { changes } = database.transaction(() =>
        database.run(
          `INSERT OR IGNORE INTO gamesReports (gameId, informerId, reason, date)
           VALUES (?, ?, ?, ?)`,
          game.id,
          account.id,
          reason,
          new Date().toISOString(),
        ),
      );
      if (!changes) throw badRequest('You already reported this game');
      return {};
    });

    allowReading(app, database, '/api/games-reports', {
      table: 'gamesReports',
      join: 'JOIN games ON games.id = report.gameId',
      about: `'game', json_object('id', games.id, 'cover', games.cover, 'title', games.title)`,
      searched: 'games.title',
    });
    allowDiscarding(app, database, '/api/games-reports', 'gamesReports');
  },
};

export default gamesReports;
