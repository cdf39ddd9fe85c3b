import type { FastifyInstance } from 'fastify';
import type { ServerResponse } from 'node:http';
import { finished } from 'node:stream';
import { senderOf } from './sender.ts';

/** In characters; smaller answers hardly count, however many connections wait for one. */
const LARGE = 100_000;

/** Of all large answers to one sender together: far more than a school opens at the same moment. */
const MOST = 200_000_000;

/** Keeps anybody from filling the memory with answers that they ask for and don't take. */
export function limitUnreadAnswers(app: FastifyInstance): void {
  /** Of each sender, with their sizes; the oldest come first. */
  const senders = new Map<string, Map<ServerResponse, number>>();

  app.addHook('onSend', async (request, { raw }, payload) => {
    if (typeof payload !== 'string' || payload.length < LARGE) return payload;
    const sender = senderOf(request);
    const answers = senders.get(sender) ?? new Map<ServerResponse, number>();
    senders.set(sender, answers.set(raw, payload.length));
    finished(raw, () => {
      answers.delete(raw);
      if (!answers.size) senders.delete(sender);
    });
    let sum = [...answers.values()].reduce((one, other) => one + other, 0);
    for (const [oldest, size] of answers) {
      if (sum <= MOST) break;
      oldest.destroy();
      sum -= size;
    }
    return payload;
  });
}
