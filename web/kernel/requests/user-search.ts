import { computed, inject, signal } from '@angular/core';
import { QueryBus } from '@kernel/queries/query-bus';
import { SearchUsersQuery } from '@kernel/queries/users.queries';
import type { UserSearchResult } from '@kernel/records/user';
import type { Outcome } from './with-requests';

interface Found {
  readonly users: readonly UserSearchResult[];
}

interface Requests<Name extends string> {
  load<Result>(name: Name, ask: () => Promise<Result>, outcome: Outcome<Result>): Promise<void>;
}

/**
 * A search for people to choose from, of a store with `withRequests`: it waits under `name`.
 * Whoever is `chosen` already is not offered.
 */
export function userSearch<Name extends string>(
  store: Requests<Name>,
  name: Name,
  chosen: () => readonly { readonly id: number | undefined }[],
  find?: (query: string) => Promise<Found>,
) {
  const queryBus = inject(QueryBus);
  const ask = find ?? ((query: string) => queryBus.execute(new SearchUsersQuery({ query })));
  const found = signal<Found['users']>([]);
  return {
    results: computed(() => {
      const ids = new Set(chosen().map(({ id }) => id));
      return found().filter(({ id }) => !ids.has(id));
    }),

    /** An empty text finds nobody. A failure changes nothing: the next letter asks again. */
    search: (query: string): Promise<void> =>
      store.load(name, async () => (query ? ask(query) : { users: [] }), {
        onSuccess: ({ users }) => found.set(users),
        onError: () => undefined,
      }),
  };
}
