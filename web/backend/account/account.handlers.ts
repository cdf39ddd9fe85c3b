/*
 * Answers two account queries with GET requests; both pass the reply's `userData` through
 * `personalData`, so that the flag the backend calls `isBanned` reaches the app as `hasBan`.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { GetPersonalDataQuery, GetPersonalDataUploadQuery } from '@kernel/queries/account.queries';
import type { PersonalData } from '@kernel/records/account';

interface PersonalDataReply {
  userData: Omit<PersonalData, 'hasBan'> & { isBanned: boolean };
}

@Service()
export class GetPersonalDataHandler extends restHandler(GetPersonalDataQuery, (rest) =>
  rest.get('auth/personal-data', { reply: personalData }),
) {}

@Service()
export class GetPersonalDataUploadHandler extends restHandler(GetPersonalDataUploadQuery, (rest) =>
  rest.get('auth/personal-data-upload', {
    // The result is flat: the person's fields stand beside the two counts, and
    // `uploadedGamesLastMonth` changes its name on the way.
    reply: (
      reply: PersonalDataReply & { uploadedGamesLastMonth: number; waitingGames: number },
    ) => ({
      ...personalData(reply),
      gamesUploadedLastMonth: reply.uploadedGamesLastMonth,
      waitingGames: reply.waitingGames,
    }),
  }),
) {}

function personalData({ userData }: PersonalDataReply): PersonalData {
  // Fields are picked one by one, so an extra one in the reply, like `strikes` in the spec, goes
  // no further.
  const { id, nick, email, role, isEmailVerified, isBanned } = userData;
  return { id, nick, email, role, isEmailVerified, hasBan: isBanned };
}
