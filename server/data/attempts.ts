import type { Fields } from '../frame/fields.ts';
import type { Database } from './database.ts';

/** The name of a try to make something. Pages go on with it until they hear an answer. */
export const readAttempt = (fields: Fields): string | null =>
  fields.optionalText('attempt', { max: 60 }) ?? null;

/**
 * What an earlier try has made, though nobody heard an answer: the new one takes its place. Whoever
 * has found it all the same makes the next thing out of the same form, which `isSame`, a condition
 * for the row, has to tell apart.
 */
export const findUnheard = <Made>(
  database: Database,
  table: string,
  fields: Fields,
  isSame: string,
  ...values: (string | number)[]
): Made | undefined =>
  database.get<Made>(
    `SELECT * FROM ${table} WHERE attempt = ? AND ${isSame}`,
    readAttempt(fields),
    ...values,
  );
