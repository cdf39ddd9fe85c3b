import type { Database } from './database.ts';

/** Columns of a table with their values. */
export type Row = Readonly<Record<string, string | number | boolean | null>>;

type Public<Columns> = {
  [Name in keyof Columns]: Columns[Name] extends true ? Name : never;
}[keyof Columns];

/** What everybody may know of a row; `columns` tells it of each, so that new ones stay inside. */
export const publicPart = <Known extends object, Columns extends Readonly<Record<string, boolean>>>(
  row: Known,
  columns: Columns,
) =>
  Object.fromEntries(Object.entries(row).filter(([name]) => columns[name])) as Pick<
    Known,
    Public<Columns> & keyof Known
  >;

/** Adds a row and answers with its number. Part of a transaction. */
export function insertRow(database: Database, table: string, row: Row): number {
  const names = Object.keys(row);
  const places = names.map(() => '?').join(', ');
  return database.run(
    `INSERT INTO ${table} (${names.join(', ')}) VALUES (${places})`,
    ...Object.values(row),
  ).id;
}

/** Writes the changed columns of a row. Part of a transaction. */
export function changeRow(database: Database, table: string, id: number, changes: Row): void {
  const names = Object.keys(changes);
  if (!names.length) return;
  const columns = names.map((name) => `${name} = ?`).join(', ');
  database.run(`UPDATE ${table} SET ${columns} WHERE id = ?`, ...Object.values(changes), id);
}

/** A number that no row of the table has or will get by itself; `row` is one that it would take. */
export const reserveNumber = (database: Database, table: string, row: Row): number =>
  database.transaction(() => {
    const id = insertRow(database, table, row);
    database.run(`DELETE FROM ${table} WHERE id = ?`, id);
    return id;
  });
