import type { FastifyInstance } from 'fastify';
import { isBanned, type Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { staff } from '../frame/caller.ts';
import { forbidden, notFound } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';

/** The reason that a request gives, if whoever sends it may report at all. */
export function readReason(informer: Account, fields: Fields): string {
  if (isBanned(informer)) throw forbidden('Banned users are not able to create reports');
  return fields.text('reason', { min: 1, max: 1000 });
}

/** Lets staff discard the reports in a table, once they have dealt with them. */
export function allowDiscarding(
  app: FastifyInstance,
  database: Database,
  path: string,
  table: string,
): void {
  app.delete(`${path}/:id`, { onRequest: staff }, ({ params }) => {
    const id = new Fields(params).integer('id');
    const { changes } = database.transaction(() =>
      database.run(`DELETE FROM ${table} WHERE id = ?`, id),
    );
    if (!changes) throw notFound('There is no such report');
    return {};
  });
}
