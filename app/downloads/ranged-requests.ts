import { once } from 'node:events';
import http, { type IncomingMessage } from 'node:http';
import https from 'node:https';
import { DownloadError, failureOfStatus, type FailureKind } from './failure.ts';

/** First and last byte, both included. */
export interface ByteRange {
  readonly start: number;
  readonly end: number;
}

/** A line that says nothing for so long is lost. */
const SILENCE = 15_000;

/** The file to ask for. */
interface Source {
  readonly url: string;
  /** What tells it from another one of the same name, as far as it is known from an earlier run. */
  readonly version: string | undefined;
  onVersion(version: string): void;
}

/** Asks for parts of one file over connections that stay open. */
export class RangedRequests {
  readonly #url: URL;
  readonly #signal: AbortSignal;
  readonly #client: typeof http | typeof https;
  readonly #agent: http.Agent;
  readonly #source: Source;
  #version: string | undefined;

  constructor(source: Source, signal: AbortSignal) {
    this.#source = source;
    this.#version = source.version;
    this.#url = new URL(source.url);
    this.#signal = signal;
    this.#client = this.#url.protocol === 'https:' ? https : http;
    this.#agent = new this.#client.Agent({ keepAlive: true });
  }

  /** Accepts exactly the bytes that were asked for. */
  async get({ start, end }: ByteRange): Promise<IncomingMessage> {
    const request = this.#client.get(this.#url, {
      agent: this.#agent,
      headers: { range: `bytes=${start}-${end}` },
      signal: this.#signal,
    });
    request.setTimeout(SILENCE, () =>
      request.destroy(new DownloadError('connection', 'The line has gone silent')),
    );
    const [response] = (await once(request, 'response').catch((cause: unknown) => {
      throw new DownloadError('connection', 'There is no answer', { cause });
    })) as [IncomingMessage];
    const failure = this.#failureOf(response, end - start + 1);
    if (failure) {
      response.destroy();
      const message = `${this.#url} answered ${response.statusCode} for a part`;
      throw new DownloadError(failure, message);
    }
    return response;
  }

  /** What is wrong with an answer, if something is. */
  #failureOf({ statusCode, headers }: IncomingMessage, length: number): FailureKind | undefined {
    const failure = statusCode === 206 ? 'damaged' : failureOfStatus(statusCode);
    if (statusCode !== 206 || Number(headers['content-length']) !== length) {
      // What was there before is no longer there, or has another length.
      return this.#version && failure !== 'connection' ? 'replaced' : failure;
    }
    const version = headers.etag ?? headers['last-modified'] ?? 'unknown';
    if (this.#version && this.#version !== version) return 'replaced';
    if (!this.#version) this.#source.onVersion((this.#version = version));
    return undefined;
  }

  close(): void {
    this.#agent.destroy();
  }
}

/** Fails when the file is gone, or another one has taken its place. */
export async function checkVersion(
  url: string,
  version: string,
  signal: AbortSignal,
): Promise<void> {
  const requests = new RangedRequests({ url, version, onVersion: () => undefined }, signal);
  try {
    (await requests.get({ start: 0, end: 0 })).destroy();
  } finally {
    requests.close();
  }
}

/**
 * Hands over each chunk of an answer, and waits whenever the taker says so. By events, which cost
 * less than an iterator at a hundred thousand chunks a minute.
 */
export function receive(
  answer: IncomingMessage,
  take: (chunk: Buffer) => Promise<void> | undefined,
): Promise<void> {
  return new Promise((done, fail) => {
    answer.on('data', (chunk: Buffer) => {
      const room = take(chunk);
      if (!room) return;
      answer.pause();
      room.then(
        () => answer.resume(),
        (error) => {
          fail(error);
          answer.destroy();
        },
      );
    });
    answer.on('end', done);
    answer.on('close', () =>
      fail(new DownloadError('connection', 'The line has ended', { cause: answer.errored })),
    );
  });
}
