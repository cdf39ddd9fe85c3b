/*
 * Keeps the pending and approved games of the account and sends changes to the back end through
 * use cases. Requests started by the page pass through `run`, which raises a loading flag, waits,
 * applies the result, lowers the flag and only then calls a hook. The id of a game is fixed before
 * its request starts, and the answer is applied by that id, so the selection may move meanwhile.
 * The blocks build on each other: `run` and `patchApprovedGame` must stand before the blocks that
 * call them.
 */
import { isPlatformBrowser } from '@angular/common';
import { PLATFORM_ID, computed, inject } from '@angular/core';
import {
  patchState,
  signalStore,
  withComputed,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import {
  AddCollaboratorsUseCase,
  DeleteGameImageUseCase,
  DeleteGameVideoUseCase,
  PublishGameUseCase,
  RemoveCollaboratorUseCase,
} from '@backend/games/games.use-cases';
import { UpdateGameUseCase } from '@backend/games/update-game.use-case';
import { RemoveJamSubmissionUseCase } from '@backend/jams/jams.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { withGenres } from '@kernel/genres/with-genres';
import {
  CheckIfGameUrlIdentifierExistsQuery,
  GetDevelopedGamesQuery,
} from '@kernel/queries/games.queries';
import { GetPendingGamesQuery } from '@kernel/queries/pending-games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { DevelopedGame, PendingGameSummary } from '@kernel/records/game';
import type { UserRef } from '@kernel/records/user';
import { userSearch } from '@kernel/requests/user-search';
import { withRequests } from '@kernel/requests/with-requests';

interface Loading {
  readonly pending: boolean;
  readonly approved: boolean;
  /** A change of the selected game, or a check of its address. */
  readonly form: boolean;
  /** A change of the collaborators. */
  readonly search: boolean;
}

interface UploadedGamesState {
  readonly loading: Loading;
  readonly pendingGames: readonly PendingGameSummary[];
  /**
   * The order matters, because the selection is a position in this list.
   */
  readonly approvedGames: readonly DevelopedGame[];
  /** Index of the selected game among the approved ones. */
  readonly animationPage: number;
  /** Picked, but not saved yet. */
  readonly newGameCollaborators: readonly UserRef[];
  /**
   * Undefined during server rendering and when there is no token data.
   */
  readonly userId: number | undefined;
  readonly userHasPassword: boolean;
  readonly userHas2FA: boolean;
}

/**
 * Derived from the use case, so a change of its parameters reaches the callers as a type error.
 */
export type GameInformation = Parameters<UpdateGameUseCase['execute']>[0]['props'];

interface GameUpdate {
  readonly gameId: number;
  readonly informationToUpdate: GameInformation;
  /** Asked about the game as it is stored at the moment of the save. */
  readonly mayReplace: (stored: DevelopedGame) => boolean;
}

const initialState: UploadedGamesState = {
  loading: { pending: false, approved: false, form: false, search: false },
  pendingGames: [],
  approvedGames: [],
  animationPage: 0,
  newGameCollaborators: [],
  userId: undefined,
  userHasPassword: true,
  userHas2FA: false,
};

/**
 * Returns a new array and drops every equal entry: 'a' taken from ['a', 'b'] leaves ['b'].
 */
const without = <Value>(values: readonly Value[], removed: Value) =>
  values.filter((value) => value !== removed);

/** The signed-in developer's games, of which one approved game is selected. */
export const UploadedGamesStore = signalStore(
  withState(() => {
    // The token is only looked up in the browser; elsewhere the initial state stands, with
    // `userHasPassword` true.
    const account = isPlatformBrowser(inject(PLATFORM_ID))
      ? inject(JwtService).tokenData?.data
      : undefined;
    return account
      ? {
          ...initialState,
          userId: account.id,
          userHasPassword: account.hasPassword,
          userHas2FA: account.has2fa,
        }
      : initialState;
  }),
  withGenres(),

  withComputed(({ approvedGames, animationPage }) => ({
    selectedGame: computed(() => approvedGames()[animationPage()]),
  })),

  withMethods((store) => {
    // Copies the other flags, as `patchState` replaces `loading` as a whole.
    const setLoading = (flag: keyof Loading, isLoading: boolean) =>
      patchState(store, ({ loading }) => ({ loading: { ...loading, [flag]: isLoading } }));

    return {
      /** Shows the work as loading; its result may change the state before the page hears of it. */
      async run<Result>(
        flag: keyof Loading,
        work: Promise<Result>,
        hooks: Partial<Hooks<Error, Result>>,
        apply: (result: Result) => void = () => undefined,
      ): Promise<void> {
        setLoading(flag, true);
        // A rejection comes back as `failure` instead of being thrown, so the flag is lowered in
        // either case and callers need no catch.
        const [result, failure] = await toResultPair(work);
        // Comes before the hooks, so a hook already finds the new state. After a failure the state
        // stays as it was.
        if (!failure) apply(result);
        setLoading(flag, false);
        if (failure) hooks.onError?.(failure);
        else hooks.onSuccess?.(result);
      },

      /** For answers, which may come when another game is selected already. */
      patchApprovedGame: (id: number, change: (game: DevelopedGame) => Partial<DevelopedGame>) =>
        patchState(store, ({ approvedGames }) => ({
          approvedGames: approvedGames.map((game) =>
            game.id === id ? { ...game, ...change(game) } : game,
          ),
        })),

      // Gives -1 when no approved game has the id.
      getApprovedGameIndex: (id: number) =>
        store.approvedGames().findIndex((game) => game.id === id),
    };
  }),

  withMethods((store, queryBus = inject(QueryBus)) => ({
    /** Selects the game in the middle. */
    getUserPersonalDevelopedGames: (hooks: Pick<Hooks, 'onError'>) =>
      store.run('approved', queryBus.execute(new GetDevelopedGamesQuery()), hooks, (games) =>
        patchState(store, {
          approvedGames: games,
          animationPage: Math.max(0, Math.trunc((games.length - 1) / 2)),
        }),
      ),

    /** Takes over what the back end knows of the games now; the selection stays. */
    async refreshApprovedGames(): Promise<void> {
      // A failure is swallowed on purpose of the fallback below: without games the loop has
      // nothing to do and the old state stays.
      const [games] = await toResultPair(queryBus.execute(new GetDevelopedGamesQuery()));
      // Only patches games that are already in the list. None is added, dropped or moved, so the
      // selected index keeps its meaning.
      for (const game of games ?? []) store.patchApprovedGame(game.id, () => game);
    },

    getUserPersonalPendingGames: (hooks: Pick<Hooks, 'onError'>) =>
      store.run('pending', queryBus.execute(new GetPendingGamesQuery()), hooks, (pendingGames) =>
        patchState(store, { pendingGames }),
      ),

    // Does not check for the end of the list; the caller must offer this only while there is a
    // next game.
    changeAnimationStateNext: () =>
      patchState(store, ({ animationPage }) => ({ animationPage: animationPage + 1 })),

    changeAnimationStatePrevious: () =>
      patchState(store, ({ animationPage }) => ({ animationPage: animationPage - 1 })),

    // Expects the id of a loaded game: any other gives index -1, and then no game is selected.
    moveToApprovedGame: (id: number) =>
      patchState(store, { animationPage: store.getApprovedGameIndex(id) }),

    removePending: (id: number) =>
      patchState(store, ({ pendingGames }) => ({
        pendingGames: pendingGames.filter((game) => game.id !== id),
      })),

    /** The selection stays, or goes on to a neighbour of the game that is no more. */
    removeApproved(id: number): void {
      // Looked up before the filter, while the game still has its place. With games 1, 2, 3 and
      // page 2, removing game 1 finds index 0 < 2, so the page becomes 1 and game 3 stays
      // selected. An unknown id gives -1 and leaves the page alone.
      const index = store.getApprovedGameIndex(id);
      const approvedGames = store.approvedGames().filter((game) => game.id !== id);
      const page = store.animationPage();
      // An empty list would give -1; 0 is the index that the next load can start from.
      const last = Math.max(0, approvedGames.length - 1);
      patchState(store, {
        approvedGames,
        animationPage: Math.min(index >= 0 && index < page ? page - 1 : page, last),
      });
    },
  })),

  withMethods(
    (
      store,
      publication = inject(PublishGameUseCase),
      withdrawal = inject(RemoveJamSubmissionUseCase),
    ) => ({
      publishGame(hooks: Hooks): Promise<void> {
        const { id: gameId } = store.selectedGame()!;
        return store.run('form', publication.execute({ gameId }), hooks, () =>
          store.patchApprovedGame(gameId, () => ({ isPublished: true })),
        );
      },

      removeJamSubmission(hooks: Hooks): Promise<void> {
        // Throws when no game is selected or the game has no jam, so the caller must check both
        // beforehand.
        const { id: gameId, jam } = store.selectedGame()!;
        const submission = { gameId, jamId: jam!.id, isPendingGame: false };
        return store.run('form', withdrawal.execute(submission), hooks, () =>
          store.patchApprovedGame(gameId, () => ({ jam: undefined })),
        );
      },
    }),
  ),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      update = inject(UpdateGameUseCase),
      imageDeletion = inject(DeleteGameImageUseCase),
      videoDeletion = inject(DeleteGameVideoUseCase),
    ) => ({
      // Reports true through `onSuccess` when the address exists. The game's own id is sent along
      // with it.
      checkIfUrlIdentifierExists(urlIdentifier: string, hooks: Hooks<Error, boolean>) {
        const { id: gameId } = store.selectedGame()!;
        const check = queryBus
          .execute(new CheckIfGameUrlIdentifierExistsQuery({ urlIdentifier, gameId }))
          .then(({ doesExist }) => doesExist);
        return store.run('form', check, hooks);
      },

      deleteVideo: ({ gameId, videoUrl }: { gameId: number; videoUrl: string }, hooks: Hooks) =>
        store.run('form', videoDeletion.execute({ gameId, videoUrl }), hooks, () =>
          store.patchApprovedGame(gameId, ({ videos }) => ({ videos: without(videos, videoUrl) })),
        ),

      // The caller names the game here, instead of the selection being read. The name must equal
      // the stored one, or the list stays unchanged after the answer.
      deleteImage: ({ gameId, imageName }: { gameId: number; imageName: string }, hooks: Hooks) =>
        store.run('form', imageDeletion.execute({ gameId, imageName }), hooks, () =>
          store.patchApprovedGame(gameId, ({ images }) => ({ images: without(images, imageName) })),
        ),

      /**
       * Unless the developer would rather keep what others have changed. Ends with the games as they
       * are stored now: only the back end knows the names of pictures.
       */
      updateGame(
        { gameId, informationToUpdate, mayReplace }: GameUpdate,
        hooks: Hooks,
      ): Promise<void> {
        // An async function, so that an error in any of its steps rejects the one promise that
        // `run` watches, and `form` stays raised until the last step is done.
        const work = async () => {
          const games = await queryBus.execute(new GetDevelopedGamesQuery());
          const stored = games.find(({ id }) => id === gameId);
          // Asked before anything is written. A game that is missing from the fresh list is not
          // asked about, and the update goes ahead.
          if (stored && !mayReplace(stored)) return false;
          await update.execute({ gameId, props: informationToUpdate });
          // Awaited, so that `onSuccess` finds the stored version in the state. A failed refresh
          // does not reject, so the save still counts as done.
          await store.refreshApprovedGames();
          return true;
        };
        return store.run('form', work(), {
          ...hooks,
          // A declined save is no failure: `work` resolves to false, the flag falls, and neither
          // of the caller's hooks is called.
          onSuccess: (isSaved) => isSaved && hooks.onSuccess(),
        });
      },
    }),
  ),

  withRequests<'collaborators'>(),
  withProps((store) => {
    // The callback lists the users to leave out: those picked and those already on the game. It
    // reads signals, so a pick also vanishes from results that are already shown.
    const { results, search } = userSearch(store, 'collaborators', () => [
      ...store.newGameCollaborators(),
      ...(store.selectedGame()?.collaborators ?? []),
    ]);
    return { collaboratorsSearchResult: results, searchCollaborators: search };
  }),

  withMethods(
    (
      store,
      addition = inject(AddCollaboratorsUseCase),
      removal = inject(RemoveCollaboratorUseCase),
    ) => ({
      // Copies just the three fields, so extra ones on the object passed in do not enter the
      // state. The latest pick comes first.
      addCollaborator: ({ id, avatar, name }: UserRef) =>
        patchState(store, ({ newGameCollaborators }) => ({
          newGameCollaborators: [{ id, avatar, name }, ...newGameCollaborators],
        })),

      removeNewCollaborator: (removed: number) =>
        patchState(store, ({ newGameCollaborators }) => ({
          newGameCollaborators: newGameCollaborators.filter(({ id }) => id !== removed),
        })),

      dropNewCollaborators: () => patchState(store, { newGameCollaborators: [] }),

      confirmNewCollaborators(hooks: Hooks): Promise<void> {
        const { id: gameId } = store.selectedGame()!;
        // Remembers exactly who is sent, because more users may be picked before the answer
        // arrives.
        const added = store.newGameCollaborators();
        const collaboratorsId = added.map(({ id }) => id);
        return store.run('search', addition.execute({ collaboratorsId, gameId }), hooks, () => {
          store.patchApprovedGame(gameId, ({ collaborators }) => ({
            collaborators: [...collaborators, ...added],
          }));
          // Drops only those who were sent, compared as objects. If 51 was sent and 52 picked
          // meanwhile, 52 stays for the next confirmation.
          patchState(store, ({ newGameCollaborators }) => ({
            newGameCollaborators: newGameCollaborators.filter((user) => !added.includes(user)),
          }));
        });
      },

      // For collaborators already stored with the game, so it asks the back end first;
      // `removeNewCollaborator` handles those who are merely picked.
      removeCollaborator({ collaboratorId }: { collaboratorId: number }, hooks: Hooks) {
        const { id: gameId } = store.selectedGame()!;
        return store.run('search', removal.execute({ collaboratorId, gameId }), hooks, () =>
          store.patchApprovedGame(gameId, ({ collaborators }) => ({
            collaborators: collaborators.filter(({ id }) => id !== collaboratorId),
          })),
        );
      },
    }),
  ),
);
