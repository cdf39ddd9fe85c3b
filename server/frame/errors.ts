import type { FastifyInstance } from 'fastify';
import { languageOf, type Language } from './language.ts';
import type { Log } from './log.ts';

/** A refusal that the caller is told about, in its own words. */
export class Refusal extends Error {
  readonly statusCode: number;

  constructor(statusCode: number, message: string) {
    super(message);
    this.statusCode = statusCode;
  }
}

const TOO_MANY: Record<Language, (time: string) => string> = {
  en: (time) => `Too many tries. Try again in ${time}.`,
  es: (time) => `Demasiados intentos. Vuelve a intentarlo en ${time}.`,
};

/** Somebody has tried something too often, and hears when to come back. */
export class TryLater extends Refusal {
  readonly seconds: number;

  constructor(seconds: number) {
    super(429, '');
    this.seconds = seconds;
  }

  messageIn(language: Language): string {
    const minutes = new Intl.NumberFormat(language, {
      style: 'unit',
      unit: 'minute',
      unitDisplay: 'long',
    });
    return TOO_MANY[language](minutes.format(Math.ceil(this.seconds / 60)));
  }
}

export const badRequest = (message: string) => new Refusal(400, message);
export const forbidden = (message = 'You are not allowed to do that') => new Refusal(403, message);
export const notFound = (message = 'Not found') => new Refusal(404, message);

/** Only for a missing or invalid token: pages answer it by signing the user out. */
export const signedOut = () => new Refusal(401, 'You are not signed in');

/** Every failure leaves as `{ message }`; what went wrong inside is only logged. */
export function answerErrors(app: FastifyInstance, log: Log): void {
  app.setErrorHandler<Error & { statusCode?: number }>((error, request, reply) => {
    const status = error.statusCode ?? 500;
    if (status >= 500) {
      log(`${request.method} ${request.url.split('?')[0]} failed: ${error.stack}`);
      return reply.code(500).send({ message: 'Something went wrong on the server' });
    }
    if (error instanceof TryLater) {
      return reply
        .code(status)
        .header('retry-after', error.seconds)
        .send({ message: error.messageIn(languageOf(request)) });
    }
    // Downloads understand 416, a range outside the file. Whatever else the framework found wrong
    // with the request (its size, its type) is bad input.
    return reply
      .code(error instanceof Refusal || status === 416 ? status : 400)
      .send({ message: error.message || 'The request is not valid' });
  });
}
