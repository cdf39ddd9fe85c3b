import type { FastifyInstance } from 'fastify';
import type { Duplex } from 'node:stream';

const FORGET = [
  'HTTP/1.1 431 Request Header Fields Too Large',
  'Clear-Site-Data: "cookies"',
  'Content-Length: 0',
  'Connection: close',
  '\r\n',
].join('\r\n');

/**
 * Games run on the bucket's origin, and what they keep in cookies comes with each request for a
 * picture, or for the whole site beside it. Once that is more than a request may hold, nothing
 * would ever load again: so the browser forgets it, and the next try succeeds.
 */
export function endCookieFloods(app: FastifyInstance): void {
  app.server.prependListener('clientError', ({ code }: NodeJS.ErrnoException, socket: Duplex) => {
    if (code === 'HPE_HEADER_OVERFLOW' && socket.writable) socket.end(FORGET);
  });
}
