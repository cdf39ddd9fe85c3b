import { holds, wanted } from '../data/search.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';

const DAY = 24 * 60 * 60 * 1000;

/** Jams that the strip of those that start soon asks for; the list shows more on a page. */
const STRIP = 5;

/** The time in which a jam must start, as the list's page names it; days are those of UTC. */
function startInterval(
  name: string,
  limit: number | undefined,
): readonly [from: Date, to: Date] | undefined {
  const now = new Date();
  const [year, month, day] = [now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate()];
  const days = (first: number, count: number) =>
    [
      new Date(Date.UTC(year, month, first)),
      new Date(Date.UTC(year, month, first + count)),
    ] as const;
  const monday = day - ((now.getUTCDay() + 6) % 7);
  switch (name) {
    case 'today':
      return days(day, 1);
    case 'this week':
      return days(monday, 7);
    case 'next week':
      return days(monday + 7, 7);
    case 'this month':
      // Near its end, what starts soon starts in the next one.
      if (limit === STRIP) return days(1, day + 30);
      return [new Date(Date.UTC(year, month, 1)), new Date(Date.UTC(year, month + 1, 1))];
    default:
      return undefined;
  }
}

/** The time that the calendar shows. */
export const calendarRange = (): [from: string, to: string] => [
  new Date(Date.now() - 90 * DAY).toISOString(),
  new Date(Date.now() + 180 * DAY).toISOString(),
];

/** The condition that a query of the jams list carries, and the order of what it finds. */
export function readJamsFilter(query: Fields) {
  const conditions: string[] = ['bannedSince IS NULL'];
  const values: string[] = [];
  const name = query.optionalText('name', { max: 200 });
  if (name?.trim()) {
    conditions.push(holds('name'));
    values.push(...wanted(name));
  }
  const interval = startInterval(
    query.optionalText('startInterval') ?? 'any',
    query.optionalInteger('limit'),
  );
  if (interval) {
    conditions.push('startDate >= ? AND startDate < ?');
    values.push(...interval.map((date) => date.toISOString()));
  }
  if (query.has('hasVotings')) {
    conditions.push(`votingType ${query.flag('hasVotings') ? '<>' : '='} 'none'`);
  }
  const tags = query.has('tags') ? query.jsonList('tags') : [];
  if (tags.some((tag) => typeof tag !== 'string')) throw badRequest('tags must be texts');
  if (tags.length) {
    conditions.push(`EXISTS (SELECT 1 FROM json_each(jams.tags) AS own
      WHERE lower(own.value) IN (SELECT lower(value) FROM json_each(?)))`);
    values.push(JSON.stringify(tags));
  }
  return {
    where: conditions.join(' AND '),
    values,
    // Whoever asks for a time wants to know what comes; others, what goes on.
    order: interval
      ? `finished, startDate < strftime('%Y-%m-%dT%H:%M:%fZ'), startDate, id`
      : `finished, startDate IS NULL, abs(julianday(startDate) - julianday('now')), id`,
  };
}
