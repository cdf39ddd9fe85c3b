import type { CssJson } from '@kernel/domain/css-json';
import type { Email } from '@kernel/domain/email';
import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import type { Password } from '@kernel/domain/password';
import { Port } from '@kernel/domain/port';
import type { ProfileSection } from '@kernel/styles/page-sections';

export const API_KEY_EXPIRATIONS = ['1 month', '3 months', '6 months', 'never'] as const;

export type ApiKeyExpiration = (typeof API_KEY_EXPIRATIONS)[number];

interface ProfileTexts {
  /** An empty text clears these three and the address word. */
  twitter?: string | null;
  web?: string | null;
  youtube?: string | null;
  urlIdentifier?: string | null;
  /** JSON text of a list of texts. */
  interests?: string | null;
  biography: string;
  /** A code of the countries' table. */
  country?: string | null;
}

/** The public profile as its user edits it: a text stands for the picture in use. */
export interface ProfileChanges extends ProfileTexts {
  nick: NonEmptyString;
  avatar: File | string;
  banner: File | string;
}

/** The public profile once it is saved, with the stored names of its pictures. */
export interface SavedProfile extends ProfileTexts {
  nick: string;
  avatar: string;
  banner: string;
}

/** The signed-in user's own account. */
export abstract class AccountService extends Port {
  abstract setApiKeyExpiration(apiKey: string, expiration: ApiKeyExpiration): Promise<void>;
  abstract deleteApiKey(apiKey: string): Promise<void>;
  /** Signs in the command-line tool that waits with this token. */
  abstract authorizeApiKey(pollToken: string): Promise<void>;
  abstract updateProfileCss(styles: Record<ProfileSection, CssJson>): Promise<void>;
  abstract deleteAccount(password?: Password, twoFactorCode?: NonEmptyString): Promise<void>;
  abstract updateUser(profile: ProfileChanges): Promise<SavedProfile>;
  abstract updatePassword(newPassword: Password, currentPassword: Password): Promise<void>;
  abstract updateCommentsActive(commentsActive: boolean): Promise<void>;
  /** Ends a sign-in with an outside provider. */
  abstract login2FAOauth(
    code: NonEmptyString,
    temporalToken: string,
  ): Promise<{ access_token: string }>;
  abstract disableTwoFactor(code: NonEmptyString, password?: NonEmptyString): Promise<void>;
  abstract confirmTwoFactor(code: NonEmptyString): Promise<void>;
  /** `qrCode` is the markup of the picture to scan. */
  abstract enableTwoFactor(): Promise<{ qrCode: string }>;
  abstract updateEmail(newEmail: Email): Promise<void>;
}
