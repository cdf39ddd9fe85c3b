import { open, type FileHandle } from 'node:fs/promises';

const BATCH = 1024 * 1024;
const BATCHES = 4;

/**
 * Writes a stream's small chunks in large batches. The batches are used again and again, so that
 * a file of any size needs the same little memory.
 */
export class FileWriter {
  readonly #file: FileHandle;
  readonly #free: Buffer[] = Array.from({ length: BATCHES }, () => Buffer.allocUnsafeSlow(BATCH));
  readonly #writes = new Set<Promise<void>>();
  #batch: Buffer | undefined;
  #filled = 0;
  #position: number;
  #failure: unknown;

  private constructor(file: FileHandle, position: number) {
    this.#file = file;
    this.#position = position;
  }

  /** Goes on at `position`; what the file holds behind it is dropped. */
  static async open(path: string, position: number): Promise<FileWriter> {
    const file = await open(path, position === 0 ? 'w' : 'r+');
    await file.truncate(position);
    return new FileWriter(file, position);
  }

  /** Bytes taken so far, counted from the file's beginning. */
  get position(): number {
    return this.#position + this.#filled;
  }

  /** Answers with something to wait for only when the disk is slower than the line. */
  write(chunk: Uint8Array): Promise<void> | undefined {
    let taken = 0;
    while (taken < chunk.length) {
      this.#batch ??= this.#free.pop();
      if (!this.#batch) return this.#writeLater(chunk.subarray(taken));
      const part = chunk.subarray(taken, taken + BATCH - this.#filled);
      this.#batch.set(part, this.#filled);
      this.#filled += part.length;
      taken += part.length;
      if (this.#filled === BATCH) this.#flush();
    }
    return undefined;
  }

  /** Everything taken is in the file afterwards, or this fails. */
  async close(): Promise<void> {
    try {
      if (this.#filled > 0) this.#flush();
      await Promise.all(this.#writes);
      if (this.#failure) throw this.#failure;
    } finally {
      await this.#file.close();
    }
  }

  async #writeLater(chunk: Uint8Array): Promise<void> {
    while (this.#free.length === 0 && !this.#failure) await Promise.race(this.#writes);
    if (this.#failure) throw this.#failure;
    await this.write(chunk);
  }

  #flush(): void {
    const batch = this.#batch!;
    const length = this.#filled;
    const write = this.#writeAll(batch, length, this.#position)
      .catch((error: unknown) => {
        this.#failure ??= error;
      })
      .finally(() => {
        this.#free.push(batch);
        this.#writes.delete(write);
      });
    this.#writes.add(write);
    this.#position += length;
    this.#batch = undefined;
    this.#filled = 0;
  }

  async #writeAll(batch: Buffer, length: number, position: number): Promise<void> {
    for (let done = 0; done < length;) {
      const { bytesWritten } = await this.#file.write(batch, done, length - done, position + done);
      done += bytesWritten;
    }
  }
}
