/*
 * Fetches a game's course by the id in its address, which is encoded so that a slash in it cannot
 * add a path segment.
 */
import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { GetGameCodeAndTutorialsQuery } from '@kernel/queries/games.queries';
import type { CodeAndTutorialsReply } from '@kernel/records/tutorial';

@Service()
export class GetGameCodeAndTutorialsHandler extends restHandler(
  GetGameCodeAndTutorialsQuery,
  (rest, { gameId }) =>
    rest.get(`games/${encodeURIComponent(gameId)}/code-and-tutorials`, {
      // Passed on unchanged; the course is still JSON text here.
      reply: (reply: CodeAndTutorialsReply) => reply,
      failures: [httpPassing],
    }),
) {}
