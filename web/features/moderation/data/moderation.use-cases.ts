/*
 * Declares what moderators can do as use cases, each made of a dependency, a description of its
 * input and the call to make with that input. Reading goes through the QueryBus and ends in the
 * query handlers; decisions go to the ports for pending games, reports and bug reports. The
 * reading ones aren't provided automatically, so a feature has to list them, and they then use the
 * bus of that feature's injector. The deciding ones are available without that.
 */
import { Service } from '@angular/core';
import { must, number, optional, text, unchecked, wholeNumber } from '@backend/use-case/checks';
import { record } from '@backend/use-case/input';
import { useCase } from '@backend/use-case/use-case';
import { BugReportsService } from '@kernel/ports/bug-reports.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { type BanLength, ReportsService } from '@kernel/ports/reports.service';
import * as queries from '@kernel/queries/moderation.queries';
import { QueryBus } from '@kernel/queries/query-bus';

/**
 * The test is on the type alone, so an empty title passes; queryOf in the handlers later drops it
 * from the request.
 */
const title = must<string>('{} must be a string', (value) => typeof value === 'string');
/**
 * Shared by the filtered lists and by the bug reports, so a change here reaches both.
 */
const page = { page: number, limit: number };
/**
 * The title and the id may each be left out, but the filters object and both page fields are part
 * of the input.
 */
const listing = { filters: record({ title: optional(title) }), ...page, id: optional(number) };

// The lists come from the bus of the feature that provides these use cases.

@Service({ autoProvided: false })
export class GetPendingGamesUseCase extends useCase(QueryBus, listing, (bus, asked) =>
  bus.execute(new queries.GetAllPendingGamesQuery(asked)),
) {}

@Service({ autoProvided: false })
export class GetGamesReportsUseCase extends useCase(QueryBus, listing, (bus, asked) =>
  bus.execute(new queries.GetGamesReportsQuery(asked)),
) {}

@Service({ autoProvided: false })
export class GetUsersReportsUseCase extends useCase(QueryBus, listing, (bus, asked) =>
  bus.execute(new queries.GetUsersReportsQuery(asked)),
) {}

@Service({ autoProvided: false })
export class GetCommentsReportsUseCase extends useCase(QueryBus, listing, (bus, asked) =>
  bus.execute(new queries.GetCommentsReportsQuery(asked)),
) {}

@Service({ autoProvided: false })
export class GetJamsReportsUseCase extends useCase(QueryBus, listing, (bus, asked) =>
  bus.execute(new queries.GetJamsReportsQuery(asked)),
) {}

/**
 * Takes page instead of listing, because bug reports are fetched with neither a title nor an id.
 */
@Service({ autoProvided: false })
export class GetBugsReportsUseCase extends useCase(QueryBus, page, (bus, asked) =>
  bus.execute(new queries.GetBugsReportsQuery(asked)),
) {}

/**
 * Bans are read all at once, so the input has no fields and the query no arguments.
 */
@Service({ autoProvided: false })
export class GetBannedGamesUseCase extends useCase(QueryBus, {}, (bus) =>
  bus.execute(new queries.GetBannedGamesQuery()),
) {}

@Service({ autoProvided: false })
export class GetBannedJamsUseCase extends useCase(QueryBus, {}, (bus) =>
  bus.execute(new queries.GetBannedJamsQuery()),
) {}

@Service()
export class ApproveGameUseCase extends useCase(
  PendingGamesService,
  { gameId: number },
  (pendingGames, { gameId }) => pendingGames.approve(gameId),
) {}

/**
 * Unlike an approval, a rejection carries a reason, and the input is handed on whole.
 */
@Service()
export class RejectPendingGameUseCase extends useCase(
  PendingGamesService,
  { pendingGameId: number, reason: text },
  (pendingGames, rejection) => pendingGames.reject(rejection),
) {}

/**
 * The three deletions for games, users and jams take the same input but call different methods of
 * the port, so a report id means something only together with its kind.
 */
@Service()
export class DeleteGameReportUseCase extends useCase(
  ReportsService,
  { reportId: number },
  (reports, { reportId }) => reports.deleteGameReport(reportId),
) {}

@Service()
export class DeleteUserReportUseCase extends useCase(
  ReportsService,
  { reportId: number },
  (reports, { reportId }) => reports.deleteUserReport(reportId),
) {}

@Service()
export class DeleteJamReportUseCase extends useCase(
  ReportsService,
  { reportId: number },
  (reports, { reportId }) => reports.deleteJamReport(reportId),
) {}

/** Also for reports of comments on profiles. */
@Service()
export class DeleteGameCommentReportUseCase extends useCase(
  ReportsService,
  { reportId: wholeNumber },
  (reports, { reportId }) => reports.deleteGameCommentReport(reportId),
) {}

/**
 * Bug reports have a port of their own, and the id is called bugId here rather than reportId.
 */
@Service()
export class DeleteBugReportUseCase extends useCase(
  BugReportsService,
  { bugId: number },
  (bugReports, { bugId }) => bugReports.delete(bugId),
) {}

/**
 * Links a strike or a ban to the report that led to it. Both ids are optional: a ban over a
 * comment sends commentReportId: 1, for instance, and no reportId.
 */
const ofReport = { reportId: optional(number), commentReportId: optional(number) };

@Service()
export class StrikeUserUseCase extends useCase(
  ReportsService,
  { userId: number, reason: text, ...ofReport },
  (reports, strike) => reports.strikeUser(strike),
) {}

/**
 * A ban has the input of a strike plus its length in until, such as '1 week'.
 */
@Service()
export class BanUserUseCase extends useCase(
  ReportsService,
  { userId: number, reason: text, until: unchecked<BanLength>(), ...ofReport },
  (reports, ban) => reports.banUser(ban),
) {}

/**
 * Here reportId is required, whereas a strike or a ban of a user can do without one.
 */
@Service()
export class BanGameUseCase extends useCase(
  ReportsService,
  { gameId: number, reportId: number, reason: text },
  (reports, ban) => reports.banGame(ban),
) {}

/**
 * Differs from the ban of a game only in jamId, which decides what is banned.
 */
@Service()
export class BanJamUseCase extends useCase(
  ReportsService,
  { jamId: number, reportId: number, reason: text },
  (reports, ban) => reports.banJam(ban),
) {}

/** What a feature provides beside its query bus. */
export const moderationUseCases = [
  GetPendingGamesUseCase,
  GetGamesReportsUseCase,
  GetUsersReportsUseCase,
  GetCommentsReportsUseCase,
  GetJamsReportsUseCase,
  GetBugsReportsUseCase,
  GetBannedGamesUseCase,
  GetBannedJamsUseCase,
  ApproveGameUseCase,
  RejectPendingGameUseCase,
  DeleteGameReportUseCase,
  DeleteUserReportUseCase,
  DeleteJamReportUseCase,
  DeleteGameCommentReportUseCase,
  DeleteBugReportUseCase,
  StrikeUserUseCase,
  BanUserUseCase,
  BanGameUseCase,
  BanJamUseCase,
];
