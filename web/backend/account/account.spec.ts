/*
 * Checks the account's use cases, queries and services by the requests they send, with the HTTP
 * services put in behind the ports. An entry of the first table holds a call, the method and path
 * it has to send and, where they matter, the body, a sample reply with what the caller gets from
 * it, and the errors that failures turn into. The second table pairs a message with input that is
 * refused with it. `profile` and `noStyles` serve both tables; an entry that needs other values
 * spreads them into a new object.
 */
import { inject } from '@angular/core';
import { common, httpPassing, testOperations, testRefusals } from '@backend/testing/operations';
import * as errors from '@kernel/errors/domain-errors';
import { AccountService } from '@kernel/ports/account.service';
import { EmailService } from '@kernel/ports/email.service';
import { PasswordRecoveryService } from '@kernel/ports/password-recovery.service';
import { GetPersonalDataQuery, GetPersonalDataUploadQuery } from '@kernel/queries/account.queries';
import { GetPersonalDataHandler, GetPersonalDataUploadHandler } from './account.handlers';
import * as useCases from './account.use-cases';
import { HttpAccountService } from './http-account.service';
import { HttpEmailService } from './http-email.service';
import { HttpPasswordRecoveryService } from './http-password-recovery.service';

/**
 * `useExisting` makes the port an alias of the HTTP service: whoever injects the port gets that
 * same instance.
 */
const providers = [
  { provide: AccountService, useExisting: HttpAccountService },
  { provide: EmailService, useExisting: HttpEmailService },
  { provide: PasswordRecoveryService, useExisting: HttpPasswordRecoveryService },
];

const avatar = new File(['avatar'], 'avatar.png', { type: 'image/png' });
/**
 * The empty fields differ in what becomes of them. `twitter` and `biography` are sent as empty
 * strings, `interests` and `country` are left out of the form, and so is `youtube`, which is null.
 */
const profile = {
  nick: 'Ada',
  twitter: '',
  web: 'https://ada.example',
  youtube: null,
  interests: '',
  biography: '',
  country: '',
  avatar,
  banner: 'banner-large.webp?1',
  urlIdentifier: 'ada-1815',
};
/**
 * An entry for every section, because a missing one is refused. An empty section is sent as the
 * text `{}`.
 */
const noStyles = {
  background: {},
  biography: {},
  column: {},
  comments: {},
  profileBackground: {},
  titles: {},
  userInfo: {},
};
/**
 * `isBanned` is added by the two replies below, once false and once true, and has to come back as
 * `hasBan`.
 */
const userData = {
  id: 3,
  nick: 'Ada',
  email: 'ada@quorvel.test',
  role: 'USER',
  isEmailVerified: true,
};

describe('account', () => {
  testOperations(providers, [
    {
      call: () => inject(useCases.AuthorizeApiKeyUseCase).execute({ pollToken: 'poll' }),
      sends: 'PUT auth/authorize-cli',
      body: { pollToken: 'poll' },
    },
    {
      // The plus sign has to be escaped. Bare in a query it is commonly read as a space, and `a+b`
      // would then name another key.
      call: () => inject(useCases.DeleteApiKeyUseCase).execute({ apiKey: 'a+b' }),
      sends: 'DELETE auth/api-key?apiKey=a%2Bb',
    },
    {
      call: () =>
        inject(useCases.SetApiKeyExpirationUseCase).execute({
          apiKey: 'key',
          expiration: 'never',
        }),
      sends: 'PUT auth/api-key-expiration',
      body: { apiKey: 'key', expiration: 'never' },
      fails: { ...common, 400: errors.InvalidParameterError },
    },
    {
      // The styles are JSON within JSON: a section is text of its own, and the object around the
      // sections is turned into text again. `JSON.stringify` keeps the order of the keys, so
      // sections in another order would give another string.
      call: () =>
        inject(useCases.UpdateProfileCssUseCase).execute({
          ...noStyles,
          titles: { color: 'red' },
        }),
      sends: 'PUT users/update-profile-styles',
      body: {
        styles: JSON.stringify({
          background: '{}',
          biography: '{}',
          column: '{}',
          titles: '{"color":"red"}',
          profileBackground: '{}',
          userInfo: '{}',
          comments: '{}',
        }),
      },
      fails: { ...common, 400: errors.InvalidCssError },
    },
    {
      // The body is a form, since it carries a file, and is listed as pairs. Seven of the ten
      // fields are sent. The reply brings only the two pictures; the rest of the result is the
      // profile that went in, so the `File` gives way to `a-large.webp` and the banner loses its
      // `?1`.
      call: () => inject(useCases.UpdateUserUseCase).execute(profile),
      sends: 'PUT users/update-profile',
      body: [
        ['nick', 'Ada'],
        ['twitter', ''],
        ['web', 'https://ada.example'],
        ['biography', ''],
        ['avatar', avatar],
        ['banner', 'banner-large.webp?1'],
        ['urlIdentifier', 'ada-1815'],
      ],
      reply: { newAvatar: 'a-large.webp', newBanner: 'banner-large.webp' },
      gives: { ...profile, avatar: 'a-large.webp', banner: 'banner-large.webp' },
      fails: {
        ...common,
        400: errors.InvalidUserDataError,
        403: errors.BannedProfileUpdateError,
      },
    },
    {
      // The two differ only in the case of one letter, which is enough for them to count as
      // different passwords.
      call: () =>
        inject(useCases.ChangePasswordUseCase).execute({
          newPassword: 'new password',
          password: 'New password',
        }),
      sends: 'POST auth/update-password',
      body: { newPassword: 'new password', currentPassword: 'New password' },
      fails: { ...common, 400: errors.IncorrectPasswordError },
    },
    {
      call: () => inject(useCases.ChangeCommentsActiveUseCase).execute({ commentsActive: false }),
      sends: 'PUT users/change-comments-active',
      body: { commentsActive: false },
    },
    {
      // A 400 has two meanings here, told apart by the message: one with `already` in it says that
      // the address is taken, any other that it is invalid.
      call: () => inject(useCases.ChangeEmailUseCase).execute({ newEmail: 'ada@quorvel.test' }),
      sends: 'POST auth/update-email',
      body: { newEmail: 'ada@quorvel.test' },
      fails: {
        ...common,
        '400 This email already exists': errors.EmailAlreadyExistsError,
        400: errors.InvalidEmailError,
      },
    },
    {
      call: () =>
        inject(useCases.Confirm2FAOauthUseCase).execute({ code: '123456', temporalToken: 'temp' }),
      sends: 'POST auth/login-2fa-oauth',
      body: { twoFactorCode: '123456', temporalToken: 'temp' },
      reply: { access_token: 'token' },
      gives: { access_token: 'token' },
      fails: { ...common, 400: errors.InvalidTwoFactorCodeError },
    },
    {
      // Goes straight to the port, as there is no input to check.
      call: () => inject(AccountService).enableTwoFactor(),
      sends: 'POST auth/enable-2fa',
      reply: { qrCode: '<svg/>' },
      gives: { qrCode: '<svg/>' },
    },
    {
      call: () => inject(useCases.Confirm2FAUseCase).execute({ code: '123456' }),
      sends: 'POST auth/activate-2fa',
      body: { twoFactorCode: '123456' },
      fails: { ...common, 400: errors.InvalidTwoFactorCodeError },
    },
    {
      // An empty password counts as none: the body holds the code alone.
      call: () => inject(useCases.Disable2FAUseCase).execute({ code: '123456', password: '' }),
      sends: 'POST auth/disable-2fa',
      body: { twoFactorCode: '123456' },
      fails: { ...common, 400: errors.InvalidTwoFactorCodeError },
    },
    {
      // Called without a password or a code, so the path has no query.
      call: () => inject(AccountService).deleteAccount(),
      sends: 'DELETE auth/delete-account',
      fails: { ...common, 400: errors.IncorrectPasswordError },
    },
    {
      call: () => inject(useCases.SendConfirmationEmailUseCase).execute(),
      sends: 'POST auth/send-confirmation-email',
    },
    {
      // This entry and the next two expect `httpPassing` in place of `common`, in line with the
      // failure rule their services name.
      call: () =>
        inject(useCases.SendPasswordRecoveryEmailUseCase).execute({ email: 'ada@quorvel.test' }),
      sends: 'POST auth/send-password-recovery',
      body: { email: 'ada@quorvel.test' },
      fails: httpPassing,
    },
    {
      call: () => inject(useCases.VerifyEmailUseCase).execute({ hash: 'hash' }),
      sends: 'POST auth/verify-email',
      body: { hash: 'hash' },
      fails: httpPassing,
    },
    {
      call: () =>
        inject(useCases.ResetPasswordUseCase).execute({ hash: 'hash', newPassword: '12345678' }),
      sends: 'POST auth/reset-password',
      body: { hash: 'hash', password: '12345678' },
      fails: httpPassing,
    },
    {
      // `strikes` is in the reply but not in the result, because `personalData` takes over only
      // the fields it knows.
      call: () => inject(GetPersonalDataHandler).handle(new GetPersonalDataQuery()),
      sends: 'GET auth/personal-data',
      reply: { userData: { ...userData, isBanned: false, strikes: 0 } },
      gives: { ...userData, hasBan: false },
    },
    {
      call: () => inject(GetPersonalDataUploadHandler).handle(new GetPersonalDataUploadQuery()),
      sends: 'GET auth/personal-data-upload',
      reply: {
        userData: { ...userData, isBanned: true },
        uploadedGamesLastMonth: 2,
        waitingGames: 3,
      },
      gives: { ...userData, hasBan: true, gamesUploadedLastMonth: 2, waitingGames: 3 },
    },
  ]);

  // `inject` works only in an injection context. The helper therefore returns a function that
  // calls it when the entry is run, not while the table is being built.
  const updateUser = (changes: Partial<typeof profile>) => () =>
    inject(useCases.UpdateUserUseCase).execute({ ...profile, ...changes });
  // The new password comes first, then the current one.
  const changePassword = (newPassword: string, password: string) => () =>
    inject(useCases.ChangePasswordUseCase).execute({ newPassword, password });

  // Three of the profiles have an empty `nick` as well, which would be refused by itself. That the
  // other message is expected shows the order of the checks: `biography`, `avatar` and
  // `urlIdentifier` come before `nick`. The values lie just past the limits: 301 characters where
  // 300 are allowed, and 7 where 8 are needed.
  testRefusals(providers, [
    [
      'invalid expiration string',
      () =>
        inject(useCases.SetApiKeyExpirationUseCase).execute({
          apiKey: 'key',
          expiration: '2 months' as never,
        }),
    ],
    ['Biograpy is max 300 characters', updateUser({ biography: 'a'.repeat(301), nick: '' })],
    ['Avatar must be a file or a string', updateUser({ avatar: undefined, nick: '' })],
    ['Url identifier must be kebab case', updateUser({ urlIdentifier: 'ada--1815', nick: '' })],
    ['value must not be empty', updateUser({ nick: '' })],
    ['password must be 8 characters min', changePassword('long enough', '1234567')],
    [
      'New password must be different from old password',
      changePassword('the same one', 'the same one'),
    ],
    [
      'email must be a well-formed email',
      () => inject(useCases.ChangeEmailUseCase).execute({ newEmail: 'ada' }),
    ],
    [
      'The CSS JSON Must be a valid JSON',
      () =>
        inject(useCases.UpdateProfileCssUseCase).execute({
          ...noStyles,
          column: undefined as never,
        }),
    ],
  ]);
});
