import { environment } from '@kernel/environment/environment';
import { plainText } from '@kernel/meta/plain-text';
import { NOTIFICATIONS, messageOf } from '@kernel/notifications/notifications';
import { SrcsetPipe } from '@kernel/pipes/srcset.pipe';
import type { Notification } from '@kernel/records/notification';

/** What a notification's card shows beyond its date. */
export interface NotificationCard {
  readonly image: string;
  readonly title: string;
  readonly text: string;
  /** HTML, in place of the text. */
  readonly comment?: string;
  readonly link: string;
}

const BUCKET = environment.BUCKET_ENDPOINT;
const MAX_COMMENT_LENGTH = 80;

const PICTURES = {
  sad: `${BUCKET}/media/sadqor.svg`,
  ban: 'assets/logoban.png',
  party: 'assets/logoparty.svg',
  new: 'assets/newgame.svg',
};

/** A tag, a character's name or an emoji that the cut has gone through. */
const HALF = /(<[^>]*|&[^;\s]*|[\ud800-\udbff])$/;

/** They stand within words, and before commas. */
const MARKS = /<\/?(?:a|code|em|s|span|strong|su[bp]|u)\b[^<>]*>/g;

/** Shortens HTML, so the ellipsis is an entity. */
const cut = (text: string) =>
  text.length > MAX_COMMENT_LENGTH
    ? `${text.slice(0, MAX_COMMENT_LENGTH - 1).replace(HALF, '')}&hellip;`
    : text;

/** A picture or a link at the beginning may leave no room for a word: then the words come alone. */
function truncate(text: string): string {
  const start = cut(text);
  if (plainText(start).trim() !== '&hellip;') return start;
  const words = text.replace(MARKS, '').replace(/<[^<>]*>/g, ' ');
  return cut(words.trim());
}

function imageOf(about: Notification): string {
  const { image } = NOTIFICATIONS[about.type];
  if (image === 'jam') return `${BUCKET}/jams/${'jamIcon' in about ? about.jamIcon : ''}`;
  if (image !== 'author') return PICTURES[image];
  const avatar = 'fromUserData' in about ? about.fromUserData.avatar : '';
  return `${BUCKET}/users/${new SrcsetPipe().transform(avatar, 'medium') ?? ''}`;
}

/** The card of a notification; `userId` is that of the signed-in user. */
export function cardOf(
  about: Notification,
  userId: number | undefined,
  locale: string,
): NotificationCard | undefined {
  // A kind that a newer back end knows: there is nothing to show for it.
  if (!(about.type in NOTIFICATIONS)) return undefined;
  const language = locale.startsWith('es') ? 'es' : 'en';
  const { title, text, page } = messageOf(about, { userId, language, comment: '' });
  return {
    image: imageOf(about),
    title,
    text,
    ...('comment' in about && { comment: truncate(about.comment.body) }),
    link: `/${page}`,
  };
}
