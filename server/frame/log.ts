import type { FastifyInstance } from 'fastify';

/** Takes one line. Passwords, tokens, queries and bodies never belong into one. */
export type Log = (line: string) => void;

// Lines that find no room on a full disk are lost. Unheard, their failure would end the server.
for (const output of [process.stdout, process.stderr]) output.on('error', () => undefined);

export const consoleLog: Log = (line) =>
  console.log(`${new Date().toISOString().slice(0, 19)}Z ${line}`);

/** An address as a line may tell it: the links in mails end with a secret. */
export const placeOf = (url: string): string => url.split('?')[0]!.replace(/[\da-f]{48}/, '…');

export function logRequests(app: FastifyInstance, log: Log): void {
  app.addHook('onResponse', async (request, reply) => {
    log(
      `${request.method} ${placeOf(request.url)} ${reply.statusCode} ${Math.round(reply.elapsedTime)} ms`,
    );
  });
}
