/*
 * Holds the state of a game's page and carries out what the visitor does there. Loading goes
 * through find(), which picks the published or the pending query by `isPendingGame` and shapes the
 * answer as a ShownGame; the state is patched before the caller's hook runs. Votes are sent first
 * and counted in the record only after they succeed, by way of change() and patchGame(). The
 * blocks stand in a fixed order, since a block can use only what was added above it. Methods that
 * read `store.game()!` need a loaded game.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withFeature, withMethods, withState } from '@ngrx/signals';
import {
  CreateGameCommentUseCase,
  DeleteGameCommentUseCase,
  ReplyGameCommentUseCase,
} from '@backend/comments/comments.use-cases';
import {
  AddGameToAccountUseCase,
  DeleteScoreUseCase,
  IncrementDownloadsUseCase,
  UpdateScoreUseCase,
} from '@backend/games/games.use-cases';
import { withComments } from '@features/comments/store/index';
import { HtmlReader } from '@kernel/browser/html-reader';
import { JwtService } from '@kernel/auth/jwt.service';
import { DesktopEnvironmentService } from '@kernel/desktop/desktop-environment.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GameAlreadyVotedError } from '@kernel/errors/domain-errors';
import { withGenres } from '@kernel/genres/with-genres';
import {
  GetGameCommentsQuery,
  GetGameQuery,
  GetPersonalDataAboutGameQuery,
} from '@kernel/queries/games.queries';
import {
  DownloadPendingGameQuery,
  GetPendingGameQuery,
  GetPersonalDataAboutPendingGameQuery,
} from '@kernel/queries/pending-games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type {
  GameKey,
  GameSummary,
  GameVotes,
  PendingGame,
  PersonalDataAboutPendingGame,
} from '@kernel/records/game';
import { withRequests } from '@kernel/requests/with-requests';
import type { BuildPlatform } from '@kernel/ports/build-upload';
import { processGameDescription } from './description/process-game-description';
import { gameUpdates } from './editing/game-updates';
import { calculateScore } from './game-details.handlers';
import type { GameDetailsState, GamePermissions, ShownGame, Vote } from './game-details.state';
import { ownerActions } from './owner/owner-actions';

/**
 * The total is written last, so one copied along from an older score is replaced. For 4 positive
 * and 3 negative votes it is about 57.14.
 */
const withTotal = (votes: GameVotes) => ({ ...votes, total: calculateScore(votes) });

/** A game that awaits approval, as if it were published: nobody has judged or changed it yet. */
const completed = (game: PendingGame, reader: HtmlReader): ShownGame => ({
  ...game,
  frontDescription: processGameDescription(game.description, reader),
  requirements: JSON.parse(game.requirements),
  launchDate: game.uploadDate,
  isPublished: true,
  isPrivate: false,
  isFeatured: false,
  hasTutorials: false,
  commentsActive: false,
  votesActive: false,
  styles: {},
  score: withTotal({ positive: 0, negative: 0 }),
  videos: [],
  event: [],
  banInfo: null,
  favicon: null,
  downloads: 0,
  plays: 0,
});

/**
 * `canEdit` goes to admins and to the game's developer, not to moderators. The id is not read, so
 * the initial state can pass 0 while `loggedUserId` stays undefined.
 */
const permissionsOf = (
  { role, isDeveloper }: PersonalDataAboutPendingGame,
  hasGameInAccount = false,
): GamePermissions => ({
  hasGameInAccount,
  isAdmin: role === 'ADMIN',
  isDeveloper,
  isModerator: role === 'MODERATOR',
  canEdit: role === 'ADMIN' || isDeveloper,
  role,
});

/** The page of one game: its record, what the visitor may do with it, and one page of its comments. */
export const GameDetailsStore = signalStore(
  withState<GameDetailsState>(() => ({
    loading: { update: false },
    isPendingGame: false,
    game: undefined,
    relatedGames: [],
    isDesktop: inject(DesktopEnvironmentService).isDesktop,
    isLoggedIn: inject(JwtService).loggedIn,
    permissions: permissionsOf({ id: 0, role: 'USER', isDeveloper: false }),
    loggedUserId: undefined,
    selectedVote: undefined,
  })),

  withRequests<'game' | 'comments' | 'commenting'>(),

  withMethods((store) => ({
    // Replaces the whole `loading` object, which is fine as long as `update` is its only key.
    setUpdateLoading: (update: boolean) => patchState(store, { loading: { update } }),

    // Merges one level deep: a nested value such as `score` or `banInfo` must be passed complete.
    // Before a game is loaded this changes nothing, as `game` stays undefined.
    patchGame: (changes: Partial<ShownGame>) =>
      patchState(store, ({ game }) => ({ game: game && { ...game, ...changes } })),
  })),

  withMethods((store) => ({
    /** Waits for a change of the game, and takes it over before the page hears of it. */
    async change<Result>(
      work: Promise<Result>,
      hooks: Partial<Hooks>,
      apply: (result: Result) => void | Promise<void>,
    ): Promise<void> {
      // The flag covers the request and the step that applies its result. It is lowered before
      // either hook runs, so a hook finds the store idle and the record up to date.
      store.setUpdateLoading(true);
      const [result, failure] = await toResultPair(work);
      // A refused change leaves the record as it was, so there is nothing to roll back.
      if (!failure) await apply(result);
      store.setUpdateLoading(false);
      if (failure) hooks.onError?.(failure);
      else hooks.onSuccess?.();
    },
  })),

  withMethods((store, queryBus = inject(QueryBus), reader = inject(HtmlReader)) => {
    /** The game as its page shows it; `gameId` may be what the address names it by. */
    async function find(
      gameId: GameKey,
    ): Promise<{ game: ShownGame; relatedGames: GameSummary[] }> {
      // Read at each call, so a later refresh asks the same route as the first load.
      if (store.isPendingGame()) {
        const query = new GetPendingGameQuery({ pendingGameId: gameId });
        const { game, relatedGames } = await queryBus.execute(query);
        // completed() parses the requirements here, whereas for a published game the handler has
        // done so. Malformed JSON rejects the promise in both cases.
        return { game: completed(game, reader), relatedGames };
      }
      const { game, relatedGames } = await queryBus.execute(new GetGameQuery({ gameId }));
      const frontDescription = processGameDescription(game.description, reader);
      return { game: { ...game, frontDescription }, relatedGames };
    }

    const load = (gameId: GameKey, hooks: Hooks<Error, ShownGame>) =>
      store.load('game', () => find(gameId), {
        ...hooks,
        // The keys of `found` are those of the state, so one patch sets the game and its related
        // games together. It comes before the caller's hook, which may read the store.
        onSuccess: (found) => {
          patchState(store, found);
          hooks.onSuccess(found.game);
        },
      });

    return {
      fetchGame: ({ gameId }: { gameId: GameKey }, hooks: Hooks<Error, ShownGame>) =>
        load(gameId, hooks),

      fetchPendingGame({ gameId }: { gameId: GameKey }, hooks: Hooks<Error, ShownGame>) {
        // Must precede load(), because find() chooses its query by this flag.
        patchState(store, { isPendingGame: true });
        return load(gameId, hooks);
      },

      /** Shows and answers with what the game is now: others may have changed it as well. */
      async refreshGame(): Promise<ShownGame> {
        // Uses the id in the record, not the word from the address. Related games are left as they
        // are.
        const { game } = await find(store.game()!.id);
        // A changed icon is known by an address of its own.
        store.patchGame({ ...game, favicon: store.game()!.favicon ?? game.favicon });
        return game;
      },

      async fetchPersonalDataIfLogged({ gameId }: { gameId: number }): Promise<void> {
        // Visitors who are not logged in keep the initial permissions: role USER, no editing, game
        // not in the account.
        if (!store.isLoggedIn()) return;
        const [visitor, failure] = await toResultPair(
          queryBus.execute(new GetPersonalDataAboutGameQuery({ gameId })),
        );
        // The page remains usable without these data, so a failure is logged and the earlier
        // permissions stay.
        if (failure) return console.error(failure);
        patchState(store, {
          loggedUserId: visitor.id,
          selectedVote: (visitor.vote as Vote | null) ?? undefined,
          permissions: permissionsOf(visitor, visitor.hasGame),
        });
      },

      async fetchPersonalPendingDataIfLogged({ gameId }: { gameId: number }): Promise<void> {
        if (!store.isLoggedIn()) return;
        const [visitor, failure] = await toResultPair(
          queryBus.execute(new GetPersonalDataAboutPendingGameQuery({ pendingGameId: gameId })),
        );
        if (failure) return console.error(failure);
        // Nobody can vote on a pending game or have it in the account yet, so the vote is not
        // touched and `hasGameInAccount` falls back to false.
        patchState(store, { loggedUserId: visitor.id, permissions: permissionsOf(visitor) });
      },

      /** The signed address of a build that is not public yet. */
      async downloadPendingGame(
        { os }: { os: BuildPlatform },
        hooks: Hooks<Error, string>,
      ): Promise<void> {
        const pendingGameId = store.game()!.id;
        const [build, failure] = await toResultPair(
          queryBus.execute(new DownloadPendingGameQuery({ pendingGameId, os })),
        );
        if (failure) hooks.onError(failure);
        else hooks.onSuccess(build.presignedUrl);
      },
    };
  }),

  withFeature(
    (
      { game, isLoggedIn, loggedUserId, permissions },
      queryBus = inject(QueryBus),
      creation = inject(CreateGameCommentUseCase),
      replying = inject(ReplyGameCommentUseCase),
      deletion = inject(DeleteGameCommentUseCase),
    ) =>
      withComments({
        kind: 'game',
        // Passed as functions, because the game is still undefined when the store is built and
        // arrives later.
        id: () => game()?.id,
        ownerId: () => game()?.developer.id,
        // False before the game is loaded, and for pending games, whose `commentsActive` is set to
        // false by completed().
        isOpen: () => Boolean(game()?.commentsActive),
        isLoggedIn,
        visitorId: loggedUserId,
        isKeptByVisitor: permissions.canEdit,
        load: (gameId, page) => queryBus.execute(new GetGameCommentsQuery({ gameId, page })),
        create: (gameId, comment) => creation.execute({ gameId, comment }),
        reply: (gameId, commentId, comment) => replying.execute({ gameId, commentId, comment }),
        delete: (commentId) => deletion.execute({ commentId }),
      }),
  ),

  withMethods(
    (store, voting = inject(UpdateScoreUseCase), withdrawal = inject(DeleteScoreUseCase)) => ({
      updateScore(isPositive: boolean, hooks: Hooks): Promise<void> {
        // The score is taken before the request goes out, and the new count is worked out from
        // this copy.
        const { id, score } = store.game()!;
        const onError = (failure: Error) => {
          hooks.onError(failure);
          // Other failures say nothing about the stored vote. This one means the server knows a
          // vote that the page lacks, so both the score and the selected side are fetched again.
          // Neither fetch is awaited, and the caller's hook has already run.
          if (!(failure instanceof GameAlreadyVotedError)) return;
          // The vote came from another window, or the answer to it got lost.
          store.refreshGame().catch((failure: unknown) => console.error(failure));
          void store.fetchPersonalDataIfLogged({ gameId: id });
        };
        const work = voting.execute({ gameId: id, isPositive });
        return store.change(work, { ...hooks, onError }, (vote) => {
          // `side` gains a vote, and `other` may lose one.
          const [side, other]: Vote[] = isPositive
            ? ['positive', 'negative']
            : ['negative', 'positive'];
          // From 5 to 2, a first positive vote gives 6 to 2. A negative one by somebody who had
          // voted positive gives 5 to 3 here and 4 to 3 after the next step.
          const votes = { ...score, [side!]: score[side!] + 1 };
          // Whoever has voted before changes sides.
          if (!vote.isFirstTimeVoting) votes[other!]--;
          store.patchGame({ score: withTotal(votes) });
          patchState(store, { selectedVote: side });
        });
      },

      async deleteScore(hooks: Hooks): Promise<void> {
        const { id, score } = store.game()!;
        const side = store.selectedVote();
        // Without a selected vote nothing is sent and neither hook is called.
        if (!side) return;
        await store.change(withdrawal.execute({ gameId: id }), hooks, () => {
          // Withdrawing a positive vote from 5 to 2 leaves 4 to 2, a total of about 66.67.
          store.patchGame({ score: withTotal({ ...score, [side]: score[side] - 1 }) });
          patchState(store, { selectedVote: undefined });
        });
      },
    }),
  ),

  withMethods(
    (
      store,
      addition = inject(AddGameToAccountUseCase),
      count = inject(IncrementDownloadsUseCase),
    ) => ({
      async addGameToAccount(hooks: Hooks): Promise<void> {
        const [, failure] = await toResultPair(addition.execute({ gameId: store.game()!.id }));
        if (failure) return hooks.onError(failure);
        // Changes just the one permission, from the state at that moment, so the role and the
        // editing right survive.
        patchState(store, ({ permissions }) => ({
          permissions: { ...permissions, hasGameInAccount: true },
        }));
        hooks.onSuccess();
      },

      async incrementGameDownloads(): Promise<void> {
        const [, failure] = await toResultPair(count.execute({ gameId: store.game()!.id }));
        // Counting is a side matter: a failure is logged and not thrown, so it cannot disturb the
        // download.
        if (failure) console.error(failure);
      },
    }),
  ),

  withMethods((store) => ownerActions(store)),

  withGenres(() => inject(JwtService).loggedIn),
  withMethods((store) => gameUpdates(store)),
);
