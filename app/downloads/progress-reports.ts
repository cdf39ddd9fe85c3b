import type { Listener } from './listener.ts';

/** Reports come often enough to look alive, and seldom enough to cost nothing. */
const INTERVAL = 100;
const MEGABYTE = 1024 * 1024;

/** Tells how far a download has come. */
export class ProgressReports {
  readonly #listener: Listener;
  readonly #fileSize: number;
  /** Where and when the bytes began to flow whose speed counts. */
  #from: number;
  #start = performance.now();
  #last = -Infinity;

  constructor(listener: Listener, fileSize: number, position: number) {
    this.#listener = listener;
    this.#fileSize = fileSize;
    this.#from = position;
  }

  report(position: number): void {
    const now = performance.now();
    if (now - this.#last < INTERVAL && position < this.#fileSize) return;
    this.#last = now;
    this.#send(position, ((position - this.#from) * 1000) / (now - this.#start));
  }

  /** The time without a line says nothing about its speed. */
  reportWaiting(position: number): void {
    this.#from = position;
    this.#start = performance.now();
    this.#send(position, 0, true);
  }

  #send(downloadedBytes: number, bytesPerSecond: number, isWaiting = false): void {
    const fileSize = this.#fileSize;
    this.#listener.report({
      progress: Math.round((downloadedBytes / fileSize) * 100),
      speed: bytesPerSecond / MEGABYTE,
      eta: (fileSize - downloadedBytes) / bytesPerSecond,
      downloadedBytes,
      fileSize,
      isWaiting,
    });
  }
}
