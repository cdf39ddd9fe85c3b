import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { ZipFile } from 'yazl';
import type { Caller } from '../channel/channel.ts';
import { GAMES_FOLDER } from '../games/game-folders.ts';
import { LauncherSettings } from '../settings/launcher-settings.ts';

/** A page that remembers what it is told. */
export class ListeningPage implements Caller {
  readonly heard: [name: string, payload: unknown][] = [];
  readonly #leaving = new AbortController();
  readonly gone = this.#leaving.signal;
  readonly #closing = Promise.withResolvers<void>();
  readonly window = {
    alert: () => undefined,
    closed: this.#closing.promise,
  } as unknown as Caller['window'];

  readonly reply: Caller['reply'] = (name, ...payload) => {
    if (!this.gone.aborted) this.heard.push([name, payload[0]]);
  };

  /** What it was told, but for the reports of progress. */
  get events(): [name: string, payload: unknown][] {
    return this.heard.filter(([name]) => name !== 'download-status');
  }

  /** Makes way for another page in the same window. */
  leave(): void {
    this.#leaving.abort();
  }

  closeWindow(): void {
    this.leave();
    this.#closing.resolve();
  }
}

/** A storage of game builds that can be told to misbehave. */
export class FakeStorage {
  readonly files = new Map<string, Buffer>();
  /** Answers that fail before the first good one. */
  refusals = 0;
  /** Bytes after which each answer stops, without ending. */
  stopsAfter = Infinity;
  readonly #server: Server;

  private constructor() {
    this.#server = createServer((request, response) => {
      const file = this.files.get(decodeURIComponent(request.url!));
      if (!file || this.refusals-- > 0) {
        response.writeHead(file ? 503 : 404).end();
        return;
      }
      const [, first, last] = /^bytes=(\d+)-(\d+)$/.exec(request.headers.range ?? '') ?? [];
      const body = first ? file.subarray(Number(first), Number(last) + 1) : file;
      const etag = createHash('sha256').update(file).digest('base64');
      response.writeHead(first ? 206 : 200, { 'content-length': body.length, etag });
      if (body.length <= this.stopsAfter) response.end(body);
      else response.write(body.subarray(0, this.stopsAfter));
    });
  }

  static async open(): Promise<FakeStorage> {
    const storage = new FakeStorage();
    storage.#server.listen(0, '127.0.0.1');
    await once(storage.#server, 'listening');
    return storage;
  }

  get origin(): string {
    return `http://127.0.0.1:${(this.#server.address() as AddressInfo).port}`;
  }

  /** Every line to it breaks; new ones work again. */
  breakLines(): void {
    this.#server.closeAllConnections();
  }

  close(): void {
    this.#server.close();
    this.breakLines();
  }
}

/** Names that end in "@" become symbolic links to their content. */
export async function zip(
  files: Record<string, string | Buffer>,
  compress = false,
): Promise<Buffer> {
  const archive = new ZipFile();
  for (const [name, content] of Object.entries(files)) {
    archive.addBuffer(Buffer.from(content as string), name.replace(/@$/, ''), {
      compress,
      mode: name.endsWith('@') ? 0o120777 : 0o100644,
    });
  }
  archive.end();
  return buffer(archive.outputStream);
}

/** A launcher's folder with its settings, for one test. */
export class LauncherHome implements AsyncDisposable {
  readonly folder: string;
  readonly games: string;

  private constructor(folder: string) {
    this.folder = folder;
    this.games = join(folder, 'Games');
  }

  static async make(): Promise<LauncherHome> {
    return new LauncherHome(await mkdtemp(join(tmpdir(), 'quorvel-home-')));
  }

  /** As they are after a start. */
  settings(): LauncherSettings {
    const settings = new LauncherSettings(join(this.folder, 'settings.json'));
    settings.change({ [GAMES_FOLDER]: this.games });
    return settings;
  }

  async [Symbol.asyncDispose](): Promise<void> {
    await rm(this.folder, { recursive: true, force: true });
  }
}
