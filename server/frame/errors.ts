import type { FastifyInstance } from 'fastify';
import { languageOf, type Language } from './language.ts';
import { placeOf, type Log } from './log.ts';

/** What pages show as it is comes in their languages; the rest tells whoever calls the API. */
export type Message = string | Readonly<Record<Language, string>>;

/** A refusal that the caller is told about, in its own words. */
export class Refusal extends Error {
  readonly statusCode: number;
  readonly #message: Message;

  constructor(statusCode: number, message: Message) {
    super(typeof message === 'string' ? message : message.en);
    this.statusCode = statusCode;
    this.#message = message;
  }

  messageIn(language: Language): string {
    return typeof this.#message === 'string' ? this.#message : this.#message[language];
  }
}

/** Somebody has tried something too often, and hears when to come back. */
export class TryLater extends Refusal {
  readonly seconds: number;

  constructor(seconds: number) {
    const minutes = Math.ceil(seconds / 60);
    super(429, {
      en: `Too many tries. Try again in ${minutes} ${minutes === 1 ? 'minute' : 'minutes'}.`,
      es: `Demasiados intentos. Vuelve a intentarlo en ${minutes} ${minutes === 1 ? 'minuto' : 'minutos'}.`,
    });
    this.seconds = seconds;
  }
}

export const badRequest = (message: Message) => new Refusal(400, message);
export const forbidden = (
  message: Message = {
    en: 'You are not allowed to do that',
    es: 'No tienes permiso para hacer eso',
  },
) => new Refusal(403, message);
export const notFound = (message: Message = 'Not found') => new Refusal(404, message);

/** Only for a missing or invalid token: pages answer it by signing the user out. */
export const signedOut = () =>
  new Refusal(401, { en: 'You are not signed in', es: 'No has iniciado sesión' });

/** Operations that delete a part of something, such as an image of a game. */
const DELETES = /^\/api\/.*\/(delete|remove)-[\w-]+$/;

/** Every failure leaves as `{ message }`; what went wrong inside is only logged. */
export function answerErrors(app: FastifyInstance, log: Log): void {
  app.setErrorHandler<Error & { statusCode?: number; code?: string }>((error, request, reply) => {
    // A line that breaks while somebody sends us something is no failure of ours.
    const hasHungUp = error.code === 'ECONNRESET' && request.socket.destroyed;
    const status = error.statusCode ?? (hasHungUp ? 400 : 500);
    // That of a list which failed at its beginning; this answer comes as it is.
    void reply.removeHeader('content-encoding');
    if (status >= 500) {
      log(`${request.method} ${placeOf(request.url)} failed: ${error.stack}`);
      return reply.code(500).send({ message: 'Something went wrong on the server' });
    }
    // Somebody else, or the same person in another window, has deleted it already.
    const isGone = status === 404 && (request.method === 'DELETE' || DELETES.test(request.url));
    if (isGone) return reply.code(200).send({});
    if (error instanceof TryLater) reply.header('retry-after', error.seconds);
    if (error instanceof Refusal) {
      return reply.code(status).send({ message: error.messageIn(languageOf(request)) });
    }
    // Downloads understand 416, a range outside the file. Whatever else the framework found wrong
    // with the request (its size, its type) is bad input.
    return reply
      .code(status === 416 ? status : 400)
      .send({ message: error.message || 'The request is not valid' });
  });
}
