/*
 * Keeps one page of a jam's submissions and the requests that change it. Loading replaces the list
 * with the games of the reply, while a removal edits the list in place once the server has agreed.
 * The two run under separate names, so the view can tell a loading list from a running removal.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { RemoveJamSubmissionUseCase } from '@backend/jams/jams.use-cases';
import { GetJamSubmissionsQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { JamSubmission } from '@kernel/records/jam';
import { withPages } from '@kernel/requests/with-pages';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

/** The games of a jam, page by page, for those who may take them out. */
export const HostedSubmissionsStore = signalStore(
  withState({ jamSubmissions: [] as readonly JamSubmission[] }),
  withRequests<'submissions' | 'change'>(),
  withPages(15),

  withMethods(
    (store, queryBus = inject(QueryBus), removing = inject(RemoveJamSubmissionUseCase)) => ({
      getJamSubmissions: (jamId: number, title: string) =>
        store.loadPage(
          'submissions',
          (paging) =>
            queryBus.execute(new GetJamSubmissionsQuery({ jamId, ...paging, filters: { title } })),
          { onSuccess: ({ games }) => patchState(store, { jamSubmissions: games }) },
        ),

      removeJamSubmission(
        jamId: number,
        game: JamSubmission,
        outcome: Outcome<void>,
      ): Promise<void> {
        const { id: gameId, isPendingGame = false } = game;
        // The caller's callbacks are spread first so that the onSuccess below takes the place of
        // theirs and calls it itself.
        return store.send('change', removing.execute({ jamId, gameId, isPendingGame }), {
          ...outcome,
          onSuccess: () => {
            // Compares by identity and not by id, since a pending and a published game can share a
            // number. The caller has to pass the very object from the list.
            patchState(store, ({ jamSubmissions, totalItems }) => ({
              jamSubmissions: jamSubmissions.filter((other) => other !== game),
              totalItems: totalItems - 1,
            }));
            // Runs after the patch, because the component checks in its callback whether the list
            // is now empty.
            outcome.onSuccess?.();
          },
        });
      },
    }),
  ),
);
