import type { Server as HttpServer } from 'node:http';
import type { Duplex } from 'node:stream';
import { Server, type Socket } from 'socket.io';
import type { Settings } from '../settings.ts';
import { allowedOrigins } from './cors.ts';
import { forbidden, Refusal, signedOut } from './errors.ts';
import { Fields } from './fields.ts';
import type { Log } from './log.ts';

type Recognise = (token: string) => Promise<{ readonly id: number } | null>;

const roomOf = (userId: number) => `user-${userId}`;

/** Of the pages that have asked how many users are online: they hear of every change. */
const COUNTING = 'counting';

/** Questions of one page in a second; all others wait while they are answered. */
const MOST_QUESTIONS = 50;

/** In bytes: the longest thing that pages send is their token. */
const LONGEST_QUESTION = 10_000;

/** Pages that one user has open at the same time; each may ask as much as the others. */
const MOST_PAGES = 100;

/** Connections on which nobody has signed in yet. Whoever opens more ends the oldest. */
const MOST_ARRIVING = 5000;

/** Also counts what comes before anybody has signed in: thousands of sign-ins fit into one message. */
function closeWhenTalkative(line: Socket['conn']): void {
  let asked = 0;
  let second = 0;
  line.on('packet', () => {
    const now = Math.floor(performance.now() / 1000);
    if (now !== second) [asked, second] = [0, now];
    if (++asked > MOST_QUESTIONS) line.close(true);
  });
}

/** The live connections of the pages of signed-in users. */
export class Sockets {
  readonly #server: Server;
  readonly #log: Log;
  /** What the pages' connections run on, once they are no requests any more. */
  readonly #lines = new Set<Duplex>();
  /** Those on which nobody has signed in yet, the oldest first. */
  readonly #arriving = new Set<Socket['conn']>();
  #announced = 0;
  /** What pages may ask; the answer comes as an event of the same name. */
  readonly #answers: Readonly<Record<string, (question: Fields) => unknown>> = {
    usersOnline: () => this.#announced,
    isUserOnline: (question) => this.isOnline(question.integer('userId')),
  };

  constructor(settings: Settings, log: Log) {
    this.#log = log;
    this.#server = new Server({
      serveClient: false,
      maxHttpBufferSize: LONGEST_QUESTION,
      cors: { origin: allowedOrigins(settings) },
    });
  }

  listen(http: HttpServer, recognise: Recognise): void {
    this.#server.use((socket, next) => {
      const admit = async (): Promise<void> => {
        const user = await recognise(new Fields(socket.handshake.auth).text('jwt'));
        if (!user) throw signedOut();
        const pages = this.#server.of('/').adapter.rooms.get(roomOf(user.id))?.size ?? 0;
        if (pages >= MOST_PAGES) throw forbidden();
        await socket.join(roomOf(user.id));
      };
      admit().then(() => next(), next);
    });
    this.#server.on('connection', (socket) => {
      this.#arriving.delete(socket.conn);
      for (const [event, answer] of Object.entries(this.#answers)) {
        socket.on(event, (question: unknown) => {
          try {
            socket.emit(event, answer(new Fields(question)));
          } catch (error) {
            // Pages ask nothing that is refused.
            if (!(error instanceof Refusal)) this.#log(`${event} failed: ${error}`);
          }
        });
      }
      socket.on('usersOnline', () => void socket.join(COUNTING));
      socket.on('disconnect', () => {
        // Pages hang up when they sign out. Nobody else stays without an account either.
        socket.conn.close(true);
        this.#announceUsersOnline();
      });
      this.#announceUsersOnline();
    });
    this.#server.attach(http);
    this.#server.engine.on('connection', (line: Socket['conn']) => {
      closeWhenTalkative(line);
      // Without this, one that we close may stay for half a minute, and can't be ended.
      line.transport.discard();
      line.once('close', () => this.#arriving.delete(line));
      const [oldest] = this.#arriving.add(line);
      if (this.#arriving.size > MOST_ARRIVING) oldest?.close(true);
    });
    http.on('upgrade', (_request, line: Duplex) => {
      this.#lines.add(line);
      line.once('close', () => this.#lines.delete(line));
    });
  }

  /** Sends an event to every page that the user has open. */
  send(userId: number, event: string, payload: unknown): void {
    this.#server.to(roomOf(userId)).emit(event, payload);
  }

  /**
   * Ends the user's connections, after the account is gone or its sessions are over. A page whose
   * sign-in goes on comes back with its new token.
   */
  disconnect(userId: number): void {
    const { adapter, sockets } = this.#server.of('/');
    for (const id of adapter.rooms.get(roomOf(userId)) ?? []) sockets.get(id)?.conn.close();
  }

  isOnline(userId: number): boolean {
    return this.#server.of('/').adapter.rooms.has(roomOf(userId));
  }

  usersOnline(): number {
    return [...this.#server.of('/').adapter.rooms.keys()].filter((room) => room.startsWith('user-'))
      .length;
  }

  #announceUsersOnline(): void {
    const count = this.usersOnline();
    if (count === this.#announced) return;
    this.#announced = count;
    this.#server.to(COUNTING).emit('usersOnline', count);
  }

  /** Pages aren't told to leave: those come back as soon as there is a server again. */
  async close(): Promise<void> {
    await this.#server.close();
  }

  /** Ends the connections that are left: a phone that is out of reach confirms no end. */
  hangUp(): void {
    for (const line of this.#lines) line.destroy();
  }
}
