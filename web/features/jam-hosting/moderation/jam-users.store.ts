/*
 * Loads the participants of a jam one page at a time and repeats successful changes on the rows it
 * holds, so that accepting or removing someone needs no new load. Both changes run under the
 * request name 'change', apart from the loading under 'users'.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { AcceptJamUserUseCase, RemoveJamUserUseCase } from '@backend/jams/jams.use-cases';
import { GetJamUsersQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { JamParticipant } from '@kernel/records/jam';
import { withPages } from '@kernel/requests/with-pages';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

/** Who takes part in a jam, page by page. */
export const JamUsersStore = signalStore(
  withState({ jamUsers: [] as readonly JamParticipant[] }),
  withRequests<'users' | 'change'>(),
  withPages(50),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      accepting = inject(AcceptJamUserUseCase),
      removing = inject(RemoveJamUserUseCase),
    ) => ({
      // An empty name is left out of the filters instead of being sent as an empty string.
      getJamUsers: (jamId: number, name: string) =>
        store.loadPage(
          'users',
          (paging) =>
            queryBus.execute(
              new GetJamUsersQuery({ jamId, ...paging, filters: name ? { name } : {} }),
            ),
          { onSuccess: ({ users }) => patchState(store, { jamUsers: users }) },
        ),

      acceptJamUser: (jamId: number, userId: number, outcome: Outcome<void>) =>
        store.send('change', accepting.execute({ jamId, userId }), {
          ...outcome,
          // Rows are patched before the caller's onSuccess, which may therefore read the new
          // state. Only the accepted user gets a new object; the other rows keep theirs.
          onSuccess: () => {
            patchState(store, ({ jamUsers }) => ({
              jamUsers: jamUsers.map((user) =>
                user.id === userId ? { ...user, accepted: true } : user,
              ),
            }));
            outcome.onSuccess?.();
          },
        }),

      removeJamUser: (jamId: number, userId: number, outcome: Outcome<void>) =>
        store.send('change', removing.execute({ jamId, userId }), {
          ...outcome,
          // Row and total shrink together, for example from 3 rows of 21 to 2 rows of 20. Nobody
          // is fetched to fill the gap; that is left to the caller.
          onSuccess: () => {
            patchState(store, ({ jamUsers, totalItems }) => ({
              jamUsers: jamUsers.filter(({ id }) => id !== userId),
              totalItems: totalItems - 1,
            }));
            outcome.onSuccess?.();
          },
        }),
    }),
  ),
);
