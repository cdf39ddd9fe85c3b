import { jwtVerify, SignJWT } from 'jose';
import { randomBytes } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import type { Secrets } from '../data/secrets.ts';
import type { Account } from '../accounts/account.ts';

const AUDIENCE = 'access';
const LIFETIME = '90 days';
const WEEK = 7 * 24 * 60 * 60;

/** What pages read from their token. */
interface TokenData {
  readonly id: number;
  readonly hasPassword: boolean;
  readonly has2fa: boolean;
}

interface Claims {
  readonly data: TokenData;
  readonly session: number;
  /** When it was issued, in seconds. */
  readonly iat: number;
}

const dataOf = (account: Account): TokenData => ({
  id: account.id,
  hasPassword: account.passwordHash !== null,
  has2fa: Boolean(account.has2fa),
});

/** Tokens that say who someone is, until they expire or the account ends its sessions. */
export class Tokens {
  readonly #key: Buffer;

  constructor(secrets: Secrets) {
    this.#key = Buffer.from(
      secrets.keep('tokenKey', () => randomBytes(32).toString('base64')),
      'base64',
    );
  }

  issue(account: Account): Promise<string> {
    return new SignJWT({ data: dataOf(account), session: account.session })
      .setProtectedHeader({ alg: 'HS256', typ: 'JWT' })
      .setAudience(AUDIENCE)
      .setIssuedAt()
      .setExpirationTime(LIFETIME)
      .sign(this.#key);
  }

  /** A new access token, if the old one has served for a while or no longer fits the account. */
  async renew(token: string | undefined, account: Account): Promise<string | undefined> {
    const claims = token && (await this.read(token));
    if (!claims) return undefined;
    const isFresh = claims.iat > Date.now() / 1000 - WEEK;
    return isFresh && isDeepStrictEqual(claims.data, dataOf(account))
      ? undefined
      : this.issue(account);
  }

  /** What a token says, or null when it is not ours or has expired. */
  async read(token: string): Promise<Claims | null> {
    try {
      const options = { algorithms: ['HS256'], audience: AUDIENCE };
      return (await jwtVerify<Claims>(token, this.#key, options)).payload;
    } catch {
      return null;
    }
  }
}
