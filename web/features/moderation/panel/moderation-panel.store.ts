import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { patchState, signalStore, withHooks, withMethods, withState } from '@ngrx/signals';
import {
  DeleteGameCommentUseCase,
  DeleteProfileCommentUseCase,
} from '@backend/comments/comments.use-cases';
import type { Hooks } from '@kernel/domain/hooks';
import { type ResultPair, toResultPair } from '@kernel/domain/to-result-pair';
import { DownloadPendingGameQuery } from '@kernel/queries/pending-games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type {
  BannedGame,
  BannedJam,
  BugReport,
  CommentReport,
  GameReport,
  JamReport,
  Listing,
  PendingGameRow,
  TitleFilter,
  UserReport,
} from '@kernel/records/moderation';
import { WebsocketService } from '@kernel/socket/websocket.service';
import * as useCases from '../data/moderation.use-cases';

/** The lists that come page by page. */
interface PagedLists {
  readonly pendingGames: readonly PendingGameRow[];
  readonly gameReports: readonly GameReport[];
  readonly jamReports: readonly JamReport[];
  readonly userReports: readonly UserReport[];
  readonly commentsReports: readonly CommentReport[];
  readonly bugsReports: readonly BugReport[];
}

interface Lists extends PagedLists {
  /** Those whose makers ask for a new review. */
  readonly bannedGames: readonly BannedGame[];
  readonly bannedJams: readonly BannedJam[];
}

export type ListName = keyof Lists;
export type PagedListName = keyof PagedLists;

export interface ListPaging {
  /** Counted from 1. */
  readonly page: number;
  readonly itemsPerPage: number;
  readonly maxPages: number;
  readonly totalItems: number;
}

interface ModerationPanelState extends Lists {
  readonly state: 'idle' | 'loading';
  /** The list that could not be loaded when it was last asked for. */
  readonly failedList: ListName | null;
  readonly usersOnline: number;
  readonly filters: Readonly<Record<PagedListName, TitleFilter>>;
  readonly pagination: Readonly<Record<PagedListName, ListPaging>>;
}

const forEachList = <Value>(value: Value): Readonly<Record<PagedListName, Value>> => ({
  pendingGames: value,
  gameReports: value,
  jamReports: value,
  userReports: value,
  commentsReports: value,
  bugsReports: value,
});

const initialState: ModerationPanelState = {
  ...forEachList([]),
  bannedGames: [],
  bannedJams: [],
  state: 'idle',
  failedList: null,
  usersOnline: 0,
  filters: forEachList({}),
  pagination: forEachList({ page: 1, itemsPerPage: 15, maxPages: 1, totalItems: 0 }),
};

type Pagination = ModerationPanelState['pagination'];

const changePaging = (
  pagination: Pagination,
  list: PagedListName,
  changes: Partial<ListPaging>,
): Pagination => ({ ...pagination, [list]: { ...pagination[list], ...changes } });

interface CommentStrike {
  readonly userId: number;
  readonly reason: string;
  readonly reportId: number;
  readonly commentId: number;
  readonly type: string;
}

/** The lists of the panel. It lives as long as the feature, so that they are found as they were left. */
export const ModerationPanelStore = signalStore(
  withState(initialState),

  withMethods((store) => {
    let running = 0;
    const newestLoad = new Map<ListName, number>();

    /** Shows the panel as busy until the last of such works has ended. */
    const run = async <Result>(work: Promise<Result>): Promise<ResultPair<Result>> => {
      running++;
      patchState(store, { state: 'loading' });
      const outcome = await toResultPair(work);
      running--;
      if (running === 0) patchState(store, { state: 'idle' });
      return outcome;
    };

    return {
      run,

      /** A late answer to an earlier question changes nothing. A failure keeps what there is. */
      async load<Result>(
        list: ListName,
        work: Promise<Result>,
        changesOf: (result: Result) => Partial<ModerationPanelState>,
      ): Promise<void> {
        const load = (newestLoad.get(list) ?? 0) + 1;
        newestLoad.set(list, load);
        patchState(store, { failedList: null });
        const [result, failure] = await run(work);
        if (newestLoad.get(list) !== load) return;
        patchState(store, failure ? { failedList: list } : changesOf(result as Result));
      },

      patchPaging: (list: PagedListName, changesOf: (paging: ListPaging) => Partial<ListPaging>) =>
        patchState(store, ({ pagination }) => ({
          pagination: changePaging(pagination, list, changesOf(pagination[list])),
        })),
    };
  }),

  withMethods((store) => ({
    /** Asks for the list's page, and shows the answer with its paging. */
    loadPage<Name extends PagedListName, Result extends { readonly totalItems: number }>(
      list: Name,
      ask: (listing: Listing) => Promise<Result>,
      rowsOf: (result: Result) => PagedLists[Name],
    ): Promise<void> {
      const { page, itemsPerPage: limit } = store.pagination()[list];
      const answer = ask({ filters: store.filters()[list], page, limit });
      return store.load(list, answer, (result) => {
        const { totalItems } = result;
        const maxPages = Math.ceil(totalItems / limit);
        return {
          [list]: rowsOf(result),
          pagination: changePaging(store.pagination(), list, { totalItems, maxPages }),
        };
      });
    },

    /** Takes out what has been dealt with; the next load counts the pages anew. */
    dropRow(list: PagedListName, id: number): void {
      patchState(store, {
        [list]: store[list]().filter((row: { readonly id: number }) => row.id !== id),
      });
      store.patchPaging(list, ({ totalItems }) => ({ totalItems: totalItems - 1 }));
    },
  })),

  withMethods(
    (
      store,
      pendingGames = inject(useCases.GetPendingGamesUseCase),
      gamesReports = inject(useCases.GetGamesReportsUseCase),
      jamsReports = inject(useCases.GetJamsReportsUseCase),
      usersReports = inject(useCases.GetUsersReportsUseCase),
      commentsReports = inject(useCases.GetCommentsReportsUseCase),
      bugsReports = inject(useCases.GetBugsReportsUseCase),
      bannedGames = inject(useCases.GetBannedGamesUseCase),
      bannedJams = inject(useCases.GetBannedJamsUseCase),
    ) => ({
      getPendingGames: () =>
        store.loadPage(
          'pendingGames',
          (listing) => pendingGames.execute(listing),
          (result) => result.pendingGames,
        ),
      getGamesReports: () =>
        store.loadPage(
          'gameReports',
          (listing) => gamesReports.execute(listing),
          (result) => result.gamesReports,
        ),
      getJamsReports: () =>
        store.loadPage(
          'jamReports',
          (listing) => jamsReports.execute(listing),
          (result) => result.jamsReports,
        ),
      getUsersReports: () =>
        store.loadPage(
          'userReports',
          (listing) => usersReports.execute(listing),
          (result) => result.usersReports,
        ),
      getCommentsReports: () =>
        store.loadPage(
          'commentsReports',
          (listing) => commentsReports.execute(listing),
          (result) => result.commentsReports,
        ),
      getBugsReports: () =>
        store.loadPage(
          'bugsReports',
          (listing) => bugsReports.execute(listing),
          (result) => result.bugsReports,
        ),
      getBannedGames: () => store.load('bannedGames', bannedGames.execute(), (result) => result),
      getBannedJams: () => store.load('bannedJams', bannedJams.execute(), (result) => result),
    }),
  ),

  withMethods((store) => {
    const loaders: Readonly<Record<ListName, () => Promise<void>>> = {
      pendingGames: store.getPendingGames,
      gameReports: store.getGamesReports,
      jamReports: store.getJamsReports,
      userReports: store.getUsersReports,
      commentsReports: store.getCommentsReports,
      bugsReports: store.getBugsReports,
      bannedGames: store.getBannedGames,
      bannedJams: store.getBannedJams,
    };
    const reload = (list: ListName) => loaders[list]();

    /** `value` may be what a moderator typed; the nearest page there is counts. */
    const goToPage = async (list: PagedListName, value: number | string): Promise<void> => {
      const wanted = Math.trunc(Number(value));
      if (Number.isNaN(wanted)) return;
      store.patchPaging(list, ({ maxPages }) => ({
        page: Math.max(1, Math.min(wanted, maxPages)),
      }));
      await reload(list);
    };

    return {
      reload,
      goToPage,

      search(list: PagedListName, title: string): Promise<void> {
        patchState(store, ({ filters }) => ({ filters: { ...filters, [list]: { title } } }));
        return goToPage(list, 1);
      },
    };
  }),

  withMethods(
    (
      store,
      gameReport = inject(useCases.DeleteGameReportUseCase),
      jamReport = inject(useCases.DeleteJamReportUseCase),
      userReport = inject(useCases.DeleteUserReportUseCase),
      commentReport = inject(useCases.DeleteGameCommentReportUseCase),
      bugReport = inject(useCases.DeleteBugReportUseCase),
    ) => {
      async function discard(list: PagedListName, id: number, work: Promise<void>): Promise<void> {
        const [, failure] = await toResultPair(work);
        if (failure) console.error(failure);
        else store.dropRow(list, id);
      }

      return {
        deleteGameReport: (reportId: number) =>
          discard('gameReports', reportId, gameReport.execute({ reportId })),
        deleteJamReport: (reportId: number) =>
          discard('jamReports', reportId, jamReport.execute({ reportId })),
        deleteUserReport: (reportId: number) =>
          discard('userReports', reportId, userReport.execute({ reportId })),
        deleteCommentReport: (reportId: number) =>
          discard('commentsReports', reportId, commentReport.execute({ reportId })),
        deleteBugReport: (bugId: number) =>
          discard('bugsReports', bugId, bugReport.execute({ bugId })),
      };
    },
  ),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      approval = inject(useCases.ApproveGameUseCase),
      strike = inject(useCases.StrikeUserUseCase),
      gameComment = inject(DeleteGameCommentUseCase),
      profileComment = inject(DeleteProfileCommentUseCase),
    ) => ({
      async approveGame(gameId: number, hooks: Hooks): Promise<void> {
        const [, failure] = await store.run(approval.execute({ gameId }));
        if (failure) return hooks.onError(failure);
        store.dropRow('pendingGames', gameId);
        hooks.onSuccess();
      },

      async strikeUser({
        reason,
        reportId,
        userId,
      }: Pick<CommentStrike, 'reason' | 'reportId' | 'userId'>): Promise<void> {
        const [, failure] = await store.run(strike.execute({ userId, reason }));
        if (!failure) await store.deleteUserReport(reportId);
      },

      async deleteCommentAndStrikeUser(strikeOf: CommentStrike): Promise<void> {
        const { commentId, reason, reportId, userId, type } = strikeOf;
        const [, failure] = await store.run(strike.execute({ userId, reason }));
        if (failure) return;
        const deletion = type === 'game' ? gameComment : profileComment;
        await Promise.all([
          store.deleteCommentReport(reportId),
          store.run(deletion.execute({ commentId })),
        ]);
      },

      async downloadPendingGame(
        build: { readonly pendingGameId: number; readonly os: string },
        hooks: Pick<Hooks<Error, string>, 'onSuccess'>,
      ): Promise<void> {
        const address = queryBus.execute(new DownloadPendingGameQuery(build));
        const [result] = await store.run(address);
        if (result) hooks.onSuccess(result.presignedUrl);
      },
    }),
  ),

  withHooks((store, socket = inject(WebsocketService)) => ({
    onInit(): void {
      socket
        .usersOnline()
        .pipe(takeUntilDestroyed())
        .subscribe((usersOnline) => patchState(store, { usersOnline }));
      socket.requestUsersOnline();
    },
  })),
);
