import { randomBytes } from 'node:crypto';
import {
  codesEndedMail,
  endedMail,
  movedMail,
  recoveryMail,
  verificationMail,
} from '../../accounts/mails.ts';
import { hashPassword } from '../../accounts/passwords.ts';
import type { Database } from '../../data/database.ts';
import { fingerprint } from '../../data/secrets.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import type { Services } from '../../frame/services.ts';
import {
  endSignIns,
  findAccount,
  findAccountByEmail,
  type Account,
} from '../../accounts/account.ts';

const HOUR = 60 * 60 * 1000;

/** Each kind of link: the site's page it opens, its mail, and how long it works. */
const LINKS = {
  verification: { page: 'verify-email', mail: verificationMail, lifetime: 7 * 24 * HOUR },
  recovery: { page: 'password-recovery', mail: recoveryMail, lifetime: HOUR },
} as const;
type LinkKind = keyof typeof LINKS;

/** Writes to the user's present address. */
export function sendLink(kind: LinkKind, account: Account, services: Services): void {
  const { database, outbox, settings } = services;
  const { page, mail, lifetime } = LINKS[kind];
  const hash = randomBytes(24).toString('hex');
  database.transaction(() => {
    // Whoever asks for another mail may well open the first one.
    database.run(
      'DELETE FROM mailLinks WHERE userId = ? AND kind = ? AND expires <= ?',
      account.id,
      kind,
      Date.now(),
    );
    database.run(
      'INSERT INTO mailLinks (fingerprint, userId, kind, email, expires) VALUES (?, ?, ?, ?, ?)',
      fingerprint(hash),
      account.id,
      kind,
      account.email,
      Date.now() + lifetime,
    );
    const address = `${settings.server}/${account.language}/${page}/${hash}`;
    database.afterCommit(() => outbox.send(mail(account, address)));
  });
}

/** From now on the platform writes to another address, not verified yet. Part of a transaction. */
export function changeEmail(account: Account, email: string, services: Services): void {
  const { database, outbox } = services;
  database.run(
    `UPDATE users SET email = ?, hadVerifiedEmail = max(hadVerifiedEmail, isEmailVerified),
       isEmailVerified = 0, isEmailOwn = 0
     WHERE id = ?`,
    email,
    account.id,
  );
  sendLink('verification', { ...account, email }, services);
  // One that was never verified may be a slip, and belong to a stranger.
  if (account.isEmailVerified) {
    database.afterCommit(() => outbox.send(movedMail(account, email)));
  }
}

/** Whom a link was sent to; refuses one that has ended, or never was. */
function accountOfLink(kind: LinkKind, hash: string, database: Database): Account {
  const link = database.get<{ userId: number; email: string }>(
    'SELECT userId, email FROM mailLinks WHERE fingerprint = ? AND kind = ? AND expires > ?',
    fingerprint(hash),
    kind,
    Date.now(),
  );
  const account = link && findAccount(database, link.userId);
  if (account?.email !== link?.email || !account) {
    throw badRequest({ en: 'This link is not valid', es: 'Este enlace no es válido' });
  }
  return account;
}

/** The user has read a mail to the address. */
function prove({ id }: Account, database: Database, isOwn: boolean): void {
  database.run(
    'UPDATE users SET isEmailVerified = 1, isEmailOwn = max(isEmailOwn, ?) WHERE id = ?',
    isOwn,
    id,
  );
}

/** What lets somebody into an account without its password. */
const OTHER_WAYS_IN = ['outsideIdentities', 'apiKeys'];

/** Anybody may have made the account with this address: whoever did has no way in any more. */
function endOtherWaysIn(account: Account, { database, outbox }: Services): void {
  const removed = OTHER_WAYS_IN.map(
    (table) => database.run(`DELETE FROM ${table} WHERE userId = ?`, account.id).changes,
  );
  if (removed.some(Boolean)) database.afterCommit(() => outbox.send(endedMail(account)));
}

/**
 * Whether somebody else may have turned on the codes: who made the account with this address, or
 * has stolen a session. Such a thief could also change the address, to get rid of the owner's codes.
 */
const mayBeAStrangersCodes = (account: Account) =>
  account.unusedCodesEmail?.toLowerCase() === account.email.toLowerCase() ||
  (!account.isEmailOwn && !account.hadVerifiedEmail);

function endCodes(account: Account, { database, outbox }: Services): void {
  database.run('UPDATE users SET has2fa = 0, twoFactorSecret = NULL WHERE id = ?', account.id);
  database.afterCommit(() => outbox.send(codesEndedMail(account)));
}

const mailLinks: Resource = {
  schema: [
    `CREATE TABLE mailLinks (
      fingerprint TEXT PRIMARY KEY,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      kind TEXT NOT NULL,
      email TEXT NOT NULL,
      expires INTEGER NOT NULL
    ) STRICT;
    CREATE INDEX mailLinksOfUser ON mailLinks (userId);`,
  ],

  routes(app, services) {
    const { database, outbox, sockets } = services;

    app.post('/api/auth/send-confirmation-email', { onRequest: signedIn }, async (request) => {
      const { account } = request;
      await outbox.admit(account.email, request);
      sendLink('verification', account, services);
      return {};
    });

    // Once more is no harm: the program that checks mails for the user may have been here first.
    app.post('/api/auth/verify-email', ({ body, caller }) => {
      const account = accountOfLink('verification', new Fields(body).text('hash'), database);
      database.transaction(() => prove(account, database, caller?.id === account.id));
      return {};
    });

    // Answers the same whether or not the address has an account: that is nobody else's business.
    app.post('/api/auth/send-password-recovery', async (request) => {
      const email = new Fields(request.body).text('email', { max: 254 }).trim();
      await outbox.admit(email, request);
      const account = findAccountByEmail(database, email);
      if (account) sendLink('recovery', account, services);
      return {};
    });

    app.post('/api/auth/verify-password-hash', ({ body }) => {
      accountOfLink('recovery', new Fields(body).text('hash'), database);
      return {};
    });

    app.post('/api/auth/reset-password', async ({ body }) => {
      const fields = new Fields(body);
      const hash = fields.text('hash');
      accountOfLink('recovery', hash, database);
      const passwordHash = await hashPassword(fields.text('password', { min: 8, max: 200 }));
      const account = database.transaction(() => {
        const account = accountOfLink('recovery', hash, database);
        database.run('UPDATE users SET passwordHash = ? WHERE id = ?', passwordHash, account.id);
        endSignIns(database, account);
        if (!account.isEmailOwn) endOtherWaysIn(account, services);
        if (account.has2fa && mayBeAStrangersCodes(account)) endCodes(account, services);
        prove(account, database, true);
        database.run("DELETE FROM mailLinks WHERE userId = ? AND kind = 'recovery'", account.id);
        return account;
      });
      sockets.disconnect(account.id);
      return {};
    });
  },
};

export default mailLinks;
