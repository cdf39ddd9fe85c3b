import type { FastifyReply } from 'fastify';
import { setTimeout } from 'node:timers/promises';
import { Turns } from '../data/turns.ts';

/** Of each account or sender, a few works run at the same time; the others wait. */
export class Queues<Key> {
  readonly #queues = new Map<Key, Turns>();
  readonly #places: number;

  constructor(places: number) {
    this.#places = places;
  }

  async take<Result>(key: Key, work: () => Promise<Result>): Promise<Result> {
    const queue = this.#queues.get(key) ?? new Turns(this.#places);
    this.#queues.set(key, queue);
    try {
      return await queue.take(work);
    } finally {
      if (queue.isIdle) this.#queues.delete(key);
    }
  }

  /**
   * Waits for a place, which the request then keeps until its answer has gone out, or for so many
   * milliseconds.
   */
  async join(key: Key, { raw }: FastifyReply, longest?: number): Promise<void> {
    const isAnswered = new Promise<void>((done) => (raw.closed ? done() : raw.once('close', done)));
    await new Promise<void>((begin) => {
      void this.take(key, () => {
        begin();
        const isLate = longest && setTimeout(longest, undefined, { ref: false });
        return isLate ? Promise.race([isAnswered, isLate]) : isAnswered;
      });
    });
  }
}
