import { randomUUID } from 'node:crypto';
import { mkdirSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { FastifyRequest } from 'fastify';
import type { Log } from '../frame/log.ts';
import { senderOf } from '../frame/sender.ts';
import { Tries } from '../frame/tries.ts';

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
  readonly #perAddress = new Tries(5, 60);
  readonly #perSender = new Tries(100, 60);

  constructor(folder: string, log: Log) {
    this.#folder = folder;
    this.#log = log;
    mkdirSync(folder, { recursive: true, mode: 0o700 });
  }

  /**
   * For mails that anybody may ask for, before one is written: nobody's letter box is filled. What
   * `check` refuses is none for the address.
   */
  async admit(address: string, request: FastifyRequest, check?: () => void): Promise<void> {
    await this.#perSender.count(senderOf(request));
    check?.();
    await this.#perAddress.count(address.toLowerCase());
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
