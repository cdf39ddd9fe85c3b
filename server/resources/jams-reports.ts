/*
 * Takes reports about jams from signed-in accounts and offers them for reading and discarding. The
 * table holds at most one report per jam and informer, and a report goes when either of them is
 * deleted. The work itself lies with shared helpers, which learn the table and its columns from
 * here.
 */
import { signedIn } from '../frame/caller.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { visibleJam } from '../jams/jam.ts';
import { addReport, allowDiscarding, allowReading } from '../reports/report.ts';

const jamsReports: Resource = {
  schema: [
    `CREATE TABLE jamsReports (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      jamId INTEGER NOT NULL REFERENCES jams (id) ON DELETE CASCADE,
      informerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      reason TEXT NOT NULL,
      date TEXT NOT NULL,
      UNIQUE (jamId, informerId)
    ) STRICT;
    CREATE INDEX jamsReportsOfInformer ON jamsReports (informerId);`,
  ],

  routes(app, { database }) {
    app.post('/api/jams-reports', { onRequest: signedIn }, (request) => {
      const { account, body } = request;
      // The id that gets stored comes from the jam that was found, not straight from the body.
      const { id } = visibleJam(database, new Fields(body).integer('jamId'), account);
      addReport(database, 'jam', { jamId: id }, request);
      return {};
    });

    // These pieces of SQL must fit together: the join names the reports' row "report", and the
    // other two rely on the joined jams.
    allowReading(app, database, '/api/jams-reports', {
      table: 'jamsReports',
      join: 'JOIN jams ON jams.id = report.jamId',
      about: `'jam', json_object(
        'id', jams.id, 'icon', jams.icon, 'name', jams.name, 'bannedSince', jams.bannedSince
      )`,
      searched: 'jams.name',
    });
    allowDiscarding(app, database, '/api/jams-reports', 'jamsReports');
  },
};

export default jamsReports;
