import type { Services } from '../frame/services.ts';
import type { News } from './notification.ts';
import { sendPushes } from './pushes.ts';
import { SELECT_NOTIFICATIONS, toNotification, type NotificationRow } from './record.ts';

/**
 * Unread ones that somebody can cause for somebody else: who hands in a game and takes it back again
 * and again says nothing new with it.
 */
const MOST_UNREAD = 20;

/**
 * Tells a user something, on every page and browser that the user has open. Part of the
 * transaction around it; nobody hears of their own deeds.
 */
export function notify(services: Services, userId: number, news: News): void {
  const { database, sockets } = services;
  const { type, from, ...details } = { from: null, ...news };
  if (from === userId) return;
  database.transaction(() => {
    const { length } = database.all(
      'SELECT 1 FROM notifications WHERE userId = ? AND fromUserId = ? AND NOT isRead LIMIT ?',
      userId,
      from,
      MOST_UNREAD,
    );
    if (length === MOST_UNREAD) return;
    const { id } = database.run(
      'INSERT INTO notifications (userId, type, fromUserId, details, date) VALUES (?, ?, ?, ?, ?)',
      userId,
      type,
      from,
      JSON.stringify(details),
      new Date().toISOString(),
    );
    database.afterCommit(() => {
      const notification = toNotification(
        database.get<NotificationRow>(`${SELECT_NOTIFICATIONS} WHERE n.id = ?`, id)!,
      );
      sockets.send(userId, 'notification', notification);
      sendPushes(services, userId, notification);
    });
  });
}
