/*
 * Checks the two requests for bug reports: creating one through its use case, with the text sent
 * as `bug`, and deleting one straight through the port, with the id in the path.
 */
import { inject } from '@angular/core';
import { httpPassing, testOperations } from '@backend/testing/operations';
import { BugReportsService } from '@kernel/ports/bug-reports.service';
import { CreateBugReportUseCase } from './create-bug-report.use-case';
import { HttpBugReportsService } from './http-bug-reports.service';

describe('bug reports', () => {
  testOperations(
    [{ provide: BugReportsService, useExisting: HttpBugReportsService }],
    [
      {
        call: () => inject(CreateBugReportUseCase).execute({ report: 'It jumps' }),
        sends: 'POST bug-reports',
        body: { bug: 'It jumps' },
        fails: httpPassing,
      },
      {
        call: () => inject(BugReportsService).delete(1),
        sends: 'DELETE bug-reports/1',
      },
    ],
  );
});
