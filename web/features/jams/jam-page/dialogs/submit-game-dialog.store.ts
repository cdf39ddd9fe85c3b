import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { SubmitExistentGameUseCase } from '@backend/jams/jams.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GetSuitableGamesForJamQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { SuitableGame } from '@kernel/records/jam';
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';

interface SubmitGameState {
  readonly state: 'idle' | 'loading';
  readonly suitableGamesDropdown: readonly DropdownOption<SuitableGame | null>[];
}

type Submission = Parameters<SubmitExistentGameUseCase['execute']>[0];

export const SubmitGameDialogStore = signalStore(
  withState<SubmitGameState>({
    state: 'idle',
    suitableGamesDropdown: [{ label: $localize`:@@jams.submit.select:Select game`, value: null }],
  }),

  withMethods(
    (store, queryBus = inject(QueryBus), submitting = inject(SubmitExistentGameUseCase)) => ({
      async getSuitableGames(jamId: number): Promise<void> {
        patchState(store, { state: 'loading' });
        const [games, failure] = await toResultPair(
          queryBus.execute(new GetSuitableGamesForJamQuery({ jamId })),
        );
        patchState(store, { state: 'idle' });
        if (failure) return console.error(failure);
        const options = games.map((game) => ({ label: game.title, value: game }));
        patchState(store, ({ suitableGamesDropdown }) => ({
          suitableGamesDropdown: [...suitableGamesDropdown, ...options],
        }));
      },

      async submitExistentGame(submission: Submission, hooks: Hooks): Promise<void> {
        patchState(store, { state: 'loading' });
        const [, failure] = await toResultPair(submitting.execute(submission));
        patchState(store, { state: 'idle' });
        if (failure) hooks.onError(failure);
        else hooks.onSuccess();
      },
    }),
  ),
);
