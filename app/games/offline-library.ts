import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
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
  #stores = 0;

  readonly handlers = {
    'store-game-offline': (_caller, record) => this.#store(record),
    'get-store-games-offline': async (caller) => {
      const games: OfflineGameRecord[] = [];
      for await (const game of this.#read()) games.push(game);
      caller.reply('stored-offline-games', { games });
    },
    'remove-store-game-offline': (_caller, title) => rm(this.#file(title)),
    'get-missing-offline-games': (caller, titles) => {
      const missing = titles.filter((title) => !existsSync(this.#file(title)));
      caller.reply('missing-offline-games', missing);
    },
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
    // Two records of one game may come at the same moment, and would mix in one file.
    const part = `${file}.${++this.#stores}.new`;
    await writeFile(part, JSON.stringify(record));
    await rename(part, file);
    // Of a game that has been renamed since, the earlier record would stay beside this one.
    for await (const { id, title } of this.#read()) {
      if (id === record.id && title !== record.title) await rm(this.#file(title));
    }
    console.log('json saved');
  }

  /** One after the other: with their pictures, hundreds don't fit into memory several times. */
  async *#read(): AsyncGenerator<OfflineGameRecord> {
    const names = await readdir(this.#folder).catch(() => []);
    for (const name of names.filter((entry) => entry.endsWith('.json'))) {
      try {
        yield JSON.parse(await readFile(join(this.#folder, name), 'utf8'));
      } catch (error) {
        console.error(`The record ${name} can't be read:`, error);
      }
    }
  }
}
