import { setTimeout as wait } from 'node:timers/promises';
import { failureOf } from './failure.ts';
import { FileWriter } from './file-writer.ts';
import { RangedRequests, receive, type ByteRange } from './ranged-requests.ts';

const TRIES = 3;

/** So much is asked for at once: a request for each small part would cost a third of the speed. */
const REQUEST_SIZE = 100 * 1024 * 1024;

export interface ArchiveDownloadOptions {
  readonly source: string;
  readonly file: string;
  /** Bytes that the file holds already. */
  readonly position: number;
  /** The parts to fetch from there on, one after the other. */
  readonly ranges: readonly ByteRange[];
  /** Stops the download, which can go on later from the byte at which it was stopped. */
  readonly signal: AbortSignal;
  onProgress(position: number): void;
}

/** Brings an archive into its file, part by part. */
export class ArchiveDownload {
  readonly #options: ArchiveDownloadOptions;

  constructor(options: ArchiveDownloadOptions) {
    this.#options = options;
  }

  /** Answers with the number of bytes that the file holds, fewer than asked for when stopped. */
  async run(): Promise<number> {
    const { source, file, position, ranges, signal } = this.#options;
    const writer = await FileWriter.open(file, position);
    const requests = new RangedRequests(source, signal);
    try {
      for (const part of ranges) {
        const size = part.end + 1 - writer.position;
        if (size >= REQUEST_SIZE || part === ranges.at(-1)) {
          await this.#fetch(part.end, requests, writer);
        }
      }
    } catch (error) {
      if (!signal.aborted) {
        await writer.close().catch(() => undefined);
        throw error;
      }
    } finally {
      requests.close();
    }
    await writer.close();
    return writer.position;
  }

  /** Each try goes on where the one before has ended; those that brought something don't count. */
  async #fetch(end: number, requests: RangedRequests, writer: FileWriter): Promise<void> {
    const { signal, onProgress } = this.#options;
    let reached = -1;
    let tries = 0;
    for (;;) {
      try {
        const answer = await requests.get({ start: writer.position, end });
        return await receive(answer, (chunk) => {
          const room = writer.write(chunk);
          onProgress(writer.position);
          return room;
        });
      } catch (error) {
        const failure = failureOf(error);
        const canRecover = failure === 'connection' || failure === 'server';
        tries = writer.position > reached ? 1 : tries + 1;
        reached = writer.position;
        if (tries === TRIES || !canRecover || signal.aborted) throw error;
        console.error('A part did not arrive, trying again:', error);
        // A line that broke needs time to come back.
        await wait(failure === 'connection' ? tries * 2000 : 200, undefined, { signal });
      }
    }
  }
}
