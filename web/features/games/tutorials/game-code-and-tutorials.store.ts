/*
 * Keeps a game's course as the server has it, with the visitor's right to edit and the mode of the
 * page. A load sets the course, the game and its number in one step, and both writes depend on
 * that: they need the number, and a save also needs the id to read the course again. A save runs
 * from reading through the caller's callback to the update, and then loads once more, so the state
 * shows what the server made of it. Requests are tracked under two names, one for loading and one
 * shared by saving and deleting.
 */
import { computed, inject } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { DeleteCodeTutorialsUseCase } from '@backend/games/games.use-cases';
import { UpdateGameUseCase } from '@backend/games/update-game.use-case';
import { JwtService } from '@kernel/auth/jwt.service';
import { toResultPair } from '@kernel/domain/to-result-pair';
import {
  GetGameCodeAndTutorialsQuery,
  GetPersonalDataAboutGameQuery,
} from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import type { TutorialEpisode, TutorialPart } from '@kernel/records/tutorial';
import type { Course } from './merge-courses';

interface GameCodeAndTutorialsState {
  /** As it is stored; what is being written stands in the editor. */
  readonly codeAndTutorials: Course;
  /**
   * False until the permissions have arrived, and it stays so when they cannot be fetched.
   */
  readonly permissions: { readonly canEdit: boolean };
  /**
   * Read once, when the store is created.
   */
  readonly isLoggedIn: boolean;
  readonly editionModeActive: boolean;
  /** `id` is what the address names the game by. */
  readonly game: { readonly title: string; readonly id: string; readonly cover: string };
  /** The game's number, for which writes ask. */
  readonly gameNumber: number;
}

/**
 * The server sends the course as JSON text. "[]" is an empty course, while "{}" and "null" parse
 * but are refused here; text that is no JSON throws a SyntaxError as well. The items themselves
 * are not checked.
 */
function parseCourse(text: string): Course {
  const course: unknown = JSON.parse(text);
  if (!Array.isArray(course)) throw new SyntaxError('The tutorials are not a list');
  return course;
}

/**
 * Counts across episodes: one with a video, a code and a text part and another with a video give 2
 * for video and 1 for code.
 */
function findTotalItems(course: Course, itemType: TutorialPart['type']): number {
  return course.flatMap(({ parts }) => parts).filter(({ type }) => type === itemType).length;
}

/** The course of code and tutorials that a game carries. */
export const GameCodeAndTutorialsStore = signalStore(
  withState<GameCodeAndTutorialsState>(() => ({
    codeAndTutorials: [],
    permissions: { canEdit: false },
    isLoggedIn: inject(JwtService).loggedIn,
    editionModeActive: false,
    game: { title: 'loading', id: '0', cover: '' },
    gameNumber: NaN,
  })),

  withComputed(({ codeAndTutorials }) => ({
    totalVideos: computed(() => findTotalItems(codeAndTutorials(), 'video')),
    totalCodeFragments: computed(() => findTotalItems(codeAndTutorials(), 'code')),
  })),

  withRequests<'course' | 'saving'>(),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      update = inject(UpdateGameUseCase),
      deletion = inject(DeleteCodeTutorialsUseCase),
    ) => {
      // Leaves the state alone, so that a save can look at the stored course without changing what
      // the page shows.
      async function find(gameId: string) {
        const found = await queryBus.execute(new GetGameCodeAndTutorialsQuery({ gameId }));
        return { ...found, codeAndTutorials: parseCourse(found.codeAndTutorials) };
      }

      const getGameCodeAndTutorials = (gameId: string, outcome: Outcome<Course>) =>
        store.load('course', () => find(gameId), {
          ...outcome,
          // Replaces the caller's onSuccess, while the rest of the outcome, such as onError, is
          // passed on as it is.
          onSuccess: ({ codeAndTutorials, gameData }) => {
            // Comes before the caller hears of it, as the caller reads the game from the store.
            patchState(store, {
              codeAndTutorials,
              game: { title: gameData.title, cover: gameData.cover, id: gameId },
              gameNumber: gameData.id,
            });
            outcome.onSuccess?.(codeAndTutorials);
          },
        });

      // Resolves to whether anything was sent. A failed read or update rejects instead, which
      // keeps "not sent" apart from "failed".
      async function save(
        courseFrom: (stored: Course) => TutorialEpisode[] | undefined,
      ): Promise<boolean> {
        const codeAndTutorials = courseFrom((await find(store.game().id)).codeAndTutorials);
        // Only undefined stops the save. An empty list is truthy, so a course without episodes is
        // still sent.
        if (!codeAndTutorials) return false;
        // The update goes by the game's number, whereas the read above goes by the id from the
        // address. The number is NaN until a course has been loaded.
        await update.execute({ gameId: store.gameNumber(), props: { codeAndTutorials } });
        return true;
      }

      return {
        toggleEditionMode: () =>
          patchState(store, ({ editionModeActive }) => ({ editionModeActive: !editionModeActive })),

        async fetchPermissions({ gameId }: { gameId: string }): Promise<void> {
          // Turns a rejection into a value, so the returned promise resolves either way and
          // callers can carry on after it.
          const [visitor, failure] = await toResultPair(
            queryBus.execute(new GetPersonalDataAboutGameQuery({ gameId })),
          );
          if (failure) return console.error(failure);
          const canEdit = visitor.role === 'ADMIN' || visitor.isDeveloper;
          patchState(store, { permissions: { canEdit } });
        },

        getGameCodeAndTutorials,

        /**
         * A course is sent as a whole, so it is made from what is stored at that moment; from nothing
         * when the developer would rather keep that. Reads what came of it.
         */
        updateCodeAndTutorials: (
          courseFrom: (stored: Course) => TutorialEpisode[] | undefined,
          outcome: Outcome<Course>,
        ) =>
          store.send('saving', save(courseFrom), {
            ...outcome,
            // The caller's onSuccess is handed to the new load and so receives the course as it
            // was read back. If that load fails, the caller's onError hears of it although the
            // update went through.
            onSuccess: (isSaved) => {
              if (isSaved) void getGameCodeAndTutorials(store.game().id, outcome);
            },
          }),

        deleteCodeTutorials: (outcome: Outcome<void>) =>
          store.send('saving', deletion.execute({ gameId: store.gameNumber() }), {
            ...outcome,
            onSuccess: () => {
              // The game and its number stay, so a new course can be written and saved without
              // loading the page again.
              patchState(store, { codeAndTutorials: [] });
              outcome.onSuccess?.();
            },
          }),
      };
    },
  ),
);
