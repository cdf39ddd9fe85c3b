import { signedIn } from '../frame/caller.ts';
import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { visibleJam } from '../jams/jam.ts';
import { allowDiscarding, allowReading, readReason } from '../reports/report.ts';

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
    app.post('/api/jams-reports', { onRequest: signedIn }, ({ account, body }) => {
      const fields = new Fields(body);
      const reason = readReason(fields);
      const jam = visibleJam(database, fields.integer('jamId'), account);
      const { changes } = database.transaction(() =>
        database.run(
          `INSERT OR IGNORE INTO jamsReports (jamId, informerId, reason, date)
           VALUES (?, ?, ?, ?)`,
          jam.id,
          account.id,
          reason,
          new Date().toISOString(),
        ),
      );
      if (!changes) throw badRequest('You already reported this jam');
      return {};
    });

    allowReading(app, database, '/api/jams-reports', {
      table: 'jamsReports',
      join: 'JOIN jams ON jams.id = report.jamId',
      about: `'jam', json_object('id', jams.id, 'icon', jams.icon, 'name', jams.name)`,
      searched: 'jams.name',
    });
    allowDiscarding(app, database, '/api/jams-reports', 'jamsReports');
  },
};

export default jamsReports;
