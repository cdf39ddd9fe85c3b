import type { NoneLeft } from '../../web/kernel/domain/none-left.ts';
import type { NotificationType } from '../../web/kernel/notifications/notification-types.ts';
import type { NOTIFICATIONS } from '../../web/kernel/notifications/notifications.ts';

interface Comment {
  readonly id: number;
  /** HTML. */
  readonly body: string;
}

/** What can be told to a user, by kind. `from` is the user who caused it. */
export type News =
  // A jam's pages are found by its url, so that is what `jamId` carries.
  | { type: 'jamBanned'; jamId: string; reason: string }
  | {
      type: 'jamFinished' | 'jamWinner' | 'jamUserAccepted';
      jamId: string;
      jamName: string;
      jamIcon: string;
    }
  | { type: 'jamGameUploaded'; jamId: string; from: number }
  | { type: 'gameBanned'; gameId: number; reason: string }
  | { type: 'gameRejected' | 'userBanned' | 'userStrike'; reason: string }
  | { type: 'gameApproved' }
  | { type: 'gameUploaded'; from: number }
  | { type: 'gameComment' | 'gameCommentReply'; gameId: number; from: number; comment: Comment }
  | { type: 'profileComment'; from: number; comment: Comment }
  | { type: 'profileCommentReply'; profileId: number; from: number; comment: Comment };

export type { NotificationType };

/** A kind that nobody can be told yet: its facts are missing among those above. */
true satisfies NoneLeft<Exclude<NotificationType, News['type']>>;

/** What texts name in braces. */
type Named<Text> = Text extends `${string}{${infer Name}}${infer Rest}`
  ? Name | Named<Rest>
  : never;
type TextsOf<Kind extends NotificationType> =
  (typeof NOTIFICATIONS)[Kind]['page'] | (typeof NOTIFICATIONS)[Kind]['en' | 'es'][number];
/** What a card's picture is found by; the others are the site's own. */
interface PictureFacts {
  readonly jam: 'jamIcon';
  readonly author: 'from';
}
type PictureFactOf<Kind extends NotificationType> = PictureFacts[Extract<
  (typeof NOTIFICATIONS)[Kind]['image'],
  keyof PictureFacts
>];
type FactsOf<Kind> = keyof (News & { type: Kind });
/** Everybody is told their own number, and the name of `from`. */
type Told<Kind> = FactsOf<Kind> | 'userId' | ('from' extends FactsOf<Kind> ? 'name' : never);
type Untold = {
  [
    Kind in NotificationType
  ]: `${Kind}: ${Exclude<Named<TextsOf<Kind>> | PictureFactOf<Kind>, Told<Kind>>}`;
}[NotificationType];
true satisfies NoneLeft<Untold>;

/** A notification as pages receive it. */
export interface Notification {
  readonly id: number;
  readonly type: NotificationType;
  readonly isRead: boolean;
  readonly date: string;
  readonly reason?: string;
  readonly jamId?: string;
  readonly jamName?: string;
  readonly jamIcon?: string;
  readonly gameId?: number;
  readonly profileId?: number;
  readonly fromUserName?: string;
  readonly fromUserData?: { readonly name: string; readonly avatar: string };
  readonly comment?: Comment;
}
