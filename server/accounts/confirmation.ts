import { badRequest } from '../frame/errors.ts';
import { Fields } from '../frame/fields.ts';
import type { Services } from '../frame/services.ts';
import type { Account } from './account.ts';
import { isPassword } from './passwords.ts';
import { isTwoFactorCode } from './two-factor.ts';

const hasPassword = async ({ passwordHash }: Account, fields: Fields) =>
  !passwordHash || (await isPassword(fields.optionalText('password') ?? '', passwordHash));

/** For deletions: the query must carry the password and the second factor that the account has. */
export async function confirmIdentity(
  account: Account,
  query: unknown,
  services: Services,
): Promise<void> {
  const fields = new Fields(query);
  const code = fields.optionalText('twoFactorCode') ?? '';
  const isConfirmed =
    (await hasPassword(account, fields)) &&
    (!account.has2fa || (await isTwoFactorCode(code, account, services)));
  if (!isConfirmed) throw badRequest('The password or 2FA code is not correct');
}

/** For deletions that are no great loss: the password is enough. */
export async function confirmPassword(account: Account, query: unknown): Promise<void> {
  const isConfirmed = await hasPassword(account, new Fields(query));
  if (!isConfirmed) throw badRequest('The password is not correct');
}
