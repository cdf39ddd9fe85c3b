import type { FastifyInstance, FastifyReply } from 'fastify';
import type { ServerResponse } from 'node:http';
import { finished } from 'node:stream';
import { senderOf } from './sender.ts';

declare module 'fastify' {
  interface FastifyReply {
    /** Counts the characters of the answer that wait in memory for its reader. */
    countWaiting(size: number): void;
  }
}

/** In characters; smaller answers hardly count, however many connections wait for one. */
const LARGE = 100_000;

/** Of all large answers to one sender together: far more than a school opens at the same moment. */
const MOST = 200_000_000;

/** Keeps anybody from filling the memory with answers that they ask for and don't take. */
export function limitUnreadAnswers(app: FastifyInstance): void {
  /** Of each sender, with their sizes; the oldest come first. */
  const senders = new Map<string, Map<ServerResponse, number>>();

  app.decorateReply('countWaiting', function (this: FastifyReply, size: number) {
    if (size < LARGE) return;
    const { raw } = this;
    const sender = senderOf(this.request);
    const answers = senders.get(sender) ?? new Map<ServerResponse, number>();
    if (!answers.has(raw)) {
      // More than the usual ten may listen when its reader hangs up.
      raw.setMaxListeners(20);
      finished(raw, () => {
        answers.delete(raw);
        if (!answers.size) senders.delete(sender);
      });
    }
    senders.set(sender, answers.set(raw, size));
    let sum = [...answers.values()].reduce((one, other) => one + other, 0);
    for (const [oldest, size] of answers) {
      if (sum <= MOST) break;
      // One that waits behind another on its connection has no socket yet, and would stay.
      (oldest.socket ? oldest : oldest.req.socket).destroy();
      sum -= size;
    }
  });

  app.addHook('onSend', async (_request, reply, payload) => {
    if (typeof payload === 'string') reply.countWaiting(payload.length);
    return payload;
  });
}
