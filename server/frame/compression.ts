import type { FastifyInstance } from 'fastify';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { constants, createBrotliCompress, createGzip } from 'node:zlib';

const TEXTS = /^(text\/|application\/(javascript|json|manifest\+json)|image\/svg)/;

/** Bytes below which it isn't worth the work. */
const SMALL = 1000;

/** Compresses what the routes answer, for browsers that take it, unless it already is. */
export function compressAnswers(app: FastifyInstance, types = TEXTS): void {
  app.addHook('onSend', async (request, reply, payload) => {
    const isStream = payload instanceof Readable;
    if (!isStream && typeof payload !== 'string') return payload;
    const type = String(reply.getHeader('content-type') ?? '');
    if (reply.hasHeader('content-encoding') || reply.statusCode === 206 || !types.test(type)) {
      return payload;
    }
    const size = isStream ? Number(reply.getHeader('content-length')) : payload.length;
    if (size < SMALL) return payload;
    reply.header('vary', 'Origin, Accept-Encoding');
    const accepted = String(request.headers['accept-encoding'] ?? '');
    const encoding = ['br', 'gzip'].find((name) => accepted.includes(name));
    if (!encoding || request.method === 'HEAD') return payload;
    reply.header('content-encoding', encoding).removeHeader('content-length');
    reply.removeHeader('accept-ranges');
    const compress =
      encoding === 'br'
        ? createBrotliCompress({ params: { [constants.BROTLI_PARAM_QUALITY]: 5 } })
        : createGzip();
    // A failure ends the answer, which then is incomplete to the browser as well.
    pipeline(isStream ? payload : [payload], compress).catch(() => undefined);
    return compress;
  });
}
