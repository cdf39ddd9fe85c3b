/*
 * Lets a user consent to the command-line tool and manage the keys that come of it. addCliRequest
 * notes a request under a poll token, authorize-cli turns a pending one into a key, and cli-poll
 * reports how it stands. Keys and poll tokens are looked up by fingerprint; the key itself is kept
 * sealed, so that the list can show it again.
 */
import { randomBytes } from 'node:crypto';
import type { Database } from '../../data/database.ts';
import { fingerprint } from '../../data/secrets.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest, notFound } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';

/**
 * The null of never ends up in expiresAt, where it means no end.
 */
const MONTHS = { '1 month': 1, '3 months': 3, '6 months': 6, never: null } as const;
/**
 * Object.keys is typed as plain strings, hence the cast. The accepted values thus follow from
 * MONTHS alone.
 */
const EXPIRATIONS = Object.keys(MONTHS) as (keyof typeof MONTHS)[];

interface Request {
  readonly authorizedAt: string | null;
  readonly expires: string;
}

/** Notes that the command-line tool waits for a user's consent under that token. */
export function addCliRequest(database: Database, pollToken: string, expires: Date): void {
  // With OR IGNORE, a token noted twice keeps its first row, along with its expiry and any consent
  // already given.
  database.transaction(() =>
    database.run(
      'INSERT OR IGNORE INTO cliRequests (fingerprint, expires) VALUES (?, ?)',
      fingerprint(pollToken),
      expires.toISOString(),
    ),
  );
}

/** The keys by which the command-line tool acts for a user, and how it gets one. */
const apiKeys: Resource = {
  schema: [
    `CREATE TABLE apiKeys (
      fingerprint TEXT PRIMARY KEY,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      sealedKey TEXT NOT NULL,
      createdAt TEXT NOT NULL,
      expiresAt TEXT
    ) STRICT;
    CREATE INDEX apiKeysOfUser ON apiKeys (userId);
    CREATE TABLE cliRequests (
      fingerprint TEXT PRIMARY KEY,
      expires TEXT NOT NULL,
      apiKey TEXT REFERENCES apiKeys (fingerprint) ON DELETE SET NULL,
      authorizedAt TEXT
    ) STRICT;`,
  ],

  routes(app, { database, secrets }) {
    const user = { onRequest: signedIn };

    // The text 'null' stands for an unknown token. Consent is looked at before the time, so an
    // authorized request never turns into an expired one.
    const stateOf = (pollToken: string) => {
      const request = database.get<Request>(
        'SELECT authorizedAt, expires FROM cliRequests WHERE fingerprint = ?',
        fingerprint(pollToken),
      );
      if (!request) return 'null';
      if (request.authorizedAt) return 'authorized';
      // Both sides come from toISOString, whose equal layout makes text order the order of time. A
      // request that ends at this very millisecond counts as expired.
      return request.expires > new Date().toISOString() ? 'pending' : 'expired';
    };

    app.get('/api/auth/api-keys', user, ({ account }) =>
      database
        .all<{ sealedKey: string; createdAt: string; expiresAt: string | null }>(
          'SELECT * FROM apiKeys WHERE userId = ? ORDER BY createdAt DESC',
          account.id,
        )
        .map(({ sealedKey, createdAt, expiresAt }) => ({
          apiKey: secrets.unseal(sealedKey),
          createdAt,
          expiresAt,
        })),
    );

    app.delete('/api/auth/api-key', user, ({ account, query }) => {
      const key = fingerprint(new Fields(query).text('apiKey'));
      // The userId condition leaves other people's keys alone. A cliRequests row that led to the
      // key keeps its authorizedAt, so polling still says authorized.
      database.transaction(() =>
        database.run('DELETE FROM apiKeys WHERE fingerprint = ? AND userId = ?', key, account.id),
      );
      return {};
    });

    app.put('/api/auth/api-key-expiration', user, ({ account, body }) => {
      const fields = new Fields(body);
      const key = fingerprint(fields.text('apiKey'));
      const months = MONTHS[fields.oneOf('expiration', EXPIRATIONS)];
      const expires = new Date();
      // Counts from now, not from the key's creation. A day that the target month lacks runs over:
      // 30 November plus three months gives 2 March in a common year.
      expires.setMonth(expires.getMonth() + (months ?? 0));
      const { changes } = database.transaction(() =>
        database.run(
          'UPDATE apiKeys SET expiresAt = ? WHERE fingerprint = ? AND userId = ?',
          months && expires.toISOString(),
          key,
          account.id,
        ),
      );
      // No changed row means that the key is unknown or belongs to somebody else; the answer
      // doesn't tell which.
      if (!changes) throw notFound('There is no such API key');
      return {};
    });

    app.get('/api/auth/cli-poll', user, ({ query }) => ({
      status: stateOf(new Fields(query).text('pollToken')),
    }));

    app.put('/api/auth/authorize-cli', user, ({ account, body }) => {
      const pollToken = new Fields(body).text('pollToken');
      // 24 random bytes make 32 base64url characters after the prefix.
      const apiKey = `qg_${randomBytes(24).toString('base64url')}`;
      // Checking the state and recording the consent in one transaction lets a request yield one
      // key at most; a second call finds it authorized and gets a 400.
      database.transaction(() => {
        if (stateOf(pollToken) !== 'pending') {
          throw badRequest({
            en: 'This request is not waiting for an authorization',
            es: 'Esta petición no está esperando ninguna autorización',
          });
        }
        const now = new Date().toISOString();
        // Comes before the update, since cliRequests.apiKey refers to this row. expiresAt is left
        // out and so starts as null.
        database.run(
          'INSERT INTO apiKeys (fingerprint, userId, sealedKey, createdAt) VALUES (?, ?, ?, ?)',
          fingerprint(apiKey),
          account.id,
          secrets.seal(apiKey),
          now,
        );
        database.run(
          'UPDATE cliRequests SET authorizedAt = ?, apiKey = ? WHERE fingerprint = ?',
          now,
          fingerprint(apiKey),
          fingerprint(pollToken),
        );
      });
      return {};
    });
  },
};

export default apiKeys;
