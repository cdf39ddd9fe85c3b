/*
 * Checks the query handlers for games: the request a query leads to, and how the reply is
 * reshaped. No providers are passed, because these handlers build their requests directly and do
 * not go through the GamesService port.
 */
import { inject } from '@angular/core';
import { noMapping, testOperations } from '@backend/testing/operations';
import {
  CheckIfGameUrlIdentifierExistsQuery,
  GetPersonalDataAboutGameQuery,
} from '@kernel/queries/games.queries';
import * as handlers from './games.handlers';

const relation = { role: 'USER', isDeveloper: false, hasGame: true };
const addressIsFree = {
  reply: { alreadyExists: false },
  gives: { doesExist: false },
  fails: noMapping,
};

describe('reads about games', () => {
  testOperations(
    [],
    [
      {
        // The server's userId comes back as id and as a number, '12' turning into 12, and its mark
        // for no vote becomes null.
        call: () =>
          inject(handlers.GetPersonalDataAboutGameHandler).handle(
            new GetPersonalDataAboutGameQuery({ gameId: 'my-game' }),
          ),
        sends: 'GET games/my-game/personal-data-about-game',
        reply: { ...relation, userId: '12', vote: '' },
        gives: { ...relation, id: 12, vote: null },
      },
      {
        call: () =>
          inject(handlers.CheckIfGameUrlIdentifierExistsHandler).handle(
            new CheckIfGameUrlIdentifierExistsQuery({ urlIdentifier: 'my-game' }),
          ),
        sends: 'GET pending-games/url-identifier-exists?urlIdentifier=my-game',
        ...addressIsFree,
      },
      {
        // Adding a gameId moves the same question from pending-games to games/7, with an unchanged
        // query and reply.
        call: () =>
          inject(handlers.CheckIfGameUrlIdentifierExistsHandler).handle(
            new CheckIfGameUrlIdentifierExistsQuery({ urlIdentifier: 'my-game', gameId: 7 }),
          ),
        sends: 'GET games/7/url-identifier-exists?urlIdentifier=my-game',
        ...addressIsFree,
      },
    ],
  );
});
