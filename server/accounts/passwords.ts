import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify<string, Buffer, number, object, Buffer>(scrypt);
const COST = { N: 32_768, r: 8, p: 1, maxmem: 64 * 1024 * 1024 };

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await derive(password, salt, 32, COST);
  return `${salt.toString('base64')}.${key.toString('base64')}`;
}

/** False for an account without a password. */
export async function isPassword(password: string, hash: string | null): Promise<boolean> {
  if (!hash) return false;
  const [salt = '', key = ''] = hash.split('.');
  const given = await derive(password, Buffer.from(salt, 'base64'), 32, COST);
  return timingSafeEqual(given, Buffer.from(key, 'base64'));
}
