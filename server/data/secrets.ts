import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** By which a token or key is known again without being kept: a copy of the data opens nothing. */
export const fingerprint = (secret: string): string =>
  createHash('sha256').update(secret).digest('hex');

/** Keys and passwords that the server makes for itself at its first start and then keeps. */
export class Secrets {
  readonly #file: string;
  readonly #values: Record<string, unknown>;

  constructor(folder: string) {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    this.#file = join(folder, 'secrets.json');
    this.#values = existsSync(this.#file) ? JSON.parse(readFileSync(this.#file, 'utf8')) : {};
  }

  /** The secret of that name, made now if there is none yet. */
  keep<Secret>(name: string, make: () => Secret): Secret {
    if (!(name in this.#values)) {
      const secret = make();
      const draft = `${this.#file}.new`;
      const values = { ...this.#values, [name]: secret };
      writeFileSync(draft, JSON.stringify(values, null, 2), { mode: 0o600 });
      renameSync(draft, this.#file);
      // Only now: what was sealed with a lost one could never be read again.
      this.#values[name] = secret;
    }
    return this.#values[name] as Secret;
  }

  /** A text as it may lie in the database: only this server can read it again. */
  seal(text: string): string {
    const nonce = randomBytes(12);
    const cipher = createCipheriv('aes-256-gcm', this.#sealingKey(), nonce);
    const sealed = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
    return Buffer.concat([nonce, cipher.getAuthTag(), sealed]).toString('base64');
  }

  unseal(sealed: string): string {
    const bytes = Buffer.from(sealed, 'base64');
    const decipher = createDecipheriv('aes-256-gcm', this.#sealingKey(), bytes.subarray(0, 12));
    decipher.setAuthTag(bytes.subarray(12, 28));
    return decipher.update(bytes.subarray(28), undefined, 'utf8') + decipher.final('utf8');
  }

  #sealingKey(): Buffer {
    return Buffer.from(
      this.keep('sealingKey', () => randomBytes(32).toString('base64')),
      'base64',
    );
  }
}
