import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import type { Settings } from '../settings.ts';

/**
 * Changes rows behind the server's back, for what no request can bring about; answers with the
 * number of a new one.
 */
export function changeRows(
  { data }: Pick<Settings, 'data'>,
  sql: string,
  ...values: (string | number | null)[]
): number {
  const database = new DatabaseSync(join(data, 'platform.db'));
  database.exec('PRAGMA busy_timeout = 5000');
  const { lastInsertRowid } = database.prepare(sql).run(...values);
  database.close();
  return Number(lastInsertRowid);
}

/** Half a minute later two-factor codes are new; this is as if it had passed. */
export function passCodeTime(settings: Pick<Settings, 'data'>): void {
  changeRows(settings, 'UPDATE users SET lastCodeStep = 0');
}
