/*
 * Lets users comment on profiles, answer there and delete comments, and tells those concerned.
 * Threads are stored and read by a shared `CommentThreads`, for which the page is the account
 * whose profile it is. The routes add what is special to profiles: whether comments are open, who
 * may delete, and who hears of news. Writing and notifying share one transaction, so a failure in
 * either undoes both.
 */
import { CommentThreads } from '../comments/comment-threads.ts';
import { isStaff, signedIn } from '../frame/caller.ts';
import { badRequest, forbidden } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { readAccount } from '../accounts/account.ts';
import { notify } from '../notifications/notify.ts';

export const profileThreads = new CommentThreads('profileComments', 'users');

const CLOSED = {
  en: 'Comments are disabled on this profile',
  es: 'Los comentarios están desactivados en este perfil',
};

const profileComments: Resource = {
  schema: profileThreads.schema,

  routes(app, services) {
    const { database } = services;

    app.get('/api/profile-comments/:profileId', ({ params, query }) =>
      profileThreads.list(
        database,
        readAccount(database, new Fields(params), 'profileId').id,
        new Fields(query),
      ),
    );

    app.post('/api/profile-comments/:profileId', { onRequest: signedIn }, (request) => {
      const { params, body, account } = request;
      const profile = readAccount(database, new Fields(params), 'profileId');
      if (!profile.commentsActive) throw badRequest(CLOSED);
      // The comment goes first, since the notification carries its id and its stored text, not the
      // text of the request.
      const newComment = database.transaction(() => {
        const place = { pageId: profile.id };
        const added = profileThreads.add(database, account, place, new Fields(body));
        const comment = { id: added.id, body: added.comment };
        notify(services, profile.id, { type: 'profileComment', from: account.id, comment });
        return added;
      });
      return { newComment };
    });

    app.post(
      '/api/profile-comments/:profileId/reply/:commentId',
      { onRequest: signedIn },
      ({ params, body, account }) => {
        const fields = new Fields(params);
        const profile = readAccount(database, fields, 'profileId');
        const parent = profileThreads.findParent(database, profile.id, fields.integer('commentId'));
        // Closed comments are still seen by these two, who may answer them.
        const mayReply =
          profile.commentsActive || account.id === profile.id || account.role === 'ADMIN';
        // A moderator who does not own the profile is refused here, though staff may delete
        // comments below.
        if (!mayReply) throw badRequest(CLOSED);
        const newComment = database.transaction(() => {
          const place = { pageId: profile.id, parentId: parent.id };
          const added = profileThreads.add(database, account, place, new Fields(body));
          const news = { from: account.id, comment: { id: added.id, body: added.comment } };
          const addressees = profileThreads.addressees(database, parent, account.id);
          for (const id of addressees) {
            notify(services, id, { type: 'profileCommentReply', profileId: profile.id, ...news });
          }
          // The owner hears of each reply once. If the owner is 5 and the addressees are 7 and 9,
          // those two get a `profileCommentReply` and 5 a `profileComment`. If 5 is among the
          // addressees, the first kind is all that 5 gets.
          if (!addressees.has(profile.id)) {
            notify(services, profile.id, { type: 'profileComment', ...news });
          }
          return added;
        });
        return { newComment };
      },
    );

    app.delete(
      '/api/profile-comments/:commentId',
      { onRequest: signedIn },
      ({ params, account }) => {
        const id = new Fields(params).integer('commentId');
        const comment = profileThreads.look(database, id);
        // Somebody else has deleted it meanwhile.
        if (!comment) return {};
        const { userId, pageId } = comment;
        // `pageId` is the account id of the profile's owner, so one look at both ids covers the
        // author and the owner. Staff may delete anywhere.
        if (![userId, pageId].includes(account.id) && !isStaff(account)) throw forbidden();
        database.transaction(() => profileThreads.remove(database, id));
        return {};
      },
    );
  },
};

export default profileComments;
