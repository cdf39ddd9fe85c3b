/*
 * Lets callers file reports on users, games, jams and comments through `ReportsService`. Each
 * class passes `useCase` the checks for its input and hands the result as one object to the
 * matching method of the port.
 */
import { Service } from '@angular/core';
import { number, text } from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import { ReportsService } from '@kernel/ports/reports.service';

/**
 * Shared by the use cases for game and profile comments, so a change here alters both. An empty
 * `reason` is refused with 'value must not be empty'.
 */
const commentReport = { userId: number, commentId: number, reason: text, comment: text };

@Service()
export class ReportUserUseCase extends useCase(
  ReportsService,
  { userId: number, reason: text },
  (reportsService, report) => reportsService.reportUser(report),
) {}

@Service()
export class ReportGameUseCase extends useCase(
  ReportsService,
  { gameId: number, reason: text },
  (reportsService, report) => reportsService.reportGame(report),
) {}

@Service()
export class ReportGameCommentUseCase extends useCase(
  ReportsService,
  commentReport,
  (reportsService, report) => reportsService.reportGameComment(report),
) {}

@Service()
export class ReportProfileCommentUseCase extends useCase(
  ReportsService,
  commentReport,
  (reportsService, report) => reportsService.reportProfileComment(report),
) {}

@Service()
export class ReportJamUseCase extends useCase(
  ReportsService,
  { jamId: number, reason: text },
  (reportsService, report) => reportsService.reportJam(report),
) {}
