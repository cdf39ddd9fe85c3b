import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { ReadStream } from 'node:fs';
import { open } from 'node:fs/promises';
import type { Readable } from 'node:stream';
import { unityHeaders } from '../../web/kernel/games/unity-files.ts';
import { compressAnswers } from '../frame/compression.ts';
import { badRequest, forbidden, notFound } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import { createPublicApp } from '../frame/public-app.ts';
import type { Services } from '../frame/services.ts';
import { LargeFile } from './large-file.ts';

const LARGE = 4 * 1024 * 1024;

/** The platform's pictures never change: a new one gets a new name. Files of browser games may. */
const KEPT_BY_BROWSERS = { maxAge: '365d', immutable: true };
const PICTURE = /\/[\da-f-]{36}-(large|medium|small)\.webp$/;

/** The platform's own marks and logos may change with a new version of it. */
const KEPT_FOR_A_DAY = { maxAge: '1d' };
const MARK = /^\/media\//;

/** What waits for approval or for its update is only for those who got a signed address. */
const PRIVATE = /^\/(pending-games|updates)\//;

/** The build that a request comes from, as browsers tell it. */
const HTML_BUILD = /^https?:\/\/[^/]+(\/games\/html\/\d+\/data|\/pending-games-html\/\d+\/data)\//;

/** The archive of a published game's build; no longer there once another one has taken its place. */
const ARCHIVE = /^\/games\/(?:html\/)?(\d+)\/.+\.zip$/i;

/** The storage bucket: everything in the storage folder, on an origin of its own. */
export async function createBucket(services: Services): Promise<FastifyInstance> {
  const { storage, builds, settings } = services;
  const { addresses, uploads } = builds;
  const app = createPublicApp(services, 'ETag');
  compressAnswers(app, /^image\/svg/);
  await app.register(fastifyStatic, {
    root: storage,
    serve: false,
    redirect: false,
    allowedPath: (path, _root, { url }) =>
      !PRIVATE.test(path) || addresses.isSigned('GET', url ?? ''),
    setHeaders: (reply, path) => reply.headers(unityHeaders(path)),
  });

  app.addHook('onSend', async (_request, reply, payload) => {
    const size = Number(reply.getHeader('content-length'));
    if (!(payload instanceof ReadStream)) return payload;
    // Its file may just have been removed. Nobody else listens, and the server would end by it.
    payload.on('error', () => undefined);
    // It names the range that the library has found out.
    const { path, start } = payload as ReadStream & { readonly start: number };
    if (size < LARGE) {
      if (reply.statusCode !== 200) return payload;
      payload.destroy();
      // A build may have taken the place of another since its size was read.
      const file = await open(path).catch((error: NodeJS.ErrnoException) => {
        throw error.code === 'ENOENT' ? notFound('There is no such file') : error;
      });
      reply.header('content-length', (await file.stat()).size);
      return file.createReadStream();
    }
    payload.destroy();
    return new LargeFile(String(path), start, start + size - 1);
  });

  // Many tools build games for the top of a site, from where they ask for "/assets/main.js".
  app.setNotFoundHandler(async (request, reply) => {
    const [, build] = HTML_BUILD.exec(request.headers.referer ?? '') ?? [];
    if (build && request.method === 'GET' && !request.url.startsWith(`${build}/`)) {
      return reply.header('cache-control', 'no-store').redirect(build + request.url);
    }
    // A page that was opened before the update still links to it: the game's page knows the new one.
    const [, game] = ARCHIVE.exec(request.url) ?? [];
    if (game && request.headers.accept?.includes('text/html')) {
      return reply.header('cache-control', 'no-store').redirect(`${settings.server}/games/${game}`);
    }
    throw notFound('There is no such file');
  });

  app.get<{ Params: { '*': string } }>('/*', async (request, reply) => {
    const asked = `/${request.params['*']}`;
    // Archives keep their names, as did the files in them once. Games may ask with accents apart.
    const path = (await builds.sizeOf(asked)) === null ? asked.normalize() : asked;
    if (PICTURE.test(path)) return reply.sendFile(path, KEPT_BY_BROWSERS);
    return reply.sendFile(path, MARK.test(path) ? KEPT_FOR_A_DAY : {});
  });

  await app.register(async (signed) => {
    signed.addHook('onRequest', async (request) => {
      if (!addresses.isSigned('PUT', request.url)) throw forbidden('The address is not valid');
    });
    // What is left of a refused body must not reach the next request on the same connection.
    signed.addHook('onError', async (_request, reply) => {
      reply.header('connection', 'close');
    });

    signed.put<{ Params: { '*': string } }>('/*', async (request) => {
      const manifest = new Fields(request.body);
      await builds.writeManifest(`/${request.params['*']}`, {
        path: manifest.text('path', { min: 1 }),
        version: manifest.text('version', { min: 1 }),
      });
      return {};
    });

    await signed.register(async (parts) => {
      parts.removeAllContentTypeParsers();
      parts.addContentTypeParser('*', (_request, body, done) => done(null, body));
      parts.put<{ Params: { uploadId: string; index: string }; Body?: Readable }>(
        '/uploads/:uploadId/:index',
        async ({ params, headers, body }, reply) => {
          if (!body) throw badRequest('The part is empty');
          const length = Number(headers['content-length']);
          const tag = await uploads.receive(params.uploadId, Number(params.index), length, body);
          reply.header('etag', tag);
          return {};
        },
      );
    });
  });
  return app;
}
