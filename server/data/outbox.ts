import { randomUUID } from 'node:crypto';
import { mkdirSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Log } from '../frame/log.ts';

export interface Mail {
  readonly to: string;
  readonly subject: string;
  readonly text: string;
}

const oneLine = (text: string) => text.replace(/[\r\n]+/g, ' ');

/** Where mails wait to be sent: one file each, which any mail program opens. */
export class Outbox {
  readonly #folder: string;
  readonly #log: Log;

  constructor(folder: string, log: Log) {
    this.#folder = folder;
    this.#log = log;
    mkdirSync(folder, { recursive: true, mode: 0o700 });
  }

  send({ to, subject, text }: Mail): void {
    const date = new Date();
    const id = randomUUID();
    const file = join(this.#folder, `${date.toISOString().replace(/\D/g, '')}-${id}.eml`);
    const lines = [
      `Date: ${date.toUTCString()}`,
      `Message-ID: <${id}@quorvel>`,
      `To: ${oneLine(to)}`,
      `Subject: ${oneLine(subject)}`,
      'MIME-Version: 1.0',
      'Content-Type: text/plain; charset=utf-8',
      'Content-Transfer-Encoding: 8bit',
      '',
      text,
    ];
    writeFileSync(`${file}.new`, lines.join('\n'), { mode: 0o600 });
    renameSync(`${file}.new`, file);
    this.#log(`Mail "${oneLine(subject)}" to ${oneLine(to)}: ${file}`);
  }
}
