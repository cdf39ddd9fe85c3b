/*
 * Takes reports on users from anybody signed in, and lets staff read and discard them. The rules
 * common to all kinds of report come from the shared helpers; only the table and the SQL naming
 * the reported user are given here.
 */
import { readAccount } from '../accounts/account.ts';
import { signedIn } from '../frame/caller.ts';
import { Fields } from '../frame/fields.ts';
import type { Resource } from '../frame/resource.ts';
import { addReport, allowDiscarding, allowReading } from '../reports/report.ts';

/**
 * The pair is unique, so an informer has one report on a user until it is removed. That index
 * starts with `userId`, hence the second one for `informerId`.
 */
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
    app.post('/api/users-reports', { onRequest: signedIn }, (request) => {
      // Finds the account first, so an unknown id ends the request before a report is written.
      const { id } = readAccount(database, new Fields(request.body), 'userId');
      addReport(database, 'user', { userId: id }, request);
      return {};
    });

    // These are pieces of SQL for a larger query, in which `report` stands for a row of `table`.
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
