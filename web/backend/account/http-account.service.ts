/*
 * Carries out the account port over REST. A method turns its arguments into one request, names the
 * errors that certain statuses stand for and, where the caller needs an answer, gives the reply
 * its shape. Names change here where the backend has its own, such as `twoFactorCode` for `code`.
 */
import { Service } from '@angular/core';
import { on } from '@backend/rest/failure-rules';
import { stylesText } from '@backend/rest/fields';
import { restPort } from '@backend/rest/rest-port';
import {
  BannedProfileUpdateError,
  EmailAlreadyExistsError,
  IncorrectPasswordError,
  InvalidCssError,
  InvalidEmailError,
  InvalidParameterError,
  InvalidTwoFactorCodeError,
  InvalidUserDataError,
} from '@kernel/errors/domain-errors';
import { AccountService } from '@kernel/ports/account.service';
import type { ProfileField } from '@kernel/profiles/profile-fields';

@Service()
export class HttpAccountService extends restPort(AccountService, (rest) => ({
  setApiKeyExpiration: (apiKey, expiration) =>
    rest.put('auth/api-key-expiration', {
      body: { apiKey, expiration },
      failures: [on(400, InvalidParameterError)],
    }),

  deleteApiKey: (apiKey) => rest.delete('auth/api-key', { query: { apiKey } }),

  authorizeApiKey: (pollToken) => rest.put('auth/authorize-cli', { body: { pollToken } }),

  // All sections travel in one field, as the text that `stylesText` makes of them.
  updateProfileCss: (sections) =>
    rest.put('users/update-profile-styles', {
      body: { styles: stylesText(sections) },
      failures: [on(400, InvalidCssError)],
    }),

  deleteAccount: (password, twoFactorCode) =>
    rest.delete('auth/delete-account', {
      query: { password, twoFactorCode },
      failures: [on(400, IncorrectPasswordError)],
    }),

  // `|| undefined` leaves an empty `interests` or `country` out of the form, while the other
  // fields are passed as they are. `satisfies` makes the compiler ask for an entry here when
  // `ProfileField` grows.
  updateUser: (profile) =>
    rest.put('users/update-profile', {
      form: {
        nick: profile.nick,
        twitter: profile.twitter,
        web: profile.web,
        youtube: profile.youtube,
        interests: profile.interests || undefined,
        biography: profile.biography,
        country: profile.country || undefined,
        avatar: profile.avatar,
        banner: profile.banner,
        urlIdentifier: profile.urlIdentifier,
      } satisfies Record<ProfileField, unknown>,
      // The backend answers with the stored pictures only, so the rest is taken from what was
      // sent. `nick` is a value object and has to become a string again.
      reply: (stored: { newAvatar: string; newBanner: string }) => ({
        ...profile,
        nick: profile.nick.toPrimitives(),
        avatar: stored.newAvatar,
        banner: stored.newBanner,
      }),
      failures: [on(400, InvalidUserDataError), on(403, BannedProfileUpdateError)],
    }),

  updatePassword: (newPassword, currentPassword) =>
    rest.post('auth/update-password', {
      body: { newPassword, currentPassword },
      failures: [on(400, IncorrectPasswordError)],
    }),

  updateCommentsActive: (commentsActive) =>
    rest.put('users/change-comments-active', { body: { commentsActive } }),

  login2FAOauth: (code, temporalToken) =>
    rest.post('auth/login-2fa-oauth', {
      body: { twoFactorCode: code, temporalToken },
      // Changes nothing; it is there to give the reply its type.
      reply: (signedIn: { access_token: string }) => signedIn,
      failures: [on(400, InvalidTwoFactorCodeError)],
    }),

  // Without a password the field is undefined, and JSON leaves it out.
  disableTwoFactor: (code, password) =>
    rest.post('auth/disable-2fa', {
      body: { twoFactorCode: code, password },
      failures: [on(400, InvalidTwoFactorCodeError)],
    }),

  confirmTwoFactor: (code) =>
    rest.post('auth/activate-2fa', {
      body: { twoFactorCode: code },
      failures: [on(400, InvalidTwoFactorCodeError)],
    }),

  enableTwoFactor: () =>
    rest.post('auth/enable-2fa', { reply: (enrolment: { qrCode: string }) => enrolment }),

  // The order counts. Both rules fit a 400, so the one that looks for `already` has to come first,
  // or the general one would answer for a taken address, too.
  updateEmail: (newEmail) =>
    rest.post('auth/update-email', {
      body: { newEmail },
      failures: [on(400, EmailAlreadyExistsError, 'already'), on(400, InvalidEmailError)],
    }),
})) {}
