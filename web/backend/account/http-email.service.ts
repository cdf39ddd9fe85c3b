/*
 * Sends the three requests of the email port; two of them name `httpPassing` as their failure
 * rule, while the confirmation email, which takes no input, names none.
 */
import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import { EmailService } from '@kernel/ports/email.service';

@Service()
export class HttpEmailService extends restPort(EmailService, (rest) => ({
  verifyEmail: (hash) =>
    rest.post('auth/verify-email', { body: { hash }, failures: [httpPassing] }),

  sendPasswordRecoveryEmail: (email) =>
    rest.post('auth/send-password-recovery', { body: { email }, failures: [httpPassing] }),

  sendConfirmationEmail: () => rest.post('auth/send-confirmation-email'),
})) {}
