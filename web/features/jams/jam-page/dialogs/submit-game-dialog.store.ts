/*
 * Loads the games that may enter a jam as options for a dropdown, and submits the chosen one with
 * its answers. The options begin with a prompt whose value is null, so the dropdown has something
 * to show before the games arrive.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { SubmitExistentGameUseCase } from '@backend/jams/jams.use-cases';
import { GetSuitableGamesForJamQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { SuitableGame } from '@kernel/records/jam';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import type { DropdownOption } from '@ui-kit/dropdown/dropdown.component';

interface SubmitGameState {
  readonly suitableGamesDropdown: readonly DropdownOption<SuitableGame | null>[];
}

/**
 * Taken from the use case, so that a change of its input shows up here as a type error.
 */
type Submission = Parameters<SubmitExistentGameUseCase['execute']>[0];

export const SubmitGameDialogStore = signalStore(
  withState<SubmitGameState>({
    suitableGamesDropdown: [{ label: $localize`:@@jams.submit.select:Select game`, value: null }],
  }),

  withRequests<'games' | 'submission'>(),

  withMethods(
    (store, queryBus = inject(QueryBus), submitting = inject(SubmitExistentGameUseCase)) => ({
      getSuitableGames: (jamId: number): Promise<void> =>
        store.load('games', () => queryBus.execute(new GetSuitableGamesForJamQuery({ jamId })), {
          // Keeps the first option and replaces the rest, so loading twice doesn't double the
          // games: [prompt, A] becomes [prompt, B, C] when B and C are found. The prompt must
          // therefore stay first.
          onSuccess: (games) =>
            patchState(store, ({ suitableGamesDropdown: [prompt] }) => ({
              suitableGamesDropdown: [
                prompt!,
                ...games.map((game) => ({ label: game.title, value: game })),
              ],
            })),
        }),

      submitExistentGame: (submission: Submission, outcome: Outcome<void>): Promise<void> =>
        store.send('submission', submitting.execute(submission), outcome),
    }),
  ),
);
