import { PLATFORMS } from '../bucket/builds.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import { holds, wanted } from '../data/search.ts';

/** SQL with question marks, and the values for them. */
type Condition = readonly [sql: string, ...values: (string | number)[]];

const jsonList = (text: string) => JSON.stringify(text.split(',').map((entry) => entry.trim()));

/**
 * For a column with a JSON list: any entry may be among the wanted ones. Those are read once, and not
 * for each game, however many somebody names.
 */
const sharesOneOf = (column: string) =>
  `EXISTS (SELECT 1 FROM json_each(games.${column}) AS own
    WHERE lower(own.value) IN (SELECT lower(value) FROM json_each(?)))`;

const DAY = 24 * 60 * 60 * 1000;

/** What the catalogue can be narrowed by, as the site's search page names it. */
const FILTERS: Readonly<Record<string, (value: string) => Condition>> = {
  title: (value) => [holds('games.title'), ...wanted(value)],
  developerName: (value) => [holds('users.nick'), ...wanted(value)],
  engine: (value) => ['games.engine = ? COLLATE NOCASE', value],
  country: (value) => ['users.country = ?', value.toUpperCase()],
  genres: (value) => [
    `games.id IN (SELECT gameId FROM gameGenres
      WHERE genreId IN (SELECT CAST(value AS INTEGER) FROM json_each(?)))`,
    jsonList(value),
  ],
  // The database knows no capitals with accents.
  technologies: (value) => [
    sharesOneOf('technologies'),
    jsonList(`${value},${value.toLowerCase()}`),
  ],
  hasTutorials: () => [`games.codeAndTutorials <> '[]'`],
  isJamGame: () => ['games.id IN (SELECT gameId FROM jamSubmissions)'],

  system: (value) => {
    const platforms = value.split(',');
    const wanted = PLATFORMS.filter((platform) => platforms.includes(platform));
    if (wanted.length < platforms.length) {
      throw badRequest(`system must name some of: ${PLATFORMS.join(', ')}`);
    }
    return [`(${wanted.map((platform) => `games.${platform}File IS NOT NULL`).join(' OR ')})`];
  },

  teamSize: (value) => {
    const [, from, isRange, to] = /^(\d+)(-(\d+)?|\+)?$/.exec(value.trim()) ?? [];
    if (!from) throw badRequest('teamSize must be a number or a range such as 2-5 or 10+');
    const most = isRange ? (to ?? Number.MAX_SAFE_INTEGER) : from;
    return ['games.teamSize BETWEEN ? AND ?', Number(from), Number(most)];
  },

  interval: (value) => {
    if (value === 'always') return ['TRUE'];
    const days = /^(\d{1,4})d$/.exec(value)?.[1];
    if (!days) throw badRequest('interval must be "always" or a number of days such as 30d');
    return ['games.launchDate >= ?', new Date(Date.now() - Number(days) * DAY).toISOString()];
  },
};

export interface Filter {
  readonly where: string;
  readonly values: readonly (string | number)[];
}

/** Those of the filters that a query carries, joined to one condition. */
export function readFilter(query: Fields): Filter {
  const conditions = Object.entries(FILTERS)
    .map(([name, filter]) => [query.optionalText(name, { max: 1000 }), filter] as const)
    .flatMap(([value, filter]) => (value ? [filter(value)] : []));
  return {
    where: conditions.map(([sql]) => ` AND ${sql}`).join(''),
    values: conditions.flatMap(([, ...values]) => values),
  };
}

const ORDERS: Readonly<Record<string, string>> = {
  launchDate: 'games.launchDate',
  downloads: 'games.downloads',
  // Games without a vote have no score and come last either way.
  score: 'CAST(games.positive AS REAL) / NULLIF(games.positive + games.negative, 0)',
};

export function readOrder(query: Fields): string {
  const orderBy = query.has('orderBy') ? query.oneOf('orderBy', Object.keys(ORDERS)) : 'launchDate';
  const order = query.has('order') ? query.oneOf('order', ['asc', 'desc']) : 'desc';
  return `${ORDERS[orderBy]} ${order} NULLS LAST, games.positive DESC, games.id DESC`;
}
