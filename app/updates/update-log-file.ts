import { appendFileSync } from 'node:fs';
import type { UpdateLog } from './updater.ts';

/** Keeps what happens during updates for whoever looks into a failed one. */
export class UpdateLogFile implements UpdateLog {
  readonly #file: string;

  constructor(file: string) {
    this.#file = file;
  }

  info(line: string): void {
    this.#write('info', line);
  }

  error(line: string): void {
    this.#write('error', line);
  }

  #write(level: string, line: string): void {
    try {
      appendFileSync(this.#file, `${new Date().toISOString()} [${level}] ${line}\n`);
    } catch (error) {
      console.error(line, error); // A full disk is no reason to end.
    }
  }
}
