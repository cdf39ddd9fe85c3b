import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Database } from '../data/database.ts';
import { pageOf } from '../data/page-of.ts';
import type { Row } from '../data/rows.ts';
import { staff } from '../frame/caller.ts';
import { badRequest, notFound } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';

/** Keeps what a user reports, with the reason that the request gives. */
export function addReport(
  database: Database,
  what: 'comment' | 'game' | 'jam' | 'user',
  subject: Row,
  { account, body }: FastifyRequest,
): void {
  const report = {
    ...subject,
    informerId: account.id,
    reason: new Fields(body).text('reason', { min: 1, max: 1000 }),
    date: new Date().toISOString(),
  };
  const names = Object.keys(report);
  const { changes } = database.transaction(() =>
    database.run(
      `INSERT OR IGNORE INTO ${what}sReports (${names.join(', ')})
       VALUES (${names.map(() => '?').join(', ')})`,
      ...Object.values(report),
    ),
  );
  // Its table holds one report of each user about the same.
  if (!changes) throw badRequest(`You already reported this ${what}`);
}

/**
 * Takes the report that a request names out of its list, as part of the transaction that does what
 * it asked for: nobody is punished twice for it, however many moderators decide at the same moment.
 * Decisions without a report name none.
 */
export function settleReport<Report>(
  database: Database,
  table: string,
  fields: Fields,
  name = 'reportId',
): Report | undefined {
  const id = fields.optionalInteger(name);
  if (id === undefined) return undefined;
  const report = database.get<Report>(`SELECT * FROM ${table} WHERE id = ?`, id);
  if (!report) {
    throw notFound({
      en: 'This report has already been dealt with',
      es: 'Este reporte ya está resuelto',
    });
  }
  database.run(`DELETE FROM ${table} WHERE id = ?`, id);
  return report;
}

interface ReportList {
  readonly table: string;
  /** Joins what the reports in `report` are about. */
  readonly join: string;
  /** SQL of the JSON fields that tell of it. */
  readonly about: string;
  /** The column in which a search looks. */
  readonly searched: string;
}

/** Lets staff read the reports in a table, the newest first. */
export function allowReading(
  app: FastifyInstance,
  database: Database,
  path: string,
  { table, join, about, searched }: ReportList,
): void {
  app.get(path, { onRequest: staff }, ({ query }) => {
    const { rows, totalItems } = pageOf<{ json: string }>(database, query, {
      columns: `json_object(
        'id', report.id, 'date', report.date, 'reason', report.reason,
        'informer', json_object('id', informer.id, 'name', informer.nick), ${about}
      ) AS json`,
      from: `${table} report JOIN users informer ON informer.id = report.informerId ${join}`,
      order: 'report.id DESC',
      searched,
      numbered: 'report.id',
    });
    return { reports: rows.map(({ json }) => JSON.parse(json)), totalItems };
  });
}

/**
 * Lets staff discard the reports in a table, once they have dealt with them. A colleague may have
 * been faster: what is gone is discarded.
 */
export function allowDiscarding(
  app: FastifyInstance,
  database: Database,
  path: string,
  table: string,
): void {
  app.delete(`${path}/:id`, { onRequest: staff }, ({ params }) => {
    const id = new Fields(params).integer('id');
    database.transaction(() => database.run(`DELETE FROM ${table} WHERE id = ?`, id));
    return {};
  });
}
