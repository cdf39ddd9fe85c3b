/*
 * Reads and clears the codeAndTutorials column of games in the games table. Reading needs no
 * sign-in and leaves it to visibleGame to judge the caller, while clearing needs an account that
 * editableGame accepts.
 */
import { changeRow } from '../../data/rows.ts';
import { signedIn } from '../../frame/caller.ts';
import type { Resource } from '../../frame/resource.ts';
import { editableGame, visibleGame } from '../../games/game.ts';

interface Of {
  readonly Params: { readonly game: string };
}

/** The course of code and tutorials that a game may carry; it is written with the game's other fields. */
const gameTutorials: Resource = {
  routes(app, { database }) {
    app.get<Of>('/api/games/:game/code-and-tutorials', ({ params, caller }) => {
      const { id, title, cover, codeAndTutorials } = visibleGame(database, params.game, caller);
      return { codeAndTutorials, gameData: { id, title, cover } };
    });

    app.put<Of>(
      '/api/games/:game/delete-code-tutorials',
      { onRequest: signedIn },
      ({ params, account }) => {
        const game = editableGame(database, params.game, account);
        // Clearing writes an empty JSON list and not null, so readers still find a list to parse.
        // Repeating the request changes nothing more.
        database.transaction(() =>
          changeRow(database, 'games', game.id, { codeAndTutorials: '[]' }),
        );
        return {};
      },
    );
  },
};

export default gameTutorials;
