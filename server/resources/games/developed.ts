/*
 * Lists the games that an account develops or collaborates on, latest launch first. The first
 * query collects just ids, and the callback given to `sendList` then reads each game's full row
 * and shapes its entry.
 */
import { signedIn } from '../../frame/caller.ts';
import { sendList } from '../../frame/long-lists.ts';
import type { Resource } from '../../frame/resource.ts';
import type { Game } from '../../games/game.ts';
import { toGame } from './catalogue.ts';

/** The games that somebody maintains, alone or with others. */
const developedGames: Resource = {
  routes(app, { database }) {
    app.get('/api/games/developed', { onRequest: signedIn }, ({ account }, reply) => {
      // `?1` uses the one parameter twice. A game that meets both conditions still appears once,
      // as the subquery adds no rows.
      const games = database.all<Game>(
        `SELECT id FROM games
         WHERE developerId = ?1
           OR id IN (SELECT gameId FROM collaborators WHERE userId = ?1)
         ORDER BY launchDate DESC, id DESC`,
        account.id,
      );
      return sendList(reply, 'games', games, ({ id }) => {
        const game = database.get<Game & { readonly totalComments: number }>(
          `SELECT *, (SELECT COUNT(*) FROM gameComments WHERE pageId = games.id) AS totalComments
           FROM games WHERE id = ?`,
          id,
        );
        // The game may have been deleted since the ids were read.
        if (!game) return undefined;
        const { positive, negative, requirements, totalComments } = game;
        // Without votes, `votes && …` ends at 0 and avoids dividing by zero. With 2 positive and 1
        // negative, the total is 200 / 3.
        const votes = positive + negative;
        return {
          ...toGame(database, game),
          totalComments,
          requirements: JSON.parse(requirements),
          score: { positive, negative, total: votes && (100 * positive) / votes },
        };
      });
    });
  },
};

export default developedGames;
