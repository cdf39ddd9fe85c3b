/*
 * Loads the user's jams with one query and splits the answer into those they host and those they
 * only take part in. The request runs under the key 'jams', and the lists are written only on
 * success, so a failed load leaves them as they were.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { JwtService } from '@kernel/auth/jwt.service';
import { GetMyJamsQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { withRequests } from '@kernel/requests/with-requests';
import { withDates } from '../status/derive-jam-status';
import type { ListedJam } from '../status/jam-badges';

interface MyJamsState {
  readonly jamsManaging: readonly ListedJam[];
  readonly jamsParticipating: readonly ListedJam[];
  /**
   * Read when the store is created; nothing in this store changes it later.
   */
  readonly isLoggedIn: boolean;
}

export const MyJamsStore = signalStore(
  withState<MyJamsState>(() => ({
    jamsManaging: [],
    jamsParticipating: [],
    isLoggedIn: inject(JwtService).loggedIn,
  })),

  withRequests<'jams'>(),

  withMethods((store, queryBus = inject(QueryBus)) => ({
    async getMyJams(): Promise<void> {
      // Without a sign-in no query is sent and both lists stay empty.
      if (!store.isLoggedIn()) return;
      await store.load('jams', () => queryBus.execute(new GetMyJamsQuery()), {
        onSuccess: (found) => {
          // Each list also gets its date texts parsed by withDates, as ListedJam needs the raw
          // dates.
          const jamsOf = (asHost: boolean) =>
            found.filter(({ isHost }) => isHost === asHost).map(({ jam }) => withDates(jam));
          patchState(store, { jamsManaging: jamsOf(true), jamsParticipating: jamsOf(false) });
        },
      });
    },
  })),
);
