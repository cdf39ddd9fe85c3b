/*
 * Checks which request each operation on reports sends and which errors come back for its
 * failures. Reports are filed through their use cases, so input checks and HTTP mapping are tested
 * together, while bans, strikes and removals call the port directly. Both ways end in
 * `HttpReportsService`, which `providers` puts behind the port.
 */
import { inject } from '@angular/core';
import { common, httpPassing, testOperations, testRefusals } from '@backend/testing/operations';
import { NonEmptyString } from '@kernel/domain/non-empty-string';
import * as errors from '@kernel/errors/domain-errors';
import { ReportsService } from '@kernel/ports/reports.service';
import { HttpReportsService } from './http-reports.service';
import * as useCases from './reports.use-cases';

/**
 * `useExisting` makes the port an alias, so injecting it gives the same instance as injecting the
 * class.
 */
const providers = [{ provide: ReportsService, useExisting: HttpReportsService }];

/**
 * The port gets the reason as a value object, yet the bodies below expect the plain text 'Spam':
 * `given` unwraps it before sending.
 */
const spam = new NonEmptyString({ value: 'Spam' });
/**
 * Serves both as input and as expected body, so all four fields have to arrive unchanged, markup
 * in the comment included.
 */
const commentReport = { userId: 3, commentId: 4, comment: '<p>Buy!</p>', reason: 'Spam' };
/**
 * The spread comes first so that the entries for 403 and 400 win over any that `httpPassing` has
 * for them.
 */
const refusedAs = (alreadyReported: new () => Error) => ({
  ...httpPassing,
  403: errors.BannedReporterError,
  400: alreadyReported,
});

describe('reports', () => {
  testOperations(providers, [
    {
      call: () => inject(useCases.ReportUserUseCase).execute({ userId: 3, reason: 'Spam' }),
      sends: 'POST users-reports',
      body: { userId: 3, reason: 'Spam' },
      fails: refusedAs(errors.UserAlreadyReportedError),
    },
    {
      call: () => inject(useCases.ReportGameUseCase).execute({ gameId: 7, reason: 'Spam' }),
      sends: 'POST games-reports',
      body: { gameId: 7, reason: 'Spam' },
      fails: refusedAs(errors.GameAlreadyReportedError),
    },
    {
      call: () => inject(useCases.ReportJamUseCase).execute({ jamId: 9, reason: 'Spam' }),
      sends: 'POST jams-reports',
      body: { jamId: 9, reason: 'Spam' },
      fails: refusedAs(errors.JamAlreadyReportedError),
    },
    {
      call: () => inject(useCases.ReportGameCommentUseCase).execute(commentReport),
      sends: 'POST comments-reports/game',
      body: commentReport,
      fails: refusedAs(errors.CommentAlreadyReportedError),
    },
    {
      call: () => inject(useCases.ReportProfileCommentUseCase).execute(commentReport),
      sends: 'POST comments-reports/profile',
      body: commentReport,
      fails: refusedAs(errors.CommentAlreadyReportedError),
    },
    {
      // `userId` 3 must show up in the path only; a body that repeats it would not match.
      call: () => inject(ReportsService).banUser({ userId: 3, until: '1 week', reason: spam }),
      sends: 'POST users/ban/3',
      body: { until: '1 week', reason: 'Spam' },
      fails: { ...common, 400: errors.InvalidReasonError },
    },
    {
      call: () => inject(ReportsService).strikeUser({ userId: 3, reason: spam }),
      sends: 'PUT users/strike/3',
      body: { reason: 'Spam' },
    },
    {
      call: () => inject(ReportsService).banGame({ gameId: 7, reportId: 1, reason: spam }),
      sends: 'PUT games/7/ban',
      body: { reportId: 1, reason: 'Spam' },
    },
    {
      call: () => inject(ReportsService).banJam({ jamId: 9, reportId: 1, reason: spam }),
      sends: 'PUT jams/9/ban',
      body: { reportId: 1, reason: 'Spam' },
    },
    {
      call: () => inject(ReportsService).deleteUserReport(1),
      sends: 'DELETE users-reports/1',
    },
    {
      call: () => inject(ReportsService).deleteGameReport(1),
      sends: 'DELETE games-reports/1',
    },
    {
      call: () => inject(ReportsService).deleteJamReport(1),
      sends: 'DELETE jams-reports/1',
    },
    {
      call: () => inject(ReportsService).deleteGameCommentReport(1),
      sends: 'DELETE comments-reports/1',
    },
  ]);

  // Pairs the expected message with the call that is refused. In the second pair two fields are
  // wrong, a `commentId` that is text and an empty `reason`, and the message has to be the one
  // about the number. `as never` gets the text past the type checker.
  testRefusals(providers, [
    [
      'value must not be empty',
      () => inject(useCases.ReportUserUseCase).execute({ userId: 3, reason: '' }),
    ],
    [
      'commentId must be a number',
      () =>
        inject(useCases.ReportGameCommentUseCase).execute({
          ...commentReport,
          commentId: '4' as never,
          reason: '',
        }),
    ],
  ]);
});
