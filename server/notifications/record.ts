/*
 * Joins a stored notification to the user behind it and turns the row into what pages receive; the
 * facts of its kind lie in `details` as JSON.
 */
import type { Notification, NotificationType } from './notification.ts';

/** A notification as it is kept, with who caused it. */
export interface NotificationRow {
  readonly id: number;
  readonly type: NotificationType;
  readonly isRead: number;
  readonly date: string;
  readonly details: string;
  /**
   * Null where the join finds no user: pages then get no sender at all.
   */
  readonly fromName: string | null;
  readonly fromAvatar: string | null;
}

/**
 * Ends before any condition, so that a caller can append its own WHERE.
 */
export const SELECT_NOTIFICATIONS = `
  SELECT n.id, n.type, n.isRead, n.date, n.details, u.nick AS fromName, u.avatar AS fromAvatar
  FROM notifications n LEFT JOIN users u ON u.id = n.fromUserId`;

export function toNotification(row: NotificationRow): Notification {
  const { id, type, date, fromName, fromAvatar } = row;
  const details = JSON.parse(row.details) as Partial<Notification>;
  const isUpload = type === 'gameUploaded' || type === 'jamGameUploaded';
  // A key in the details would win over a column of the same name.
  return {
    id,
    type,
    isRead: Boolean(row.isRead),
    date,
    ...details,
    ...(fromName !== null &&
      (isUpload
        ? { fromUserName: fromName }
        : { fromUserData: { name: fromName, avatar: fromAvatar ?? '' } })),
  };
}
