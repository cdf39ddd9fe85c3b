import type { FastifyInstance } from 'fastify';
import { setImmediate } from 'node:timers/promises';
import { badRequest } from './errors.ts';
import { Queues } from './queues.ts';
import { senderOf } from './sender.ts';

/**
 * Keeps everybody served while somebody sends many heavy requests at once: of one sender's, each
 * round of the server's work goes on with one, and all others come in between.
 */
export function takeTurns(app: FastifyInstance): void {
  const senders = new Queues<string>(1);

  // Before a body is read, which would take room while it waits.
  app.addHook('preParsing', async (request) => {
    await senders.take(senderOf(request), () => setImmediate());
    // Nobody waits for the answer any more.
    if (request.method === 'GET' && request.socket.destroyed) throw badRequest('Hung up');
  });
}
