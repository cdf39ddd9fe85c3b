import type { FastifyInstance } from 'fastify';
import { join } from 'node:path';
import { accountOf, recogniseCallers } from './caller.ts';
import { compressAnswers } from './compression.ts';
import { takeTurns } from './fairness.ts';
import { readForms } from './forms.ts';
import { logRequests } from './log.ts';
import { createPublicApp } from './public-app.ts';
import { KNOWS_TRIES, answerRepeats } from './repeats.ts';
import type { Resource } from './resource.ts';
import type { Services } from './services.ts';
import { serveSite } from './site.ts';

const KILOBYTE = 1024;

/** Enough for the parts of the largest build, which are many. Long texts come as forms. */
const USERS_BODY = 200 * KILOBYTE;

/** Enough for a password; only behind a guard may a request carry more. */
const VISITORS_BODY = 10 * KILOBYTE;

/**
 * Whatever else asks for a web socket is answered like any other request: its connection would
 * stay half open for ever once it is upgraded, since nobody reads from it.
 */
const http = { shouldUpgradeCallback: ({ url = '' }) => url.startsWith('/socket.io/') };

/** Holds for the routes that are added from now on. */
function limitVisitors(api: FastifyInstance): void {
  api.addHook('onRoute', (route) => {
    if (!route.onRequest) route.bodyLimit ??= VISITORS_BODY;
  });
}

/** The REST API, the sockets and the site, on one origin. */
export async function createApplication(
  services: Services,
  resources: readonly Resource[],
): Promise<FastifyInstance> {
  const { addressWords, settings, log, sockets } = services;
  const app = createPublicApp(services, KNOWS_TRIES, { bodyLimit: USERS_BODY, http });
  // A game is played in a frame: there it could show the site once more, and lead clicks astray.
  app.addHook('onRequest', async (_request, reply) => {
    reply.header('content-security-policy', "frame-ancestors 'self'");
  });
  await app.register(async (api) => {
    logRequests(api, log);
    takeTurns(api);
    answerRepeats(api);
    compressAnswers(api);
    recogniseCallers(api, services);
    await readForms(api, join(settings.data, 'uploads'));
    limitVisitors(api);
    addressWords.follow(api);
    for (const resource of resources) resource.routes?.(api, services);
  });
  await serveSite(app, settings, log);
  sockets.listen(app.server, (token) => accountOf(token, services));
  return app;
}
