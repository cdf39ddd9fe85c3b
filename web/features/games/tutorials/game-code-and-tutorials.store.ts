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

type Course = readonly TutorialEpisode[];

interface GameCodeAndTutorialsState {
  /** As it is stored; what is being written stands in the editor. */
  readonly codeAndTutorials: Course;
  readonly permissions: { readonly canEdit: boolean };
  readonly isLoggedIn: boolean;
  readonly editionModeActive: boolean;
  /** `id` is what the address names the game by. */
  readonly game: { readonly title: string; readonly id: string; readonly cover: string };
  /** The game's number, for which writes ask. */
  readonly gameNumber: number;
}

function parseCourse(text: string): Course {
  const course: unknown = JSON.parse(text);
  if (!Array.isArray(course)) throw new SyntaxError('The tutorials are not a list');
  return course;
}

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
      const getGameCodeAndTutorials = (gameId: string, outcome: Outcome<Course>) =>
        store.load(
          'course',
          async () => {
            const found = await queryBus.execute(new GetGameCodeAndTutorialsQuery({ gameId }));
            return { ...found, codeAndTutorials: parseCourse(found.codeAndTutorials) };
          },
          {
            ...outcome,
            onSuccess: ({ codeAndTutorials, gameData }) => {
              patchState(store, {
                codeAndTutorials,
                game: { title: gameData.title, cover: gameData.cover, id: gameId },
                gameNumber: gameData.id,
              });
              outcome.onSuccess?.(codeAndTutorials);
            },
          },
        );

      return {
        toggleEditionMode: () =>
          patchState(store, ({ editionModeActive }) => ({ editionModeActive: !editionModeActive })),

        async fetchPermissions({ gameId }: { gameId: string }): Promise<void> {
          const [visitor, failure] = await toResultPair(
            queryBus.execute(new GetPersonalDataAboutGameQuery({ gameId })),
          );
          if (failure) return console.error(failure);
          const canEdit = visitor.role === 'ADMIN' || visitor.isDeveloper;
          patchState(store, { permissions: { canEdit } });
        },

        getGameCodeAndTutorials,

        /** Puts this course in the place of the one that is stored, and reads what came of it. */
        updateCodeAndTutorials: (codeAndTutorials: TutorialEpisode[], outcome: Outcome<Course>) =>
          store.send(
            'saving',
            update.execute({ gameId: store.gameNumber(), props: { codeAndTutorials } }),
            {
              ...outcome,
              onSuccess: () => void getGameCodeAndTutorials(store.game().id, outcome),
            },
          ),

        deleteCodeTutorials: (outcome: Outcome<void>) =>
          store.send('saving', deletion.execute({ gameId: store.gameNumber() }), {
            ...outcome,
            onSuccess: () => {
              patchState(store, { codeAndTutorials: [] });
              outcome.onSuccess?.();
            },
          }),
      };
    },
  ),
);
