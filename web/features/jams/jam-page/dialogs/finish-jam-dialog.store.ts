import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { FinishJamUseCase } from '@backend/jams/jams.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetJamResultsPreviewQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { JamWinners } from '@kernel/records/jam';

export const FinishJamDialogStore = signalStore(
  withState<{ readonly resultsPreview: JamWinners }>({ resultsPreview: [] }),

  withMethods((store, queryBus = inject(QueryBus), finishing = inject(FinishJamUseCase)) => ({
    async getResultsPreview(jamId: number): Promise<void> {
      const [found, failure] = await toResultPair(
        queryBus.execute(new GetJamResultsPreviewQuery({ jamId })),
      );
      if (failure) console.error(failure);
      else patchState(store, found);
    },

    async finishJam(jamId: number, hooks: Hooks): Promise<void> {
      const [, failure] = await toResultPair(finishing.execute({ jamId }));
      if (failure) hooks.onError(failure);
      else hooks.onSuccess();
    },
  })),
);
