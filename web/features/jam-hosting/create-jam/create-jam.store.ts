import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { CreateJamUseCase } from '@backend/jams/save-jam.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import { GetPersonalDataUploadQuery } from '@kernel/queries/account.queries';
import { CheckIfJamUrlExistsQuery } from '@kernel/queries/jams.queries';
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

  withMethods((store, queryBus = inject(QueryBus), creation = inject(CreateJamUseCase)) => {
    /** Between the steps, somebody else may have taken the address. */
    const create = async (jam: NewJam) => {
      const query = new CheckIfJamUrlExistsQuery({ url: jam.url });
      if ((await queryBus.execute(query)).doesExist) {
        throw new Error($localize`:@@jam-hosting.url.taken:This URL is not available`);
      }
      return creation.execute(jam);
    };

    return {
      nextStep: () => patchState(store, ({ currentStep }) => ({ currentStep: currentStep + 1 })),
      previousStep: () =>
        patchState(store, ({ currentStep }) => ({ currentStep: currentStep - 1 })),

      resolvePersonalData: () =>
        store.load('visitor', () => queryBus.execute(new GetPersonalDataUploadQuery()), {
          onSuccess: (profile) => patchState(store, { profile }),
        }),

      createJam: (jam: NewJam, outcome: Outcome<{ jamId: number }>) =>
        store.send('creation', create(jam), outcome),
    };
  }),
);
