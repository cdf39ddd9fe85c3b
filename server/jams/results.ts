import type { Database } from '../data/database.ts';
import { PUBLIC } from '../games/game.ts';
import type { Jam } from './jam.ts';

/** Leaves out games that have left their jam, or can't be found any more: the next ones move up. */
export function withoutHidden(database: Database, places: readonly number[][]): number[][] {
  const present = database.all<{ id: number }>(
    `SELECT s.id FROM jamSubmissions s LEFT JOIN games ON games.id = gameId
     WHERE s.id IN (SELECT value FROM json_each(?)) AND (gameId IS NULL OR ${PUBLIC})`,
    JSON.stringify(places.flat()),
  );
  const ids = new Set(present.map(({ id }) => id));
  return places
    .map((place) => place.filter((id) => ids.has(id)))
    .filter((place) => place.length > 0);
}

/** The places that a jam ended with, first one first, each with the numbers of its submissions. */
export const placesOf = (database: Database, { results }: Jam): number[][] =>
  withoutHidden(database, JSON.parse(results) as number[][]);

/**
 * The places as hosts have decided them. Games that can't be found for a while, such as banned
 * ones, were in none of their lists: they come right behind those that were ahead of them.
 */
export function withHidden(
  database: Database,
  jam: Jam,
  decided: readonly (readonly number[])[],
): number[][] {
  const known = new Set([...placesOf(database, jam), ...decided].flat());
  const places = decided.map((place) => [...place]);
  let next = 0;
  for (const before of JSON.parse(jam.results) as number[][]) {
    const holdsThem = (place?: readonly number[]) => place?.some((id) => before.includes(id));
    const hidden = before.filter((id) => !known.has(id));
    if (holdsThem(places[next])) places[next]!.push(...hidden);
    else if (hidden.length) places.splice(next, 0, hidden);
    next = Math.max(next, places.findLastIndex(holdsThem) + 1);
  }
  return places;
}
