import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { createHash } from 'node:crypto';
import { bearerOf, isRead } from './caller.ts';
import { badRequest } from './errors.ts';
import { senderOf } from './sender.ts';

declare module 'fastify' {
  interface FastifyRequest {
    /** Tells those who ask for the same again how it has ended. */
    endTry: ((answer: Answer | undefined) => void) | null;
  }
}

interface Answer {
  readonly status: number;
  readonly text: string;
}

/** Stands in every answer: launchers name their tries only to servers that know what it means. */
export const KNOWS_TRIES = 'knows-idempotency-key';

/** How long a page may wait with its next try. */
const KEPT = 10 * 60_000;
/** Answers kept for each account, and the characters that one may have. */
const MOST = 100;
const LONGEST = 100_000;

/** Operations that take back what another has done, which may then be done once more. */
const TAKES_BACK = /\/(un|remove-|delete-)/;

function textOf(body: unknown): string {
  try {
    return JSON.stringify(body ?? null);
  } catch {
    throw badRequest('The request is nested too deeply');
  }
}

/** What a request tries to do, and for whom; nothing for one that may be made twice. */
function tryOf(request: FastifyRequest, isSignedIn: boolean) {
  const { method, url, headers, body } = request;
  const name = headers['idempotency-key'];
  if (!name || isRead(request)) return undefined;
  // Visitors share their connection with others: only who knows what was sent gets the answer.
  const content = isSignedIn ? '' : textOf(body);
  const hash = createHash('sha256').update(content).digest('base64');
  const asker = (isSignedIn && bearerOf(request)) || senderOf(request);
  return { asker, name: `${method} ${url} ${name} ${hash}` };
}

interface Try {
  /** Without an answer when it was refused. */
  readonly ended: Promise<Answer | undefined>;
  isDone: boolean;
}

/** What one account has done lately or is doing, the oldest first. */
class RecentTries {
  readonly #tries = new Map<string, Try>();
  /** Of all together: with one for each, somebody could fill the memory with their names. */
  timer: NodeJS.Timeout | undefined;

  get isEmpty(): boolean {
    return this.#tries.size === 0;
  }

  /** Of several who wait for a try that fails, one goes on. */
  async answerTo(name: string): Promise<Answer | undefined> {
    while (this.#tries.has(name)) {
      const answer = await this.#tries.get(name)!.ended;
      if (answer) return answer;
    }
    return undefined;
  }

  begin(name: string): NonNullable<FastifyRequest['endTry']> {
    const { promise: ended, resolve } = Promise.withResolvers<Answer | undefined>();
    const current: Try = { ended, isDone: false };
    this.#tries.set(name, current);
    const [oldest = name] = this.#tries.keys();
    if (this.#tries.size > MOST) this.#tries.delete(oldest);
    return (answer) => {
      current.isDone = true;
      if (!answer) this.#tries.delete(name);
      resolve(answer);
    };
  }

  /** From now on the same is done once more: of one try, of all at an address, or of all. */
  forget(beginning = ''): void {
    for (const [name, { isDone }] of this.#tries) {
      if (isDone && name.startsWith(beginning)) this.#tries.delete(name);
    }
  }
}

/**
 * Does nothing twice. Pages name each change in the header `Idempotency-Key`, and name it alike when
 * they have heard no answer and ask again: they get the answer to the first try, also when that one
 * is still at work. A refused try has changed nothing and is made anew.
 */
export function answerRepeats(app: FastifyInstance): void {
  const everybody = new Map<string, RecentTries>();

  /** Whether there was an answer, which is on its way then. */
  async function answerAlike(wanted: ReturnType<typeof tryOf>, reply: FastifyReply) {
    const answer = wanted && (await everybody.get(wanted.asker)?.answerTo(wanted.name));
    if (!answer) return false;
    void reply.code(answer.status).type('application/json').send(answer.text);
    return true;
  }

  function begin(request: FastifyRequest, { asker, name }: { asker: string; name: string }): void {
    const tries = everybody.get(asker) ?? new RecentTries();
    everybody.set(asker, tries);
    const end = tries.begin(name);
    // The timer below would keep the whole request in memory, if this were read from it later.
    const place = `${request.method} ${request.url} `;
    request.endTry = (answer) => {
      if (answer) tries.forget(place);
      end(answer);
      clearTimeout(tries.timer);
      tries.timer = setTimeout(() => {
        tries.forget();
        if (tries.isEmpty) everybody.delete(asker);
      }, KEPT).unref();
    };
  }

  app.decorateRequest('endTry', null);

  // Before the guards: a new password has ended the sign-in that asks for the answer once more.
  app.addHook('onRequest', async (request, reply) => {
    reply.header(KNOWS_TRIES, '1');
    const isKnown = bearerOf(request) && (await answerAlike(tryOf(request, true), reply));
    return isKnown ? reply : undefined;
  });

  // Only now has all of the request arrived, so that nobody waits for half of one.
  app.addHook('preHandler', async (request, reply) => {
    // Only tokens that we gave out count: anybody could make up others without end.
    const wanted = tryOf(request, request.caller !== null);
    if (await answerAlike(wanted, reply)) return reply;
    if (wanted) begin(request, wanted);
    return undefined;
  });

  // Also runs when the one who asked has gone.
  app.addHook('onSend', async (request, { statusCode }, payload) => {
    const isDone = statusCode < 400;
    // Whoever gets an earlier answer has done nothing now.
    const isNew = request.endTry !== null || !request.headers['idempotency-key'];
    if (isDone && isNew && (request.method === 'DELETE' || TAKES_BACK.test(request.url))) {
      everybody.get(bearerOf(request) ?? senderOf(request))?.forget();
    }
    const text = payload ?? '';
    const isKept = isDone && typeof text === 'string' && text.length < LONGEST;
    request.endTry?.(isKept ? { status: statusCode, text } : undefined);
    return payload;
  });
}
