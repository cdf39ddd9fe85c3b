import type { Password } from '@kernel/domain/password';
import { Port } from '@kernel/domain/port';

export abstract class PasswordRecoveryService extends Port {
  /** `hash` comes from the link in the mail. */
  abstract resetPassword(recovery: { hash: string; newPassword: Password }): Promise<void>;
}
