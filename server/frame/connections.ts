import type { FastifyInstance } from 'fastify';
import type { Socket } from 'node:net';
import type { Duplex } from 'node:stream';
import { badRequest } from './errors.ts';
import { senderOf } from './sender.ts';

/** Of one sender at the same time: more than a school's browsers need, less than the system has. */
const MOST_CONNECTIONS = 1000;

/**
 * Requests of one connection at the same time. Browsers ask for one thing after the other; thousands
 * at once would fill the memory while they wait.
 */
const MOST_REQUESTS = 10;

/** Milliseconds in which something more of a request has to arrive, however slow the line is. */
const PATIENCE = 60_000;

/** Keeps anybody from taking all connections of the server, and from holding them for ever. */
export function limitConnections(app: FastifyInstance): void {
  /** Of each sender; those that have waited longest for a request come first. */
  const connections = new Map<string, Set<Socket>>();
  /** How many requests or web sockets each has: somebody waits for what they bring. */
  const atWork = new WeakMap<Duplex, number>();
  /** They speak for others, and look after connections themselves. */
  const proxies = new Set<string>();

  app.server.on('connection', (socket: Socket) => {
    const { remoteAddress: ip = '' } = socket;
    if (proxies.has(ip)) return;
    const sender = senderOf({ ip });
    const own = connections.get(sender) ?? new Set();
    if (own.size >= MOST_CONNECTIONS) {
      const others = [...own];
      (others.find((other) => !atWork.get(other)) ?? others[0])?.destroy();
    }
    connections.set(sender, own.add(socket));
    socket.once('close', () => {
      own.delete(socket);
      if (!own.size) connections.delete(sender);
    });
  });
  app.addHook('onReady', async () => {
    // Where nobody else listens for them, requests for a web socket are answered like all others.
    if (!app.server.listenerCount('upgrade')) return;
    app.server.on('upgrade', (_request, socket) => atWork.set(socket, 1));
  });

  app.addHook('onRequest', async ({ ip, headers, raw }, reply) => {
    const { socket } = raw;
    const { remoteAddress = ip } = socket;
    if (ip !== remoteAddress) proxies.add(remoteAddress);
    const requests = atWork.get(socket) ?? 0;
    if (requests === MOST_REQUESTS) {
      socket.destroy();
      throw badRequest('Too many requests at the same time');
    }
    atWork.set(socket, requests + 1);
    reply.raw.once('close', () => {
      atWork.set(socket, atWork.get(socket)! - 1);
      const own = connections.get(senderOf({ ip: remoteAddress }));
      if (own?.delete(socket)) own.add(socket);
    });
    if (!headers['transfer-encoding'] && !Number(headers['content-length'])) return;
    let arrived = 0;
    const timer = setInterval(() => {
      const { bytesRead } = socket;
      // What nobody reads yet waits for us, not for its sender.
      const isAwaited = !raw.complete && raw.readableFlowing !== null;
      if (isAwaited && bytesRead === arrived) raw.destroy();
      arrived = bytesRead;
    }, PATIENCE);
    raw.once('close', () => clearInterval(timer));
  });
}
