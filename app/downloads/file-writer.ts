import { open, rm, type FileHandle } from 'node:fs/promises';
import { countBuffer } from './buffer-memory.ts';

/** The small chunks of a stream go to the disk together. */
const BATCH = 1024 * 1024;
const WRITES_AT_ONCE = 2;

/** What may be missing at the end of a file whose writer was killed. */
export const UNSURE_BYTES = 2 * BATCH * WRITES_AT_ONCE;

/** Writes a stream to a file while more of it arrives. */
export class FileWriter {
  readonly #file: FileHandle;
  readonly #writes = new Set<Promise<void>>();
  #chunks: Uint8Array[] = [];
  #size = 0;
  /** Where the next batch goes. */
  #end: number;
  #failure: unknown;

  private constructor(file: FileHandle, position: number) {
    this.#file = file;
    this.#end = position;
  }

  /** Goes on at `position`; what the file holds behind it is dropped. */
  static async open(path: string, position: number): Promise<FileWriter> {
    if (position === 0) {
      // A file that was emptied would have to reach the disk, not only its cache, before it closes.
      await rm(path, { force: true });
      return new FileWriter(await open(path, 'w'), 0);
    }
    const file = await open(path, 'r+');
    await file.truncate(position);
    return new FileWriter(file, position);
  }

  /** Bytes taken so far, counted from the file's beginning. */
  get position(): number {
    return this.#end + this.#size;
  }

  /** Answers with something to wait for when the disk is slower than the line, or has failed. */
  write(chunk: Uint8Array): Promise<void> | undefined {
    countBuffer(chunk);
    this.#chunks.push(chunk);
    this.#size += chunk.length;
    if (this.#size >= BATCH) this.#flush();
    if (this.#failure) return Promise.reject(this.#failure);
    return this.#writes.size < WRITES_AT_ONCE ? undefined : Promise.race(this.#writes);
  }

  /** Everything taken is in the file afterwards, or this fails. */
  async close(): Promise<void> {
    try {
      if (this.#size > 0) this.#flush();
      await Promise.all(this.#writes);
      if (this.#failure) throw this.#failure;
    } finally {
      await this.#file.close();
    }
  }

  #flush(): void {
    const write = this.#writeAll(this.#chunks, this.#size, this.#end)
      .catch((error: unknown) => {
        this.#failure ??= error;
      })
      .finally(() => this.#writes.delete(write));
    this.#writes.add(write);
    this.#end += this.#size;
    this.#chunks = [];
    this.#size = 0;
  }

  async #writeAll(chunks: Uint8Array[], size: number, position: number): Promise<void> {
    const { bytesWritten } = await this.#file.writev(chunks, position);
    if (bytesWritten === size) return;
    // A disk that is nearly full takes a part; the rest then fails with the reason.
    const rest = Buffer.concat(chunks).subarray(bytesWritten);
    await this.#writeAll([rest], rest.length, position + bytesWritten);
  }
}
