import type { Params } from '@angular/router';

const KEYS = [
  'order',
  'orderBy',
  'genres',
  'engine',
  'developerName',
  'title',
  'technologies',
  'teamSize',
  'hasTutorials',
  'isJamGame',
  'interval',
  'system',
  'country',
] as const;

/** The sort and the filters, by their names in the page's address and in the request. */
export type SearchFilters = Readonly<Partial<Record<(typeof KEYS)[number], string>>>;
/** How every search starts. */
export const NEWEST_FIRST = { order: 'desc', orderBy: 'launchDate' } satisfies SearchFilters;

/** What an address asks for. An empty value counts as missing. */
export function readFilters(query: Params): SearchFilters {
  const given = KEYS.filter((key) => query[key]).map((key) => [key, String(query[key])]);
  return { ...NEWEST_FIRST, ...Object.fromEntries(given) };
}

export const readPage = (query: Params): number =>
  Math.max(1, Math.trunc(Number(query['page'])) || 1);

/** The query of an address after a change: ours as they are now, whatever else it held as it was. */
export function writeQuery(query: Params, filters: SearchFilters, page: number): Params {
  const ours: readonly string[] = [...KEYS, 'page'];
  const others = Object.entries(query).filter(([key]) => !ours.includes(key));
  const set = KEYS.filter((key) => filters[key]).map((key) => [key, filters[key]]);
  return { ...Object.fromEntries([...others, ...set]), page };
}

/** A filter with several values holds them joined by commas. */
export const valuesOf = (filter: string | undefined): readonly string[] =>
  filter ? filter.split(',') : [];
