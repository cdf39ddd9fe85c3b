import { badRequest } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';

/** Whose own address is no obstacle. */
interface Owner {
  readonly gameId?: number;
  readonly pendingGameId?: number;
}

/** Whether a game's page can't get the address: another has it, or will have it once approved. */
export const isTaken = (
  { addressWords, database }: Services,
  word: string,
  owner: Owner = {},
): boolean =>
  addressWords.isReserved(word, 'games', 'pending-games') ||
  database.get(
    `SELECT 1 FROM games WHERE urlIdentifier = ?1 AND id <> ?2
     UNION ALL SELECT 1 FROM pendingGames WHERE urlIdentifier = ?1 AND id <> ?3`,
    word,
    owner.gameId ?? 0,
    owner.pendingGameId ?? 0,
  ) !== undefined;

/** Part of the transaction that writes the address, which may be none. */
export function checkAddress(services: Services, word: string | null, owner?: Owner): void {
  if (word && isTaken(services, word, owner)) {
    throw badRequest({ en: 'This URL is not available', es: 'Esta URL no está disponible' });
  }
}
