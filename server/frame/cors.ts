import type { FastifyInstance } from 'fastify';
import type { Settings } from '../settings.ts';

/** Where the launcher's own pages come from. */
const LAUNCHER = 'https://launcher.quorvel.localhost';

export const allowedOrigins = ({ server }: Settings): string[] => [server, LAUNCHER];

/** Lets the site's and the launcher's pages call this origin, and no one else's. */
export function allowPages(app: FastifyInstance, settings: Settings, exposedHeader: string): void {
  const allowed = new Set(allowedOrigins(settings));
  app.addHook('onRequest', async (request, reply) => {
    reply.header('vary', 'Origin');
    const { origin } = request.headers;
    if (!origin || !allowed.has(origin)) return;
    reply.header('access-control-allow-origin', origin);
    reply.header('access-control-expose-headers', exposedHeader);
  });
  app.options('/*', async (_request, reply) =>
    reply
      .code(204)
      .header('access-control-allow-methods', 'GET, HEAD, POST, PUT, DELETE')
      .header('access-control-allow-headers', 'Authorization, Content-Type, Idempotency-Key, Range')
      .header('access-control-max-age', '7200')
      .send(),
  );
}
