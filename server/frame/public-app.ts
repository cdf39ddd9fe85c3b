import fastify, { type FastifyHttpOptions, type FastifyInstance } from 'fastify';
import type { Server } from 'node:http';
import { limitConnections } from './connections.ts';
import { endCookieFloods } from './cookies.ts';
import { allowPages } from './cors.ts';
import { answerErrors } from './errors.ts';
import type { Services } from './services.ts';
import { limitUnreadAnswers } from './unread-answers.ts';

/** Behind a proxy of the same network, requests come from whom the proxy names. */
const PROXIES = ['loopback', 'linklocal', 'uniquelocal'];

/** What the site and the bucket have in common: anybody can call them, and nobody can stop them. */
export function createPublicApp(
  { settings, log }: Services,
  /** What pages may read of the answers, beside the usual. */
  exposedHeader: string,
  limits: Pick<FastifyHttpOptions<Server>, 'bodyLimit' | 'http'> = {},
): FastifyInstance {
  const app = fastify({ ...limits, forceCloseConnections: true, trustProxy: PROXIES });
  limitConnections(app);
  limitUnreadAnswers(app);
  endCookieFloods(app);
  answerErrors(app, log);
  allowPages(app, settings, exposedHeader);
  return app;
}
