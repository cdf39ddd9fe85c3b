/*
 * Lets staff ban and strike users. Both routes go the same way: `findCulprit` loads the user and
 * compares ranks, the fields are checked, and one transaction settles the report, changes the row
 * and notifies the user. A wrong field is thus refused before anything is written, and a failure
 * within the transaction undoes the steps before it.
 */
import { readAccount, type Account } from '../../accounts/account.ts';
import { isStaff, staff } from '../../frame/caller.ts';
import { forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { notify } from '../../notifications/notify.ts';
import { settleReport } from '../../reports/report.ts';
import { settleCommentReport } from '../comments-reports.ts';

/** Pages know a permanent ban by this date. */
const PERMANENT = '2033-12-12';

/**
 * Serves both as the list of accepted values and as the source of the parameter type of
 * `endOfBan`; a new length needs a branch there, or it counts as one day.
 */
const LENGTHS = ['1 day', '1 week', '1 month', 'permanent'] as const;

function endOfBan(length: (typeof LENGTHS)[number]): string {
  if (length === 'permanent') return PERMANENT;
  const end = new Date();
  // `setMonth` runs over into the next month where the day doesn't exist: a month from 31 January
  // ends on 3 March, or on 2 March in a leap year.
  if (length === '1 month') end.setMonth(end.getMonth() + 1);
  else end.setDate(end.getDate() + (length === '1 week' ? 7 : 1));
  return end.toISOString();
}

/** What staff do about users who break the rules. */
const bans: Resource = {
  routes(app, services) {
    const { database } = services;

    /** The user a request is about; staff answer to administrators only. */
    const findCulprit = (params: unknown, judge: Account): Account => {
      const account = readAccount(database, new Fields(params), 'userId');
      // A moderator gets 403 for any staff member, himself included; an administrator passes for
      // everybody.
      if (isStaff(account) && judge.role !== 'ADMIN') {
        throw forbidden({
          en: 'Only administrators can strike or ban moderators and administrators',
          es: 'Solo los administradores pueden dar strikes a moderadores y administradores, o banearlos',
        });
      }
      return account;
    };

    /** The report that led to it is one about the user or about a comment. */
    const settle = (fields: Fields): void => {
      settleReport(database, 'usersReports', fields);
      settleCommentReport(database, fields);
    };

    app.post('/api/users/ban/:userId', { onRequest: staff }, ({ params, body, account }) => {
      const { id } = findCulprit(params, account);
      if (id === account.id) {
        // Nobody banned could take the ban back.
        throw forbidden({ en: "You can't ban yourself", es: 'No puedes banearte' });
      }
      const fields = new Fields(body);
      const until = endOfBan(fields.oneOf('until', LENGTHS));
      const reason = fields.text('reason', { min: 1, max: 1000 });
      database.transaction(() => {
        settle(fields);
        // Dates are compared as text, which works because they all begin with year, month and day:
        // '2033-12-12' stays when a one-day ban follows. The `coalesce` is needed since SQLite's
        // `max` gives NULL if one argument is NULL. The reason is replaced even where the older
        // date stays.
        database.run(
          // A shorter ban ends no longer one.
          `UPDATE users SET bannedUntil = max(?, coalesce(bannedUntil, '')), banReason = ?
           WHERE id = ?`,
          until,
          reason,
          id,
        );
        notify(services, id, { type: 'userBanned', reason });
      });
      return {};
    });

    app.put('/api/users/strike/:userId', { onRequest: staff }, ({ params, body, account }) => {
      const { id } = findCulprit(params, account);
      const fields = new Fields(body);
      const reason = fields.text('reason', { min: 1, max: 1000 });
      database.transaction(() => {
        settle(fields);
        // Counting in SQL, not from the account read earlier, keeps two strikes given at the same
        // time from becoming one.
        database.run('UPDATE users SET strikes = strikes + 1 WHERE id = ?', id);
        notify(services, id, { type: 'userStrike', reason });
      });
      return {};
    });
  },
};

export default bans;
