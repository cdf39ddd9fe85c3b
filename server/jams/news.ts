import type { Database } from '../data/database.ts';
import type { Jam } from './jam.ts';

/**
 * Notifications that have been sent lead to the jam's address and show its name and icon: when its
 * hosts change those, they follow. Part of a transaction.
 */
export function moveNews(database: Database, before: Jam, after: Jam): void {
  if (before.url === after.url && before.name === after.name && before.icon === after.icon) return;
  database.run(
    `UPDATE notifications
     SET details = json_replace(details, '$.jamId', ?, '$.jamName', ?, '$.jamIcon', ?)
     WHERE details ->> '$.jamId' = ?`,
    after.url,
    after.name,
    after.icon,
    before.url,
  );
}
