import { createHash } from 'node:crypto';
import { mkdir, readFile, readdir, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { OfflineGameRecord } from '../../web/kernel/desktop/messages.ts';
import type { Handlers } from '../channel/channel.ts';

/** Names for devices, which Windows gives to no file. */
const RESERVED = /^(con|prn|aux|nul|com\d|lpt\d)(\.|$)/i;
/** In bytes; file systems allow 255 for the whole name. */
const LONGEST_NAME = 200;

/** A title as a file's name. Different titles stay different. */
function fileName(title: string): string {
  const name = title
    .replace(/[<>:"/\\|?*%\p{Cc}]|^\.|[. ]$/gu, (sign) => {
      return `%${sign.charCodeAt(0).toString(16).padStart(2, '0')}`;
    })
    .replace(RESERVED, '%$&');
  if (Buffer.byteLength(name) <= LONGEST_NAME) return `${name}.json`;
  const hash = createHash('sha256').update(title).digest('hex');
  return `${[...name].slice(0, 30).join('')} ${hash}.json`;
}

/** The copy of the player's library that opens without a connection. */
export class OfflineLibrary {
  readonly #folder: string;

  readonly handlers = {
    'store-game-offline': (_caller, record) => this.#store(record),
    'get-store-games-offline': async (caller) =>
      caller.reply('stored-offline-games', { games: await this.#read() }),
    'remove-store-game-offline': (_caller, title) => rm(this.#file(title)),
  } satisfies Partial<Handlers>;

  constructor(folder: string) {
    this.#folder = folder;
  }

  #file(title: string): string {
    return join(this.#folder, fileName(title));
  }

  async #store(record: OfflineGameRecord): Promise<void> {
    await mkdir(this.#folder, { recursive: true });
    const file = this.#file(record.title);
    await writeFile(`${file}.new`, JSON.stringify(record));
    await rename(`${file}.new`, file);
    // Of a game that has been renamed since, the earlier record would stay beside this one.
    for (const { id, title } of await this.#read()) {
      if (id === record.id && title !== record.title) await rm(this.#file(title));
    }
    console.log('json saved');
  }

  async #read(): Promise<OfflineGameRecord[]> {
    const names = await readdir(this.#folder).catch(() => []);
    const records: OfflineGameRecord[] = [];
    for (const name of names.filter((entry) => entry.endsWith('.json'))) {
      try {
        records.push(JSON.parse(await readFile(join(this.#folder, name), 'utf8')));
      } catch (error) {
        console.error(`The record ${name} can't be read:`, error);
      }
    }
    return records;
  }
}
