import type { Database } from '../data/database.ts';
import { PUBLIC } from '../games/game.ts';
import type { Jam } from './jam.ts';

/**
 * The places that a jam ended with, first one first, each with the numbers of its submissions. A
 * game that has left the jam since, or can't be found any more, leaves its place to the next.
 */
export function placesOf(database: Database, { results }: Jam): number[][] {
  const places = JSON.parse(results) as number[][];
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
