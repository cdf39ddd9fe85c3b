/*
 * Loads the preview of a jam's winners and sends the request that ends the jam. The two run under
 * separate names, so the dialog can show a failed preview while finishing remains possible.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { FinishJamUseCase } from '@backend/jams/jams.use-cases';
import { GetJamResultsPreviewQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { JamWinners } from '@kernel/records/jam';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

export const FinishJamDialogStore = signalStore(
  withState<{ readonly resultsPreview: JamWinners }>({ resultsPreview: [] }),

  withRequests<'preview' | 'finish'>(),

  withMethods((store, queryBus = inject(QueryBus), finishing = inject(FinishJamUseCase)) => ({
    getResultsPreview: (jamId: number): Promise<void> =>
      store.load('preview', () => queryBus.execute(new GetJamResultsPreviewQuery({ jamId })), {
        // The answer is patched in as it is, so it must carry its list under the state's own key,
        // resultsPreview.
        onSuccess: (found) => patchState(store, found),
        // The dialog tells, once it is opened.
        onError: () => undefined,
      }),

    finishJam: (jamId: number, outcome: Outcome<void>): Promise<void> =>
      store.send('finish', finishing.execute({ jamId }), outcome),
  })),
);
