import type { FastifyReply, FastifyRequest } from 'fastify';
import { RateLimiterMemory, RateLimiterRes } from 'rate-limiter-flexible';
import { badRequest, TryLater, type Message } from './errors.ts';
import { Queues } from './queues.ts';
import { senderOf } from './sender.ts';

/** Counts what may not be done too often, and says from then on when to come back, or `refusal`. */
export class Tries {
  readonly #limiter: RateLimiterMemory;
  readonly #refusal: Message | undefined;

  constructor(points: number, minutes: number, refusal?: Message) {
    this.#limiter = new RateLimiterMemory({ points, duration: minutes * 60 });
    this.#refusal = refusal;
  }

  async count(key: string): Promise<void> {
    try {
      await this.#limiter.consume(key);
    } catch (reason) {
      if (!(reason instanceof RateLimiterRes)) throw reason;
      if (this.#refusal) throw badRequest(this.#refusal);
      throw new TryLater(Math.ceil(reason.msBeforeNext / 1000));
    }
  }

  /** The last try was no wrong one. */
  async takeBack(key: string): Promise<void> {
    await this.#limiter.reward(key);
  }

  async forget(key: string): Promise<void> {
    await this.#limiter.delete(key);
  }
}

/** Requests of one sender at the same time. While they run, those that will succeed count, too. */
const AT_ONCE = 5;

/** For the options of a route: how many requests of one sender may fail. */
export function limitFailures(points: number, minutes: number) {
  const tries = new Tries(points, minutes);
  const senders = new Queues<string>(AT_ONCE);
  /** Not those that get an earlier answer once more. */
  const counted = new WeakSet<FastifyRequest>();
  return {
    preHandler: async (request: FastifyRequest, reply: FastifyReply) => {
      const sender = senderOf(request);
      // A whole class may sign in at the same moment.
      await senders.join(sender, reply);
      await tries.count(sender);
      counted.add(request);
    },
    // Also runs when the one who asked has gone.
    onSend: async (request: FastifyRequest, { statusCode }: FastifyReply, payload: unknown) => {
      if (counted.has(request) && statusCode < 400) await tries.takeBack(senderOf(request));
      return payload;
    },
  };
}
