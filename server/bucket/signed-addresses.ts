import { createHmac, timingSafeEqual } from 'node:crypto';

type Method = 'GET' | 'PUT';

const HOUR = 3_600_000;

/** Addresses of the bucket that let whoever holds them do one thing for a day, without a token. */
export class SignedAddresses {
  readonly #origin: string;
  readonly #key: string;

  constructor(origin: string, key: string) {
    this.#origin = origin;
    this.#key = key;
  }

  /** `path` is the file's, below the storage folder. */
  sign(method: Method, path: string): string {
    const address = new URL(path.split('/').map(encodeURIComponent).join('/'), this.#origin);
    const expires = String(Date.now() + 24 * HOUR);
    address.searchParams.set('expires', expires);
    address.searchParams.set('signature', this.#signature(method, address.pathname, expires));
    return address.href;
  }

  /** Whether a request's address, without its origin, was signed here for this method. */
  isSigned(method: string, url: string): boolean {
    const { pathname, searchParams } = new URL(this.#origin + url);
    const expires = searchParams.get('expires') ?? '';
    const given = Buffer.from(searchParams.get('signature') ?? '');
    const right = Buffer.from(this.#signature(method, pathname, expires));
    return (
      given.length === right.length && timingSafeEqual(given, right) && Number(expires) > Date.now()
    );
  }

  #signature(method: string, pathname: string, expires: string): string {
    return createHmac('sha256', this.#key)
      .update(`${method} ${pathname} ${expires}`)
      .digest('base64url');
  }
}
