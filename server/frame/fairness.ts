import type { FastifyInstance, FastifyRequest } from 'fastify';
import { setImmediate } from 'node:timers/promises';
import { isRead } from './caller.ts';
import { badRequest } from './errors.ts';
import { Queues } from './queues.ts';
import { senderOf } from './sender.ts';

declare module 'fastify' {
  interface FastifyRequest {
    /** In the midst of long work, lets others come in between; ends it when the reader has gone. */
    takeTurn(): Promise<void>;
  }
}

/**
 * Questions of one sender's visitors, or of an account there, that are answered at the same time:
 * more than a browser asks at once.
 */
const MOST_READS = 10;

/** Milliseconds after which an answer on a slow line no longer keeps the next ones waiting. */
const PATIENCE = 5000;

/**
 * Keeps everybody served while somebody sends many heavy requests at once: of one sender's, each
 * round of the server's work goes on with one, and all others come in between.
 */
export function takeTurns(app: FastifyInstance): void {
  const senders = new Queues<string>(1);
  const readers = new Queues<string>(MOST_READS);

  app.decorateRequest('takeTurn', async function (this: FastifyRequest) {
    await senders.take(senderOf(this), () => setImmediate());
    // Nobody waits for the answer any more.
    if (this.method === 'GET' && this.socket.destroyed) throw badRequest('Hung up');
  });

  // Before a body is read, which would take room while it waits.
  app.addHook('preParsing', async (request, reply) => {
    // What takes long takes it in files and pictures, for which there is one line for all.
    const asker = `${senderOf(request)} ${request.caller?.id}`;
    if (isRead(request)) await readers.join(asker, reply, PATIENCE);
    await request.takeTurn();
  });
}
