import { generateSecret, generateURI, verify } from 'otplib';
import QRCode from 'qrcode';
import type { Secrets } from '../data/secrets.ts';
import type { Account } from './account.ts';

export const newTwoFactorSecret = (): string => generateSecret();

/** Whether the user's authenticator app shows this code now, or did a moment ago. */
export async function isTwoFactorCode(
  code: string,
  account: Account,
  secrets: Secrets,
): Promise<boolean> {
  if (!account.twoFactorSecret || !/^\d{6}$/.test(code)) return false;
  const secret = secrets.unseal(account.twoFactorSecret);
  return (await verify({ secret, token: code, epochTolerance: 30 })).valid;
}

/** The picture to scan with an authenticator app; its text is the key, for typing it in. */
export async function qrCodeOf(secret: string, account: Account): Promise<string> {
  const address = generateURI({ issuer: 'Quorvel Games', label: account.email, secret });
  const picture = await QRCode.toDataURL(address, { width: 480, margin: 2 });
  return `<img src="${picture}" alt="${secret}" width="240" height="240">`;
}
