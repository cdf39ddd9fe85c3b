import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetMyJamsQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { withDates } from '../status/derive-jam-status';
import type { ListedJam } from '../status/jam-badges';

interface MyJamsState {
  readonly state: 'idle' | 'loading';
  readonly jamsManaging: readonly ListedJam[];
  readonly jamsParticipating: readonly ListedJam[];
  readonly isLoggedIn: boolean;
}

export const MyJamsStore = signalStore(
  withState<MyJamsState>(() => ({
    state: 'idle',
    jamsManaging: [],
    jamsParticipating: [],
    isLoggedIn: inject(JwtService).loggedIn,
  })),

  withMethods((store, queryBus = inject(QueryBus)) => ({
    async getMyJams({ onError }: Pick<Hooks, 'onError'>): Promise<void> {
      if (!store.isLoggedIn()) return;
      patchState(store, { state: 'loading' });
      const [found, failure] = await toResultPair(queryBus.execute(new GetMyJamsQuery()));
      patchState(store, { state: 'idle' });
      if (failure) return onError(failure);
      const jamsOf = (asHost: boolean) =>
        found.filter(({ isHost }) => isHost === asHost).map(({ jam }) => withDates(jam));
      patchState(store, { jamsManaging: jamsOf(true), jamsParticipating: jamsOf(false) });
    },
  })),
);
