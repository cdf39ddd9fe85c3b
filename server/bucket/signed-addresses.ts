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

  /** Where a file can be fetched, whatever its name holds. `path` is the one below the storage folder. */
  of(path: string): URL {
    return new URL(path.split('/').map(encodeURIComponent).join('/'), this.#origin);
  }

  sign(method: Method, path: string): string {
    const address = this.of(path);
    const expires = String(Date.now() + 24 * HOUR);
    address.searchParams.set('expires', expires);
    address.searchParams.set('signature', this.#signature(method, address.pathname, expires));
    return address.href;
  }

  /** Whether a request's address, without its origin, was signed here for this method. */
  isSigned(method: string, url: string): boolean {
    const { pathname, searchParams } = new URL(this.#origin + url);
    // Other ways to write an address, such as "x%2F..%2F../", can lead to another file.
    if (url.split('?')[0] !== pathname) return false;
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
