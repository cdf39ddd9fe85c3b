/*
 * Turns four queries about one jam into GET requests below `jams/<id>/`. Each class ties a query
 * to its request: `reply` shapes the body for the caller, and `failures` says which refusals
 * become which errors.
 */
import { Service } from '@angular/core';
import { on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { JamNotFoundError } from '@kernel/errors/domain-errors';
import {
  GetJamResultsPreviewQuery,
  GetJamWinnersQuery,
  GetPersonalDataAboutJamQuery,
  GetSuitableGamesForJamQuery,
} from '@kernel/queries/jams.queries';
import type { JamWinners, PersonalDataAboutJam, SuitableGame } from '@kernel/records/jam';

/**
 * Passes the body on unchanged; the store splits the votes from the rights.
 */
@Service()
export class GetPersonalDataAboutJamHandler extends restHandler(
  GetPersonalDataAboutJamQuery,
  (rest, { jamId }) =>
    rest.get(`jams/${jamId}/personal-data-about-jam`, {
      reply: (visitor: PersonalDataAboutJam) => visitor,
    }),
) {}

/**
 * A 404 reaches the caller as `JamNotFoundError`, here and in the preview below.
 */
@Service()
export class GetJamWinnersHandler extends restHandler(GetJamWinnersQuery, (rest, { jamId }) =>
  rest.get(`jams/${jamId}/winners`, {
    // Builds a new object, so other fields of the body go no further.
    reply: ({ winners }: { winners: JamWinners }) => ({ winners }),
    failures: [on(404, JamNotFoundError), only401],
  }),
) {}

@Service()
export class GetJamResultsPreviewHandler extends restHandler(
  GetJamResultsPreviewQuery,
  (rest, { jamId }) =>
    rest.get(`jams/${jamId}/results-preview`, {
      reply: ({ resultsPreview }: { resultsPreview: JamWinners }) => ({ resultsPreview }),
      failures: [on(404, JamNotFoundError), only401],
    }),
) {}

@Service()
export class GetSuitableGamesForJamHandler extends restHandler(
  GetSuitableGamesForJamQuery,
  (rest, { jamId }) =>
    rest.get(`jams/${jamId}/suitable-games`, {
      // Unwraps the list: callers get the games themselves, not an object around them.
      reply: ({ games }: { games: SuitableGame[] }) => games,
      failures: [only401],
    }),
) {}
