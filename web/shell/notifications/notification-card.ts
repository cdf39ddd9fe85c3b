import { AppConstants } from '@kernel/environment/app-constants';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { Notification } from '@kernel/records/notification';

/** What a notification's card shows beyond its date. */
export interface NotificationCard {
  readonly image: string;
  readonly title: string;
  readonly text?: string;
  /** HTML, in place of the text. */
  readonly comment?: string;
  readonly link: string;
}

const BUCKET = AppConstants.BUCKET;
const SAD_MASCOT = `${BUCKET}/media/sadqor.svg`;
const MAX_COMMENT_LENGTH = 80;

const reason = (text: string) => $localize`:@@shell.card.reason:reason: ${text}:reason:`;
const jamIcon = (file: string) => `${BUCKET}/jams/${file}`;
const avatar = (file: string) =>
  `${BUCKET}/users/${new SrcsetPipe().transform(file, 'medium') ?? ''}`;

/** Shortens HTML, so the ellipsis is an entity. */
export function truncate(text: string): string {
  return text.length > MAX_COMMENT_LENGTH
    ? `${text.slice(0, MAX_COMMENT_LENGTH - 1)}&hellip;`
    : text;
}

/** The card of a notification; `userId` is that of the signed-in user. */
export function cardOf(about: Notification, userId?: number): NotificationCard | undefined {
  switch (about.type) {
    case 'jamBanned':
      return {
        image: SAD_MASCOT,
        title: $localize`:@@shell.card.jamBanned:Your jam has been banned`,
        text: reason(about.reason),
        link: `/jams/${about.jamId}`,
      };
    case 'jamFinished':
      return {
        image: jamIcon(about.jamIcon),
        title: $localize`:@@shell.card.jamFinished:${about.jamName}:jam: has finished`,
        text: $localize`:@@shell.card.jamFinished.text:Click here to view the results`,
        link: `/jams/${about.jamId}`,
      };
    case 'jamWinner':
      return {
        image: jamIcon(about.jamIcon),
        title: $localize`:@@shell.card.jamWinner:Congratulations, you are a winner of a jam!`,
        text: $localize`:@@shell.card.jamWinner.text:You are a winner of ${about.jamName}:jam:, click here to visit the jam page`,
        link: `/jams/${about.jamId}`,
      };
    case 'jamUserAccepted':
      return {
        image: jamIcon(about.jamIcon),
        title: $localize`:@@shell.card.jamUserAccepted:You've been accepted on ${about.jamName}:jam:`,
        text: $localize`:@@shell.card.jamUserAccepted.text:Now you are able to participate, click here to visit the jam page`,
        link: `/jams/${about.jamId}`,
      };
    case 'jamGameUploaded':
      return {
        image: 'assets/newgame.svg',
        title: $localize`:@@shell.card.jamGameUploaded:${about.fromUserName}:user: has uploaded a new game to your jam`,
        text: $localize`:@@shell.card.jamGameUploaded.text:click to view submissions`,
        link: `/jams/${about.jamId}/submissions`,
      };
    case 'gameBanned':
      return {
        image: SAD_MASCOT,
        title: $localize`:@@shell.card.gameBanned:Your game has been banned`,
        text: reason(about.reason),
        link: `/games/${about.gameId}`,
      };
    case 'profileCommentReply':
      return {
        image: avatar(about.fromUserData.avatar),
        title: $localize`:@@shell.card.reply:${about.fromUserData.name}:user: has replied your comment`,
        comment: truncate(about.comment.body),
        link: `/profile/${about.profileId}`,
      };
    case 'profileComment':
      return {
        image: avatar(about.fromUserData.avatar),
        title: $localize`:@@shell.card.profileComment:${about.fromUserData.name}:user: has written a comment on your profile`,
        comment: truncate(about.comment.body),
        link: `/profile/${userId}`,
      };
    case 'gameCommentReply':
      return {
        image: avatar(about.fromUserData.avatar),
        title: $localize`:@@shell.card.reply:${about.fromUserData.name}:user: has replied your comment`,
        comment: truncate(about.comment.body),
        link: `/games/${about.gameId}`,
      };
    case 'gameComment':
      return {
        image: avatar(about.fromUserData.avatar),
        title: $localize`:@@shell.card.gameComment:${about.fromUserData.name}:user: has written a comment`,
        comment: truncate(about.comment.body),
        link: `/games/${about.gameId}`,
      };
    case 'gameApproved':
      return {
        image: 'assets/logoparty.svg',
        title: $localize`:@@shell.card.gameApproved:Congrats, your game has been approved!`,
        text: $localize`:@@shell.card.gameApproved.text:What are you waiting for? Visit your game page and start customizing!`,
        link: '/uploaded-games',
      };
    case 'gameRejected':
      return {
        image: SAD_MASCOT,
        title: $localize`:@@shell.card.gameRejected:Sorry, your game has been rejected`,
        text: reason(about.reason),
        link: '/upload',
      };
    case 'userBanned':
      return {
        image: 'assets/logoban.png',
        title: $localize`:@@shell.card.userBanned:Your account has been banned`,
        text: reason(about.reason),
        link: `/profile/${userId}`,
      };
    case 'userStrike':
      return {
        image: 'assets/logoban.png',
        title: $localize`:@@shell.card.userStrike:Your account has received a strike`,
        text: reason(about.reason),
        link: `/profile/${userId}`,
      };
    case 'gameUploaded':
      return {
        image: 'assets/newgame.svg',
        title: $localize`:@@shell.card.gameUploaded:${about.fromUserName}:user: has uploaded a new game`,
        text: $localize`:@@shell.card.gameUploaded.text:click to view`,
        link: '/moderation/pending-games',
      };
    default:
      // A kind that a newer back end knows: there is nothing to show for it.
      return undefined;
  }
}
