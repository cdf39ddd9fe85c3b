import type { FastifyInstance } from 'fastify';

/** Takes one line. Passwords, tokens, queries and bodies never belong into one. */
export type Log = (line: string) => void;

export const consoleLog: Log = (line) =>
  console.log(`${new Date().toISOString().slice(0, 19)}Z ${line}`);

export function logRequests(app: FastifyInstance, log: Log): void {
  app.addHook('onResponse', async (request, reply) => {
    const [path] = request.url.split('?');
    log(`${request.method} ${path} ${reply.statusCode} ${Math.round(reply.elapsedTime)} ms`);
  });
}
