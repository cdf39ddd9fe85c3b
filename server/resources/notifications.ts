/*
 * Stores what users are told about and lets each signed-in user page through, mark as read and
 * delete their own notifications. The account id of the request goes into each query of the
 * routes, so nobody reaches the rows of others. Reading goes newest first: a page hands the
 * smallest id it has back as `before` to get the next older batch. The schema removes
 * notifications together with the users, games or jams they belong to.
 */
import type { Database } from '../data/database.ts';
import { signedIn } from '../frame/caller.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import type { Notification } from '../notifications/notification.ts';
import {
  SELECT_NOTIFICATIONS,
  toNotification,
  type NotificationRow,
} from '../notifications/record.ts';

/** Pages get this many at once, and ask for older ones as their user scrolls. */
const AT_ONCE = 100;

/** The newest ones, or the newest of those older than the one called `before`. */
const notificationsOf = (database: Database, userId: number, before: number): Notification[] =>
  database
    .all<NotificationRow>(
      `${SELECT_NOTIFICATIONS} WHERE n.userId = ? AND n.id < ? ORDER BY n.id DESC LIMIT ${AT_ONCE}`,
      userId,
      before,
    )
    .map(toNotification);

/**
 * COUNT gives a row even where nothing matches, hence the exclamation mark. The condition repeats
 * that of the partial index unreadNotifications, so SQLite can count from it without visiting what
 * is already read.
 */
const countUnread = (database: Database, userId: number): number =>
  database.get<{ unread: number }>(
    'SELECT COUNT(*) AS unread FROM notifications WHERE userId = ? AND NOT isRead',
    userId,
  )!.unread;

/**
 * `details` is JSON text. Users have real columns here and take their notifications along by
 * cascade; games and jams are named only inside the JSON, so triggers have to do the same for
 * them.
 */
const notifications: Resource = {
  schema: [
    `CREATE TABLE notifications (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      type TEXT NOT NULL,
      fromUserId INTEGER REFERENCES users (id) ON DELETE CASCADE,
      details TEXT NOT NULL,
      isRead INTEGER NOT NULL DEFAULT 0,
      date TEXT NOT NULL
    ) STRICT;
    CREATE INDEX notificationsOfUser ON notifications (userId);
    CREATE INDEX notificationsFromUser ON notifications (fromUserId);`,
    `CREATE INDEX unreadNotifications ON notifications (userId) WHERE NOT isRead;`,
    // Without what they are about, notifications lead nowhere. The plus sign lets SQLite use the
    // index, in place of a look at everybody's notifications.
    `CREATE INDEX notificationsOfGame ON notifications (details ->> '$.gameId')
       WHERE details ->> '$.gameId' IS NOT NULL;
    CREATE INDEX notificationsOfJam ON notifications (details ->> '$.jamId')
       WHERE details ->> '$.jamId' IS NOT NULL;
    CREATE TRIGGER gameRemoved AFTER DELETE ON games BEGIN
      DELETE FROM notifications WHERE details ->> '$.gameId' = +OLD.id;
    END;
    CREATE TRIGGER jamRemoved AFTER DELETE ON jams BEGIN
      DELETE FROM notifications WHERE details ->> '$.jamId' = OLD.url;
    END;`,
    `CREATE INDEX notificationsOfProfile ON notifications (details ->> '$.profileId')
       WHERE details ->> '$.profileId' IS NOT NULL;`,
  ],

  routes(app, { database }) {
    app.get('/api/notifications', { onRequest: signedIn }, ({ account, query }) => {
      // Without `before`, the bound lies above the ids in use, which makes the newest 100 the
      // first page.
      const before = new Fields(query).optionalInteger('before') ?? Number.MAX_SAFE_INTEGER;
      const notifications = notificationsOf(database, account.id, before);
      // A full page counts as a sign of more. With exactly 100 notifications, `hasOlder` is true
      // and the next request brings an empty list, which ends the scrolling.
      return {
        notifications,
        hasOlder: notifications.length === AT_ONCE,
        unread: countUnread(database, account.id),
      };
    });

    // Marks everything of this user, also older notifications that the page has not loaded yet.
    app.put('/api/notifications/mark-as-read', { onRequest: signedIn }, ({ account }) => {
      database.transaction(() =>
        database.run('UPDATE notifications SET isRead = 1 WHERE userId = ?', account.id),
      );
      return {};
    });

    app.delete('/api/notifications/all', { onRequest: signedIn }, ({ account }) => {
      database.transaction(() =>
        database.run('DELETE FROM notifications WHERE userId = ?', account.id),
      );
      return {};
    });

    // The kind in kebab case: /api/notifications/game-comment/12.
    app.delete('/api/notifications/:kind/:id', { onRequest: signedIn }, (request) => {
      const fields = new Fields(request.params);
      const type = fields.text('kind').replace(/-(\w)/g, (_, letter) => letter.toUpperCase());
      // Id, type and owner must all fit. Where one does not, as with a notification already
      // deleted, no row goes and the answer is the same.
      database.transaction(() =>
        database.run(
          'DELETE FROM notifications WHERE id = ? AND type = ? AND userId = ?',
          fields.integer('id'),
          type,
          request.account.id,
        ),
      );
      return {};
    });
  },
};

export default notifications;
