import { jwtVerify, SignJWT } from 'jose';
import { randomBytes } from 'node:crypto';
import type { Secrets } from '../data/secrets.ts';
import type { Account } from '../resources/users.ts';

interface Claims {
  readonly data: { readonly id: number };
  readonly session: number;
  readonly iat: number;
}

/** The bearer tokens of signed-in users. Pages read `data` from them. */
export class Tokens {
  readonly #key: Buffer;

  constructor(secrets: Secrets) {
    this.#key = Buffer.from(
      secrets.keep('tokenKey', () => randomBytes(32).toString('base64')),
      'base64',
    );
  }

  issue(account: Account): Promise<string> {
    const data = {
      id: account.id,
      hasPassword: account.passwordHash !== null,
      has2fa: Boolean(account.has2fa),
    };
    return new SignJWT({ data, session: account.session })
      .setProtectedHeader({ alg: 'HS256', typ: 'JWT' })
      .setIssuedAt()
      .setExpirationTime('30 days')
      .sign(this.#key);
  }

  /** What a token says, or null when it is not ours or has expired. */
  async read(token: string): Promise<Claims | null> {
    try {
      const { payload } = await jwtVerify<Claims>(token, this.#key, { algorithms: ['HS256'] });
      return payload;
    } catch {
      return null;
    }
  }
}
