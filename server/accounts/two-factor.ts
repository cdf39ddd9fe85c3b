import { generateSecret, generateURI, verify } from 'otplib';
import QRCode from 'qrcode';
import type { Services } from '../frame/services.ts';
import { Tries } from '../frame/tries.ts';
import type { Account } from './account.ts';

export const newTwoFactorSecret = (): string => generateSecret();

/** For one account's codes, from anywhere: who gets this far knows the password. */
const tries = new Tries(10, 15);

/** Whether the user's authenticator app shows this code now, or did a moment ago. It works once. */
export async function isTwoFactorCode(
  code: string,
  account: Account,
  { database, secrets }: Services,
): Promise<boolean> {
  if (!account.twoFactorSecret || !/^\d{6}$/.test(code)) return false;
  await tries.count(account.twoFactorSecret);
  const secret = secrets.unseal(account.twoFactorSecret);
  const result = await verify({ secret, token: code, epochTolerance: 30 });
  if (!result.valid || !('timeStep' in result)) return false;
  const { timeStep } = result;
  const { changes } = database.transaction(() =>
    database.run(
      'UPDATE users SET lastCodeStep = ? WHERE id = ? AND lastCodeStep < ?',
      timeStep,
      account.id,
      timeStep,
    ),
  );
  if (!changes) return false;
  await tries.forget(account.twoFactorSecret);
  return true;
}

/** The same for signing in, which shows that the codes are the user's own. */
export async function isSignInCode(
  code: string,
  account: Account,
  services: Services,
): Promise<boolean> {
  if (!(await isTwoFactorCode(code, account, services))) return false;
  const { database } = services;
  database.transaction(() =>
    database.run('UPDATE users SET unusedCodesEmail = NULL WHERE id = ?', account.id),
  );
  return true;
}

/** The picture to scan with an authenticator app; its text is the key, for typing it in. */
export async function qrCodeOf(secret: string, account: Account): Promise<string> {
  const address = generateURI({ issuer: 'Quorvel Games', label: account.email, secret });
  const picture = await QRCode.toDataURL(address, { width: 480, margin: 2 });
  return `<img src="${picture}" alt="${secret}" width="240" height="240">`;
}
