import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Turns } from '../data/turns.ts';
import { Queues } from '../frame/queues.ts';
import { Tries } from '../frame/tries.ts';

const hash = promisify<string, Buffer, number, object, Buffer>(scrypt);
const COST = { N: 32_768, r: 8, p: 1, maxmem: 64 * 1024 * 1024 };
const turns = new Turns(2);

const derive = (password: string, salt: Buffer): Promise<Buffer> =>
  turns.take(() => hash(password, salt, 32, COST));

/**
 * Wrong tries at one password, from all senders together. They are more than a single sender has,
 * so that nobody alone can lock its owner out.
 */
const tries = new Tries(50, 15);

/** Against one password, one after the other: a hundred at once keep nobody else from signing in. */
const accounts = new Queues<string>(1);

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await derive(password, salt);
  return `${salt.toString('base64')}.${key.toString('base64')}`;
}

/** Where there is no password it takes as long to say so: nobody learns who has an account. */
export async function isPassword(password: string, stored: string | null): Promise<boolean> {
  if (!stored) {
    await derive(password, randomBytes(16));
    return false;
  }
  await tries.count(stored);
  const [salt = '', key = ''] = stored.split('.');
  const given = await accounts.take(stored, () => derive(password, Buffer.from(salt, 'base64')));
  const isRight = timingSafeEqual(given, Buffer.from(key, 'base64'));
  if (isRight) await tries.forget(stored);
  return isRight;
}
