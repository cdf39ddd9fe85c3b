import { readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { Database } from './database.ts';

/** Folders with one for each row of a table, named after its number. */
const FOLDERS = {
  events: 'events',
  'game-news': 'games',
  games: 'games',
  'games/html': 'games',
  'pending-games': 'pendingGames',
  'pending-games-html': 'pendingGames',
};

/** Where pictures lie; elsewhere are the files of games, with names of their own. */
const PICTURE_FOLDERS = ['articles', 'games', 'home-banners', 'jams', 'pending-games', 'users'];

const PICTURE = /^([\da-f-]{36}-)(large|medium|small)\.(webp|jpg)/;
const NAMES = /[\da-f-]{36}-large\.webp/g;

/** Bytes in which a list of pictures fits; long texts hold none, and take long to read. */
const LONGEST_LIST = 5000;

/** Names of all pictures that some row has. */
function picturesOf(database: Database): Set<string> {
  const columns = database.all<{ table: string; name: string }>(
    `SELECT tables.name AS "table", columns.name
     FROM sqlite_schema AS tables JOIN pragma_table_info(tables.name) AS columns
     WHERE tables.type = 'table' AND columns.type = 'TEXT'`,
  );
  const names = columns.flatMap(({ table, name }) =>
    database.all<{ value: string }>(
      `SELECT "${name}" AS value FROM "${table}"
       WHERE octet_length("${name}") < ${LONGEST_LIST} AND "${name}" LIKE '%-large.webp%'`,
    ),
  );
  return new Set(names.flatMap(({ value }) => value.match(NAMES) ?? []));
}

/**
 * Removes the files of which no row speaks. A sudden end leaves them, between the change of a row
 * and that of its files. Only for the start, while nobody is sending any.
 */
export async function removeLeftovers(database: Database, storage: string): Promise<void> {
  const namesIn = (folder: string) => readdir(join(storage, folder)).catch(() => []);
  const picturesIn = [...PICTURE_FOLDERS];
  for (const [folder, table] of Object.entries(FOLDERS)) {
    for (const name of (await namesIn(folder)).filter((name) => /^\d+$/.test(name))) {
      if (database.get(`SELECT 1 FROM ${table} WHERE id = ?`, name)) {
        if (folder === 'events' || folder === 'game-news') picturesIn.push(`${folder}/${name}`);
      } else await rm(join(storage, folder, name), { recursive: true, force: true });
    }
  }
  const known = picturesOf(database);
  for (const folder of picturesIn) {
    for (const name of await namesIn(folder)) {
      const [, id] = PICTURE.exec(name) ?? [];
      if (id && !known.has(`${id}large.webp`)) await rm(join(storage, folder, name));
    }
  }
}
