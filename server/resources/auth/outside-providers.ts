import type { FastifyReply, FastifyRequest } from 'fastify';
import { randomBytes } from 'node:crypto';
import {
  addAccount,
  readEmail,
  readNick,
  refuseTaken,
  type Account,
} from '../../accounts/account.ts';
import { consentPage } from '../../accounts/consent-page.ts';
import { isSignInCode } from '../../accounts/two-factor.ts';
import { fingerprint } from '../../data/secrets.ts';
import { badRequest, forbidden, Refusal } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { languageOf, LANGUAGES, type Language } from '../../frame/language.ts';
import type { Resource } from '../../frame/resource.ts';
import { sendLink } from './mail-links.ts';

const PROVIDERS = { google: 'Google', github: 'GitHub', discord: 'Discord' };
const COOKIE = 'outside-identity';
/** Browsers keep no cookie with many more. */
const MOST_IDENTITIES = 100;
const YEAR = 365 * 24 * 60 * 60;

/** How long a sign-in waits for the page, or for a code from the user's phone; in milliseconds. */
const TIME_FOR_PAGE = 60_000;
const TIME_FOR_CODE = 15 * 60_000;

/** The login page knows it by this word from a wrong code. */
const expired = () => badRequest('This sign-in has expired');

/** One for each account that the browser has made: several people may share it. */
const identitiesOf = ({ headers }: FastifyRequest): string[] =>
  new RegExp(`(?:^|; )${COOKIE}=([\\w.-]+)`).exec(headers.cookie ?? '')?.[1]?.split('.') ?? [];

/**
 * Stands in for the outside sign-in providers. A browser proves who it is to them by a cookie
 * that only it holds, so nobody gets into an account by typing its address.
 */
const outsideProviders: Resource = {
  schema: [
    `CREATE TABLE outsideIdentities (
      provider TEXT NOT NULL,
      fingerprint TEXT NOT NULL,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      PRIMARY KEY (provider, fingerprint)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX outsideIdentitiesOfUser ON outsideIdentities (userId);`,
    `CREATE TABLE outsideSignIns (
      fingerprint TEXT PRIMARY KEY,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      session INTEGER NOT NULL,
      expires INTEGER NOT NULL
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX outsideSignInsOfUser ON outsideSignIns (userId);`,
  ],

  routes(app, services) {
    const { database, outbox, settings, tokens } = services;

    const findKnown = (path: string, request: FastifyRequest): Account[] =>
      identitiesOf(request).flatMap(
        (identity) =>
          database.get<Account>(
            `SELECT users.* FROM outsideIdentities JOIN users ON users.id = userId
             WHERE provider = ? AND fingerprint = ?`,
            path,
            fingerprint(identity),
          ) ?? [],
      );

    /**
     * Back to the login page, which finds a token first in its address. Browsers remember
     * addresses, so this one only stands for the sign-in, once and not for long.
     */
    const handOver = (reply: FastifyReply, account: Account, language: Language) => {
      const token = randomBytes(24).toString('base64url');
      const now = Date.now();
      database.transaction(() => {
        database.run('DELETE FROM outsideSignIns WHERE expires < ?', now);
        database.run(
          'INSERT INTO outsideSignIns (fingerprint, userId, session, expires) VALUES (?, ?, ?, ?)',
          fingerprint(token),
          account.id,
          account.session,
          now + (account.has2fa ? TIME_FOR_CODE : TIME_FOR_PAGE),
        );
      });
      const name = account.has2fa ? '2faToken' : 'token';
      return reply.redirect(`${settings.server}/${language}/login?${name}=${token}`, 303);
    };

    const hasIdentity = ({ id }: Account, request: FastifyRequest) =>
      identitiesOf(request).some((identity) =>
        database.get(
          'SELECT 1 FROM outsideIdentities WHERE userId = ? AND fingerprint = ?',
          id,
          fingerprint(identity),
        ),
      );

    app.post('/api/auth/login-2fa-oauth', async (request) => {
      const fields = new Fields(request.body);
      const signIn = fingerprint(fields.text('temporalToken'));
      const account = database.get<Account>(
        `SELECT users.* FROM outsideSignIns s JOIN users ON users.id = userId
         WHERE fingerprint = ? AND s.session = users.session AND expires > ?`,
        signIn,
        Date.now(),
      );
      // A link with somebody else's token would sign its reader in as them. The launcher's pages
      // come from elsewhere, and get theirs from a window of their own.
      const isSite = request.headers.origin === settings.server;
      if (!account || (isSite && !hasIdentity(account, request))) throw expired();
      // The token outlives a mistyped code.
      if (
        account.has2fa &&
        !(await isSignInCode(fields.text('twoFactorCode'), account, services))
      ) {
        throw badRequest('Invalid 2FA code');
      }
      const { changes } = database.transaction(() =>
        database.run('DELETE FROM outsideSignIns WHERE fingerprint = ?', signIn),
      );
      if (!changes) throw expired();
      return { access_token: await tokens.issue(account) };
    });

    for (const [path, provider] of Object.entries(PROVIDERS)) {
      const address = `/api/auth/${path}`;

      app.get(address, (request, reply) => {
        const known = findKnown(path, request);
        const page = consentPage({ provider, language: languageOf(request), known });
        return reply.type('text/html').header('cache-control', 'no-store').send(page);
      });

      app.post(address, async (request, reply) => {
        // Sent from another site, the form would take the place of who this browser is.
        const { origin = settings.server } = request.headers;
        if (origin !== settings.server) throw forbidden();
        const fields = new Fields(request.body);
        const language = fields.oneOf('language', LANGUAGES);
        const known = findKnown(path, request);
        const chosen = known.find(({ id }) => String(id) === fields.optionalText('account'));
        if (chosen) return handOver(reply, chosen, language);
        try {
          const nick = readNick(fields);
          const email = readEmail(fields, 'email');
          await outbox.admit(email, request, () => refuseTaken(database, email));
          const identity = randomBytes(24).toString('base64url');
          const account = database.transaction(() => {
            const added = addAccount(database, { nick, email, language, passwordHash: null });
            database.run(
              'INSERT INTO outsideIdentities (provider, fingerprint, userId) VALUES (?, ?, ?)',
              path,
              fingerprint(identity),
              added.id,
            );
            sendLink('verification', added, services);
            return added;
          });
          const identities = [...identitiesOf(request), identity].slice(-MOST_IDENTITIES).join('.');
          const secure = settings.server.startsWith('https:') ? '; Secure' : '';
          reply.header(
            'set-cookie',
            `${COOKIE}=${identities}; Path=/api/auth; Max-Age=${YEAR}; HttpOnly; SameSite=Lax${secure}`,
          );
          return handOver(reply, account, language);
        } catch (error) {
          if (!(error instanceof Refusal)) throw error;
          const refused = {
            nick: fields.optionalText('nick') ?? '',
            email: fields.optionalText('email') ?? '',
          };
          const page = consentPage({ provider, language, known, refused });
          return reply.code(400).type('text/html').send(page);
        }
      });
    }
  },
};

export default outsideProviders;
