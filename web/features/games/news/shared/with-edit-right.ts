/*
 * Gives a signal store what it needs to know about a visitor who may write news. State starts
 * without any rights, `fetchPermissions` replaces them with the answer to a query, and `canEdit`
 * follows from them. Edition mode is a separate switch that starts out off.
 */
import { computed, inject } from '@angular/core';
import {
  patchState,
  signalStoreFeature,
  withComputed,
  withMethods,
  withState,
} from '@ngrx/signals';
import { JwtService } from '@kernel/auth/jwt.service';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { Role } from '@kernel/environment/app-constants';
import { GetPersonalDataAboutGameQuery } from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';

interface Visitor {
  readonly isLoggedIn: boolean;
  readonly permissions: { readonly isDev: boolean; readonly role: Role };
  /** The visitor writes instead of reading. */
  readonly editionMode: boolean;
}

/** Whether the visitor may write the game's news, and does so at the moment. */
export function withEditRight() {
  // Angular's `inject` works inside the state factory because it runs while the store is being
  // created.
  return signalStoreFeature(
    withState<Visitor>(() => ({
      isLoggedIn: inject(JwtService).loggedIn,
      permissions: { isDev: false, role: 'USER' },
      editionMode: false,
    })),

    withComputed(({ permissions }) => ({
      canEdit: computed(() => permissions().isDev || permissions().role === 'ADMIN'),
    })),

    withMethods((store, queryBus = inject(QueryBus)) => ({
      toggleEditionMode: () =>
        patchState(store, ({ editionMode }) => ({ editionMode: !editionMode })),

      async fetchPermissions({ gameId }: { gameId: number }): Promise<void> {
        const [visitor, failure] = await toResultPair(
          queryBus.execute(new GetPersonalDataAboutGameQuery({ gameId })),
        );
        // A failure ends here without touching the state: before any successful answer, `canEdit`
        // stays false. The returned promise still resolves, so callers learn nothing of the
        // failure.
        if (failure) return console.error(failure);
        const { role, isDeveloper: isDev } = visitor;
        // Replaces both rights together. Role USER with `isDeveloper` true makes `canEdit` true,
        // and so does ADMIN with `isDeveloper` false.
        patchState(store, { permissions: { role, isDev } });
      },
    })),
  );
}
