/*
 * Hands a bug report to its port once the text is known not to be empty.
 */
import { Service } from '@angular/core';
import { text } from '@backend/use-case/checks';
import { useCase } from '@backend/use-case/use-case';
import { BugReportsService } from '@kernel/ports/bug-reports.service';

@Service()
export class CreateBugReportUseCase extends useCase(
  BugReportsService,
  { report: text },
  (bugReportsService, { report }) => bugReportsService.create(report),
) {}
