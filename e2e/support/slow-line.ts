import { createServer, request, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Transform } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { setTimeout as wait } from 'node:timers/promises';

/** Stands between the launcher and the storage, so that a download takes long enough to be seen. */
export class SlowLine {
  bytesPerSecond = Infinity;
  readonly #server: Server;
  #isBroken = false;

  private constructor(target: string) {
    this.#server = createServer((asked, answer) => {
      const { method, url } = asked;
      const headers = { ...asked.headers, host: new URL(target).host };
      request(target + url, { method, headers }, (reply) => {
        answer.writeHead(reply.statusCode ?? 502, reply.headers);
        pipeline(reply, this.#brake(), answer).catch(() => undefined); // The launcher hung up.
      }).end();
    });
    this.#server.on('connection', (socket) => {
      if (this.#isBroken) socket.destroy();
    });
  }

  static async open(target: string): Promise<SlowLine> {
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
