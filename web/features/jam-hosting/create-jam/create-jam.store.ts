import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { CreateJamUseCase } from '@backend/jams/save-jam.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import { GetPersonalDataUploadQuery } from '@kernel/queries/account.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { PersonalData } from '@kernel/records/account';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import type { NewJam } from './new-jam';

interface CreateJamState {
  readonly isLoggedIn: boolean;
  /** Absent until loaded. */
  readonly profile: PersonalData | undefined;
  readonly currentStep: number;
}

/** Where a host is in the wizard, and whether there is one for the visitor. */
export const CreateJamStore = signalStore(
  withState<CreateJamState>(() => ({
    isLoggedIn: inject(JwtService).loggedIn,
    profile: undefined,
    currentStep: 1,
  })),
  withRequests<'visitor' | 'creation'>(),

  withMethods((store, queryBus = inject(QueryBus), creation = inject(CreateJamUseCase)) => ({
    nextStep: () => patchState(store, ({ currentStep }) => ({ currentStep: currentStep + 1 })),
    previousStep: () => patchState(store, ({ currentStep }) => ({ currentStep: currentStep - 1 })),

    resolvePersonalData: () =>
      store.load('visitor', () => queryBus.execute(new GetPersonalDataUploadQuery()), {
        onSuccess: (profile) => patchState(store, { profile }),
      }),

    /**
     * The server refuses an address that somebody else has taken between the steps. To ask it first
     * would tell whoever has heard no answer that their own jam is in the way.
     */
    createJam: (jam: NewJam, outcome: Outcome<{ jamId: number }>) =>
      store.send('creation', creation.execute(jam), outcome),
  })),
);
