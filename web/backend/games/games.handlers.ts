/*
 * Answers queries about one game with GET requests, adapting the server's field names and loose
 * types to the records the callers use.
 */
import { Service } from '@angular/core';
import { noMapping } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import {
  CheckIfGameUrlIdentifierExistsQuery,
  GetPersonalDataAboutGameQuery,
} from '@kernel/queries/games.queries';
import type { PersonalDataAboutGame } from '@kernel/records/game';

type PersonalDataReply = Omit<PersonalDataAboutGame, 'id'> & { userId: number | string };

@Service()
export class GetPersonalDataAboutGameHandler extends restHandler(
  GetPersonalDataAboutGameQuery,
  (rest, { gameId }) =>
    rest.get(`games/${encodeURIComponent(gameId)}/personal-data-about-game`, {
      // Picking fields by name keeps anything else in the reply away from callers. The id may be
      // text, so it is converted to a number.
      reply: ({ userId, role, isDeveloper, hasGame, vote }: PersonalDataReply) => ({
        id: Number(userId),
        role,
        isDeveloper,
        hasGame,
        vote: vote === '' ? null : vote,
      }),
    }),
) {}

/**
 * A gameId selects the address under that game, such as games/7; without one, or with 0, the
 * question goes to pending-games.
 */
@Service()
export class CheckIfGameUrlIdentifierExistsHandler extends restHandler(
  CheckIfGameUrlIdentifierExistsQuery,
  (rest, { urlIdentifier, gameId, attempt }) =>
    rest.get(`${gameId ? `games/${gameId}` : 'pending-games'}/url-identifier-exists`, {
      query: { urlIdentifier, attempt },
      reply: ({ alreadyExists }: { alreadyExists: boolean }) => ({ doesExist: alreadyExists }),
      failures: [noMapping],
    }),
) {}
