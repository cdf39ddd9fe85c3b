import type { NotificationType } from '../notifications/notification-types';

type Id = number | string;

interface Author {
  name: string;
  avatar: string;
}

interface JamCard {
  jamId: Id;
  jamName: string;
  jamIcon: string;
}

interface AboutComment {
  fromUserData: Author;
  /** HTML. */
  comment: { body: string };
}

/** What each kind of notification tells beyond the common fields. */
interface NotificationKinds extends Record<NotificationType, object> {
  jamBanned: { jamId: Id; reason: string };
  jamFinished: JamCard;
  jamWinner: JamCard;
  jamUserAccepted: JamCard;
  jamGameUploaded: { jamId: Id; fromUserName: string };
  gameBanned: { gameId: Id; reason: string };
  gameApproved: object;
  gameRejected: { reason: string };
  gameUploaded: { fromUserName: string };
  gameComment: AboutComment & { gameId: Id };
  gameCommentReply: AboutComment & { gameId: Id };
  profileComment: AboutComment;
  profileCommentReply: AboutComment & { profileId: Id };
  userBanned: { reason: string };
  userStrike: { reason: string };
}

export type { NotificationType };

export type NotificationOf<Type extends NotificationType> = {
  /** Unique over all kinds. */
  id: number;
  type: Type;
  isRead: boolean;
  date: string;
} & NotificationKinds[Type];

export type Notification = { [Type in NotificationType]: NotificationOf<Type> }[NotificationType];

export interface NotificationsPage {
  /** Newest first. */
  notifications: Notification[];
  hasOlder: boolean;
  /** Of all the user's notifications, also those that are not on this page. */
  unread: number;
}
