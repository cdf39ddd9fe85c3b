import type { FastifyInstance } from 'fastify';
import { Readable } from 'node:stream';
import { constants, createBrotliCompress, createGzip } from 'node:zlib';

const WORTH_IT = /^(text\/|application\/(javascript|json|manifest\+json)|image\/svg)/;

/** Sends the text files of a static folder compressed to browsers that take it. */
export function compressFiles(app: FastifyInstance): void {
  app.addHook('onSend', async (request, reply, payload) => {
    const type = String(reply.getHeader('content-type') ?? '');
    if (reply.statusCode !== 200 || !(payload instanceof Readable) || !WORTH_IT.test(type)) {
      return payload;
    }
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
    payload.on('error', (error) => compress.destroy(error));
    return payload.pipe(compress);
  });
}
