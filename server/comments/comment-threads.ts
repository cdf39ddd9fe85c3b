import type { Database } from '../data/database.ts';
import { plainText } from '../../web/kernel/meta/plain-text.ts';
import { badRequest, notFound } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import type { Account, Role } from '../accounts/account.ts';

const MAX_LENGTH = 2000;

/** Bytes of the replies that come with a page of comments, the newest first: thousands of usual ones. */
const MOST_REPLIES = 2_000_000;
const PAUSE = 30_000;

/** A comment as pages receive it; replies have no replies of their own. */
export interface Comment {
  readonly id: number;
  /** HTML, as its author wrote it: whoever shows it makes it safe. */
  readonly comment: string;
  readonly date: string;
  readonly user: {
    readonly id: number;
    readonly name: string;
    readonly avatar: string;
    readonly urlIdentifier: string | null;
    readonly role: Role;
  };
  readonly replies: readonly Comment[];
}

/** A comment as it is kept. */
export interface StoredComment {
  readonly id: number;
  readonly comment: string;
  /** The game or the profile. */
  readonly pageId: number;
  readonly userId: number;
  readonly parentId: number | null;
}

interface Row extends StoredComment {
  readonly date: string;
  readonly name: string;
  readonly avatar: string;
  readonly urlIdentifier: string | null;
  readonly role: Role;
}

const toComment = (row: Row, replies: readonly Comment[] = []): Comment => ({
  id: row.id,
  comment: row.comment,
  date: row.date,
  user: {
    id: row.userId,
    name: row.name,
    avatar: row.avatar,
    urlIdentifier: row.urlIdentifier,
    role: row.role,
  },
  replies,
});

function readComment(fields: Fields): string {
  const html = fields.text('comment', { max: 1_000_000 });
  // The markup has its limit too: there is no honest way to need more of it.
  const length = html.length > 10 * MAX_LENGTH ? Infinity : plainText(html).trim().length;
  if (!length) {
    throw badRequest({
      en: 'A comment needs some text',
      es: 'Un comentario necesita algo de texto',
    });
  }
  if (length > MAX_LENGTH) {
    throw badRequest(`Invalid comment: it must be under ${MAX_LENGTH} characters`);
  }
  return html;
}

type Table = 'gameComments' | 'profileComments';

/** Removes what others were told of comments that are about to go. Part of a transaction. */
export function forgetComments(database: Database, table: Table, which: string, id: number): void {
  const kind = table.slice(0, -1);
  database.run(
    `WITH gone AS (SELECT id, userId FROM ${table} WHERE ${which})
     DELETE FROM notifications WHERE fromUserId IN (SELECT userId FROM gone)
       AND type IN ('${kind}', '${kind}Reply')
       AND details ->> '$.comment.id' IN (SELECT id FROM gone)`,
    id,
  );
}

/** The comments below the pages of one kind, with one level of replies. */
export class CommentThreads {
  readonly schema: readonly string[];
  readonly #table: Table;
  readonly #select: string;

  /** `pages` is the table of the games or profiles that they stand below. */
  constructor(table: Table, pages: 'games' | 'users') {
    this.#table = table;
    this.#select = `
      SELECT c.*, u.nick AS name, u.avatar, u.urlIdentifier, u.role
      FROM ${table} c JOIN users u ON u.id = c.userId`;
    this.schema = [
      `CREATE TABLE ${table} (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        pageId INTEGER NOT NULL REFERENCES ${pages} (id) ON DELETE CASCADE,
        userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        parentId INTEGER REFERENCES ${table} (id) ON DELETE CASCADE,
        comment TEXT NOT NULL,
        date TEXT NOT NULL
      ) STRICT;
      CREATE INDEX ${table}OfPage ON ${table} (pageId, parentId);
      CREATE INDEX ${table}OfUser ON ${table} (userId);
      CREATE INDEX ${table}OfParent ON ${table} (parentId);`,
      // When each author wrote last, also if that comment is gone.
      `CREATE TABLE ${table}Pauses (
        userId INTEGER PRIMARY KEY REFERENCES users (id) ON DELETE CASCADE,
        since TEXT NOT NULL
      ) STRICT;`,
    ];
  }

  /** One page of comments, newest first; replies come along and don't count for its length. */
  list(database: Database, pageId: number, query: Fields) {
    const limit = query.optionalInteger('limit', { min: 1, max: 100 }) ?? 18;
    const page = query.optionalInteger('page', { min: 1 }) ?? 1;
    const rows = database.all<Row>(
      // Chosen by number first, so that a late page doesn't read all that it skips.
      `${this.#select} WHERE c.id IN (
         SELECT id FROM ${this.#table} WHERE pageId = ? AND parentId IS NULL
         ORDER BY id DESC LIMIT ? OFFSET ?
       ) ORDER BY c.id DESC`,
      pageId,
      limit,
      (page - 1) * limit,
    );
    const replies = database.all<Row>(
      // Where few comments have replies, the database would rather read all of them.
      `${this.#select} WHERE c.id IN (
         SELECT id FROM (
           SELECT id, sum(octet_length(comment)) OVER (ORDER BY id DESC) AS size
           FROM ${this.#table} INDEXED BY ${this.#table}OfParent
           WHERE parentId IN (SELECT value FROM json_each(?))
         ) WHERE size < ${MOST_REPLIES}
       ) ORDER BY c.id DESC`,
      JSON.stringify(rows.map(({ id }) => id)),
    );
    const repliesTo = Map.groupBy(replies, ({ parentId }) => parentId);
    const totals = database.get<{ totalItems: number; totalNoRepliesItems: number }>(
      `SELECT COUNT(*) AS totalItems, COUNT(*) - COUNT(parentId) AS totalNoRepliesItems
       FROM ${this.#table} WHERE pageId = ?`,
      pageId,
    )!;
    return {
      comments: rows.map((row) =>
        toComment(
          row,
          repliesTo.get(row.id)?.map((reply) => toComment(reply)),
        ),
      ),
      ...totals,
    };
  }

  /** Nothing when it is gone, or never was. */
  look(database: Database, id: number): StoredComment | undefined {
    return database.get<StoredComment>(`SELECT * FROM ${this.#table} WHERE id = ?`, id);
  }

  find(database: Database, id: number): StoredComment {
    const comment = this.look(database, id);
    if (!comment) {
      throw notFound({ en: 'There is no such comment', es: 'Ese comentario ya no existe' });
    }
    return comment;
  }

  /** The comment that a reply is meant for. */
  findParent(database: Database, pageId: number, id: number): StoredComment {
    const parent = this.find(database, id);
    if (parent.pageId !== pageId || parent.parentId !== null) {
      throw notFound({ en: 'There is no such comment', es: 'Ese comentario ya no existe' });
    }
    return parent;
  }

  /** Whom an answer is for: the comment's author, and whoever else wrote below it last. */
  addressees(database: Database, { id, userId }: StoredComment, authorId: number): Set<number> {
    const last = database.get<Pick<StoredComment, 'userId'>>(
      `SELECT userId FROM ${this.#table} WHERE parentId = ? AND userId <> ? ORDER BY id DESC LIMIT 1`,
      id,
      authorId,
    );
    return new Set([userId, last?.userId ?? userId]);
  }

  /** Adds what the request carries, if its author may write now. Part of a transaction. */
  add(
    database: Database,
    author: Account,
    place: { readonly pageId: number; readonly parentId?: number },
    fields: Fields,
  ): Comment {
    const comment = readComment(fields);
    const last = database.get<{ since: string }>(
      `SELECT since FROM ${this.#table}Pauses WHERE userId = ?`,
      author.id,
    );
    if (last && Date.now() - Date.parse(last.since) < PAUSE) {
      throw badRequest('You must wait 30 seconds between comments');
    }
    const date = new Date().toISOString();
    database.run(
      `REPLACE INTO ${this.#table}Pauses (userId, since) VALUES (?, ?)`,
      author.id,
      date,
    );
    const { id } = database.run(
      `INSERT INTO ${this.#table} (pageId, userId, parentId, comment, date) VALUES (?, ?, ?, ?, ?)`,
      place.pageId,
      author.id,
      place.parentId,
      comment,
      date,
    );
    return toComment(database.get<Row>(`${this.#select} WHERE c.id = ?`, id)!);
  }

  /** Removes a comment with its replies, and what was told of them. Part of a transaction. */
  remove(database: Database, id: number): void {
    forgetComments(database, this.#table, 'id = ?1 OR parentId = ?1', id);
    database.run(`DELETE FROM ${this.#table} WHERE id = ?`, id);
  }
}
