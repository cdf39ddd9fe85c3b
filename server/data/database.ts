import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';

type Value = SQLInputValue | boolean | undefined;

const toColumn = (value: Value): SQLInputValue => {
  if (typeof value === 'boolean') return value ? 1 : 0;
  return value ?? null;
};

/** Statements that are kept for the next time; filters make any number of different ones. */
const MOST_STATEMENTS = 1000;

/** Bytes that come along with each: only by them does the garbage collection see what it takes. */
const WEIGHT = 10_000;

/**
 * The platform's SQLite file. Rows may be read at any time; they are changed only inside
 * `transaction`, so that a request that fails half-way leaves nothing behind.
 */
export class Database {
  readonly #connection: DatabaseSync;
  readonly #statements = new Map<string, StatementSync>();
  #afterCommit: (() => void)[] | null = null;

  constructor(file: string) {
    this.#connection = new DatabaseSync(file);
    this.#connection.exec(`
      PRAGMA journal_mode = WAL;
      PRAGMA synchronous = FULL;
      PRAGMA foreign_keys = ON;
      PRAGMA busy_timeout = 5000;
      -- In KB: what a large platform reads again and again fits in.
      PRAGMA cache_size = -65536;
      PRAGMA analysis_limit = 1000;
    `);
  }

  get<Row>(sql: string, ...values: Value[]): Row | undefined {
    return this.#statement(sql).get(...values.map(toColumn)) as Row | undefined;
  }

  all<Row>(sql: string, ...values: Value[]): Row[] {
    return this.#statement(sql).all(...values.map(toColumn)) as Row[];
  }

  /** Changes rows; answers with their number, and the id of a new one. */
  run(sql: string, ...values: Value[]): { changes: number; id: number } {
    if (!this.#afterCommit) throw new Error('rows are only changed inside a transaction');
    const result = this.#statement(sql).run(...values.map(toColumn));
    return { changes: Number(result.changes), id: Number(result.lastInsertRowid) };
  }

  /** All or nothing. Called inside another transaction, `work` becomes a part of that one. */
  transaction<Result>(work: () => Result): Result {
    if (this.#afterCommit) return work();
    const afterCommit: (() => void)[] = (this.#afterCommit = []);
    this.#connection.exec('BEGIN IMMEDIATE');
    let result: Result;
    try {
      result = work();
      this.#connection.exec('COMMIT');
    } catch (error) {
      if (this.#connection.isTransaction) this.#connection.exec('ROLLBACK');
      throw error;
    } finally {
      this.#afterCommit = null;
    }
    for (const action of afterCommit) action();
    return result;
  }

  /** For what others may only hear of once it is kept: live events, mails, pushes. */
  afterCommit(action: () => void): void {
    if (this.#afterCommit) this.#afterCommit.push(action);
    else action();
  }

  /** Statements without values, as many as the text holds. */
  execute(sql: string): void {
    if (!this.#afterCommit) throw new Error('tables are only changed inside a transaction');
    this.#connection.exec(sql);
  }

  /** Looks anew at the tables that have changed a lot, so that queries go on choosing well. */
  optimize(): void {
    this.#connection.exec('PRAGMA optimize = 0x10002');
  }

  close(): void {
    this.#connection.close();
  }

  #statement(sql: string): StatementSync {
    let statement = this.#statements.get(sql);
    if (!statement) {
      statement = Object.assign(this.#connection.prepare(sql), {
        weight: new ArrayBuffer(WEIGHT),
      });
      this.#statements.set(sql, statement);
      const [oldest = sql] = this.#statements.keys();
      if (this.#statements.size > MOST_STATEMENTS) this.#statements.delete(oldest);
    }
    return statement;
  }
}
