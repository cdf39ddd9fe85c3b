import { pendingBuildPlace, PLATFORMS, type Platform } from '../../bucket/builds.ts';
import type { Database } from '../../data/database.ts';
import { isStaff, signedIn } from '../../frame/caller.ts';
import { forbidden, notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { readArchiveName, readBuildSize, readParts } from '../../games/upload-fields.ts';

interface PendingGame extends Readonly<Record<`${Platform}File`, string | null>> {
  readonly id: number;
  readonly developerId: number;
}

function findPendingGame(database: Database, id: number): PendingGame {
  const game = database.get<PendingGame>('SELECT * FROM pendingGames WHERE id = ?', id);
  if (!game) throw notFound('There is no such game');
  return game;
}

/** Games that wait for approval, and their builds. */
const pendingGames: Resource = {
  schema: [
    `CREATE TABLE pendingGames (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      developerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      windowsFile TEXT,
      macFile TEXT,
      linuxFile TEXT,
      htmlFile TEXT
    ) STRICT;
    CREATE INDEX pendingGamesOfDeveloper ON pendingGames (developerId);`,
  ],

  routes(app, { database, builds }) {
    const user = { onRequest: signedIn };

    /** Where the build goes that a request is about; only the game's developer may send it. */
    const placeOf = (fields: Fields, gameId: number, userId: number) => {
      const game = findPendingGame(database, gameId);
      if (game.developerId !== userId) throw forbidden('You are not the developer of this game');
      return pendingBuildPlace(game.id, readArchiveName(fields), fields.flag('isHtmlGame'));
    };

    app.post('/api/pending-games/:id/init-upload', user, ({ params, body, account }) => {
      const fields = new Fields(body);
      const place = placeOf(fields, new Fields(params).integer('id'), account.id);
      return builds.startUpload(place, readBuildSize(fields));
    });

    app.put('/api/pending-games/complete-upload', user, async ({ body, account }) => {
      const fields = new Fields(body);
      const place = placeOf(fields, fields.integer('pendingGameId'), account.id);
      await builds.completeUpload(place, fields.text('uploadId'), readParts(fields));
      return {};
    });

    app.get('/api/pending-games/download', user, ({ query, account }) => {
      const fields = new Fields(query);
      const game = findPendingGame(database, fields.integer('id'));
      if (game.developerId !== account.id && !isStaff(account)) throw forbidden();
      const file = game[`${fields.oneOf('os', PLATFORMS)}File`];
      if (!file) throw notFound('There is no such build');
      return { url: builds.addresses.sign('GET', pendingBuildPlace(game.id, file, false).archive) };
    });
  },
};

export default pendingGames;
