import type { AsyncValidatorFn } from '@angular/forms';
import { SearchUsersQuery } from '@kernel/queries/users.queries';
import type { QueryBus } from '@kernel/queries/query-bus';
import type { UserSearchResult } from '@kernel/records/user';
import { catchError, from, map, of, switchMap, tap, timer } from 'rxjs';

/** In milliseconds, after the last key. */
const PAUSE = 250;

/** Whom a typed name means: a nick, the word in a profile's address, or a user's number. */
const meansUser =
  (name: string) =>
  ({ id, nick, urlIdentifier }: UserSearchResult): boolean =>
    [nick, urlIdentifier, `${id}`].some((word) => word?.toLowerCase() === name.toLowerCase());

/**
 * Accepts a name only when it means one user, who is handed to `found`. The errors are
 * `unknownUser` and, where several have the nick, `severalUsers`.
 */
export function developerValidator(
  queryBus: QueryBus,
  found: (user: UserSearchResult | undefined) => void,
): AsyncValidatorFn {
  return ({ value }) => {
    const name = String(value).trim();
    found(undefined);
    return timer(PAUSE).pipe(
      switchMap(() => from(queryBus.execute(new SearchUsersQuery({ query: name })))),
      map(({ users }) => users.filter(meansUser(name))),
      tap((users) => users.length === 1 && found(users[0])),
      map(({ length }) => {
        if (length === 1) return null;
        return length ? { severalUsers: true } : { unknownUser: true };
      }),
      catchError(() => of({ unreachable: true })),
    );
  };
}
