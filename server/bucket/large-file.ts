import { close, open, read } from 'node:fs';
import { Readable } from 'node:stream';

const CHUNKS = 2;
const CHUNK_SIZE = 2 * 1024 * 1024;

/** So many files at once get large chunks. More share one line anyway, and must not fill the memory. */
const MOST_FAST = 50;
const SMALL_CHUNK_SIZE = 128 * 1024;

let atWork = 0;

/**
 * Reads a file, or a range of it, into the same few chunks again and again, which is half as fast
 * again as making new ones. Only for a response: it asks for more when it has sent what it has.
 */
export class LargeFile extends Readable {
  readonly #path: string;
  readonly #end: number;
  readonly #chunks: readonly Buffer[];
  #position: number;
  #next = 0;
  #file = -1;

  /** `end` is the last byte's position. */
  constructor(path: string, start: number, end: number) {
    const chunkSize = ++atWork > MOST_FAST ? SMALL_CHUNK_SIZE : CHUNK_SIZE;
    super({ highWaterMark: (CHUNKS - 1) * chunkSize });
    this.#chunks = Array.from({ length: CHUNKS }, () => Buffer.allocUnsafeSlow(chunkSize));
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
    const wanted = Math.min(chunk.length, this.#end + 1 - this.#position);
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
    atWork--;
    if (this.#file < 0) done(error);
    else close(this.#file, (failure) => done(error ?? failure));
  }
}
