/*
 * Turns the operations of `ReportsService` into REST requests: filing a report, removing one, and
 * banning or striking what was reported. `restPort` calls the function with the injected client
 * and assigns the resulting operations to the new instance. Operations without `failures` fall
 * back to the `common` rule, where a 401 becomes `UnauthorizedError` and other HTTP failures stay
 * as they are. Those that file a report use `refusals` instead, whose last rule hands on a 401
 * unchanged.
 */
import { Service } from '@angular/core';
import { httpPassing, on } from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import {
  BannedReporterError,
  CommentAlreadyReportedError,
  GameAlreadyReportedError,
  InvalidReasonError,
  JamAlreadyReportedError,
  UserAlreadyReportedError,
} from '@kernel/errors/domain-errors';
import { ReportsService } from '@kernel/ports/reports.service';

/** Why the server refuses a report. */
const refusals = (alreadyReported: new () => Error) => [
  on(403, BannedReporterError),
  on(400, alreadyReported),
  httpPassing,
];

@Service()
export class HttpReportsService extends restPort(ReportsService, (rest) => ({
  banJam: ({ jamId, reportId, reason }) =>
    rest.put(`jams/${jamId}/ban`, { body: { reportId, reason } }),

  deleteJamReport: (reportId) => rest.delete(`jams-reports/${reportId}`),

  // No phrase is given to `on`, so a 400 becomes `JamAlreadyReportedError` whatever message the
  // server sends.
  reportJam: ({ jamId, reason }) =>
    rest.post('jams-reports', {
      body: { jamId, reason },
      failures: refusals(JamAlreadyReportedError),
    }),

  // The id goes into the path and is kept out of the body by the destructuring; whatever else the
  // ban holds is sent.
  banUser: ({ userId, ...ban }) =>
    rest.post(`users/ban/${userId}`, {
      body: ban,
      failures: [on(400, InvalidReasonError)],
    }),

  banGame: ({ gameId, reportId, reason }) =>
    rest.put(`games/${gameId}/ban`, { body: { reportId, reason } }),

  strikeUser: ({ userId, ...strike }) => rest.put(`users/strike/${userId}`, { body: strike }),

  deleteGameReport: (reportId) => rest.delete(`games-reports/${reportId}`),

  // Comment reports are filed under `/game` or `/profile`, but removed by id without that segment.
  deleteGameCommentReport: (reportId) => rest.delete(`comments-reports/${reportId}`),

  deleteUserReport: (reportId) => rest.delete(`users-reports/${reportId}`),

  reportGame: ({ gameId, reason }) =>
    rest.post('games-reports', {
      body: { gameId, reason },
      failures: refusals(GameAlreadyReportedError),
    }),

  reportProfileComment: ({ userId, commentId, comment, reason }) =>
    rest.post('comments-reports/profile', {
      body: { userId, commentId, comment, reason },
      failures: refusals(CommentAlreadyReportedError),
    }),

  reportGameComment: ({ userId, commentId, comment, reason }) =>
    rest.post('comments-reports/game', {
      body: { userId, commentId, comment, reason },
      failures: refusals(CommentAlreadyReportedError),
    }),

  reportUser: ({ userId, reason }) =>
    rest.post('users-reports', {
      body: { userId, reason },
      failures: refusals(UserAlreadyReportedError),
    }),
})) {}
