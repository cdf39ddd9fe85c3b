/*
 * Serves the comments of games: listing, writing, answering and deleting them. The routes look up
 * the game or comment, check what the caller may do, and leave storage to `gameThreads`. Writing a
 * comment and notifying people share one transaction, so that neither is kept if the other fails.
 * Replies can reach several people, while a new thread is announced to the game's developer.
 */
import { CommentThreads } from '../../comments/comment-threads.ts';
import { isStaff, signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { findGame, isDeveloper, mayEdit, visibleGame } from '../../games/game.ts';
import { notify } from '../../notifications/notify.ts';

export const gameThreads = new CommentThreads('gameComments', 'games');

const CLOSED = {
  en: 'Comments are disabled for this game',
  es: 'Los comentarios están desactivados en este juego',
};

interface On {
  readonly Params: { readonly gameId: string };
}

const gameComments: Resource = {
  schema: gameThreads.schema,

  routes(app, services) {
    const { database } = services;

    app.get<On>('/api/game-comments/:gameId', ({ params, query, caller }) => {
      const { id } = visibleGame(database, params.gameId, caller);
      return gameThreads.list(database, id, new Fields(query));
    });

    app.post<On>('/api/game-comments/:gameId', { onRequest: signedIn }, (request) => {
      const { params, body, account } = request;
      const game = visibleGame(database, params.gameId, account);
      // This holds for the developer and staff too: while comments are closed, nobody begins a new
      // thread. Replies are treated differently below.
      if (!game.commentsActive) throw badRequest(CLOSED);
      const newComment = database.transaction(() => {
        const added = gameThreads.add(database, account, { pageId: game.id }, new Fields(body));
        notify(services, game.developerId, {
          type: 'gameComment',
          gameId: game.id,
          from: account.id,
          comment: { id: added.id, body: added.comment },
        });
        return added;
      });
      return { newComment };
    });

    app.post<On>(
      '/api/game-comments/:gameId/reply/:commentId',
      { onRequest: signedIn },
      ({ params, body, account }) => {
        const game = visibleGame(database, params.gameId, account);
        const commentId = new Fields(params).integer('commentId');
        const parent = gameThreads.findParent(database, game.id, commentId);
        // Closing stops ordinary users, but whoever may edit the game can still answer threads
        // that exist already.
        if (!game.commentsActive && !mayEdit(database, game, account)) {
          throw badRequest(CLOSED);
        }
        const newComment = database.transaction(() => {
          // The reply is filed below the id that the lookup returned, not below the raw number
          // from the path.
          const place = { pageId: game.id, parentId: parent.id };
          const added = gameThreads.add(database, account, place, new Fields(body));
          const news = {
            gameId: game.id,
            from: account.id,
            comment: { id: added.id, body: added.comment },
          };
          const addressees = gameThreads.addressees(database, parent, account.id);
          for (const id of addressees) notify(services, id, { type: 'gameCommentReply', ...news });
          // Tells the developer once per reply: if they are among the addressees, they have just
          // received `gameCommentReply`, and a `gameComment` about the same text would be a
          // duplicate.
          if (!addressees.has(game.developerId)) {
            notify(services, game.developerId, { type: 'gameComment', ...news });
          }
          return added;
        });
        return { newComment };
      },
    );

    app.delete('/api/game-comments/:commentId', { onRequest: signedIn }, ({ params, account }) => {
      const comment = gameThreads.look(database, new Fields(params).integer('commentId'));
      // Somebody else has deleted it meanwhile.
      if (!comment) return {};
      const { id, userId, pageId } = comment;
      // The game is looked up last, when the caller is neither the author nor staff. The `!`
      // relies on the game of a stored comment still existing.
      const mayDelete =
        userId === account.id ||
        isStaff(account) ||
        isDeveloper(database, findGame(database, pageId)!, account.id);
      if (!mayDelete) throw forbidden();
      database.transaction(() => gameThreads.remove(database, id));
      return {};
    });
  },
};

export default gameComments;
