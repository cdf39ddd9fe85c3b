import { randomBytes } from 'node:crypto';
import type { Database } from '../data/database.ts';
import { addAccount } from './account.ts';
import { hashPassword } from './passwords.ts';

export interface WayIn {
  readonly email: string;
  readonly password: string;
}

/**
 * Readies the administrator of a platform without users. What it answers with adds the account in one
 * step, before a visitor can take its address. The password is known to the caller alone.
 */
export async function prepareFirstAdministrator(
  database: Database,
): Promise<(() => WayIn) | undefined> {
  if (database.get('SELECT 1 FROM users')) return undefined;
  const wayIn = { email: 'admin@quorvel.example', password: randomBytes(9).toString('base64url') };
  const passwordHash = await hashPassword(wayIn.password);
  return () => {
    const { email } = wayIn;
    addAccount(database, { email, nick: 'Admin', passwordHash, language: 'en', role: 'ADMIN' });
    return wayIn;
  };
}
