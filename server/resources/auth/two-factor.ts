/*
 * Turns two-factor login on and off for the signed-in account. Enabling stores a sealed secret
 * while has2fa stays 0, activating sets has2fa once a code fits, and disabling clears both. The
 * last two change what the token says about the account, so they answer with a new one.
 */
import { findAccount, type Account } from '../../accounts/account.ts';
import { isPassword } from '../../accounts/passwords.ts';
import { isTwoFactorCode, newTwoFactorSecret, qrCodeOf } from '../../accounts/two-factor.ts';
import { signedIn } from '../../frame/caller.ts';
import { badRequest } from '../../frame/errors.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';

/** Enrolment in two steps: a code to scan, then proof that the app shows the right numbers. */
const twoFactor: Resource = {
  routes(app, services) {
    const { database, secrets, tokens } = services;
    const user = { onRequest: signedIn };

    /**
     * Pages learn from their token whether a code is needed, so the answer brings a new one. It ends
     * with the old one, also if that has ended meanwhile.
     */
    const renewToken = async ({ id, session }: Account) => ({
      access_token: await tokens.issue({ ...findAccount(database, id)!, session }),
    });

    app.post('/api/auth/enable-2fa', user, async ({ account }) => {
      if (account.has2fa) {
        throw badRequest({
          en: 'Two-factor authentication is already active',
          es: 'La autenticación de doble factor ya está activada',
        });
      }
      const secret = newTwoFactorSecret();
      const qrCode = await qrCodeOf(secret, account);
      // The account was read before the QR code was awaited, so the statement tests has2fa again
      // and leaves the secret alone if activation came in between. Until activation each call
      // replaces the secret, and an earlier QR code no longer fits.
      database.transaction(() =>
        database.run(
          `UPDATE users SET twoFactorSecret = ?, lastCodeStep = 0, unusedCodesEmail = email
           WHERE id = ? AND has2fa = 0`,
          secrets.seal(secret),
          account.id,
        ),
      );
      return { qrCode };
    });

    app.post('/api/auth/activate-2fa', user, async ({ account, body }) => {
      if (!(await isTwoFactorCode(new Fields(body).text('twoFactorCode'), account, services))) {
        throw badRequest('Invalid 2FA code');
      }
      database.transaction(() =>
        database.run('UPDATE users SET has2fa = 1 WHERE id = ?', account.id),
      );
      return renewToken(account);
    });

    app.post('/api/auth/disable-2fa', user, async ({ account, body }) => {
      const fields = new Fields(body);
      const password = fields.optionalText('password') ?? '';
      // An account without a password hash is confirmed by the code alone. Otherwise the password
      // comes first, and a wrong one ends the check before the code is looked at.
      const isConfirmed =
        (!account.passwordHash || (await isPassword(password, account.passwordHash))) &&
        (await isTwoFactorCode(fields.text('twoFactorCode'), account, services));
      if (!isConfirmed) throw badRequest('Invalid 2FA code or password');
      database.transaction(() =>
        database.run(
          'UPDATE users SET has2fa = 0, twoFactorSecret = NULL WHERE id = ?',
          account.id,
        ),
      );
      return renewToken(account);
    });
  },
};

export default twoFactor;
