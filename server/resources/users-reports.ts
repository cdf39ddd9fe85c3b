import { findAccount } from '../accounts/account.ts';
import { signedIn } from '../frame/caller.ts';
import { badRequest, notFound } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { allowDiscarding, allowReading, readReason } from '../reports/report.ts';

const usersReports: Resource = {
  schema: [
    `CREATE TABLE usersReports (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      informerId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      reason TEXT NOT NULL,
      date TEXT NOT NULL,
      UNIQUE (userId, informerId)
    ) STRICT;
    CREATE INDEX usersReportsOfInformer ON usersReports (informerId);`,
  ],

  routes(app, { database }) {
    app.post('/api/users-reports', { onRequest: signedIn }, ({ account, body }) => {
      const fields = new Fields(body);
      const reason = readReason(fields);
      const culprit = findAccount(database, fields.integer('userId'));
      if (!culprit) throw notFound({ en: 'There is no such user', es: 'Ese usuario no existe' });
      const { changes } = database.transaction(() =>
        database.run(
          `INSERT OR IGNORE INTO usersReports (userId, informerId, reason, date)
           VALUES (?, ?, ?, ?)`,
          culprit.id,
          account.id,
          reason,
          new Date().toISOString(),
        ),
      );
      if (!changes) throw badRequest('You already reported this user');
      return {};
    });

    allowReading(app, database, '/api/users-reports', {
      table: 'usersReports',
      join: 'JOIN users ON users.id = report.userId',
      about: `'user', json_object('id', users.id, 'avatar', users.avatar, 'name', users.nick)`,
      searched: 'users.nick',
    });
    allowDiscarding(app, database, '/api/users-reports', 'usersReports');
  },
};

export default usersReports;
