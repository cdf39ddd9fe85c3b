import fastifyStatic from '@fastify/static';
import fastify, { type FastifyInstance } from 'fastify';
import { allowPages } from '../frame/cors.ts';
import { answerErrors } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';

/** The storage bucket: everything in the storage folder, on an origin of its own. */
export async function createBucket({ settings, storage, log }: Services): Promise<FastifyInstance> {
  const app = fastify({ forceCloseConnections: true });
  answerErrors(app, log);
  allowPages(app, settings, ['ETag']);
  await app.register(fastifyStatic, { root: storage, redirect: false });
  return app;
}
