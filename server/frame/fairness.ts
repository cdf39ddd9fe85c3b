import type { FastifyInstance } from 'fastify';
import { setImmediate } from 'node:timers/promises';
import { isRead } from './caller.ts';
import { badRequest } from './errors.ts';
import { Queues } from './queues.ts';
import { senderOf } from './sender.ts';

/** Questions of one sender that are answered at the same time: more than a browser asks at once. */
const MOST_READS = 10;

/** Milliseconds after which an answer on a slow line no longer keeps the sender's next ones waiting. */
const PATIENCE = 5000;

/**
 * Keeps everybody served while somebody sends many heavy requests at once: of one sender's, each
 * round of the server's work goes on with one, and all others come in between.
 */
export function takeTurns(app: FastifyInstance): void {
  const senders = new Queues<string>(1);
  const readers = new Queues<string>(MOST_READS);

  // Before a body is read, which would take room while it waits.
  app.addHook('preParsing', async (request, reply) => {
    const sender = senderOf(request);
    // What takes long takes it in files and pictures, for which there is one line for all.
    if (isRead(request)) await readers.join(sender, reply, PATIENCE);
    await senders.take(sender, () => setImmediate());
    // Nobody waits for the answer any more.
    if (request.method === 'GET' && request.socket.destroyed) throw badRequest('Hung up');
  });
}
