/*
 * Gives administrators a searchable list of accounts and lets them edit, delete and unban users.
 * The `admin` guard runs on each route before its handler, so the handlers check only what
 * concerns the account in question. Edits and unbans write inside a transaction, while deletion is
 * left to `removeAccount`.
 */
import {
  findAccountByEmail,
  isBanned,
  readAccount,
  readEmail,
  readNick,
  ROLES,
  type Account,
} from '../../accounts/account.ts';
import { keepAnAdministrator, removeAccount } from '../../users/removal.ts';
import { pageOf } from '../../data/page-of.ts';
import { changeRow } from '../../data/rows.ts';
import { admin } from '../../frame/caller.ts';
import { badRequest, forbidden } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { changeEmail } from '../auth/mail-links.ts';

/**
 * The list query selects every column, password hash and two-factor secret included, so this
 * choice of fields is what keeps them out of the answer. A ban that has run out is shown as null,
 * though its date is still in the row.
 */
const toListed = (account: Account) => ({
  id: account.id,
  avatar: account.avatar,
  banner: account.banner,
  email: account.email,
  nick: account.nick,
  role: account.role,
  // The panel shows the day as it comes.
  registerDate: account.registerDate.slice(0, 'yyyy-mm-dd'.length),
  strikes: account.strikes,
  bannedUntil: isBanned(account) ? account.bannedUntil : null,
});

/** What administrators do with other people's accounts. */
const userAdministration: Resource = {
  routes(app, services) {
    const { database } = services;

    app.get('/api/users', { onRequest: admin }, ({ query }) => {
      const { rows, totalItems } = pageOf<Account>(database, query, {
        columns: '*',
        from: 'users',
        order: 'id DESC',
        searched: 'nick',
        numbered: 'id',
      });
      return { users: rows.map(toListed), totalItems };
    });

    app.put('/api/users/edit', { onRequest: admin }, ({ body }) => {
      const fields = new Fields(body);
      const account = readAccount(database, fields, 'id');
      // What is not sent stays: its owner may have changed it since the panel showed it.
      const role = fields.has('role') ? fields.oneOf('role', ROLES) : account.role;
      const nick = fields.has('nick') ? readNick(fields) : account.nick;
      const email = fields.has('email') ? readEmail(fields, 'email') : account.email;
      database.transaction(() => {
        // Comes before the row changes and in the same transaction, so a refusal leaves nick,
        // email and role as they were.
        if (role !== 'ADMIN') keepAnAdministrator(database, account.id);
        const owner = findAccountByEmail(database, email);
        // An address that is sent back unchanged finds the account itself, which is no conflict.
        if (owner && owner.id !== account.id) {
          throw badRequest('This email is already registered');
        }
        changeRow(database, 'users', account.id, { nick, email, role });
        if (email.toLowerCase() === account.email.toLowerCase()) return;
        changeEmail(account, email, services);
      });
      return {};
    });

    app.delete('/api/users/:userId', { onRequest: admin }, async ({ params, account }) => {
      const user = readAccount(database, new Fields(params), 'userId');
      if (user.id === account.id) throw forbidden("You can't remove yourself!");
      await removeAccount(services, user);
      return {};
    });

    app.post('/api/users/unban/:userId', { onRequest: admin }, ({ params }) => {
      const { id } = readAccount(database, new Fields(params), 'userId');
      database.transaction(() =>
        database.run('UPDATE users SET bannedUntil = NULL, banReason = NULL WHERE id = ?', id),
      );
      return {};
    });
  },
};

export default userAdministration;
