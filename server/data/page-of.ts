import { Fields } from '../frame/fields.ts';
import type { Database } from './database.ts';

interface List {
  /** What stands between SELECT and WHERE. */
  readonly columns: string;
  readonly from: string;
  readonly order: string;
  /** The column in which a search looks; a list without one is never searched. */
  readonly searched?: string;
}

interface PageOfList<Row> {
  readonly rows: readonly Row[];
  /** On all pages together. */
  readonly totalItems: number;
}

/** The page of a list that a request asks for by `page`, `limit` and the search text `value`. */
export function pageOf<Row>(
  database: Database,
  query: unknown,
  { columns, from, order, searched }: List,
): PageOfList<Row> {
  const fields = new Fields(query);
  const limit = fields.optionalInteger('limit', { min: 1, max: 100 }) ?? 15;
  const page = fields.optionalInteger('page', { min: 1 }) ?? 1;
  const text = (searched && fields.optionalText('value', { max: 200 })?.trim()) || '';
  const where = text ? `WHERE instr(lower(${searched}), lower(?))` : '';
  const values = text ? [text] : [];
  const { totalItems } = database.get<{ totalItems: number }>(
    `SELECT COUNT(*) AS totalItems FROM ${from} ${where}`,
    ...values,
  )!;
  const rows = database.all<Row>(
    `SELECT ${columns} FROM ${from} ${where} ORDER BY ${order} LIMIT ? OFFSET ?`,
    ...values,
    limit,
    (page - 1) * limit,
  );
  return { rows, totalItems };
}
