/*
 * Stores bug reports of signed-in users and lets staff list and discard them. A report outlives
 * its sender: deleting the account sets informerId to NULL.
 */
import { pageOf } from '../data/page-of.ts';
import { signedIn, staff } from '../frame/caller.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { Tries } from '../frame/tries.ts';
import { allowDiscarding } from '../reports/report.ts';

/** From one account. */
const MOST_A_DAY = 30;

const bugReports: Resource = {
  schema: [
    `CREATE TABLE bugReports (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      informerId INTEGER REFERENCES users (id) ON DELETE SET NULL,
      description TEXT NOT NULL,
      date TEXT NOT NULL
    ) STRICT;
    CREATE INDEX bugReportsOfInformer ON bugReports (informerId);`,
  ],

  routes(app, { database }) {
    // The span is in minutes, 24 * 60 = 1440 for a day.
    const sent = new Tries(MOST_A_DAY, 24 * 60, {
      en: `You can report ${MOST_A_DAY} bugs a day. Write the next one tomorrow.`,
      es: `Puedes informar de ${MOST_A_DAY} errores al día. Escribe el siguiente mañana.`,
    });

    app.post('/api/bug-reports', { onRequest: signedIn }, async ({ account, body }) => {
      const description = new Fields(body).text('bug', { min: 1, max: 10_000 });
      // Runs after the text is read, so a refused text uses up no try, and before the insert, so
      // that nothing beyond the thirtieth is stored.
      await sent.count(`${account.id}`);
      database.transaction(() =>
        database.run(
          'INSERT INTO bugReports (informerId, description, date) VALUES (?, ?, ?)',
          account.id,
          description,
          new Date().toISOString(),
        ),
      );
      return {};
    });

    app.get('/api/bug-reports', { onRequest: staff }, ({ query }) => {
      // The LEFT JOIN keeps reports whose sender is gone, with NULL as informer. The date is
      // stored in UTC and listed in UTC too, cut to the minute.
      const { rows, totalItems } = pageOf(database, query, {
        // Staff read the date as it comes. The sender is named by what finds the profile.
        columns: `bugReports.id, description, strftime('%Y-%m-%d %H:%M', date) AS date,
          COALESCE(users.urlIdentifier, CAST(users.id AS TEXT)) AS informer`,
        from: 'bugReports LEFT JOIN users ON users.id = informerId',
        order: 'bugReports.id DESC',
      });
      return { reports: rows, total: totalItems };
    });

    allowDiscarding(app, database, '/api/bug-reports', 'bugReports');
  },
};

export default bugReports;
