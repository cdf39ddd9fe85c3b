import type { Email } from '@kernel/domain/email';
import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Port } from '@kernel/domain/port';

/** Mails with links in them, and the address that a link confirms. */
export abstract class EmailService extends Port {
  abstract verifyEmail(hash: NonEmptyString): Promise<void>;
  abstract sendPasswordRecoveryEmail(email: Email): Promise<void>;
  abstract sendConfirmationEmail(): Promise<void>;
}
