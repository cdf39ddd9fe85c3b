import { close, open, read } from 'node:fs';
import { Readable } from 'node:stream';

const CHUNK_SIZE = 2 * 1024 * 1024;
const CHUNKS = 2;

/**
 * Reads a file, or a range of it, into the same few chunks again and again, which is half as fast
 * again as making new ones. Only for a response: it asks for more when it has sent what it has.
 */
export class LargeFile extends Readable {
  readonly #path: string;
  readonly #end: number;
  readonly #chunks = Array.from({ length: CHUNKS }, () => Buffer.allocUnsafeSlow(CHUNK_SIZE));
  #position: number;
  #next = 0;
  #file = -1;

  /** `end` is the last byte's position. */
  constructor(path: string, start: number, end: number) {
    super({ highWaterMark: (CHUNKS - 1) * CHUNK_SIZE });
    this.#path = path;
    this.#position = start;
    this.#end = end;
  }

  override _construct(done: (error?: Error | null) => void): void {
    open(this.#path, (error, file) => {
      if (!error) this.#file = file;
      done(error);
    });
  }

  override _read(): void {
    const chunk = this.#chunks[this.#next]!;
    const wanted = Math.min(CHUNK_SIZE, this.#end + 1 - this.#position);
    if (!wanted) {
      this.push(null);
      return;
    }
    this.#next = (this.#next + 1) % CHUNKS;
    read(this.#file, chunk, 0, wanted, this.#position, (error, size) => {
      if (error || size < wanted) {
        this.destroy(error ?? new Error('The file has become shorter'));
        return;
      }
      this.#position += wanted;
      this.push(chunk.subarray(0, wanted));
    });
  }

  override _destroy(error: Error | null, done: (error?: Error | null) => void): void {
    if (this.#file < 0) done(error);
    else close(this.#file, (failure) => done(error ?? failure));
  }
}
