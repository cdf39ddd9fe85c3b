import { Service } from '@angular/core';
import { on } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { GameNotFoundError } from '@kernel/errors/domain-errors';
import { GetUserGameQuery } from '@kernel/queries/games.queries';
import type { LibraryGame } from '@kernel/records/game';

@Service()
export class GetUserGameHandler extends restHandler(GetUserGameQuery, (rest, { gameId }) =>
  rest.get(`user-games/${gameId}`, {
    reply: ({ game }: { game: LibraryGame }) => game,
    failures: [on(404, GameNotFoundError)],
  }),
) {}
