/*
 * Sends the text of a bug report through its use case inside the one-request runner and passes on
 * the caller's hooks, which deal with success and failure.
 */
import { inject } from '@angular/core';
import { signalStore, withMethods } from '@ngrx/signals';
import { CreateBugReportUseCase } from '@backend/bug-reports/create-bug-report.use-case';
import type { Hooks } from '@kernel/domain/hooks';
import { withOneRequest } from '@kernel/requests/with-one-request';

export const ReportBugStore = signalStore(
  withOneRequest(),
  withMethods(({ run }, createBugReportUseCase = inject(CreateBugReportUseCase)) => ({
    createReport: (report: string, hooks: Hooks) =>
      run(createBugReportUseCase.execute({ report }), hooks),
  })),
);
