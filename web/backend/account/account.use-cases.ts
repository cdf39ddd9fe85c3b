/*
 * Gives the account's actions their use cases. Each one names a port, a check for every field of
 * the input, and a function that hands the checked values to the port. A check may also change the
 * type: `text` and `password` turn a string into a value object, so the function doesn't see quite
 * what the caller passed in.
 */
import { Service } from '@angular/core';
import {
  css,
  each,
  email,
  isKebabCase,
  must,
  oneOf,
  optional,
  password,
  string,
  text,
  unchecked,
} from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import { guard } from '@kernel/domain/guard';
import { AccountService, API_KEY_EXPIRATIONS } from '@kernel/ports/account.service';
import { EmailService } from '@kernel/ports/email.service';
import { PasswordRecoveryService } from '@kernel/ports/password-recovery.service';
import type { ProfileField } from '@kernel/profiles/profile-fields';
import { PROFILE_SECTIONS } from '@kernel/styles/page-sections';

@Service()
export class AuthorizeApiKeyUseCase extends useCase(
  AccountService,
  { pollToken: string },
  (accountService, { pollToken }) => accountService.authorizeApiKey(pollToken),
) {}

@Service()
export class DeleteApiKeyUseCase extends useCase(
  AccountService,
  { apiKey: string },
  (accountService, { apiKey }) => accountService.deleteApiKey(apiKey),
) {}

@Service()
export class SetApiKeyExpirationUseCase extends useCase(
  AccountService,
  { apiKey: string, expiration: oneOf(API_KEY_EXPIRATIONS, 'invalid expiration string') },
  (accountService, { apiKey, expiration }) =>
    accountService.setApiKeyExpiration(apiKey, expiration),
) {}

/**
 * The code must not be empty, whereas the token is handed on as it came.
 */
@Service()
export class Confirm2FAOauthUseCase extends useCase(
  AccountService,
  { code: text, temporalToken: unchecked<string>() },
  (accountService, { code, temporalToken }) => accountService.login2FAOauth(code, temporalToken),
) {}

@Service()
export class Confirm2FAUseCase extends useCase(
  AccountService,
  { code: text },
  (accountService, { code }) => accountService.confirmTwoFactor(code),
) {}

/**
 * The password may be left out, and an empty one counts as left out.
 */
@Service()
export class Disable2FAUseCase extends useCase(
  AccountService,
  { code: text, password: optional(text) },
  (accountService, { code, password }) => accountService.disableTwoFactor(code, password),
) {}

@Service()
export class ChangePasswordUseCase extends useCase(
  AccountService,
  { newPassword: password, password },
  (accountService, { newPassword, password }) => {
    // Both are value objects by now. `!==` would compare the objects and not the text in them, so
    // two equal passwords could pass.
    guard('New password must be different from old password', !newPassword.isEqualTo(password));
    return accountService.updatePassword(newPassword, password);
  },
) {}

@Service()
export class ChangeEmailUseCase extends useCase(
  AccountService,
  { newEmail: email },
  (accountService, { newEmail }) => accountService.updateEmail(newEmail),
) {}

@Service()
export class ChangeCommentsActiveUseCase extends useCase(
  AccountService,
  { commentsActive: unchecked<boolean>() },
  (accountService, { commentsActive }) => accountService.updateCommentsActive(commentsActive),
) {}

/**
 * Null and undefined are refused, so a caller that changes only the nick still has to pass both
 * pictures along, as a string where there is no new file.
 */
const picture = (name: string) =>
  must<File | string>(
    `${name} must be a file or a string`,
    (picture) => picture instanceof File || typeof picture === 'string',
  );

/**
 * The order of the fields counts, because the message comes from the first check that fails. A
 * biography of 300 characters passes and one of 301 doesn't; an empty one is fine, and so is an
 * empty `urlIdentifier`. `satisfies` keeps the list complete: a new `ProfileField` doesn't compile
 * until it has a check here.
 */
@Service()
export class UpdateUserUseCase extends useCase(
  AccountService,
  {
    biography: must<string>(
      'Biograpy is max 300 characters',
      (text) => !text || text.length <= 300,
    ),
    avatar: picture('Avatar'),
    banner: picture('Banner'),
    urlIdentifier: must<string | null | undefined>(
      'Url identifier must be kebab case',
      (word) => !word || isKebabCase(word),
    ),
    nick: text,
    ...each(
      ['twitter', 'web', 'youtube', 'interests', 'country'],
      unchecked<string | null | undefined>(),
    ),
  } satisfies Record<ProfileField, unknown>,
  (accountService, profile) => accountService.updateUser(profile),
) {}

/**
 * The checks are made from the list of sections, so a section added there is checked without a
 * change here. One that is undefined is refused.
 */
@Service()
export class UpdateProfileCssUseCase extends useCase(
  AccountService,
  each(PROFILE_SECTIONS, css),
  (accountService, styles) => accountService.updateProfileCss(styles),
) {}

@Service()
export class SendConfirmationEmailUseCase extends useCase(EmailService, {}, (emailService) =>
  emailService.sendConfirmationEmail(),
) {}

@Service()
export class SendPasswordRecoveryEmailUseCase extends useCase(
  EmailService,
  { email },
  (emailService, { email }) => emailService.sendPasswordRecoveryEmail(email),
) {}

@Service()
export class VerifyEmailUseCase extends useCase(
  EmailService,
  { hash: text },
  (emailService, { hash }) => emailService.verifyEmail(hash),
) {}

/**
 * The checked input goes to the port as one object, not as separate arguments.
 */
@Service()
export class ResetPasswordUseCase extends useCase(
  PasswordRecoveryService,
  { hash: string, newPassword: password },
  (passwordRecoveryService, recovery) => passwordRecoveryService.resetPassword(recovery),
) {}

/**
 * The port that the use case calls is not in this list.
 */
export const resetPasswordProviders = [ResetPasswordUseCase];
