/*
 * Ties each read of account data to the parameters it takes, the result it gives and a text name,
 * by extending what `defineQuery` returns. The two types are erased at compile time, so of the
 * three only the name remains at run time.
 */
import { defineQuery } from '@kernel/domain/query';
import type {
  ApiKey,
  PersonalData,
  PersonalDataUpload,
  PersonalProfile,
} from '@kernel/records/account';
import type { NotificationsPage } from '@kernel/records/notification';

export class GetPersonalProfileQuery extends defineQuery<void, PersonalProfile>(
  'get-personal-profile',
) {}

export class GetPersonalDataQuery extends defineQuery<void, PersonalData>('get-personal-data') {}

export class GetPersonalDataUploadQuery extends defineQuery<void, PersonalDataUpload>(
  'get-personal-data-upload',
) {}

/** The newest notifications, or the next ones older than the one called `before`. */
export class GetNotificationsQuery extends defineQuery<{ before?: number }, NotificationsPage>(
  'get-notifications',
) {}

export class GetUserApiKeysQuery extends defineQuery<void, { apiKeys: ApiKey[] }>(
  'get-user-api-keys',
) {}

export class CheckIfUserUrlIdentifierExistsQuery extends defineQuery<
  { urlIdentifier: string },
  { doesExist: boolean }
>('check-if-user-url-identifier-exists') {}

/**
 * The result is `void`, so no verdict comes back as data.
 */
export class VerifyPasswordRecoveryQuery extends defineQuery<{ hash: string }, void>(
  'verify-password-recovery',
) {}

/**
 * `authState` is typed as plain text, so the compiler does not catch a misspelled state in a
 * comparison.
 */
export class CheckTessolinTokenValidityQuery extends defineQuery<
  { pollToken: string },
  { authState: string }
>('check-tessolin-token-validity') {}
