import type { Services } from '../frame/services.ts';

/** Whether a jam's page can't get the address; a jam's own is free to itself. */
export const isTaken = ({ addressWords, database }: Services, word: string, jamId = 0): boolean =>
  addressWords.isReserved(word, 'jams') ||
  database.get('SELECT 1 FROM jams WHERE url = ? AND id <> ?', word, jamId) !== undefined;
