/*
 * Handles publishing a game, adding and removing its collaborators, and deleting it. Each route
 * starts from editableGame, which decides who may work on the game; deletion asks for more, namely
 * to be its developer and to confirm who one is.
 */
import { findAccount } from '../../accounts/account.ts';
import { confirmIdentity } from '../../accounts/confirmation.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { removeGameFiles } from '../../games/files.ts';
import { editableGame, publish } from '../../games/game.ts';

interface Of {
  readonly Params: { readonly game: string };
}

/** Who works on a game, and whether it is out. */
const gameOwnership: Resource = {
  routes(app, services) {
    const { database } = services;
    const user = { onRequest: signedIn };

    app.put<Of>('/api/games/:game/publish', user, ({ params, account }) => {
      const { id } = editableGame(database, params.game, account);
      database.transaction(() => publish(database, id));
      return {};
    });

    app.post<Of>('/api/games/:game/add-collaborators', user, ({ params, body, account }) => {
      const game = editableGame(database, params.game, account);
      const ids = new Fields(body).jsonList('collaborators');
      // A bad entry throws inside the transaction and undoes the ones before it: with [5, 999] and
      // no user 999, user 5 is not added either.
      database.transaction(() => {
        for (const id of ids) {
          if (typeof id !== 'number' || !findAccount(database, id)) {
            throw badRequest('collaborators must hold numbers of users');
          }
          // The developer is recorded in the game's own row and needs no second entry as a
          // collaborator.
          if (id === game.developerId) continue;
          database.run(
            'INSERT OR IGNORE INTO collaborators (gameId, userId) VALUES (?, ?)',
            game.id,
            id,
          );
        }
      });
      return {};
    });

    app.delete<Of>('/api/games/:game/remove-collaborator', user, ({ params, query, account }) => {
      const game = editableGame(database, params.game, account);
      const id = new Fields(query).integer('collaboratorId');
      // Holds for whoever is calling, so nobody can lose access to a game by their own request
      // here.
      if (id === account.id) throw forbidden("You can't remove yourself!");
      database.transaction(() =>
        database.run('DELETE FROM collaborators WHERE gameId = ? AND userId = ?', game.id, id),
      );
      return {};
    });

    app.delete<Of>('/api/games/delete-published/:game', user, async (request) => {
      const { params, query, account } = request;
      const game = editableGame(database, params.game, account);
      // Someone may be allowed to edit the game without being its developer, so passing
      // editableGame is not enough to delete it.
      if (game.developerId !== account.id) throw forbidden('Only its developer deletes a game');
      // Has to come before the deletion: a failed confirmation throws while row and files are
      // still there.
      await confirmIdentity(account, query, services);
      database.transaction(() => database.run('DELETE FROM games WHERE id = ?', game.id));
      // The files go after the row, by way of the game object read earlier, since the row can't be
      // read any more.
      await removeGameFiles(services, game);
      return {};
    });
  },
};

export default gameOwnership;
