import type { Server as HttpServer } from 'node:http';
import { Server } from 'socket.io';
import type { Settings } from '../settings.ts';
import { allowedOrigins } from './cors.ts';

type Recognise = (token: string) => Promise<{ readonly id: number } | null>;

const roomOf = (userId: number) => `user-${userId}`;

/** The live connections of the pages of signed-in users. */
export class Sockets {
  readonly #server: Server;

  constructor(settings: Settings) {
    this.#server = new Server({
      serveClient: false,
      cors: { origin: allowedOrigins(settings) },
    });
  }

  listen(http: HttpServer, recognise: Recognise): void {
    this.#server.use(async (socket, next) => {
      const token: unknown = socket.handshake.auth['jwt'];
      const user = typeof token === 'string' ? await recognise(token) : null;
      if (!user) return next(new Error('You are not signed in'));
      await socket.join(roomOf(user.id));
      next();
    });
    this.#server.on('connection', (socket) => {
      socket.on('usersOnline', () => socket.emit('usersOnline', this.usersOnline()));
      socket.on('isUserOnline', (question?: { userId?: unknown }) =>
        socket.emit('isUserOnline', this.isOnline(Number(question?.userId))),
      );
    });
    this.#server.attach(http);
  }

  /** Sends an event to every page that the user has open. */
  send(userId: number, event: string, payload: unknown): void {
    this.#server.to(roomOf(userId)).emit(event, payload);
  }

  /** Ends the user's connections, after the account is gone or its sessions are over. */
  disconnect(userId: number): void {
    this.#server.in(roomOf(userId)).disconnectSockets(true);
  }

  isOnline(userId: number): boolean {
    return this.#server.of('/').adapter.rooms.has(roomOf(userId));
  }

  usersOnline(): number {
    return [...this.#server.of('/').adapter.rooms.keys()].filter((room) => room.startsWith('user-'))
      .length;
  }

  async close(): Promise<void> {
    this.#server.disconnectSockets(true);
    await this.#server.close();
  }
}
