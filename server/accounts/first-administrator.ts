import { randomBytes } from 'node:crypto';
import type { Database } from '../data/database.ts';
import { addAccount } from './account.ts';
import { hashPassword } from './passwords.ts';

export interface WayIn {
  readonly email: string;
  readonly password: string;
}

/** Gives a platform without users its administrator. The password is known to the caller alone. */
export async function addFirstAdministrator(database: Database): Promise<WayIn | undefined> {
  if (database.get('SELECT 1 FROM users')) return undefined;
  const wayIn = { email: 'admin@quorvel.example', password: randomBytes(9).toString('base64url') };
  addAccount(database, {
    email: wayIn.email,
    nick: 'Admin',
    passwordHash: await hashPassword(wayIn.password),
    language: 'en',
    role: 'ADMIN',
  });
  return wayIn;
}
