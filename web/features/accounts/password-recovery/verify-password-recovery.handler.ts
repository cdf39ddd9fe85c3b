import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { VerifyPasswordRecoveryQuery } from '@kernel/queries/account.queries';

/** Fails when the mailed link is not valid, or no longer. */
@Service()
export class VerifyPasswordRecoveryHandler extends restHandler(
  VerifyPasswordRecoveryQuery,
  (rest, { hash }) =>
    rest.post('auth/verify-password-hash', { body: { hash }, failures: [httpPassing] }),
) {}
