import { badRequest } from '../frame/errors.ts';
import type { Services } from '../frame/services.ts';

/** Whether a jam's page can't get the address; a jam's own is free to itself. */
export const isTaken = ({ addressWords, database }: Services, word: string, jamId = 0): boolean =>
  addressWords.isReserved(word, 'jams') ||
  database.get('SELECT 1 FROM jams WHERE url = ? AND id <> ?', word, jamId) !== undefined;

/** Part of the transaction that writes the address. */
export function checkAddress(services: Services, word: string, jamId?: number): void {
  if (isTaken(services, word, jamId)) {
    throw badRequest({ en: 'This URL is not available', es: 'Esta URL no está disponible' });
  }
}
