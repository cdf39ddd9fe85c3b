import { createServer, request, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Transform } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { setTimeout as wait } from 'node:timers/promises';

/**
 * Stands between a user and the platform, so that what goes over the line takes long enough to be
 * seen, and can break. The launcher has it in place of the storage, a browser as its proxy.
 */
export class SlowLine {
  /** In both directions; what is on its way already keeps the speed it was sent with. */
  bytesPerSecond = Infinity;
  /** Changes reach the platform, and nobody hears that they were made. */
  losesAnswers = false;
  readonly #server: Server;
  #isBroken = false;

  private constructor(target?: string) {
    this.#server = createServer((asked, answer) => {
      const { method } = asked;
      // A browser tells its proxy the whole address.
      const url = new URL(asked.url!, target);
      const headers = { ...asked.headers, host: url.host };
      const forwarded = request(url, { method, headers }, (reply) => {
        if (this.losesAnswers && /^(POST|PUT)$/.test(method!)) {
          reply.resume().on('end', () => answer.destroy());
          return;
        }
        answer.writeHead(reply.statusCode ?? 502, reply.headers);
        pipeline(reply, this.#brake(), answer).catch(() => undefined); // The user hung up.
      });
      pipeline(asked, this.#brake(), forwarded).catch(() => answer.destroy());
    });
    this.#server.on('connection', (socket) => {
      if (this.#isBroken) socket.destroy();
    });
  }

  static async open(target?: string): Promise<SlowLine> {
    const line = new SlowLine(target);
    await new Promise<void>((done) => line.#server.listen(0, '127.0.0.1', done));
    return line;
  }

  get origin(): string {
    return `http://127.0.0.1:${(this.#server.address() as AddressInfo).port}`;
  }

  break(): void {
    this.#isBroken = true;
    this.#server.closeAllConnections();
  }

  mend(): void {
    this.#isBroken = false;
  }

  close(): void {
    this.#server.close();
    this.#server.closeAllConnections();
  }

  #brake(): Transform {
    return new Transform({
      transform: async (chunk: Buffer, _encoding, done) => {
        await wait((chunk.length / this.bytesPerSecond) * 1000);
        done(null, chunk);
      },
    });
  }
}
