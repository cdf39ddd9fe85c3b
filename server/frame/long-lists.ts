import type { FastifyReply } from 'fastify';
import { Readable } from 'node:stream';

/** Characters of an answer after which others come in between. */
const PIECE = 100_000;

/**
 * Answers with a list that has no end, or whose entries bring long texts along. It is read and
 * written bit by bit: nobody waits for the whole, and only what is on its way takes room. `read` gets
 * one entry of `keys` after the other, and answers with nothing for what has gone meanwhile.
 */
export function sendList<Key>(
  reply: FastifyReply,
  name: string,
  keys: readonly Key[],
  read: (key: Key) => unknown,
  rest: object = {},
): FastifyReply {
  async function* write(): AsyncGenerator<string> {
    let text = JSON.stringify({ ...rest, [name]: [] }).slice(0, -']}'.length);
    let separator = '';
    for (const key of keys) {
      const entry = await read(key);
      if (!entry) continue;
      text += separator + JSON.stringify(entry);
      separator = ',';
      if (text.length < PIECE) continue;
      // One piece is on its way while the next one waits.
      reply.countWaiting(2 * text.length);
      yield text;
      text = '';
      await reply.request.takeTurn();
    }
    yield `${text}]}`;
  }
  return reply.type('application/json; charset=utf-8').send(Readable.from(write()));
}
