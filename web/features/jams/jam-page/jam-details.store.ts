/*
 * Holds everything that the page of one jam shows and sends the visitor's actions to the server.
 * `getJam` empties what belonged to the previous jam and reads the new one; rights, submissions
 * and winners follow in separate requests that need its id. Methods that assert `store.jam()!` may
 * therefore be called only while a jam is held. Actions change the state after the server has
 * agreed, and `refresh` then brings the rest up to date. The blocks are stacked because each can
 * use only what earlier ones have added.
 */
import { computed, inject } from '@angular/core';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import {
  JoinJamUseCase,
  LeaveJamUseCase,
  SendJamRevalidationUseCase,
  UnbanJamUseCase,
  UpdateJamResultsUseCase,
  VoteJamGameUseCase,
} from '@backend/jams/jams.use-cases';
import { HtmlReader } from '@kernel/browser/html-reader';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Role } from '@kernel/environment/app-constants';
import {
  GetJamQuery,
  GetJamSubmissionsQuery,
  GetJamWinnersQuery,
  GetPersonalDataAboutJamQuery,
} from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { Jam, JamSubmission, JamVote, JamWinners } from '@kernel/records/jam';
import { withPages } from '@kernel/requests/with-pages';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import { JAM_SECTIONS, type JamSection } from '@kernel/styles/page-sections';
import { readableLook } from '@kernel/styles/readable-text';
import { writeStyles } from '@kernel/styles/style-text';
import { type JamDates, type JamStatus, deriveJamStatus } from '../status/derive-jam-status';
import { areSamePlaces, breakTie } from './winners/break-tie';
import { processDescription } from '@ui-kit/trusted-iframe/process-description';

export type ShownJam = Jam &
  JamDates & {
    /**
     * Worked out from the clock when the jam was read; it moves on only with the next reading.
     */
    readonly status: JamStatus;
    /** HTML, with placeholders for the frames that it may have. */
    readonly frontDescription: string;
  };

/**
 * Has an entry for every section; one without styles of its own holds an empty object.
 */
export type JamLook = Readonly<Record<JamSection, CssDeclarations>>;

/** "join" stands for all that decides what the visitor may do. */
type Request = 'jam' | 'join' | 'submissions' | 'votes' | 'winners';

interface JamDetailsState {
  readonly jam: ShownJam | undefined;
  readonly permissions: {
    readonly isLoggedIn: boolean;
    readonly isHost: boolean;
    readonly isAccepted: boolean;
    readonly isCreator: boolean;
    /**
     * True with `isAccepted` false means that the participation is still pending.
     */
    readonly hasJoined: boolean;
    readonly canVote: boolean;
    readonly emailVerified: boolean;
    readonly role: Role;
  };
  /**
   * Each entry uses up one of the jam's `maxWinners` places.
   */
  readonly votesSent: readonly JamVote[];
  readonly submissions: readonly JamSubmission[];
  /**
   * Undefined until the first search, and then no filter is sent.
   */
  readonly submissionsFilters: { readonly title: string } | undefined;
  readonly recentSubmissions: readonly JamSubmission[];
  readonly submissionsSelection: readonly JamSubmission[];
  /**
   * Positions in order, each a list of games: `[[a, b], [c]]` has a and b tied for first.
   */
  readonly winners: JamWinners;
  /**
   * Set when the winners are read. Breaking a tie here does not change it until the next reading.
   */
  readonly thereIsTies: boolean;
  /** For which games ties have been broken here and not saved yet. */
  readonly chosenWinners: readonly JamSubmission[];
  /**
   * Filled section by section as checks succeed, or replaced as a whole when a host saves.
   */
  readonly trustedCSS: JamLook;
  /** The styles that a host is trying out. */
  readonly trustedCSSEdit: JamLook;
  /** The page shows what is being tried out. */
  readonly cssEdition: boolean;
}

/**
 * Names every section, so a look is complete before any style has been accepted.
 */
const PLAIN = Object.fromEntries(JAM_SECTIONS.map((section) => [section, {}])) as JamLook;

/** What belongs to one jam and goes with it. */
const EMPTY = {
  submissions: [],
  submissionsFilters: undefined,
  winners: [],
  thereIsTies: false,
  chosenWinners: [],
  votesSent: [],
  trustedCSS: PLAIN,
  trustedCSSEdit: PLAIN,
  cssEdition: false,
} satisfies Partial<JamDetailsState>;

/**
 * The rights that a visitor has within one jam. They are dropped on opening another jam or after
 * signing out; the role and the verified address are not among them, as they belong to the person.
 */
const NOBODY = {
  isHost: false,
  isAccepted: false,
  isCreator: false,
  hasJoined: false,
  canVote: false,
} as const;

/** The page of one jam. It outlives the page, so that its tabs share what has been loaded. */
export const JamDetailsStore = signalStore(
  withState<JamDetailsState>(() => ({
    ...EMPTY,
    jam: undefined,
    permissions: {
      ...NOBODY,
      isLoggedIn: inject(JwtService).loggedIn,
      emailVerified: false,
      role: 'USER',
    },
    recentSubmissions: [],
    submissionsSelection: [],
  })),

  withComputed(({ jam, votesSent, permissions, chosenWinners, ...styles }) => ({
    resultsChanged: computed(() => chosenWinners().length > 0),
    /** A single vote for each place, whatever the number of games. */
    votesLeft: computed(() => Math.max((jam()?.maxWinners ?? 0) - votesSent().length, 0)),
    isManager: computed(() => permissions.isCreator() || permissions.isHost()),
    isStaff: computed(() => ['ADMIN', 'MODERATOR'].includes(permissions.role())),
    look: computed(() =>
      readableLook(styles.cssEdition() ? styles.trustedCSSEdit() : styles.trustedCSS()),
    ),
  })),

  withRequests<Request>(),
  withPages(14),

  withMethods((store) => ({
    // `patchState` merges only the top level, so a partial `permissions` object passed to it
    // directly would wipe out the other rights. This merges one level deeper.
    patchPermissions: (changes: Partial<JamDetailsState['permissions']>) =>
      patchState(store, ({ permissions }) => ({ permissions: { ...permissions, ...changes } })),
  })),

  withMethods(
    (store, queryBus = inject(QueryBus), jwt = inject(JwtService), reader = inject(HtmlReader)) => {
      // Shared by first loading, `refresh` and the page's second look. The jam already shown stays
      // in place until the answer comes.
      const readJam = (url: string, outcome: Outcome<ShownJam>) =>
        store.load(
          'jam',
          () => queryBus.execute(new GetJamQuery({ id: { identifiedBy: 'url', value: url } })),
          {
            ...outcome,
            // Has to come after the spread, or the caller's own hook would replace this one and
            // nothing would be stored.
            onSuccess: (found) => {
              const jam = {
                ...deriveJamStatus(found.jam, new Date()),
                frontDescription: processDescription(found.jam.text, reader),
              };
              patchState(store, {
                jam,
                recentSubmissions: found.recentSubmissions.slice(0, 3),
                submissionsSelection: found.submissionsSelection,
              });
              // Called after the patch, because callers go on to methods that read the jam from
              // the store.
              outcome.onSuccess?.(jam);
            },
          },
        );

      return {
        readJam,

        getJam(url: string, outcome: Outcome<{ jam: ShownJam; isCached: boolean }>): Promise<void> {
          const held = store.jam();
          // Whoever has signed in or out since sees the jam with other eyes.
          store.patchPermissions({ isLoggedIn: jwt.loggedIn, ...(!jwt.loggedIn && NOBODY) });
          // The same address needs no request. The hook runs before this method returns, and what
          // was loaded for the jam is kept.
          if (held?.url === url) {
            outcome.onSuccess?.({ jam: held, isCached: true });
            return Promise.resolve();
          }
          // Emptied before the request goes out, so nothing of the previous jam shows under the
          // new address. Until the answer comes there is no jam in the store.
          patchState(store, { ...EMPTY, jam: undefined, page: 1, totalItems: 0 });
          // Rights in the previous jam say nothing about the next one; `isLoggedIn` stays as just
          // set.
          store.patchPermissions(NOBODY);
          return readJam(url, {
            ...outcome,
            onSuccess: (jam) => outcome.onSuccess?.({ jam, isCached: false }),
          });
        },

        /** Learns what the visitor is in the jam. Without an answer, all stays as it was. */
        async checkJamPermissions(): Promise<void> {
          // Kept so that the answer can be compared with the jam shown by then.
          const jam = store.jam();
          if (!jam || !store.permissions.isLoggedIn()) return;
          await store.load(
            'join',
            () => queryBus.execute(new GetPersonalDataAboutJamQuery({ jamId: jam.id })),
            {
              onSuccess: ({ votes, ...visitor }) => {
                // Another jam may have been opened meanwhile.
                if (store.jam()?.id !== jam.id) return;
                const { isHost, isAccepted, isCreator, hasJoined, emailVerified, role } = visitor;
                // For "participants", a host who is not accepted gets false; the creator may vote
                // in any scope, as `isCreator` is tested first.
                const scopes = { all: true, participants: isAccepted, hosts: isHost };
                // Replaces the list, so votes added here after voting are not counted twice.
                patchState(store, { votesSent: votes });
                store.patchPermissions({
                  isHost,
                  isAccepted,
                  isCreator,
                  hasJoined,
                  emailVerified,
                  role,
                  canVote: isCreator || scopes[jam.votingScope],
                });
              },
              onError: () => undefined,
            },
          );
        },

        // Also drops tie-breaks not yet saved, because they were made on the winners being
        // replaced. Callers that must keep them have to check `resultsChanged` first, as `refresh`
        // does.
        getWinners(): Promise<void> {
          const jamId = store.jam()!.id;
          return store.load('winners', () => queryBus.execute(new GetJamWinnersQuery({ jamId })), {
            onSuccess: ({ winners }) =>
              patchState(store, {
                winners,
                thereIsTies: winners.some((position) => position.length > 1),
                chosenWinners: [],
              }),
          });
        },

        async getSubmissions(): Promise<void> {
          const jamId = store.jam()!.id;
          const filters = store.submissionsFilters() ?? {};
          // `loadPage` supplies the page and its size; the jam and the filters are fixed before
          // the request starts.
          await store.loadPage(
            'submissions',
            (paging) => queryBus.execute(new GetJamSubmissionsQuery({ jamId, ...paging, filters })),
            { onSuccess: ({ games }) => patchState(store, { submissions: games }) },
          );
        },

        // Only stores the title; the list changes with the next `getSubmissions`.
        search: (title: string) => patchState(store, { submissionsFilters: { title } }),

        // Merges into the look as it is at that moment, since the sections' checks may finish in
        // any order.
        styleSection: (section: JamSection, style: CssDeclarations) =>
          patchState(store, ({ trustedCSS }) => ({
            trustedCSS: { ...trustedCSS, [section]: style },
          })),

        setCssEdition: (cssEdition: boolean) => patchState(store, { cssEdition }),
        // Visible only while `cssEdition` is on; the accepted styles stay untouched beneath.
        tryStyles: (trustedCSSEdit: JamLook) => patchState(store, { trustedCSSEdit }),

        /** Takes over what a host has saved. */
        setAppearance: (trustedCSS: JamLook) =>
          patchState(store, ({ jam }) => ({
            trustedCSS,
            jam: jam && { ...jam, styles: writeStyles(trustedCSS) },
          })),

        // The id alone is not enough, as a waiting and a published game may share it. `Boolean`
        // makes a missing flag equal to false.
        getVoteSentForGame: (
          game: Pick<JamSubmission, 'id' | 'isPendingGame'>,
        ): JamVote | undefined =>
          store
            .votesSent()
            .find(
              ({ gameId, isPendingGame }) =>
                gameId === game.id && Boolean(isPendingGame) === Boolean(game.isPendingGame),
            ),

        /** Puts a tied game before those that it shares its position with. */
        selectAsPosition: (game: JamSubmission) =>
          patchState(store, ({ winners, chosenWinners, jam }) => ({
            winners: breakTie(winners, game, jam!.maxWinners) ?? winners,
            chosenWinners: [...chosenWinners, game],
          })),
      };
    },
  ),

  withMethods((store) => ({
    /** Reads again what time or somebody may have changed; what is shown stays until then. */
    async refresh(): Promise<void> {
      const jam = store.jam();
      // A new record would take away what a host is trying out.
      if (!jam || store.cssEdition()) return;
      // Awaited first, because what follows depends on the new record: a jam that has ended since
      // the last reading gets its winners now. After a failure the old record is used.
      await store.readJam(jam.url, { onError: () => undefined });
      const { finished, votingType, url } = store.jam() ?? jam;
      // Another jam may have been opened meanwhile, and the rest would then be asked for the wrong
      // one.
      if (url !== jam.url) return;
      // These do not depend on each other and run together; a condition that fails just adds a
      // plain value to the list. Winners are skipped while there are unsaved tie-breaks, which
      // reading them would discard.
      await Promise.all([
        store.checkJamPermissions(),
        (store.submissions().length > 0 || store.isLoaded('submissions')) && store.getSubmissions(),
        finished && votingType !== 'none' && !store.resultsChanged() && store.getWinners(),
      ]);
    },
  })),

  withMethods(
    (
      store,
      joining = inject(JoinJamUseCase),
      leaving = inject(LeaveJamUseCase),
      voting = inject(VoteJamGameUseCase),
      saving = inject(UpdateJamResultsUseCase),
      revalidation = inject(SendJamRevalidationUseCase),
      unbanning = inject(UnbanJamUseCase),
      queryBus = inject(QueryBus),
    ) => {
      // Reads the id at the time of the call, and throws when no jam is held.
      const jamId = () => store.jam()!.id;
      return {
        async joinJam(invitationCode: string | undefined, outcome: Outcome<void>): Promise<void> {
          // Ends without calling either hook, so the caller gets no word in this case.
          if (!store.permissions.isLoggedIn()) return;
          // Read before sending, so that acceptance is judged by the jam that was joined even if
          // another is shown when the answer comes.
          const { isPrivate, needsInvitation } = store.jam()!;
          const work = joining.execute({ jamId: jamId(), invitationCode });
          await store.send('join', work, {
            ...outcome,
            onSuccess: () => {
              store.patchPermissions({
                hasJoined: true,
                // A private jam lets only its hosts and invited guests in at once.
                isAccepted:
                  !isPrivate ||
                  store.permissions.isHost() ||
                  (needsInvitation && Boolean(invitationCode)),
              });
              // The rights must be set first: `JamActions` reads `isAccepted` in this hook to
              // choose between "joined" and "pending".
              outcome.onSuccess?.();
            },
          });
        },

        leaveJam: (outcome: Outcome<void>) =>
          store.send('join', leaving.execute({ jamId: jamId() }), {
            ...outcome,
            onSuccess: () => {
              // Takes away voting even where everybody may vote; the refresh that `JamActions`
              // starts next asks for the actual rights.
              store.patchPermissions({
                hasJoined: false,
                isAccepted: false,
                isHost: false,
                canVote: false,
              });
              outcome.onSuccess?.();
            },
          }),

        voteJamGame(
          { id, isPendingGame = false }: Pick<JamSubmission, 'id' | 'isPendingGame'>,
          categories: number[] | undefined,
          outcome: Outcome<void>,
        ): Promise<void> {
          // Used for both the request and the stored vote, so `getVoteSentForGame` finds exactly
          // what was sent.
          const game = { gameId: id, isPendingGame };
          const work = voting.execute({
            jamId: jamId(),
            ...game,
            vote: categories,
            // Hosts may have others by now.
            categories: categories && store.jam()!.votingCategories,
          });
          return store.send('votes', work, {
            ...outcome,
            onSuccess: () => {
              // Added only on success, so a refused vote takes no place: with three places and one
              // accepted vote, `votesLeft` is 2.
              patchState(store, ({ votesSent }) => ({
                votesSent: [...votesSent, { ...game, categories }],
              }));
              outcome.onSuccess?.();
            },
          });
        },

        /** Breaks the ties as they are stored at that moment: another host may have broken others. */
        updateResults(outcome: Outcome<void>): Promise<void> {
          // Taken once, so that reading and saving concern the same jam although time passes
          // between them.
          const id = jamId();
          const save = async () => {
            // Asks the bus directly, because `getWinners` would replace the shown winners and
            // clear the choices, and both are needed below.
            const { winners } = await queryBus.execute(new GetJamWinnersQuery({ jamId: id }));
            // An earlier try may have done it, though no answer came.
            if (areSamePlaces(winners, store.winners())) return;
            // Replays the choices in the order they were made. With b chosen and `[[a, b], [d],
            // [c]]` stored, the result is `[[b], [a], [d]]`. Once a choice no longer fits, the
            // value stays undefined to the end.
            const results = store
              .chosenWinners()
              .reduce<JamWinners | undefined>(
                (places, game) => places && breakTie(places, game, store.jam()!.maxWinners),
                winners,
              );
            // The stored winners are put in place before the error is thrown, so the page already
            // shows them when the message appears, and no unsaved choice remains.
            if (!results) {
              patchState(store, { winners, chosenWinners: [] });
              throw new Error(
                $localize`:@@jams.results.other:Another host has broken this tie meanwhile. These are the results now.`,
              );
            }
            // Images and cover are left out of what is sent only; the store gets `results` with
            // them, so the page keeps its pictures.
            const newResults = results.map((position) =>
              position.map(({ images: _, cover: __, ...game }) => game),
            );
            // The store changes after this has succeeded. If it fails, the choices remain and can
            // be saved again.
            await saving.execute({ jamId: id, newResults });
            patchState(store, { winners: results });
          };
          return store.send('winners', save(), {
            ...outcome,
            onSuccess: () => {
              // Also reached when the stored places already matched, so `resultsChanged` turns
              // false there too.
              patchState(store, { chosenWinners: [] });
              outcome.onSuccess?.();
            },
          });
        },

        // Changes nothing in the store by itself, and neither does `unbanJam`; `JamActions`
        // refreshes after either succeeds.
        sendRevalidation: (outcome: Outcome<void>) =>
          store.send('join', revalidation.execute({ jamId: jamId() }), outcome),

        unbanJam: (outcome: Outcome<void>) =>
          store.send('join', unbanning.execute({ jamId: jamId() }), outcome),
      };
    },
  ),
);
