/*
 * Answers the two queries about the people of a jam over REST. Both turn the reply into an object
 * with a users list, so the asker does not depend on the server's own names.
 */
import { Service } from '@angular/core';
import { on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { JamNotFoundError } from '@kernel/errors/domain-errors';
import { GetJamUsersQuery, SearchJamUsersQuery } from '@kernel/queries/jams.queries';
import type { JamParticipant } from '@kernel/records/jam';
import type { UserSearchResult } from '@kernel/records/user';

@Service()
export class SearchJamUsersHandler extends restHandler(
  SearchJamUsersQuery,
  (rest, { query, jamId }) =>
    rest.get(`jams/${jamId}/search-users`, {
      query: { searchValue: query },
      // Keeps the users alone. The query ad in jam 5 asks for jams/5/search-users?searchValue=ad.
      reply: ({ users }: { users: UserSearchResult[] }) => ({ users }),
    }),
) {}

@Service()
export class GetJamUsersHandler extends restHandler(
  GetJamUsersQuery,
  (rest, { jamId, page, limit, filters }) =>
    rest.get(`jams/${jamId}/participants`, {
      query: { page, ...filters, limit },
      // The server says participants where the query's result says users; the total is passed on
      // for the pager.
      reply: (found: { participants: JamParticipant[]; totalItems: number }) => ({
        users: found.participants,
        totalItems: found.totalItems,
      }),
      failures: [on(404, JamNotFoundError), only401],
    }),
) {}
