import type { FastifyReply, FastifyRequest } from 'fastify';
import { randomBytes } from 'node:crypto';
import { addAccount, readEmail, readNick, type Account } from '../../accounts/account.ts';
import { consentPage } from '../../accounts/consent-page.ts';
import { fingerprint } from '../../data/secrets.ts';
import { Refusal } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { languageOf, LANGUAGES, type Language } from '../../frame/language.ts';
import type { Resource } from '../../frame/resource.ts';
import { sendLink } from './mail-links.ts';

const PROVIDERS = { google: 'Google', github: 'GitHub', discord: 'Discord' };
const COOKIE = 'outside-identity';
const YEAR = 365 * 24 * 60 * 60;

const identityOf = ({ headers }: FastifyRequest): string | undefined =>
  new RegExp(`(?:^|; )${COOKIE}=([\\w-]+)`).exec(headers.cookie ?? '')?.[1];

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
  ],

  routes(app, services) {
    const { database, settings, tokens } = services;

    const findKnown = (path: string, identity: string | undefined): Account | undefined =>
      identity
        ? database.get<Account>(
            `SELECT users.* FROM outsideIdentities JOIN users ON users.id = userId
             WHERE provider = ? AND fingerprint = ?`,
            path,
            fingerprint(identity),
          )
        : undefined;

    /** Back to the login page, which finds the token first in its address. */
    const handOver = async (reply: FastifyReply, account: Account, language: Language) => {
      const query = account.has2fa
        ? `2faToken=${await tokens.issue(account, 'code')}`
        : `token=${await tokens.issue(account)}`;
      return reply.redirect(`${settings.server}/${language}/login?${query}`, 303);
    };

    for (const [path, provider] of Object.entries(PROVIDERS)) {
      const address = `/api/auth/${path}`;

      app.get(address, (request, reply) => {
        const knownAs = findKnown(path, identityOf(request))?.nick;
        const page = consentPage({ provider, language: languageOf(request), knownAs });
        return reply.type('text/html').header('cache-control', 'no-store').send(page);
      });

      app.post(address, async (request, reply) => {
        const fields = new Fields(request.body);
        const language = fields.oneOf('language', LANGUAGES);
        const identity = identityOf(request) ?? randomBytes(24).toString('base64url');
        const known = findKnown(path, identity);
        if (known) return handOver(reply, known, language);
        try {
          const account = database.transaction(() => {
            const nick = readNick(fields);
            const email = readEmail(fields, 'email');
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
          const secure = settings.server.startsWith('https:') ? '; Secure' : '';
          reply.header(
            'set-cookie',
            `${COOKIE}=${identity}; Path=/api/auth; Max-Age=${YEAR}; HttpOnly; SameSite=Lax${secure}`,
          );
          return await handOver(reply, account, language);
        } catch (error) {
          if (!(error instanceof Refusal)) throw error;
          const refused = {
            nick: fields.optionalText('nick') ?? '',
            email: fields.optionalText('email') ?? '',
          };
          const page = consentPage({ provider, language, refused });
          return reply.code(400).type('text/html').send(page);
        }
      });
    }
  },
};

export default outsideProviders;
