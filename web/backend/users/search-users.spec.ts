/*
 * Pins the request of a user search and its result. The text `a&b` must travel as `a%26b`, since a
 * bare ampersand would begin another parameter.
 */
import { inject } from '@angular/core';
import { testOperations } from '@backend/testing/operations';
import { SearchUsersQuery } from '@kernel/queries/users.queries';
import { SearchUsersHandler } from './search-users.handler';

describe('search of users', () => {
  testOperations(
    [],
    [
      {
        call: () => inject(SearchUsersHandler).handle(new SearchUsersQuery({ query: 'a&b' })),
        sends: 'GET users/search?searchValue=a%26b',
        reply: { users: [{ id: 3 }] },
        gives: { users: [{ id: 3 }] },
      },
    ],
  );
});
