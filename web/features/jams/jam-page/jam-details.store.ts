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
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { Role } from '@kernel/environment/app-constants';
import { JAM_SECTIONS, type JamSection } from '@kernel/ports/jams.service';
import {
  GetJamQuery,
  GetJamSubmissionsQuery,
  GetJamWinnersQuery,
  GetPersonalDataAboutJamQuery,
} from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { Jam, JamSubmission, JamVote, JamWinners } from '@kernel/records/jam';
import { writeStyles } from '@kernel/styles/style-text';
import { type JamDates, type JamStatus, deriveJamStatus } from '../status/derive-jam-status';
import { processJamDescription } from './process-jam-description';

export type ShownJam = Jam &
  JamDates & {
    readonly status: JamStatus;
    /** HTML, with placeholders for the frames that it may have. */
    readonly frontDescription: string;
  };

export type JamLook = Readonly<Record<JamSection, CssDeclarations>>;

interface Loading {
  readonly jam: boolean;
  /** What the visitor may do is being asked for or about to change. */
  readonly join: boolean;
  readonly submissions: boolean;
  readonly votes: boolean;
  readonly winners: boolean;
}

interface JamDetailsState {
  readonly jam: ShownJam | undefined;
  readonly loading: Loading;
  readonly permissions: {
    readonly isLoggedIn: boolean;
    readonly isHost: boolean;
    readonly isAccepted: boolean;
    readonly isCreator: boolean;
    readonly hasJoined: boolean;
    readonly canVote: boolean;
    readonly emailVerified: boolean;
    readonly role: Role;
  };
  readonly votesSent: readonly JamVote[];
  readonly submissions: readonly JamSubmission[];
  readonly submissionsFilters: { readonly title: string } | undefined;
  readonly itemsPerPage: number;
  readonly page: number;
  readonly totalItems: number;
  readonly maxPages: number;
  readonly recentSubmissions: readonly JamSubmission[];
  readonly submissionsSelection: readonly JamSubmission[];
  readonly winners: JamWinners;
  readonly thereIsTies: boolean;
  /** Ties have been broken here and not saved yet. */
  readonly resultsChanged: boolean;
  readonly hasFailed: boolean;
  readonly trustedCSS: JamLook;
  /** The styles that a host is trying out. */
  readonly trustedCSSEdit: JamLook;
  /** The page shows what is being tried out. */
  readonly cssEdition: boolean;
}

const PLAIN = Object.fromEntries(JAM_SECTIONS.map((section) => [section, {}])) as JamLook;

/** What belongs to one jam and goes with it. */
const EMPTY = {
  submissions: [],
  submissionsFilters: undefined,
  page: 1,
  totalItems: 0,
  maxPages: 0,
  winners: [],
  thereIsTies: false,
  resultsChanged: false,
  votesSent: [],
  trustedCSS: PLAIN,
  trustedCSSEdit: PLAIN,
  hasFailed: false,
  cssEdition: false,
} satisfies Partial<JamDetailsState>;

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
    loading: { jam: false, join: false, submissions: true, votes: false, winners: false },
    permissions: {
      ...NOBODY,
      isLoggedIn: inject(JwtService).loggedIn,
      emailVerified: false,
      role: 'USER',
    },
    itemsPerPage: 14,
    recentSubmissions: [],
    submissionsSelection: [],
  })),

  withComputed(({ jam, votesSent, permissions, ...styles }) => ({
    /** A single vote for each place, whatever the number of games. */
    votesLeft: computed(() => (jam()?.maxWinners ?? 0) - votesSent().length),
    isManager: computed(() => permissions.isCreator() || permissions.isHost()),
    isStaff: computed(() => ['ADMIN', 'MODERATOR'].includes(permissions.role())),
    look: computed(() => (styles.cssEdition() ? styles.trustedCSSEdit() : styles.trustedCSS())),
  })),

  withMethods((store) => {
    const setLoading = (changes: Partial<Loading>) =>
      patchState(store, ({ loading }) => ({ loading: { ...loading, ...changes } }));

    return {
      setLoading,
      patchPermissions: (changes: Partial<JamDetailsState['permissions']>) =>
        patchState(store, ({ permissions }) => ({ permissions: { ...permissions, ...changes } })),

      /** Waits with the flag set, then takes over what came of it. */
      async run<Result>(
        flag: keyof Loading,
        work: Promise<Result>,
        hooks: Hooks,
        onDone: (result: Result) => void = () => undefined,
      ): Promise<void> {
        setLoading({ [flag]: true });
        const [result, failure] = await toResultPair(work);
        if (!failure) onDone(result as Result);
        setLoading({ [flag]: false });
        if (failure) hooks.onError(failure);
        else hooks.onSuccess();
      },
    };
  }),

  withMethods((store, queryBus = inject(QueryBus), jwt = inject(JwtService)) => ({
    async getJam(
      url: string,
      hooks: Hooks<Error, { jam: ShownJam; isCached: boolean }>,
    ): Promise<void> {
      const held = store.jam();
      // Whoever has signed in or out since sees the jam with other eyes.
      store.patchPermissions({ isLoggedIn: jwt.loggedIn, ...(!jwt.loggedIn && NOBODY) });
      if (held?.url === url) return hooks.onSuccess({ jam: held, isCached: true });

      patchState(store, { ...EMPTY, jam: undefined });
      store.patchPermissions(NOBODY);
      store.setLoading({ jam: true, join: true });
      const [found, failure] = await toResultPair(
        queryBus.execute(new GetJamQuery({ id: { identifiedBy: 'url', value: url } })),
      );
      if (failure) {
        patchState(store, { hasFailed: true });
        store.setLoading({ jam: false, join: false });
        return hooks.onError(failure);
      }
      const jam = {
        ...deriveJamStatus(found.jam, new Date()),
        frontDescription: processJamDescription(found.jam.text),
      };
      patchState(store, {
        jam,
        recentSubmissions: found.recentSubmissions.slice(0, 3),
        submissionsSelection: found.submissionsSelection,
      });
      store.setLoading({ jam: false, join: false });
      hooks.onSuccess({ jam, isCached: false });
    },

    /** Learns what the visitor is in the jam. Without an answer, all stays as it was. */
    async checkJamPermissions(): Promise<void> {
      const jam = store.jam();
      if (!jam || !store.permissions.isLoggedIn()) return;
      store.setLoading({ join: true });
      const [visitor] = await toResultPair(
        queryBus.execute(new GetPersonalDataAboutJamQuery({ jamId: jam.id })),
      );
      store.setLoading({ join: false });
      // Another jam may have been opened meanwhile.
      if (!visitor || store.jam()?.id !== jam.id) return;
      const { votes, isHost, isAccepted, isCreator, hasJoined, emailVerified, role } = visitor;
      const isInScope = { all: true, participants: isAccepted, hosts: isHost }[jam.votingScope];
      patchState(store, { votesSent: votes });
      store.patchPermissions({
        isHost,
        isAccepted,
        isCreator,
        hasJoined,
        emailVerified,
        role,
        canVote: isCreator || isInScope,
      });
    },

    getWinners: (hooks: Pick<Hooks, 'onError'>) =>
      store.run(
        'winners',
        queryBus.execute(new GetJamWinnersQuery({ jamId: store.jam()!.id })),
        { ...hooks, onSuccess: () => undefined },
        ({ winners }) =>
          patchState(store, {
            winners,
            thereIsTies: winners.some((position) => position.length > 1),
            resultsChanged: false,
          }),
      ),

    getSubmissions: (hooks: Pick<Hooks, 'onError'>) =>
      store.run(
        'submissions',
        queryBus.execute(
          new GetJamSubmissionsQuery({
            jamId: store.jam()!.id,
            page: store.page(),
            limit: store.itemsPerPage(),
            filters: store.submissionsFilters() ?? {},
          }),
        ),
        { ...hooks, onSuccess: () => undefined },
        ({ games, totalItems }) =>
          patchState(store, {
            submissions: games,
            totalItems,
            maxPages: Math.ceil(totalItems / store.itemsPerPage()),
          }),
      ),

    setPage: (page: number) => patchState(store, { page }),
    search: (title: string) => patchState(store, { submissionsFilters: { title } }),

    styleSection: (section: JamSection, style: CssDeclarations) =>
      patchState(store, ({ trustedCSS }) => ({ trustedCSS: { ...trustedCSS, [section]: style } })),

    setCssEdition: (cssEdition: boolean) => patchState(store, { cssEdition }),
    tryStyles: (trustedCSSEdit: JamLook) => patchState(store, { trustedCSSEdit }),

    /** Takes over what a host has saved. */
    setAppearance: (trustedCSS: JamLook) =>
      patchState(store, ({ jam }) => ({
        trustedCSS,
        jam: jam && { ...jam, styles: writeStyles(trustedCSS) },
      })),

    getVoteSentForGame: (game: Pick<JamSubmission, 'id' | 'isPendingGame'>): JamVote | undefined =>
      store
        .votesSent()
        .find(
          ({ gameId, isPendingGame }) =>
            gameId === game.id && Boolean(isPendingGame) === Boolean(game.isPendingGame),
        ),

    /** Gives a tied game the position for itself; the others move down, and the last ones out. */
    selectAsPosition(game: JamSubmission, position: number): void {
      const winners = store.winners();
      const others = winners[position]!.filter((tied) => tied !== game);
      patchState(store, {
        winners: winners.toSpliced(position, 1, [game], others).slice(0, winners.length),
        resultsChanged: true,
      });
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
    ) => {
      const jamId = () => store.jam()!.id;
      return {
        async joinJam(invitationCode: string | undefined, hooks: Hooks): Promise<void> {
          if (!store.permissions.isLoggedIn()) return;
          const { isPrivate, needsInvitation } = store.jam()!;
          const work = joining.execute({ jamId: jamId(), invitationCode });
          await store.run('join', work, hooks, () =>
            store.patchPermissions({
              hasJoined: true,
              // A private jam lets only invited guests in at once.
              isAccepted: !isPrivate || (needsInvitation && Boolean(invitationCode)),
            }),
          );
        },

        leaveJam: (hooks: Hooks) =>
          store.run('join', leaving.execute({ jamId: jamId() }), hooks, () =>
            store.patchPermissions({
              hasJoined: false,
              isAccepted: false,
              isHost: false,
              canVote: false,
            }),
          ),

        voteJamGame(
          { id, isPendingGame = false }: Pick<JamSubmission, 'id' | 'isPendingGame'>,
          categories: number[] | undefined,
          hooks: Hooks,
        ): Promise<void> {
          const game = { gameId: id, isPendingGame };
          const work = voting.execute({ jamId: jamId(), ...game, vote: categories });
          return store.run('votes', work, hooks, () =>
            patchState(store, ({ votesSent }) => ({
              votesSent: [...votesSent, { ...game, categories }],
            })),
          );
        },

        updateResults(hooks: Hooks): Promise<void> {
          const newResults = store
            .winners()
            .map((position) => position.map(({ images: _, cover: __, ...game }) => game));
          return store.run('winners', saving.execute({ jamId: jamId(), newResults }), hooks, () =>
            patchState(store, { resultsChanged: false }),
          );
        },

        sendRevalidation: (hooks: Hooks) =>
          store.run('join', revalidation.execute({ jamId: jamId() }), hooks, () =>
            patchState(store, ({ jam }) => ({
              jam: jam && {
                ...jam,
                banInfo: jam.banInfo && { ...jam.banInfo, revalidationSent: true },
              },
            })),
          ),

        async unbanJam(hooks: Hooks): Promise<void> {
          const [, failure] = await toResultPair(unbanning.execute({ jamId: jamId() }));
          if (failure) hooks.onError(failure);
          else hooks.onSuccess();
        },
      };
    },
  ),
);
