import type { Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { Tries } from '../frame/tries.ts';
import type { Event } from './event.ts';

/** Each platform counts for itself, over all the ways by which games come into events. */
const wrongKeys = new WeakMap<Database, Tries>();

/** The event whose key a developer knows. Nobody finds one out by trying. */
export async function eventWithKey(
  database: Database,
  eventKey: string,
  { id }: Account,
): Promise<Event | undefined> {
  const tries = wrongKeys.get(database) ?? new Tries(20, 15);
  wrongKeys.set(database, tries);
  await tries.count(`${id}`);
  // Whoever copies a key gets a blank with it now and then.
  const event = database.get<Event>(
    'SELECT * FROM events WHERE eventKey = ?1 OR trim(eventKey) = ?2 ORDER BY eventKey = ?1 DESC',
    eventKey,
    eventKey.trim(),
  );
  if (event) await tries.takeBack(`${id}`);
  return event;
}
