import { pageOf } from '../data/page-of.ts';
import { signedIn, staff } from '../frame/caller.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { allowDiscarding } from '../reports/report.ts';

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
    app.post('/api/bug-reports', { onRequest: signedIn }, ({ account, body }) => {
      const description = new Fields(body).text('bug', { min: 1, max: 10_000 });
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
