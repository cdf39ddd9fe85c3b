import type { IncomingMessage } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { failureOf } from './failure.ts';
import { FileWriter } from './file-writer.ts';
import { RangedRequests, receive, type ByteRange } from './ranged-requests.ts';

const TRIES = 3;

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
      let next: Promise<IncomingMessage> | undefined;
      for (const [index, range] of ranges.entries()) {
        const current = next ?? requests.get(range);
        const following = ranges[index + 1];
        // Already asked for while this part is on its way, so that the line never rests.
        next = following && requests.get(following);
        next?.catch(() => undefined);
        await this.#fetch(range, current, requests, writer);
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

  async #fetch(
    { end }: ByteRange,
    answer: Promise<IncomingMessage>,
    requests: RangedRequests,
    writer: FileWriter,
  ): Promise<void> {
    for (let attempt = 1; ; attempt++) {
      try {
        return await receive(await answer, (chunk) => {
          const room = writer.write(chunk);
          this.#options.onProgress(writer.position);
          return room;
        });
      } catch (error) {
        const failure = failureOf(error);
        const canRecover = failure === 'connection' || failure === 'server';
        if (attempt === TRIES || !canRecover || this.#options.signal.aborted) throw error;
        console.error('A part did not arrive, trying again:', error);
        // A line that broke needs time to come back.
        const pause = failure === 'connection' ? attempt * 2000 : 200;
        await wait(pause, undefined, { signal: this.#options.signal });
        answer = requests.get({ start: writer.position, end });
      }
    }
  }
}
