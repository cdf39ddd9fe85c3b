import { computed, inject } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { DeleteCodeTutorialsUseCase } from '@backend/games/games.use-cases';
import { UpdateGameUseCase } from '@backend/games/update-game.use-case';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import {
  GetGameCodeAndTutorialsQuery,
  GetPersonalDataAboutGameQuery,
} from '@kernel/queries/games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { TutorialEpisode, TutorialPart } from '@kernel/records/tutorial';

type Course = readonly TutorialEpisode[];

interface GameCodeAndTutorialsState {
  readonly state: 'idle' | 'loading';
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
    state: 'idle',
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

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      update = inject(UpdateGameUseCase),
      deletion = inject(DeleteCodeTutorialsUseCase),
    ) => ({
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

      async getGameCodeAndTutorials(gameId: string, hooks: Hooks<Error, Course>): Promise<void> {
        patchState(store, { state: 'loading' });
        const [found, failure] = await toResultPair(
          queryBus
            .execute(new GetGameCodeAndTutorialsQuery({ gameId }))
            .then(({ codeAndTutorials, gameData }) => ({
              codeAndTutorials: parseCourse(codeAndTutorials),
              game: { title: gameData.title, cover: gameData.cover, id: gameId },
              gameNumber: gameData.id,
            })),
        );
        patchState(store, { state: 'idle', ...found });
        if (failure) hooks.onError(failure);
        else hooks.onSuccess(found.codeAndTutorials);
      },

      /** Puts this course in the place of the one that is stored. */
      async updateCodeAndTutorials(
        codeAndTutorials: TutorialEpisode[],
        hooks: Hooks<Error, Course>,
      ): Promise<void> {
        patchState(store, { state: 'loading' });
        const [, failure] = await toResultPair(
          update.execute({ gameId: store.gameNumber(), props: { codeAndTutorials } }),
        );
        patchState(store, { state: 'idle' });
        if (failure) return hooks.onError(failure);
        patchState(store, { codeAndTutorials });
        hooks.onSuccess(codeAndTutorials);
      },

      async deleteCodeTutorials(hooks: Hooks): Promise<void> {
        const [, failure] = await toResultPair(deletion.execute({ gameId: store.gameNumber() }));
        if (failure) return hooks.onError(failure);
        patchState(store, { codeAndTutorials: [] });
        hooks.onSuccess();
      },
    }),
  ),
);
