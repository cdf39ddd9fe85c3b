import { generateVAPIDKeys, sendNotification, type PushSubscription } from 'web-push';
import type { Secrets } from '../data/secrets.ts';
import { signedIn } from '../frame/caller.ts';
import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import { LANGUAGES, type Language } from '../frame/language.ts';
import type { Resource } from '../frame/resource.ts';
import type { Services } from '../frame/services.ts';
import type { Notification } from '../notifications/notification.ts';
import { pushMessage } from '../notifications/push-message.ts';

interface Row extends Record<'endpoint' | 'p256dh' | 'auth', string> {
  readonly locale: Language;
}

/** The pair by which browsers know our pushes; the site is built with the public one. */
export const pushKeys = (secrets: Secrets): { publicKey: string; privateKey: string } =>
  secrets.keep('pushKeys', () => generateVAPIDKeys());

/** Push services are reached by name, from outside; nothing else is called on a user's word. */
function readEndpoint(subscription: Fields): string {
  const endpoint = subscription.text('endpoint', { max: 2000 });
  const url = URL.parse(endpoint);
  if (url?.protocol !== 'https:' || url.port || !/\.[a-z][a-z\d-]*$/.test(url.hostname)) {
    throw badRequest('endpoint must be the address of a push service');
  }
  return endpoint;
}

/** Sends to every browser the user has subscribed. Nobody waits for it, and it may fail. */
export function sendPushes(
  { database, secrets, settings, log }: Services,
  userId: number,
  notification: Notification,
): void {
  const rows = database.all<Row>('SELECT * FROM pushSubscriptions WHERE userId = ?', userId);
  for (const { endpoint, p256dh, auth, locale } of rows) {
    const subscription: PushSubscription = { endpoint, keys: { p256dh, auth } };
    const message = pushMessage(notification, userId, locale, settings.server);
    const vapidDetails = { subject: 'mailto:push@quorvel.localhost', ...pushKeys(secrets) };
    sendNotification(subscription, message, { vapidDetails, timeout: 10_000 })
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

const pushSubscriptions: Resource = {
  schema: [
    `CREATE TABLE pushSubscriptions (
      endpoint TEXT PRIMARY KEY,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      p256dh TEXT NOT NULL,
      auth TEXT NOT NULL,
      locale TEXT NOT NULL
    ) STRICT;
    CREATE INDEX pushSubscriptionsOfUser ON pushSubscriptions (userId);`,
  ],

  routes(app, { database }) {
    app.post('/api/push-subscriptions/create', { onRequest: signedIn }, ({ account, body }) => {
      const fields = new Fields(body);
      const subscription = fields.group('subscription');
      const keys = subscription.group('keys');
      const values = [
        readEndpoint(subscription),
        account.id,
        keys.text('p256dh', { min: 1, max: 200 }),
        keys.text('auth', { min: 1, max: 100 }),
        fields.oneOf('locale', LANGUAGES),
      ];
      database.transaction(() =>
        database.run('REPLACE INTO pushSubscriptions VALUES (?, ?, ?, ?, ?)', ...values),
      );
      return {};
    });

    app.delete('/api/push-subscriptions', { onRequest: signedIn }, ({ account }) => {
      database.transaction(() =>
        database.run('DELETE FROM pushSubscriptions WHERE userId = ?', account.id),
      );
      return {};
    });
  },
};

export default pushSubscriptions;
