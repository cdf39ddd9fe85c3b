import type { FastifyInstance } from 'fastify';
import { setImmediate } from 'node:timers/promises';
import { badRequest } from './errors.ts';
import { senderOf } from './tries.ts';

/**
 * Keeps everybody served while somebody sends many heavy requests at once: of one sender's, each
 * round of the server's work goes on with one, and all others come in between.
 */
export function takeTurns(app: FastifyInstance): void {
  const queues = new Map<string, Promise<unknown>>();

  // Before a body is read, which would take room while it waits.
  app.addHook('preParsing', async (request) => {
    const sender = senderOf(request);
    const turn = (queues.get(sender) ?? Promise.resolve()).then(() => setImmediate());
    queues.set(sender, turn);
    await turn;
    if (queues.get(sender) === turn) queues.delete(sender);
    // Nobody waits for the answer any more.
    if (request.method === 'GET' && request.socket.destroyed) throw badRequest('Hung up');
  });
}
