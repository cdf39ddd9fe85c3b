import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import {
  CheckIfUserUrlIdentifierExistsQuery,
  GetUserApiKeysQuery,
} from '@kernel/queries/account.queries';
import type { ApiKey } from '@kernel/records/account';

@Service()
export class CheckIfUserUrlIdentifierExistsHandler extends restHandler(
  CheckIfUserUrlIdentifierExistsQuery,
  (rest, { urlIdentifier }) =>
    rest.get('users/url-identifier-exists', {
      query: { urlIdentifier },
      reply: ({ alreadyExists }: { alreadyExists: boolean }) => ({ doesExist: alreadyExists }),
      failures: [httpPassing],
    }),
) {}

@Service()
export class GetUserApiKeysHandler extends restHandler(GetUserApiKeysQuery, (rest) =>
  rest.get('auth/api-keys', { reply: (apiKeys: ApiKey[]) => ({ apiKeys: [...apiKeys] }) }),
) {}
