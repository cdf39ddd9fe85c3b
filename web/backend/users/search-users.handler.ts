import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { SearchUsersQuery } from '@kernel/queries/users.queries';
import type { UserSearchResult } from '@kernel/records/user';

/** An empty text finds nobody: stores ask for it when what they have found counts no more. */
@Service()
export class SearchUsersHandler extends restHandler(SearchUsersQuery, async (rest, { query }) => {
  if (!query) return { users: [] };
  return rest.get('users/search', {
    query: { searchValue: query },
    reply: ({ users }: { users: UserSearchResult[] }) => ({ users }),
  });
}) {}
