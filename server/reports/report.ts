import type { FastifyInstance } from 'fastify';
import type { Database } from '../data/database.ts';
import { pageOf } from '../data/page-of.ts';
import { staff } from '../frame/caller.ts';
import { notFound } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';

/** The reason that a request gives. */
export function readReason(fields: Fields): string {
  return fields.text('reason', { min: 1, max: 1000 });
}

/** Nobody is punished twice for one report: a colleague may have been faster. */
export function mustBeOpen(database: Database, table: string, fields: Fields): void {
  if (!fields.has('reportId')) return;
  if (!database.get(`SELECT 1 FROM ${table} WHERE id = ?`, fields.integer('reportId'))) {
    throw notFound({
      en: 'Somebody else has already dealt with this report',
      es: 'Otra persona ya se ha encargado de este reporte',
    });
  }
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
