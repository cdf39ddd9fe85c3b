import type { Database } from '../data/database.ts';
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
  readonly has2fa: number;
  readonly commentsActive: number;
  readonly strikes: number;
  readonly bannedUntil: string | null;
  readonly banReason: string | null;
  /** Grows when all tokens given out so far shall end. */
  readonly session: number;
}

export const findAccount = (database: Database, id: number): Account | undefined =>
  database.get<Account>('SELECT * FROM users WHERE id = ?', id);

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
      commentsActive INTEGER NOT NULL DEFAULT 1,
      strikes INTEGER NOT NULL DEFAULT 0,
      bannedUntil TEXT,
      banReason TEXT,
      session INTEGER NOT NULL DEFAULT 0
    ) STRICT;`,
  ],
};

export default users;
