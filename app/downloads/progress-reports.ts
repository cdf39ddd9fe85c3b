import type { Listener } from './listener.ts';

/** Reports come often enough to look alive, and seldom enough to cost nothing. */
const INTERVAL = 100;
/** A line that says nothing for so long may be broken, which often shows only much later. */
const SILENCE = 3000;
const MEGABYTE = 1024 * 1024;

/** Tells how far a download has come, until it is closed. */
export class ProgressReports {
  readonly #listener: Listener;
  readonly #fileSize: number;
  /** Where and when the bytes began to flow whose speed counts. */
  #from: number;
  #start = performance.now();
  #last = -Infinity;
  #reached: number;
  #isWaiting = false;
  readonly #silence = setTimeout(() => {
    if (!this.#isWaiting) this.reportWaiting(this.#reached);
  }, SILENCE);

  constructor(listener: Listener, fileSize: number, position: number) {
    this.#listener = listener;
    this.#fileSize = fileSize;
    this.#from = position;
    this.#reached = position;
  }

  report(position: number): void {
    const now = performance.now();
    this.#reached = position;
    if (now - this.#last < INTERVAL && position < this.#fileSize) return;
    this.#last = now;
    this.#silence.refresh();
    this.#send(position, ((position - this.#from) * 1000) / (now - this.#start));
  }

  /** The time without a line says nothing about its speed. */
  reportWaiting(position: number): void {
    this.#from = position;
    this.#start = performance.now();
    this.#send(position, 0, true);
  }

  close(): void {
    clearTimeout(this.#silence);
  }

  #send(downloadedBytes: number, bytesPerSecond: number, isWaiting = false): void {
    const fileSize = this.#fileSize;
    this.#isWaiting = isWaiting;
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
