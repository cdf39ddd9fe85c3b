import type { FastifyInstance } from 'fastify';
import type { Socket } from 'node:net';
import type { Duplex } from 'node:stream';
import { senderOf } from './sender.ts';

/** Of one sender at the same time: more than a school's browsers need, less than the system has. */
const MOST_CONNECTIONS = 1000;

/** Milliseconds in which something more of a request has to arrive, however slow the line is. */
const PATIENCE = 60_000;

/** Keeps anybody from taking all connections of the server, and from holding them for ever. */
export function limitConnections(app: FastifyInstance): void {
  /** Of each sender; those that have waited longest for a request come first. */
  const connections = new Map<string, Set<Socket>>();
  /** Those with a request or a web socket: somebody waits for what they bring. */
  const atWork = new WeakSet<Duplex>();
  /** They speak for others, and look after connections themselves. */
  const proxies = new Set<string>();

  app.server.on('connection', (socket: Socket) => {
    const { remoteAddress: ip = '' } = socket;
    if (proxies.has(ip)) return;
    const sender = senderOf({ ip });
    const own = connections.get(sender) ?? new Set();
    if (own.size >= MOST_CONNECTIONS) {
      const others = [...own];
      (others.find((other) => !atWork.has(other)) ?? others[0])?.destroy();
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
    app.server.on('upgrade', (_request, socket) => atWork.add(socket));
  });

  app.addHook('onRequest', async ({ ip, headers, raw }, reply) => {
    const { socket } = raw;
    const { remoteAddress = ip } = socket;
    if (ip !== remoteAddress) proxies.add(remoteAddress);
    atWork.add(socket);
    reply.raw.once('close', () => {
      atWork.delete(socket);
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
