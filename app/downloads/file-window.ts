import { readSync } from 'node:fs';

/** So many bytes can be had at once. */
export const WINDOW_SIZE = 1024 * 1024;

/** Reads a file in large steps, for whoever wants many small pieces of it that lie side by side. */
export class FileWindow {
  readonly #file: number;
  readonly #buffer = Buffer.allocUnsafe(WINDOW_SIZE);
  /** Which bytes of the file the buffer holds. */
  #start = 0;
  #end = 0;

  constructor(file: number) {
    this.#file = file;
  }

  /** Good until the next call. */
  bytes(position: number, length: number): Buffer {
    if (position < this.#start || position + length > this.#end) {
      this.#start = position;
      this.#end = position + readSync(this.#file, this.#buffer, 0, WINDOW_SIZE, position);
    }
    if (position + length > this.#end) throw new Error('The file ends too early');
    return this.#buffer.subarray(position - this.#start, position - this.#start + length);
  }
}
