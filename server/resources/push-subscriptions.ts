/*
 * Remembers the browsers in which a user wants push notifications, and forgets them on request. A
 * browser is known by its endpoint, the primary key, so it belongs to one account at a time.
 * Creating checks the endpoint, stores it and then drops the user's oldest ones beyond the limit.
 */
import { signedIn } from '../frame/caller.ts';
import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import { LANGUAGES } from '../frame/language.ts';
import type { Resource } from '../frame/resource.ts';

/** Of one user. Each gets every notification, while everybody waits. */
const MOST_BROWSERS = 20;

/** Push services are reached by name, from outside; nothing else is called on a user's word. */
function readEndpoint(subscription: Fields): string {
  const endpoint = subscription.text('endpoint', { max: 2000 });
  const url = URL.parse(endpoint);
  // An unreadable URL gives null and fails at the protocol. The host must end in a dot and a label
  // that starts with a letter: `localhost` has no dot, and an IPv4 address ends in digits. Port
  // 443 may be written out, as URL leaves the default port empty.
  if (url?.protocol !== 'https:' || url.port || !/\.[a-z][a-z\d-]*$/.test(url.hostname)) {
    throw badRequest('endpoint must be the address of a push service');
  }
  return endpoint;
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
      // The statement below names no columns, so these must stand in the order of the table.
      const values = [
        readEndpoint(subscription),
        account.id,
        keys.text('p256dh', { min: 1, max: 200 }),
        keys.text('auth', { min: 1, max: 100 }),
        fields.oneOf('locale', LANGUAGES),
      ];
      database.transaction(() => {
        // A known endpoint is replaced, also when it was another account's. Its new row gets the
        // highest rowid and so counts as the newest.
        database.run('REPLACE INTO pushSubscriptions VALUES (?, ?, ?, ?, ?)', ...values);
        // With a 21st browser, the row with the lowest rowid goes. Both statements share a
        // transaction, so the limit holds whenever others look.
        database.run(
          `DELETE FROM pushSubscriptions WHERE userId = ?1 AND rowid NOT IN
             (SELECT rowid FROM pushSubscriptions WHERE userId = ?1
              ORDER BY rowid DESC LIMIT ${MOST_BROWSERS})`,
          account.id,
        );
      });
      return {};
    });

    // Those that the browser names; all where it names none.
    app.delete('/api/push-subscriptions', { onRequest: signedIn }, ({ account, query }) => {
      const fields = new Fields(query);
      // No list and an empty list differ: null deletes all of the user's rows, whereas `[]`
      // matches no endpoint and deletes none.
      const endpoints = fields.has('endpoints') ? fields.jsonList('endpoints') : null;
      database.transaction(() =>
        database.run(
          `DELETE FROM pushSubscriptions WHERE userId = ?1
             AND (?2 IS NULL OR endpoint IN (SELECT value FROM json_each(?2)))`,
          account.id,
          endpoints && JSON.stringify(endpoints),
        ),
      );
      return {};
    });
  },
};

export default pushSubscriptions;
