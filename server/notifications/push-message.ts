/*
 * Builds the JSON text of a push. The comment is shortened before the title and text are made from
 * it, and the language picks both the wording and the part of the site that a click opens.
 */
import { messageOf } from '../../web/kernel/notifications/notifications.ts';
import { plainLine } from '../../web/kernel/meta/plain-text.ts';
import type { Language } from '../frame/language.ts';
import type { Notification } from './notification.ts';

/** Without half an emoji at the end. */
const shorten = (text: string) =>
  text.length > 80 ? `${text.slice(0, 79).replace(/[\ud800-\udbff]$/, '')}…` : text;

/** What the site's service worker shows, and opens on a click. */
export function pushMessage(
  notification: Notification,
  userId: number,
  language: Language,
  server: string,
): string {
  // Of 81 characters 79 and the ellipsis stay; 80 pass whole.
  const comment = shorten(plainLine(notification.comment?.body ?? ''));
  const { title, text, page } = messageOf(notification, { userId, language, comment });
  const site = `${server}/${language}`;
  return JSON.stringify({
    notification: {
      title,
      body: text,
      icon: `${site}/assets/icon.png`,
      data: {
        onActionClick: { default: { operation: 'openWindow', url: `${site}/${page}` } },
      },
    },
  });
}
