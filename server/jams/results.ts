import type { Database } from '../data/database.ts';
import { PUBLIC } from '../games/game.ts';
import type { ListedJam } from './jam.ts';
import { rank } from './votes.ts';

/** Leaves out games that have left their jam, or can't be found any more: the next ones move up. */
function withoutHidden(database: Database, places: readonly number[][]): number[][] {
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

/** The jam as it ends with the votes that it has. A banned game keeps its place in case it returns. */
export const withResults = <Of extends ListedJam>(database: Database, jam: Of): Of => ({
  ...jam,
  results: JSON.stringify(rank(database, jam).slice(0, jam.maxWinners)),
});

/**
 * The places that a jam ended with, first one first, each with the numbers of its submissions.
 * Where one is missing, the game that is next by the votes wins.
 */
export function placesOf(database: Database, jam: ListedJam): number[][] {
  const places = JSON.parse(jam.results) as number[][];
  const winners = withoutHidden(database, places);
  const missing = Math.min(places.length, jam.maxWinners) - winners.length;
  if (missing <= 0) return winners;
  const known = new Set(winners.flat());
  const others = rank(database, jam).map((place) => place.filter((id) => !known.has(id)));
  return [...winners, ...withoutHidden(database, others).slice(0, missing)];
}

/**
 * The places as hosts have decided them. Games that can't be found for a while, such as banned
 * ones, were in none of their lists: they come right behind those that were ahead of them.
 */
export function withHidden(
  database: Database,
  jam: ListedJam,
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
