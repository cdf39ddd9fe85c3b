/*
 * Answers a signed-in user's requests about their own account: reading it, changing its address or
 * password, and deleting it. Each route runs the signedIn hook first, and its handler works on the
 * account it finds in the request. That object shows the account as it was when the request began,
 * so the address and password routes check again inside their transaction, after their awaits,
 * before they write. Mails about a new address and the closing of sockets wait until the change is
 * committed.
 */
import type { ProfileField } from '../../../web/kernel/profiles/profile-fields.ts';
import {
  endSignIns,
  findAccount,
  isBanned,
  readEmail,
  refuseTaken,
  type Account,
} from '../../accounts/account.ts';
import { confirmIdentity } from '../../accounts/confirmation.ts';
import { hashPassword, isPassword } from '../../accounts/passwords.ts';
import { removeAccount } from '../../users/removal.ts';
import { bearerOf, signedIn } from '../../frame/caller.ts';
import { badRequest, forbidden, signedOut } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import { languageOf } from '../../frame/language.ts';
import type { Resource } from '../../frame/resource.ts';
import { changeEmail } from './mail-links.ts';

/**
 * Picks the fields that may leave the server, so the password hash stays behind. Boolean() turns
 * the stored 0 or 1 into false or true for the JSON.
 */
const toUserData = (account: Account) => ({
  id: account.id,
  email: account.email,
  nick: account.nick,
  role: account.role,
  isBanned: isBanned(account),
  isEmailVerified: Boolean(account.isEmailVerified),
});

/** The signed-in user's own account. */
const ownAccount: Resource = {
  routes(app, services) {
    const { database, outbox, sockets, tokens } = services;
    const user = { onRequest: signedIn };

    app.get('/api/auth/personal-data', user, ({ account }) => ({ userData: toUserData(account) }));

    app.get('/api/auth/personal-data-upload', user, ({ account }) => {
      const since = new Date();
      since.setMonth(since.getMonth() - 1);
      // An aggregate without GROUP BY yields one row even when nothing matches, so a user without
      // games gets two zeros, not missing fields.
      return {
        userData: toUserData(account),
        ...database.get<object>(
          `SELECT COUNT(*) AS uploadedGamesLastMonth,
             (SELECT COUNT(*) FROM pendingGames WHERE developerId = ?1) AS waitingGames
           FROM games WHERE developerId = ?1 AND launchDate > ?2`,
          account.id,
          since.toISOString(),
        ),
      };
    });

    app.get('/api/auth/personal-profile', user, async (request) => {
      const { account } = request;
      // Mails come in the language of the pages that their reader opened last.
      const language = languageOf(request);
      // sendLink builds the address in its mails from this column. Comparing first spares a write
      // on calls where nothing has changed.
      if (language !== account.language) {
        database.transaction(() =>
          database.run('UPDATE users SET language = ? WHERE id = ?', language, account.id),
        );
      }
      // The satisfies clause makes the compiler complain when a ProfileField is added but not
      // answered here.
      return {
        personal: {
          id: account.id,
          role: account.role,
          email: account.email,
          isEmailVerified: Boolean(account.isEmailVerified),
          is2FAEnabled: Boolean(account.has2fa),
        },
        user: {
          nick: account.nick,
          avatar: account.avatar,
          banner: account.banner,
          urlIdentifier: account.urlIdentifier,
          biography: account.biography,
          country: account.country,
          interests: account.interests,
          twitter: account.twitter,
          web: account.web,
          youtube: account.youtube,
          commentsActive: Boolean(account.commentsActive),
        } satisfies Record<ProfileField | 'commentsActive', unknown>,
        // Every page begins with this call, so here is where tokens stay fresh.
        access_token: await tokens.renew(bearerOf(request), account),
      };
    });

    app.post('/api/auth/update-email', user, async (request) => {
      const { account, body } = request;
      // Accounts made through an outside provider start with a null passwordHash. They can get a
      // password by the recovery mail.
      if (!account.passwordHash) {
        throw forbidden({
          en: 'Your account has no password',
          es: 'Tu cuenta no tiene contraseña',
        });
      }
      const email = readEmail(new Fields(body), 'newEmail');
      await outbox.admit(email, request, () => refuseTaken(database, email, account));
      // Other requests may run during the await above and take the address, so it is checked again
      // here. changeEmail relies on its caller for the transaction.
      database.transaction(() => {
        refuseTaken(database, email, account);
        changeEmail(account, email, services);
      });
      return {};
    });

    // Ends the user's sessions elsewhere; this one goes on with the new token.
    app.post('/api/auth/update-password', user, async ({ account, body }) => {
      const fields = new Fields(body);
      // Read before the slow hash comparison. The range is the same as in reset-password.
      const newPassword = fields.text('newPassword', { min: 8, max: 200 });
      if (!(await isPassword(fields.text('currentPassword'), account.passwordHash))) {
        throw badRequest('The current password is not correct');
      }
      const passwordHash = await hashPassword(newPassword);
      // If a password reset has ended the sign-ins during the awaits above, the session in the
      // WHERE clause is out of date and no row changes.
      database.transaction(() => {
        const { changes } = database.run(
          'UPDATE users SET passwordHash = ? WHERE id = ? AND session = ?',
          passwordHash,
          account.id,
          account.session,
        );
        // Meanwhile the owner has got a new one by mail, to keep this sender out.
        if (!changes) throw signedOut();
        endSignIns(database, account);
      });
      sockets.disconnect(account.id);
      // Read again, because the account from the request still carries the session that has just
      // been ended.
      return { access_token: await tokens.issue(findAccount(database, account.id)!) };
    });

    app.delete('/api/auth/delete-account', user, async ({ account, query }) => {
      // Has to finish before the removal starts; if it throws, the account stays untouched.
      await confirmIdentity(account, query, services);
      await removeAccount(services, account);
      return {};
    });
  },
};

export default ownAccount;
