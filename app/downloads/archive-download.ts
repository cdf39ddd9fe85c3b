import { FileWriter } from './file-writer.ts';
import { untilConnected } from './patience.ts';
import { RangedRequests, receive, type ByteRange } from './ranged-requests.ts';

/** So much is asked for at once: a request for each small part would cost a third of the speed. */
const REQUEST_SIZE = 100 * 1024 * 1024;

export interface ArchiveDownloadOptions {
  readonly source: string;
  /** What tells the archive from a later one of the same name, once an answer has said it. */
  readonly version?: string | undefined;
  onVersion(version: string): void;
  readonly file: string;
  /** Bytes that the file holds already. */
  readonly position: number;
  /** The parts to fetch from there on, one after the other. */
  readonly ranges: readonly ByteRange[];
  /** Stops the download, which can go on later from the byte at which it was stopped. */
  readonly signal: AbortSignal;
  onProgress(position: number): void;
  /** The line is broken; the download goes on once it is back. */
  onWaiting(position: number): void;
}

/** Brings an archive into its file, part by part. */
export class ArchiveDownload {
  readonly #options: ArchiveDownloadOptions;

  constructor(options: ArchiveDownloadOptions) {
    this.#options = options;
  }

  /** Answers with the number of bytes that the file holds, fewer than asked for when stopped. */
  async run(): Promise<number> {
    const { source: url, version, onVersion, file, position, ranges, signal } = this.#options;
    const writer = await FileWriter.open(file, position);
    const requests = new RangedRequests({ url, version, onVersion }, signal);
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

  /** Each try goes on where the one before has ended. */
  #fetch(end: number, requests: RangedRequests, writer: FileWriter): Promise<void> {
    const { signal, onProgress, onWaiting } = this.#options;
    const attempt = async () => {
      const answer = await requests.get({ start: writer.position, end });
      await receive(answer, (chunk) => {
        const room = writer.write(chunk);
        onProgress(writer.position);
        return room;
      });
    };
    return untilConnected(attempt, { signal, onWaiting: () => onWaiting(writer.position) });
  }
}
