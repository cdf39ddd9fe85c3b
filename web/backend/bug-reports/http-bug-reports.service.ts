/*
 * Creates and deletes bug reports over REST; creating one names `httpPassing` as its failure rule,
 * deleting one names none.
 */
import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import { BugReportsService } from '@kernel/ports/bug-reports.service';

@Service()
export class HttpBugReportsService extends restPort(BugReportsService, (rest) => ({
  delete: (id) => rest.delete(`bug-reports/${id}`),

  create: (bug) => rest.post('bug-reports', { body: { bug }, failures: [httpPassing] }),
})) {}
