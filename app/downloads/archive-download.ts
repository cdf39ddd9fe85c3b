import type { IncomingMessage } from 'node:http';
import { setTimeout as wait } from 'node:timers/promises';
import { DownloadError } from './failure.ts';
import { FileWriter } from './file-writer.ts';
import { RangedRequests, type ByteRange } from './ranged-requests.ts';

const TRIES = 3;

export interface ArchiveDownloadOptions {
  readonly source: string;
  /** The parts to fetch, one after the other. */
  readonly ranges: readonly ByteRange[];
  readonly file: string;
  onProgress(position: number): void;
}

/** Brings an archive into its file, part by part. Can be stopped at any byte and go on from there. */
export class ArchiveDownload {
  readonly #options: ArchiveDownloadOptions;
  readonly #stop = new AbortController();

  constructor(options: ArchiveDownloadOptions) {
    this.#options = options;
  }

  stop(): void {
    this.#stop.abort();
  }

  /** Answers with the number of bytes that the file holds, fewer than asked for after `stop`. */
  async run(): Promise<number> {
    const { ranges, file, source } = this.#options;
    const writer = await FileWriter.open(file, ranges[0]?.start ?? 0);
    const requests = new RangedRequests(source, this.#stop.signal);
    try {
      await this.#fetchAll(requests, ranges, writer);
    } catch (error) {
      if (!this.#stop.signal.aborted) {
        await writer.close().catch(() => undefined);
        throw error;
      }
    } finally {
      requests.close();
    }
    await writer.close();
    return writer.position;
  }

  async #fetchAll(
    requests: RangedRequests,
    ranges: readonly ByteRange[],
    writer: FileWriter,
  ): Promise<void> {
    let next: Promise<IncomingMessage> | undefined;
    for (const [index, range] of ranges.entries()) {
      const current = next ?? requests.get(range);
      const following = ranges[index + 1];
      // Already asked for while this part is on its way, so that the line never rests.
      next = following && requests.get(following);
      next?.catch(() => undefined);
      await this.#fetchPart(requests, range, current, writer);
    }
  }

  /** By events, which cost less than an iterator at a hundred thousand chunks a minute. */
  #receive(answer: IncomingMessage, writer: FileWriter): Promise<void> {
    return new Promise((done, fail) => {
      answer.on('data', (chunk: Buffer) => {
        const room = writer.write(chunk);
        this.#options.onProgress(writer.position);
        if (!room) return;
        answer.pause();
        room.then(
          () => answer.resume(),
          (error) => answer.destroy(error),
        );
      });
      answer.on('end', done);
      answer.on('error', fail);
      answer.on('close', () => fail(new DownloadError('connection', 'The line has ended')));
    });
  }

  async #fetchPart(
    requests: RangedRequests,
    { end }: ByteRange,
    first: Promise<IncomingMessage>,
    writer: FileWriter,
  ): Promise<void> {
    let answer = first;
    for (let attempt = 1; ; attempt++) {
      try {
        await this.#receive(await answer, writer);
        if (writer.position !== end + 1) {
          throw new DownloadError('connection', 'A part ended too early');
        }
        return;
      } catch (error) {
        if (attempt === TRIES || this.#stop.signal.aborted) throw error;
        console.error('A part did not arrive, trying again:', error);
        await wait(attempt * 500, undefined, { signal: this.#stop.signal });
        answer = requests.get({ start: writer.position, end });
      }
    }
  }
}
