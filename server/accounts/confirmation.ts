import type { Secrets } from '../data/secrets.ts';
import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import type { Account } from './account.ts';
import { isPassword } from './passwords.ts';
import { isTwoFactorCode } from './two-factor.ts';

/** For deletions: the query must carry the password and the second factor that the account has. */
export async function confirmIdentity(
  account: Account,
  query: unknown,
  secrets: Secrets,
): Promise<void> {
  const fields = new Fields(query);
  const password = fields.optionalText('password') ?? '';
  const code = fields.optionalText('twoFactorCode') ?? '';
  const isConfirmed =
    (!account.passwordHash || (await isPassword(password, account.passwordHash))) &&
    (!account.has2fa || (await isTwoFactorCode(code, account, secrets)));
  if (!isConfirmed) throw badRequest('The password or 2FA code is not correct');
}
