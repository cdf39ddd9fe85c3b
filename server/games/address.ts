import type { Database } from '../data/database.ts';

/** Words that stand for something else in /api/games/, besides all numbers. */
const RESERVED = new Set(['search', 'admin', 'developed', 'delete-published', 'revalidation']);

/** Whose own address is no obstacle. */
interface Owner {
  readonly gameId?: number;
  readonly pendingGameId?: number;
}

/** Whether a game's page can't get the address: another has it, or will have it once approved. */
export const isTaken = (database: Database, word: string, owner: Owner = {}): boolean =>
  /^\d+$/.test(word) ||
  RESERVED.has(word) ||
  database.get(
    `SELECT 1 FROM games WHERE urlIdentifier = ?1 AND id <> ?2
     UNION ALL SELECT 1 FROM pendingGames WHERE urlIdentifier = ?1 AND id <> ?3`,
    word,
    owner.gameId ?? 0,
    owner.pendingGameId ?? 0,
  ) !== undefined;
