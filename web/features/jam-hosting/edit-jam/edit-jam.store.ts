/*
 * Holds one jam being edited, together with the games its page shows first and those still to be
 * chosen. Each action goes out through the query bus or a use case under a request name, and its
 * success handler patches the state, from which the computed values follow. getJam has to succeed
 * before the other requests, since they take the jam's id from the state. Games wait in
 * pendingSelection until they are saved, while a removal goes straight to the server.
 */
import { computed, inject } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import {
  AddSubmissionsSelectionUseCase,
  RemoveSubmissionSelectionUseCase,
} from '@backend/jams/jams.use-cases';
import { UpdateJamUseCase } from '@backend/jams/save-jam.use-cases';
import { deriveJamStatus } from '@features/jams/index';
import { JwtService } from '@kernel/auth/jwt.service';
import { AppConstants } from '@kernel/environment/app-constants';
import {
  GenerateJamLateSubmissionCodeQuery,
  GetJamQuery,
  GetJamSubmissionsQuery,
  GetJamSubmissionsSelectionQuery,
} from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { JamSubmission } from '@kernel/records/jam';
import { withPages } from '@kernel/requests/with-pages';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import type { StoredJam } from '../fields/fixed-dates';
import { isSameGame } from '../game-reference';
import type { JamChanges } from './jam-changes';

interface EditJamState {
  /** As it is stored. */
  readonly jam: StoredJam | undefined;
  readonly mode: 'edit' | 'selections';
  /** One page of all games of the jam. */
  readonly submissions: readonly JamSubmission[];
  /**
   * Lives in the store so that paging keeps the current search and a newly created view can start
   * from it.
   */
  readonly submissionsFilters: { readonly title: string };
  /** What the jam's page shows first. */
  readonly submissionsSelection: readonly JamSubmission[];
  /** What is chosen for it and not saved yet. */
  readonly pendingSelection: readonly JamSubmission[];
}

/** A jam while its hosts change it. */
export const EditJamStore = signalStore(
  withState<EditJamState>({
    jam: undefined,
    mode: 'edit',
    submissions: [],
    submissionsFilters: { title: '' },
    submissionsSelection: [],
    pendingSelection: [],
  }),

  withComputed((store, jwt = inject(JwtService)) => ({
    isCreator: computed(() => Number(store.jam()?.creator.id) === Number(jwt.tokenData?.data.id)),
    userHasPassword: computed(() => Boolean(jwt.tokenData?.data.hasPassword)),
    /** Through it, whoever has the link hands in a game whatever the phase. */
    lateSubmissionLink: computed(() => {
      // Before the jam is loaded both values are undefined, and the link is empty, as it is for a
      // jam without a code.
      const { url, lateSubmissionCode } = store.jam() ?? {};
      if (!lateSubmissionCode) return '';
      return `${AppConstants.SERVER}/jams/${url}?lateSubmissionCode=${lateSubmissionCode}`;
    }),
    /** What can still be chosen for the selection. */
    offeredSubmissions: computed(() => {
      // Both lists count as chosen, so a game leaves the offer when it is picked, before it is
      // saved. Filtering touches just the loaded page, which can therefore show fewer games than
      // were fetched: with 7, 8 and 9 loaded, 7 selected and 9 pending, only 8 is offered.
      const chosen = [...store.submissionsSelection(), ...store.pendingSelection()];
      return store.submissions().filter((game) => !chosen.some(isSameGame(game)));
    }),
  })),

  withRequests<'jam' | 'saving' | 'late' | 'selection' | 'choice' | 'submissions'>(),
  withPages(50),

  withMethods((_store, queryBus = inject(QueryBus)) => ({
    /** Its number finds a jam like its address, and stays when hosts change that. */
    async readJam(value: string): Promise<StoredJam> {
      // The value goes out as a url even when it is a number in text form, as editJam passes it.
      // The status is worked out against the clock at the time of reading, so it is as old as the
      // last read.
      const query = new GetJamQuery({ id: { identifiedBy: 'url', value } });
      return deriveJamStatus((await queryBus.execute(query)).jam, new Date());
    },
  })),

  withMethods((store, queryBus = inject(QueryBus)) => ({
    changeMode: (mode: EditJamState['mode']) => patchState(store, { mode }),

    getJam: (urlOrId: string, outcome: Outcome<StoredJam>) =>
      store.load('jam', () => store.readJam(urlOrId), {
        ...outcome,
        // Stands after the spread, so it replaces the caller's handler and has to call that
        // itself. The jam is stored first, which lets the caller already read it from the store.
        onSuccess: (jam) => {
          patchState(store, { jam });
          outcome.onSuccess?.(jam);
        },
      }),

    /** The new code is stored at once. */
    generateLateSubmissionCode: (outcome: Outcome<void>) =>
      store.send(
        'late',
        queryBus.execute(new GenerateJamLateSubmissionCodeQuery({ jamId: store.jam()!.id })),
        {
          ...outcome,
          onSuccess: ({ code }) => {
            // Patches the jam as it is now rather than a copy from before the request. An
            // undefined jam stays undefined instead of becoming an object that holds nothing but a
            // code.
            patchState(store, ({ jam }) => ({ jam: jam && { ...jam, lateSubmissionCode: code } }));
            outcome.onSuccess?.();
          },
        },
      ),

    getSubmissionsSelection: () =>
      store.load(
        'selection',
        () => queryBus.execute(new GetJamSubmissionsSelectionQuery({ jamId: store.jam()!.id })),
        { onSuccess: ({ selection }) => patchState(store, { submissionsSelection: selection }) },
      ),

    // Page and title are read from the store, so callers set them first. The loaded page replaces
    // the previous one.
    getSubmissions: () =>
      store.loadPage(
        'submissions',
        (paging) =>
          queryBus.execute(
            new GetJamSubmissionsQuery({
              jamId: store.jam()!.id,
              ...paging,
              filters: store.submissionsFilters(),
            }),
          ),
        { onSuccess: ({ games }) => patchState(store, { submissions: games }) },
      ),

    // Goes back to the first page, because the old page number may lie beyond the shorter list of
    // a new search. It loads nothing; getSubmissions has to follow.
    search: (title: string) => patchState(store, { submissionsFilters: { title }, page: 1 }),

    addGameToSelection: (game: JamSubmission) =>
      patchState(store, ({ pendingSelection }) => ({
        pendingSelection: [...pendingSelection, game],
      })),

    // Compares by reference, so it needs the very object that pendingSelection holds, not an equal
    // copy.
    removeUnsavedSelection: (game: JamSubmission) =>
      patchState(store, ({ pendingSelection }) => ({
        pendingSelection: pendingSelection.filter((other) => other !== game),
      })),
  })),

  withMethods(
    (
      store,
      updating = inject(UpdateJamUseCase),
      adding = inject(AddSubmissionsSelectionUseCase),
      removing = inject(RemoveSubmissionSelectionUseCase),
    ) => ({
      /**
       * Another host may have changed the jam meanwhile, so the changes are told from what is stored
       * at that moment; there are none when the user would rather keep that.
       */
      editJam(
        changesTo: (stored: StoredJam) => JamChanges | undefined,
        { onSuccess, ...outcome }: Outcome<void>,
      ): Promise<void> {
        const jamId = store.jam()!.id;
        // Resolves to whether anything was sent. When changesTo returns undefined, no update goes
        // out and the result is false, but the request still ends normally.
        const save = async () => {
          // Reads by id rather than by url, since another host may have changed the url in the
          // meantime. The fresh jam goes to changesTo only; the one in the state is not replaced
          // here.
          const props = changesTo(await store.readJam(`${jamId}`));
          if (props) await updating.execute({ jamId, props });
          return props !== undefined;
        };
        return store.send('saving', save(), {
          ...outcome,
          // The caller hears of success only if an update was really sent.
          onSuccess: (isSaved) => isSaved && onSuccess?.(),
        });
      },

      saveSubmissionsSelection(outcome: Outcome<void>): Promise<void> {
        // Remembers exactly what is being sent, because the user can go on choosing while the
        // request runs. If 9 and 7 are sent and 8 is added before the reply, 9 and 7 move to the
        // selection and 8 stays pending.
        const saved = store.pendingSelection();
        // Sends just what identifies a game. A missing isPendingGame counts as false.
        const games = saved.map(({ id, isPendingGame = false }) => ({ id, isPendingGame }));
        return store.send('choice', adding.execute({ jamId: store.jam()!.id, games }), {
          ...outcome,
          onSuccess: () => {
            patchState(store, ({ submissionsSelection, pendingSelection }) => ({
              submissionsSelection: [...submissionsSelection, ...saved],
              pendingSelection: pendingSelection.filter((game) => !saved.includes(game)),
            }));
            outcome.onSuccess?.();
          },
        });
      },

      /** Takes effect at once. */
      removeGameFromSelection(game: JamSubmission, outcome: Outcome<void>): Promise<void> {
        const { id: gameId, isPendingGame = false } = game;
        // Needs both values, as an id alone can stand for two games.
        const work = removing.execute({ jamId: store.jam()!.id, gameId, isPendingGame });
        return store.send('choice', work, {
          ...outcome,
          onSuccess: () => {
            // The game disappears from the list only after the server has confirmed. It is matched
            // by reference, so callers pass the object taken from submissionsSelection.
            patchState(store, ({ submissionsSelection }) => ({
              submissionsSelection: submissionsSelection.filter((other) => other !== game),
            }));
            outcome.onSuccess?.();
          },
        });
      },
    }),
  ),
);
