import { createHash } from 'node:crypto';
import type { Database } from './database.ts';

export interface Schema {
  /** The resource that the steps belong to. */
  readonly name: string;
  readonly steps: readonly string[];
}

/** Lines may be broken anew; nothing else about a step may change. */
const fingerprint = (sql: string) =>
  createHash('sha256').update(sql.replace(/\s+/g, ' ').trim()).digest('hex');

/**
 * Runs those steps that this data folder has not seen yet. A step is known by its place in its
 * resource; one that somebody has edited since stops the start, before anything is done.
 */
export function upgradeSchema(database: Database, schemas: readonly Schema[]): void {
  database.transaction(() => {
    database.execute(
      `CREATE TABLE IF NOT EXISTS schemaSteps (
        resource TEXT NOT NULL,
        number INTEGER NOT NULL,
        fingerprint TEXT NOT NULL,
        PRIMARY KEY (resource, number)
      ) STRICT, WITHOUT ROWID;`,
    );
    for (const { name, steps } of schemas) {
      for (const [index, sql] of steps.entries()) {
        const number = index + 1;
        const step = fingerprint(sql);
        const known = database.get<{ fingerprint: string }>(
          'SELECT fingerprint FROM schemaSteps WHERE resource = ? AND number = ?',
          name,
          number,
        );
        if (known?.fingerprint === step) continue;
        if (known) throw new Error(editedStep(name, number));
        if (!hasRun(database, sql, step)) {
          checkDrops(database, name, sql);
          database.execute(sql);
        }
        database.run(
          'INSERT INTO schemaSteps (resource, number, fingerprint) VALUES (?, ?, ?)',
          name,
          number,
          step,
        );
      }
    }
  });
}

const editedStep = (name: string, number: number) =>
  `Step ${number} of the schema in server/resources/${name}.ts has been edited, but this data folder ` +
  'was made by its old text. Put the old text back, and write the change as a new step behind it.';

/** A step may have moved here from another resource, or come from the time before the numbers. */
function hasRun(database: Database, sql: string, step: string): boolean {
  if (database.get('SELECT 1 FROM schemaSteps WHERE fingerprint = ?', step)) return true;
  if (!database.get("SELECT 1 FROM sqlite_schema WHERE name = 'schemaStepsDone'")) return false;
  const text = createHash('sha256').update(sql).digest('hex');
  return database.get('SELECT 1 FROM schemaStepsDone WHERE step = ?', text) !== undefined;
}

/** Whatever a step means to replace, rows that somebody has made outlive it. */
function checkDrops(database: Database, name: string, sql: string): void {
  for (const [, table] of sql.matchAll(/\bDROP TABLE (?:IF EXISTS )?(\w+)/gi)) {
    const exists = database.get(
      "SELECT 1 FROM sqlite_schema WHERE type = 'table' AND name = ?",
      table,
    );
    if (exists && database.get(`SELECT 1 FROM ${table} LIMIT 1`)) {
      throw new Error(
        `A schema step in server/resources/${name}.ts would delete the rows of ${table}`,
      );
    }
  }
}

/** The columns that steps give a table, each named on a line of its own or added by itself. */
export type ColumnsOf<Table extends string, Steps extends readonly string[]> = {
  [Step in keyof Steps]: ColumnsIn<Steps[Step], Table>;
}[number];

type ColumnsIn<
  Step,
  Table extends string,
> = Step extends `${string}CREATE TABLE ${Table} (\n${infer Lines}    ) STRICT${string}`
  ? FirstWords<Lines>
  : Step extends `ALTER TABLE ${Table} ADD COLUMN ${infer Column} ${string}`
    ? Column
    : never;

type FirstWords<Lines, Found = never> = Lines extends ` ${infer Rest}`
  ? FirstWords<Rest, Found>
  : Lines extends `${infer Word} ${string}\n${infer Rest}`
    ? FirstWords<Rest, Found | Word>
    : Found;
