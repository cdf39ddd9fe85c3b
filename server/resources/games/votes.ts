/*
 * Keeps one vote per account and game and lets signed-in callers cast, change and withdraw it. The
 * primary key keeps the pair unique, and two triggers carry each inserted or deleted row over to
 * the counts in games, so the routes leave those counts alone. The triggers know inserts and
 * deletes but no updates, which is why a changed vote is a delete followed by an insert.
 */
import type { Database } from '../../data/database.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { findGame, isDeveloper, visibleGame } from '../../games/game.ts';
import { hasGame } from './library.ts';

interface Of {
  readonly Params: { readonly game: string };
}

/** "positive", "negative" or, without a vote, an empty text. */
function voteOf(database: Database, userId: number, gameId: number): string {
  const vote = database.get<{ isPositive: number }>(
    'SELECT isPositive FROM votes WHERE userId = ? AND gameId = ?',
    userId,
    gameId,
  );
  // The row is tested here, not its value: a negative vote is stored as 0 and must not pass for a
  // missing one.
  if (!vote) return '';
  return vote.isPositive ? 'positive' : 'negative';
}

/**
 * Opens no transaction of its own, so that the callers can join it with other writes. Without a
 * vote it deletes nothing, and no trigger fires.
 */
const removeVote = (database: Database, userId: number, gameId: number) =>
  database.run('DELETE FROM votes WHERE userId = ? AND gameId = ?', userId, gameId);

const votes: Resource = {
  schema: [
    `CREATE TABLE votes (
      gameId INTEGER NOT NULL REFERENCES games (id) ON DELETE CASCADE,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      isPositive INTEGER NOT NULL,
      PRIMARY KEY (gameId, userId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX votesOfUser ON votes (userId);
    -- The games carry their counts, also when an account and its votes are deleted.
    CREATE TRIGGER voteAdded AFTER INSERT ON votes BEGIN
      UPDATE games SET positive = positive + new.isPositive, negative = negative + 1 - new.isPositive
      WHERE id = new.gameId;
    END;
    CREATE TRIGGER voteRemoved AFTER DELETE ON votes BEGIN
      UPDATE games SET positive = positive - old.isPositive, negative = negative - 1 + old.isPositive
      WHERE id = old.gameId;
    END;`,
  ],

  routes(app, { database }) {
    app.put<Of>('/api/games/:game/vote', { onRequest: signedIn }, ({ params, body, account }) => {
      const game = visibleGame(database, params.game, account);
      const isPositive = new Fields(body).flag('isPositive');
      if (!game.votesActive) {
        throw forbidden({
          en: 'The developer has closed the votes',
          es: 'El desarrollador ha cerrado los votos',
        });
      }
      // Has to be read before the write, as the answer tells a first vote from a changed one.
      const earlier = voteOf(database, account.id, game.id);
      if (earlier === (isPositive ? 'positive' : 'negative')) {
        throw badRequest('You have already voted like that');
      }
      // Turning a negative vote into a positive one takes 1 from negative, then adds 1 to
      // positive. An UPDATE would fire neither trigger and leave the counts behind.
      database.transaction(() => {
        removeVote(database, account.id, game.id);
        database.run(
          'INSERT INTO votes (gameId, userId, isPositive) VALUES (?, ?, ?)',
          game.id,
          account.id,
          isPositive,
        );
      });
      // The empty text is the one falsy result of voteOf, so this is true just when no vote was
      // there.
      return { isFirstTimeVoting: !earlier };
    });

    app.delete<Of>('/api/games/:game/remove-vote', { onRequest: signedIn }, (request) => {
      // Also from a game that is banned now.
      const game = findGame(database, request.params.game);
      if (game) database.transaction(() => removeVote(database, request.account.id, game.id));
      return {};
    });

    // What the game's page needs to know about its visitor.
    app.get<Of>(
      '/api/games/:game/personal-data-about-game',
      { onRequest: signedIn },
      ({ params, account }) => {
        const game = visibleGame(database, params.game, account);
        return {
          hasGame: hasGame(database, account.id, game.id),
          userId: account.id,
          role: account.role,
          vote: voteOf(database, account.id, game.id),
          isDeveloper: isDeveloper(database, game, account.id),
        };
      },
    );
  },
};

export default votes;
