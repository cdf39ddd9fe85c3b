/*
 * Answers a user search with one GET request: the query's text travels as `searchValue`, and of
 * the reply only `users` is handed on.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { SearchUsersQuery } from '@kernel/queries/users.queries';
import type { UserSearchResult } from '@kernel/records/user';

@Service()
export class SearchUsersHandler extends restHandler(SearchUsersQuery, (rest, { query }) =>
  rest.get('users/search', {
    query: { searchValue: query },
    reply: ({ users }: { users: UserSearchResult[] }) => ({ users }),
  }),
) {}
