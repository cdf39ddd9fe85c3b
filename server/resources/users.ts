/*
 * Holds the accounts that nearly everything else refers to: their table, the shape of a row, and
 * the ways to find and add one. Names and email addresses from requests pass through `readNick`
 * and `readEmail`, which trim and check them; `addAccount` relies on its caller for that and
 * itself only refuses an email already taken. The resource has a schema but no routes.
 */
import type { Database } from '../data/database.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import type { Language } from '../frame/language.ts';
import type { Resource } from '../frame/resource.ts';

export type Role = 'ADMIN' | 'MODERATOR' | 'FOUNDER' | 'USER';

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
  /**
   * Unique where set; SQLite lets any number of accounts have null.
   */
  readonly urlIdentifier: string | null;
  readonly biography: string;
  readonly country: string | null;
  /**
   * JSON text, a list that starts out as `[]`.
   */
  readonly interests: string;
  readonly web: string;
  readonly twitter: string;
  readonly youtube: string;
  /**
   * JSON text too, an object that starts out as `{}`.
   */
  readonly styles: string;
  readonly registerDate: string;
  readonly isEmailVerified: number;
  readonly has2fa: number;
  /** Sealed; set from the enrolment on, before `has2fa`. */
  readonly twoFactorSecret: string | null;
  readonly commentsActive: number;
  readonly strikes: number;
  readonly bannedUntil: string | null;
  readonly banReason: string | null;
  /** In which the platform writes to the user. */
  readonly language: Language;
  /** Grows when all tokens given out so far shall end. */
  readonly session: number;
}

/**
 * The row comes with everything, `passwordHash` and `twoFactorSecret` included, so pick the fields
 * that an answer may show.
 */
export const findAccount = (database: Database, id: number): Account | undefined =>
  database.get<Account>('SELECT * FROM users WHERE id = ?', id);

/**
 * Case does not matter for the letters A to Z, as the column is declared NOCASE. The UNIQUE rule
 * compares in the same way.
 */
export const findAccountByEmail = (database: Database, email: string): Account | undefined =>
  database.get<Account>('SELECT * FROM users WHERE email = ?', email);

export const readNick = (fields: Fields): string => {
  const nick = fields.text('nick', { max: 30 }).trim();
  // Nothing but blanks is trimmed to an empty string and refused here.
  if (!nick) throw badRequest('nick must not be empty');
  return nick;
};

export const readEmail = (fields: Fields, name: string): string => {
  const email = fields.text(name, { max: 254 }).trim();
  // Asks for a single @ and a domain with at least two characters after a dot: an ending of `.c`
  // fails, `.co` passes. Blanks, commas, semicolons and angle brackets are barred, so neither a
  // list nor a name with an address in brackets gets through.
  if (!/^[^\s@,;<>]+@[^\s@,;<>]+\.[^\s@,;<>]{2,}$/.test(email)) {
    throw badRequest(`${name} must be an email address`);
  }
  return email;
};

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
    // The UNIQUE column would stop a second account as well; looking first gives the user a
    // message to understand.
    if (findAccountByEmail(database, account.email)) {
      throw badRequest('This email is already registered');
    }
    const { id } = database.run(
      `INSERT INTO users (email, nick, passwordHash, language, role, isEmailVerified, registerDate)
       VALUES (?, ?, ?, ?, ?, ?, ?)`,
      account.email,
      account.nick,
      account.passwordHash,
      account.language,
      account.role ?? 'USER',
      account.isEmailVerified ?? false,
      new Date().toISOString(),
    );
    // Read back instead of put together, since the table fills in the defaults, such as the
    // avatar. The row was written in this same transaction, so it is there.
    return findAccount(database, id)!;
  });
}

/**
 * AUTOINCREMENT keeps the id of a deleted account from being given to a new one.
 */
const users: Resource = {
  schema: [
    `CREATE TABLE users (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      email TEXT NOT NULL UNIQUE COLLATE NOCASE,
      passwordHash TEXT,
      nick TEXT NOT NULL,
      role TEXT NOT NULL DEFAULT 'USER',
      avatar TEXT NOT NULL DEFAULT 'default-avatar.svg',
      banner TEXT NOT NULL DEFAULT '',
      urlIdentifier TEXT UNIQUE,
      biography TEXT NOT NULL DEFAULT '',
      country TEXT,
      interests TEXT NOT NULL DEFAULT '[]',
      web TEXT NOT NULL DEFAULT '',
      twitter TEXT NOT NULL DEFAULT '',
      youtube TEXT NOT NULL DEFAULT '',
      styles TEXT NOT NULL DEFAULT '{}',
      registerDate TEXT NOT NULL,
      isEmailVerified INTEGER NOT NULL DEFAULT 0,
      has2fa INTEGER NOT NULL DEFAULT 0,
      twoFactorSecret TEXT,
      commentsActive INTEGER NOT NULL DEFAULT 1,
      strikes INTEGER NOT NULL DEFAULT 0,
      bannedUntil TEXT,
      banReason TEXT,
      language TEXT NOT NULL DEFAULT 'en',
      session INTEGER NOT NULL DEFAULT 0
    ) STRICT;`,
  ],
};

export default users;
