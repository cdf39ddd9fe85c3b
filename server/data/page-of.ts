import { Fields } from '../frame/fields.ts';
import type { Database } from './database.ts';
import { holds, wanted } from './search.ts';

interface List {
  /** What stands between SELECT and WHERE. */
  readonly columns: string;
  readonly from: string;
  readonly order: string;
  /** Condition for the rows that belong to the list, and the values for its question marks. */
  readonly where?: string;
  readonly values?: readonly (string | number)[];
  /** The column in which a search looks; a list without one is never searched. */
  readonly searched?: string;
  /** The field of the request that carries the search text. */
  readonly searchField?: string;
  /** The column by which a request can ask for a single row, with its `id`. */
  readonly numbered?: string;
  /** Rows of a page, unless the request says. */
  readonly limit?: number;
  /** Rows that a request may ask for; few where each brings a long text. */
  readonly mostRows?: number;
}

interface PageOfList<Row> {
  readonly rows: readonly Row[];
  /** On all pages together. */
  readonly totalItems: number;
}

/** The page of a list that a request asks for by `page`, `limit` and a search text. */
export function pageOf<Row>(
  database: Database,
  query: unknown,
  { columns, from, order, searched, searchField = 'value', numbered, ...list }: List,
): PageOfList<Row> {
  const fields = new Fields(query);
  const limit =
    fields.optionalInteger('limit', { min: 1, max: list.mostRows ?? 100 }) ?? list.limit ?? 15;
  const offset = (fields.page() - 1) * limit;
  const text = (searched && fields.optionalText(searchField, { max: 200 })?.trim()) || '';
  const id = numbered && fields.optionalInteger('id');
  const where = [
    `WHERE ${list.where ?? 'TRUE'}`,
    ...(text ? [holds(searched!)] : []),
    ...(id ? [`${numbered} = ?`] : []),
  ].join(' AND ');
  const values = [...(list.values ?? []), ...(text ? wanted(text) : []), ...(id ? [id] : [])];
  // Joins only add columns: where no condition asks for those, the list's own table counts alone.
  const counted = text || list.where ? from : from.split(/ (?:LEFT )?JOIN /)[0];
  const { totalItems } = database.get<{ totalItems: number }>(
    `SELECT COUNT(*) AS totalItems FROM ${counted} ${where}`,
    ...values,
  )!;
  const page = `${where} ORDER BY ${order} LIMIT ? OFFSET ?`;
  const rows = database.all<Row>(
    // Chosen by number first: else the long texts of all rows would be put in order with them.
    /^\w+$/.test(from)
      ? `SELECT ${columns} FROM ${from}
         WHERE rowid IN (SELECT rowid FROM ${from} ${page}) ORDER BY ${order}`
      : `SELECT ${columns} FROM ${from} ${page}`,
    ...values,
    limit,
    offset,
  );
  return { rows, totalItems };
}
