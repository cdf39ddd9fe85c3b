/*
 * Holds the lists of jam, comment and bug reports and of banned games and jams, and counts the
 * users online. The lists carry their own rows and state; this store ties them to their use cases
 * and joins them with three lists of ReviewStore into one loading state. Deletions and strikes go
 * through settle of the list concerned. The order of the features matters, since the state and the
 * methods read lists that withProps has added before.
 */
import { computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  patchState,
  signalStore,
  withComputed,
  withHooks,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import { WebsocketService } from '@kernel/socket/websocket.service';
import { startWith } from 'rxjs';
import * as useCases from '../data/moderation.use-cases';
import { listOf, panelList } from '../lists/panel-list';
import { ReviewStore } from '../reviews/review.store';

/**
 * The report's number tells which row to settle; the whole object goes to the use case.
 */
interface CommentStrike {
  readonly userId: number;
  readonly reason: string;
  readonly commentReportId: number;
}

/** The lists that only this panel has. It lives as long as the feature, so that they are found as they were left. */
export const ModerationPanelStore = signalStore(
  withState({ usersOnline: 0 }),

  withProps(
    (
      _store,
      bannedGames = inject(useCases.GetBannedGamesUseCase),
      bannedJams = inject(useCases.GetBannedJamsUseCase),
    ) => ({
      jamReports: listOf('jamsReports', inject(useCases.GetJamsReportsUseCase)),
      commentsReports: listOf('commentsReports', inject(useCases.GetCommentsReportsUseCase)),
      bugsReports: listOf('bugsReports', inject(useCases.GetBugsReportsUseCase)),
      // Those whose makers ask for a new review. They come all at once.
      bannedGames: panelList(async () => {
        // The answer holds the complete list, so its length is the total: three games give 3, none
        // gives 0. The use case was injected while the store was being created, as inject() would
        // fail in here when a load runs later.
        const { bannedGames: rows } = await bannedGames.execute();
        return { rows, totalItems: rows.length };
      }),
      bannedJams: panelList(async () => {
        const { bannedJams: rows } = await bannedJams.execute();
        return { rows, totalItems: rows.length };
      }),
    }),
  ),

  withComputed((store, reviews = inject(ReviewStore)) => ({
    state: computed(() =>
      [
        reviews.pendingGames,
        reviews.gameReports,
        reviews.userReports,
        store.jamReports,
        store.commentsReports,
        store.bugsReports,
        store.bannedGames,
        store.bannedJams,
      ].some((list) => list.isBusy())
        ? 'loading'
        : 'idle',
    ),
  })),

  withMethods(
    (
      { bugsReports, commentsReports, jamReports },
      jamReport = inject(useCases.DeleteJamReportUseCase),
      commentReport = inject(useCases.DeleteGameCommentReportUseCase),
      bugReport = inject(useCases.DeleteBugReportUseCase),
      strike = inject(useCases.StrikeUserUseCase),
    ) => ({
      // The call is handed over as a function, so settle decides when it runs, and knows by the
      // number which row it concerns.
      deleteJamReport: (reportId: number) =>
        jamReports.settle(reportId, () => jamReport.execute({ reportId })),
      deleteCommentReport: (reportId: number) =>
        commentsReports.settle(reportId, () => commentReport.execute({ reportId })),
      deleteBugReport: (bugId: number) =>
        bugsReports.settle(bugId, () => bugReport.execute({ bugId })),
      // Sends only the strike; no separate deletion of the comment or its report goes out from
      // here.
      deleteCommentAndStrikeUser: (strikeOf: CommentStrike) =>
        commentsReports.settle(strikeOf.commentReportId, () => strike.execute(strikeOf)),
    }),
  ),

  withHooks((store, socket = inject(WebsocketService)) => ({
    // Runs in an injection context, so takeUntilDestroyed finds the store's lifetime by itself and
    // ends both subscriptions with it. The count is listened to before it is first asked for, so
    // even an answer that came at once would find a listener. startWith makes the first request
    // without waiting for a connection event.
    onInit(): void {
      socket
        .usersOnline()
        .pipe(takeUntilDestroyed())
        .subscribe((usersOnline) => patchState(store, { usersOnline }));
      // The back end tells changes only to the connection that has asked.
      socket
        .connections()
        .pipe(startWith(undefined), takeUntilDestroyed())
        .subscribe(() => socket.requestUsersOnline());
    },
  })),
);
