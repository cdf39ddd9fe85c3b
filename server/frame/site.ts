import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { extname } from 'node:path';
import type { Settings } from '../settings.ts';
import { compressFiles } from './compression.ts';
import { notFound } from './errors.ts';
import { languageOf, LANGUAGES } from './language.ts';

/** Names such as main-4XBQ2RTV.js change with their content, so browsers may keep them. */
const HASHED = /-[A-Z0-9]{8}\.\w+$/;

/** The built web site: files, and the application for every page address. */
export async function serveSite(app: FastifyInstance, settings: Settings): Promise<void> {
  await app.register(async (site) => {
    compressFiles(site);
    await site.register(fastifyStatic, {
      root: settings.site,
      redirect: false,
      cacheControl: false,
      setHeaders: (reply, path) =>
        reply.header(
          'cache-control',
          HASHED.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
        ),
    });

    site.get<{ Params: { name: string } }>('/images/:name', (request, reply) =>
      reply.sendFile(`en/assets/${request.params.name}`),
    );

    site.setNotFoundHandler((request, reply) => {
      const path = request.url.split('?')[0]!;
      const isPage = request.headers.accept?.includes('text/html') || !extname(path);
      const isRead = request.method === 'GET' || request.method === 'HEAD';
      if (!isRead || path.startsWith('/api/') || !isPage) throw notFound();
      const language = LANGUAGES.find((name) => path.split('/')[1] === name);
      if (!language) return reply.redirect(`/${languageOf(request)}${request.url}`);
      return reply.sendFile(`${language}/index.html`);
    });
  });
}
