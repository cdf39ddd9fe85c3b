/*
 * Keeps which users have which games in a table of pairs, and offers the routes to list, look up,
 * add and remove them. The exported functions let other code ask about and add such pairs by the
 * same rules. The list passes through a filter that blanks files and versions the caller may not
 * get, while the game itself stays in it. Deleting a user or a game takes its pairs along through
 * the foreign keys.
 */
import type { Database } from '../../data/database.ts';
import { isStaff, signedIn } from '../../frame/caller.ts';
import { notFound } from '../../frame/errors.ts';
import { sendList } from '../../frame/long-lists.ts';
import type { Resource } from '../../frame/resource.ts';
import { findGame, isDeveloper, visibleGame, type Game } from '../../games/game.ts';
import { SELECT_SUMMARIES, toSummary, type SummaryRow } from '../../games/summary.ts';

interface Of {
  readonly Params: { readonly gameId: string };
}

/**
 * The query yields a row or undefined; the 1 it selects has no meaning beyond the row being there.
 */
export const hasGame = (database: Database, userId: number, gameId: number): boolean =>
  database.get('SELECT 1 FROM library WHERE userId = ? AND gameId = ?', userId, gameId) !==
  undefined;

/** Part of the transaction around it. */
export const addToLibrary = (database: Database, userId: number, gameId: number): void => {
  // The pair is the primary key, so adding a game twice is a conflict, which OR IGNORE turns into
  // no change.
  database.run('INSERT OR IGNORE INTO library (userId, gameId) VALUES (?, ?)', userId, gameId);
};

/** What players can't install or play of a banned game. */
const WITHHELD = {
  windowsFile: null,
  macFile: null,
  linuxFile: null,
  htmlFile: null,
  windowsVersion: '',
  linuxVersion: '',
  htmlVersion: '',
  htmlDownloadable: false,
};

/** The games that users have added to their accounts. */
const library: Resource = {
  schema: [
    `CREATE TABLE library (
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      gameId INTEGER NOT NULL REFERENCES games (id) ON DELETE CASCADE,
      PRIMARY KEY (userId, gameId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX libraryByGame ON library (gameId);`,
  ],

  routes(app, { database }) {
    app.get('/api/user-games', { onRequest: signedIn }, ({ account }, reply) => {
      // Just the numbers and bans are read up front; the summary of a game is read when its turn
      // comes in the callback below. It may have been deleted by then, which is why a missing row
      // is allowed for.
      const games = database.all<Pick<Game, 'id' | 'bannedSince'>>(
        'SELECT id, bannedSince FROM library JOIN games ON id = gameId WHERE userId = ? ORDER BY title',
        account.id,
      );
      return sendList(reply, 'games', games, ({ id, bannedSince }) => {
        const row = database.get<SummaryRow>(`${SELECT_SUMMARIES} WHERE games.id = ?`, id);
        if (!row) return undefined;
        const game = toSummary(row);
        // Launchers offer a new version in place of the installed game: never one that nobody gets.
        const isWithheld =
          bannedSince && !isStaff(account) && !isDeveloper(database, row, account.id);
        // Spread last, so its empty values win over those of the summary. For a game without a ban
        // the condition ends at bannedSince, and the developer is not looked up.
        if (isWithheld) return { ...game, ...WITHHELD };
        // Only the version is blanked for a browser game that can't be downloaded; its htmlFile
        // stays in the answer.
        return game.htmlDownloadable ? game : { ...game, htmlVersion: '' };
      });
    });

    app.get<Of>('/api/user-games/:gameId', { onRequest: signedIn }, ({ params, account }) => {
      // Uses findGame instead of visibleGame: having the game in the library is what decides here.
      // A game that doesn't exist and one that isn't in the library get the same answer.
      const game = findGame(database, params.gameId);
      if (!game || !hasGame(database, account.id, game.id)) {
        throw notFound({
          en: 'The game is not in your library',
          es: 'El juego no está en tu biblioteca',
        });
      }
      const { id, title, cover, htmlFile, htmlVersion, htmlResolution } = game;
      const images = JSON.parse(game.images) as string[];
      return { game: { id, title, cover, images, htmlFile, htmlVersion, htmlResolution } };
    });

    app.post<Of>('/api/user-games/:gameId', { onRequest: signedIn }, ({ params, account }) => {
      // Throws before anything is written if the caller may not see the game, so an unknown number
      // never reaches the table.
      const { id } = visibleGame(database, params.gameId, account);
      database.transaction(() => addToLibrary(database, account.id, id));
      return {};
    });

    app.delete<Of>('/api/user-games/:gameId', { onRequest: signedIn }, ({ params, account }) => {
      // The game is not looked up first. Removing one that is not in the library deletes no row
      // and succeeds all the same.
      database.transaction(() =>
        database.run(
          'DELETE FROM library WHERE userId = ? AND gameId = ?',
          account.id,
          Number(params.gameId),
        ),
      );
      return {};
    });
  },
};

export default library;
