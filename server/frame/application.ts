import multipart from '@fastify/multipart';
import fastify, { type FastifyInstance } from 'fastify';
import { accountOf, recogniseCallers } from './caller.ts';
import { allowPages } from './cors.ts';
import { answerErrors } from './errors.ts';
import { logRequests } from './log.ts';
import type { Resource } from './resource.ts';
import type { Services } from './services.ts';
import { serveSite } from './site.ts';

const MEGABYTE = 1024 * 1024;

/** The REST API, the sockets and the site, on one origin. */
export async function createApplication(
  services: Services,
  resources: readonly Resource[],
): Promise<FastifyInstance> {
  const { settings, log, sockets } = services;
  const app = fastify({ forceCloseConnections: true, bodyLimit: 10 * MEGABYTE });
  answerErrors(app, log);
  allowPages(app, settings);
  await app.register(async (api) => {
    logRequests(api, log);
    recogniseCallers(api, services);
    await api.register(multipart, {
      attachFieldsToBody: 'keyValues',
      limits: { fileSize: 20 * MEGABYTE, files: 20, fieldSize: 10 * MEGABYTE },
    });
    for (const resource of resources) resource.routes?.(api, services);
  });
  await serveSite(app, settings);
  sockets.listen(app.server, (token) => accountOf(token, services));
  return app;
}
