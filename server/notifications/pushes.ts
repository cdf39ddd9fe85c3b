import { setImmediate } from 'node:timers/promises';
import { generateVAPIDKeys, sendNotification, type PushSubscription } from 'web-push';
import type { Secrets } from '../data/secrets.ts';
import { Turns } from '../data/turns.ts';
import type { Language } from '../frame/language.ts';
import type { Services } from '../frame/services.ts';
import type { Settings } from '../settings.ts';
import type { Notification } from './notification.ts';
import { pushMessage } from './push-message.ts';

interface Row extends Record<'endpoint' | 'p256dh' | 'auth', string> {
  readonly locale: Language;
}

/** The pair by which browsers know our pushes; the site is built with the public one. */
export const pushKeys = (secrets: Secrets): { publicKey: string; privateKey: string } =>
  secrets.keep('pushKeys', () => generateVAPIDKeys());

/** Whom browsers' push services would turn to; some refuse an address that exists nowhere. */
const contactOf = ({ server }: Settings): string =>
  server.startsWith('https:') ? server : 'mailto:push@quorvel.localhost';

/** Each is sealed first: when a jam with thousands of players ends, others come in between. */
const sealing = new Turns(1);

/** Sends to every browser the user has subscribed. Nobody waits for it, and it may fail. */
export function sendPushes(
  { database, secrets, settings, log }: Services,
  userId: number,
  notification: Notification,
): void {
  const rows = database.all<Row>('SELECT * FROM pushSubscriptions WHERE userId = ?', userId);
  for (const { endpoint, p256dh, auth, locale } of rows) {
    const subscription: PushSubscription = { endpoint, keys: { p256dh, auth } };
    const vapidDetails = { subject: contactOf(settings), ...pushKeys(secrets) };
    sealing
      .take(() => setImmediate())
      // Nobody's turn waits for a service that doesn't answer.
      .then(() => {
        const message = pushMessage(notification, userId, locale, settings.server);
        return sendNotification(subscription, message, { vapidDetails, timeout: 10_000 });
      })
      .catch((error: Error & { statusCode?: number }) => {
        log(`Push to ${new URL(endpoint).host} failed: ${error.statusCode ?? error.message}`);
        if (error.statusCode !== 404 && error.statusCode !== 410) return;
        database.transaction(() =>
          database.run('DELETE FROM pushSubscriptions WHERE endpoint = ?', endpoint),
        );
      })
      // The server may have shut down meanwhile; the next push then finds out the same.
      .catch(() => undefined);
  }
}
