/*
 * Lists the games of an event and lets them be entered and removed. A row of eventGames ties an
 * event to either a game or a pending game, never to both or neither, as the CHECK demands.
 * Entering takes the right to edit the game and the key of the event; removing takes the right to
 * manage the event.
 */
import type { Account } from '../../accounts/account.ts';
import { pageOf } from '../../data/page-of.ts';
import { insertRow } from '../../data/rows.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { findEvent, managedEvent } from '../../events/event.ts';
import { eventWithKey } from '../../events/event-keys.ts';
import { editableGame, PUBLIC } from '../../games/game.ts';
import { SELECT_SUMMARIES, toSummary, type SummaryRow } from '../../games/summary.ts';
import { toMember } from '../../jams/record.ts';

interface Of {
  readonly Params: { readonly event: string };
}

/** Which games take part in which events. */
const eventGames: Resource = {
  schema: [
    `CREATE TABLE eventGames (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      eventId INTEGER NOT NULL REFERENCES events (id) ON DELETE CASCADE,
      gameId INTEGER REFERENCES games (id) ON DELETE CASCADE,
      -- Games enter before they are approved, and are shown from then on.
      pendingGameId INTEGER REFERENCES pendingGames (id) ON DELETE CASCADE,
      UNIQUE (eventId, gameId),
      CHECK ((gameId IS NULL) <> (pendingGameId IS NULL))
    ) STRICT;
    CREATE INDEX eventsOfGame ON eventGames (gameId);
    CREATE INDEX eventsOfPendingGame ON eventGames (pendingGameId);`,
  ],

  routes(app, { database }) {
    const user = { onRequest: signedIn };

    app.get<Of>('/api/events/:event/games', ({ params, query }) => {
      // The inner query leaves only public games, and the join on gameId drops pending entries,
      // whose gameId is NULL. The latest entry comes first.
      const { rows, totalItems } = pageOf<SummaryRow>(database, query, {
        columns: 'games.*',
        from: `(${SELECT_SUMMARIES} WHERE ${PUBLIC}) AS games JOIN eventGames ON gameId = games.id`,
        where: 'eventId = ?',
        values: [findEvent(database, params.event).id],
        order: 'eventGames.id DESC',
        searched: 'title',
        searchField: 'title',
      });
      return {
        totalItems,
        games: rows.map((game) => ({
          ...toSummary(game),
          collaborators: database
            .all<Account>(
              `SELECT users.* FROM collaborators JOIN users ON users.id = userId
               WHERE gameId = ? ORDER BY nick`,
              game.id,
            )
            .map(toMember),
        })),
      };
    });

    app.post('/api/events/add-game', user, async ({ body, account }) => {
      const fields = new Fields(body);
      // The right to the game is checked before the key, so somebody who may not edit the game
      // learns nothing about the key.
      const game = editableGame(database, fields.integer('gameId'), account);
      const event = await eventWithKey(database, fields.text('eventKey'), account);
      // Pages tell this refusal from others by "Invalid".
      if (!event) throw badRequest('Invalid event key');
      // Look-up and insert share one transaction after the last await, so of two equal requests
      // the second finds the row and gets the readable refusal instead of a broken UNIQUE rule.
      database.transaction(() => {
        // The order of these properties fills the placeholders below: eventId 7 and gameId 12 are
        // passed as 7, 12. Swapped, the look-up would miss the row.
        const entry = { eventId: event.id, gameId: game.id };
        const isThere = database.get(
          'SELECT 1 FROM eventGames WHERE eventId = ? AND gameId = ?',
          ...Object.values(entry),
        );
        // Pages tell this refusal from others by "already".
        if (isThere) throw badRequest('This game is already in the event');
        insertRow(database, 'eventGames', entry);
      });
      return {};
    });

    app.delete<Of>('/api/events/:event/remove-game', user, ({ params, query, account }) => {
      const event = managedEvent(database, params.event, account);
      const gameId = new Fields(query).integer('gameId');
      // A game that is not in the event deletes no row and gets the same answer.
      database.transaction(() =>
        database.run('DELETE FROM eventGames WHERE eventId = ? AND gameId = ?', event.id, gameId),
      );
      return {};
    });
  },
};

export default eventGames;
