/*
 * Sends a password reset as a single POST; the backend knows `newPassword` as `password`, so the
 * field is renamed on the way.
 */
import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import { PasswordRecoveryService } from '@kernel/ports/password-recovery.service';

@Service()
export class HttpPasswordRecoveryService extends restPort(PasswordRecoveryService, (rest) => ({
  resetPassword: ({ hash, newPassword }) =>
    rest.post('auth/reset-password', {
      body: { hash, password: newPassword },
      failures: [httpPassing],
    }),
})) {}
