/*
 * Serves the built files and, for addresses that match no file or route, a page drawn on the
 * server. Such a request ends in the not-found handler, which refuses what is no page, redirects
 * addresses without a language, and asks the page store for the rest. That store draws through the
 * drawer, which gets its data from this same application.
 */
import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { extname, relative } from 'node:path';
import { PageDrawer } from '../pages/page-drawer.ts';
import { SitePages } from '../pages/site-pages.ts';
import type { Settings } from '../settings.ts';
import { isRead } from './caller.ts';
import { compressAnswers } from './compression.ts';
import { notFound } from './errors.ts';
import { languageOf, LANGUAGES } from './language.ts';
import type { Log } from './log.ts';

/**
 * Names such as main-4XBQ2RTV.js or chunk-B1wWt_kf.js change with their content, so browsers may
 * keep them. Those of the assets don't.
 */
const HASHED = /^[a-z]+\/(media\/)?[\w-]+-[\w-]{8}\.(js|css|woff2)(\.br|\.gz)?$/;

/** The built web site: files, and the application for every page address. */
export async function serveSite(app: FastifyInstance, settings: Settings, log: Log): Promise<void> {
  // Injected requests pass through the application's hooks and routes without a network
  // connection.
  const drawer = new PageDrawer(settings.site, log, async (path) => {
    const { statusCode, payload } = await app.inject(path);
    return { status: statusCode, text: payload };
  });
  const pages = new SitePages((path) => drawer.draw(path));
  // Drawn pages may show what a change has altered, so one that succeeds drops them; reads and
  // refused changes don't.
  app.addHook('onResponse', async (request, { statusCode }) => {
    if (!isRead(request) && statusCode < 400) pages.forget();
  });
  app.addHook('onClose', () => drawer.close());

  await app.register(async (site) => {
    compressAnswers(site);
    await site.register(fastifyStatic, {
      root: settings.site,
      redirect: false,
      cacheControl: false,
      preCompressed: true,
      // So en/main-4XBQ2RTV.js is kept for a year, while en/assets/logo.png is checked again at
      // each use.
      setHeaders: (reply, path) =>
        reply.header(
          'cache-control',
          HASHED.test(relative(settings.site, path).replaceAll('\\', '/'))
            ? 'public, max-age=31536000, immutable'
            : 'no-cache',
        ),
    });

    site.get<{ Params: { name: string } }>('/images/:name', (request, reply) =>
      reply.sendFile(`en/assets/${request.params.name}`),
    );

    site.setNotFoundHandler(async (request, reply) => {
      const path = request.url.split('?')[0]!;
      const isPage = request.headers.accept?.includes('text/html') || !extname(path);
      if (!isRead(request) || path.startsWith('/api/') || !isPage) throw notFound();
      const language = LANGUAGES.find((name) => path.split('/')[1] === name);
      // With no language in front, /games/7?tab=1 becomes /en/games/7?tab=1 for an English reader;
      // the query stays.
      if (!language) return reply.redirect(`/${languageOf(request)}${request.url}`);
      const page = await pages.get(request.url);
      // Without the page, the browser draws it itself.
      if (!page) return reply.sendFile(`${language}/index.csr.html`);
      return reply
        .code(page.status)
        .type('text/html; charset=utf-8')
        .header('cache-control', 'no-cache')
        .header('link', `<${settings.bucket}>; rel=preconnect`)
        .send(page.html);
    });
  });
}
