/*
 * Keeps the lists of pending games, game reports and user reports, together with the decisions on
 * them. Each method names the row it concerns and hands its request to the list as a function,
 * through settle or act, so the list decides when to run it. The lists are set up first because
 * the method blocks below take them from the store. The use cases are injected as default
 * parameters, which works because those blocks run in the injection context while the store is
 * created.
 */
import { inject } from '@angular/core';
import { signalStore, withMethods, withProps } from '@ngrx/signals';
import type { Hooks } from '@kernel/domain/hooks';
import { DownloadPendingGameQuery } from '@kernel/queries/pending-games.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { isGone } from '@kernel/toasts/failure-reason';
import * as useCases from '../data/moderation.use-cases';
import { listOf } from '../lists/panel-list';

interface Strike {
  readonly userId: number;
  readonly reason: string;
  /** The report that led to it, and is settled with it. */
  readonly reportId: number;
}

/** What moderators and administrators decide on alike. Both features provide one. */
export const ReviewStore = signalStore(
  withProps(() => ({
    pendingGames: listOf('pendingGames', inject(useCases.GetPendingGamesUseCase)),
    gameReports: listOf('gamesReports', inject(useCases.GetGamesReportsUseCase)),
    userReports: listOf('usersReports', inject(useCases.GetUsersReportsUseCase)),
  })),

  withMethods(
    (
      { gameReports, userReports },
      gameReport = inject(useCases.DeleteGameReportUseCase),
      userReport = inject(useCases.DeleteUserReportUseCase),
    ) => ({
      // The row's key is the report's id, not that of the game it is about.
      deleteGameReport: (reportId: number) =>
        gameReports.settle(reportId, () => gameReport.execute({ reportId })),
      deleteUserReport: (reportId: number) =>
        userReports.settle(reportId, () => userReport.execute({ reportId })),
    }),
  ),

  withMethods(
    (
      { pendingGames, userReports },
      queryBus = inject(QueryBus),
      approval = inject(useCases.ApproveGameUseCase),
      strike = inject(useCases.StrikeUserUseCase),
    ) => ({
      // The caller's hooks are spread first, so that the two below replace their namesakes and
      // call them in turn.
      approveGame: (gameId: number, hooks: Hooks) =>
        pendingGames.act(gameId, () => approval.execute({ gameId }), {
          ...hooks,
          onSuccess: () => {
            // The row goes before the caller is told, so the caller's hook already finds the list
            // without it.
            pendingGames.dropRow(gameId);
            hooks.onSuccess();
          },
          onError: (failure) => {
            // A game that is gone can't be decided on any more, so its row goes as well. After
            // other failures the row stays and can be tried again; the caller hears of both.
            if (isGone(failure)) pendingGames.dropRow(gameId);
            hooks.onError(failure);
          },
        }),

      // Striking a user also settles the report, so no separate discard is needed.
      strikeUser: (strikeOf: Strike) =>
        userReports.settle(strikeOf.reportId, () => strike.execute(strikeOf)),

      // The game stays in the list after a download. Only success reaches the caller, with the
      // bare address; no failure hook is passed to the list.
      downloadPendingGame: (
        build: { readonly pendingGameId: number; readonly os: string },
        { onSuccess }: Pick<Hooks<Error, string>, 'onSuccess'>,
      ) =>
        pendingGames.act(
          build.pendingGameId,
          () => queryBus.execute(new DownloadPendingGameQuery(build)),
          { onSuccess: ({ presignedUrl }) => onSuccess(presignedUrl) },
        ),
    }),
  ),
);
