/*
 * Turns two jam queries into REST calls, a PUT that makes a late submission code and a GET that
 * reads the selected games. The base class built by restHandler takes the query, the request and
 * the mapping of the reply, so the classes themselves stay empty.
 */
import { Service } from '@angular/core';
import { on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { JamNotFoundError } from '@kernel/errors/domain-errors';
import {
  GenerateJamLateSubmissionCodeQuery,
  GetJamSubmissionsSelectionQuery,
} from '@kernel/queries/jams.queries';
import type { JamSubmission } from '@kernel/records/jam';

@Service()
export class GenerateJamLateSubmissionCodeHandler extends restHandler(
  GenerateJamLateSubmissionCodeQuery,
  (rest, { jamId }) =>
    rest.put(`jams/${jamId}/generate-late-submission`, {
      // Renames the server's field to code, which the store reads from the result.
      reply: ({ lateSubmissionCode }: { lateSubmissionCode: string }) => ({
        code: lateSubmissionCode,
      }),
      failures: [only401],
    }),
) {}

@Service()
export class GetJamSubmissionsSelectionHandler extends restHandler(
  GetJamSubmissionsSelectionQuery,
  (rest, { jamId }) =>
    rest.get(`jams/${jamId}/submissions-selection`, {
      // Unlike the PUT above, this request also maps a 404 to JamNotFoundError.
      reply: ({ selection }: { selection: JamSubmission[] }) => ({ selection }),
      failures: [on(404, JamNotFoundError), only401],
    }),
) {}
