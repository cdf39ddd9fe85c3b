import { randomInt } from 'node:crypto';
import type { Database } from '../data/database.ts';
import { badRequest, notFound } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import type { Language } from '../frame/language.ts';

export const DEFAULT_AVATAR = 'default-avatar.svg';

export const ROLES = ['ADMIN', 'MODERATOR', 'FOUNDER', 'USER'] as const;
export type Role = (typeof ROLES)[number];

/** A row of `users`; flags are 0 or 1. */
export interface Account {
  readonly id: number;
  readonly email: string;
  /** Null for accounts that sign in through an outside provider only. */
  readonly passwordHash: string | null;
  readonly nick: string;
  readonly role: Role;
  readonly avatar: string;
  readonly banner: string;
  readonly urlIdentifier: string | null;
  readonly biography: string;
  readonly country: string | null;
  readonly interests: string;
  readonly web: string;
  readonly twitter: string;
  readonly youtube: string;
  readonly styles: string;
  readonly registerDate: string;
  readonly isEmailVerified: number;
  /** Whoever reads its mails has been in the account: signed in, or by a recovered password. */
  readonly isEmailOwn: number;
  /** An address that it had before the present one was verified. */
  readonly hadVerifiedEmail: number;
  readonly has2fa: number;
  /** Sealed; set from the enrolment on, before `has2fa`. */
  readonly twoFactorSecret: string | null;
  /** The address at which the codes were set up, until one of them has signed the user in. */
  readonly unusedCodesEmail: string | null;
  readonly commentsActive: number;
  readonly strikes: number;
  readonly bannedUntil: string | null;
  readonly banReason: string | null;
  /** In which the platform writes to the user. */
  readonly language: Language;
  /** Has beaten the boss of the site's own game. */
  readonly bossWin: number;
  /** Grows when all tokens given out so far shall end. */
  readonly session: number;
}

export const findAccount = (database: Database, id: number): Account | undefined =>
  database.get<Account>('SELECT * FROM users WHERE id = ?', id);

/** The account that a request names. */
export function readAccount(database: Database, fields: Fields, name: string): Account {
  const account = findAccount(database, fields.integer(name));
  if (!account) throw notFound({ en: 'There is no such user', es: 'Ese usuario no existe' });
  return account;
}

export const findAccountByEmail = (database: Database, email: string): Account | undefined =>
  database.get<Account>('SELECT * FROM users WHERE email = ?', email);

/** Everywhere: no token given out so far counts, and no browser gets news. Part of a transaction. */
export function endSignIns(database: Database, { id }: Account): void {
  database.run('UPDATE users SET session = session + 1 WHERE id = ?', id);
  database.run('DELETE FROM pushSubscriptions WHERE userId = ?', id);
}

export const isBanned = ({ bannedUntil }: Pick<Account, 'bannedUntil'>): boolean =>
  bannedUntil !== null && bannedUntil > new Date().toISOString();

/** On one line: mails begin with it. */
export const readNick = (fields: Fields): string =>
  fields.visibleText('nick', 30).replace(/\s+/g, ' ').trim();

export const readEmail = (fields: Fields, name: string): string => {
  const email = fields.text(name, { max: 254 }).trim();
  if (!/^[^\s@,;<>]+@[^\s@,;<>]+\.[^\s@,;<>]{2,}$/.test(email)) {
    throw badRequest(`${name} must be an email address`);
  }
  return email;
};

/** `own` may write its address in other capitals, but not choose it once more. */
export function refuseTaken(database: Database, email: string, own?: Account): void {
  const account = findAccountByEmail(database, email);
  if (account && (account.id !== own?.id || account.email === email)) {
    throw badRequest('This email is already registered');
  }
}

export interface NewAccount {
  readonly email: string;
  readonly nick: string;
  readonly passwordHash: string | null;
  readonly language: Language;
  readonly role?: Role;
  readonly isEmailVerified?: boolean;
}

export function addAccount(database: Database, account: NewAccount): Account {
  return database.transaction(() => {
    refuseTaken(database, account.email);
    const isEmailVerified = account.isEmailVerified ?? false;
    const { id } = database.run(
      `INSERT INTO users
         (email, nick, passwordHash, language, role, isEmailVerified, isEmailOwn, registerDate, session)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)`,
      account.email,
      account.nick,
      account.passwordHash,
      account.language,
      account.role ?? 'USER',
      isEmailVerified,
      isEmailVerified,
      new Date().toISOString(),
      // Where a backup was put back, numbers are given anew: tokens of who had this one end here.
      randomInt(2 ** 40),
    );
    return findAccount(database, id)!;
  });
}
