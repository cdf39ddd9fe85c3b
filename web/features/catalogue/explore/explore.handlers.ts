/*
 * Answers two queries of the query bus with GET requests. `reply` takes the games out of the
 * object that the server wraps them in, and `failures` name the domain errors that a failed
 * request turns into.
 */
import { Service } from '@angular/core';
import { on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { GameNotFoundError, UnknownError } from '@kernel/errors/domain-errors';
import { GetPopularGamesQuery, GetRandomFeaturedGameQuery } from '@kernel/queries/games.queries';
import type { CatalogueGame } from '@kernel/records/game';

@Service()
export class GetPopularGamesHandler extends restHandler(GetPopularGamesQuery, (rest) =>
  rest.get('games/popular', {
    reply: ({ games }: { games: CatalogueGame[] }) => games,
    failures: [() => new UnknownError()],
  }),
) {}

@Service()
export class GetRandomFeaturedGameHandler extends restHandler(GetRandomFeaturedGameQuery, (rest) =>
  rest.get('games/random-featured', {
    // A 404 has an error of its own, unlike in the handler above.
    reply: ({ game }: { game: CatalogueGame }) => game,
    failures: [on(404, GameNotFoundError), only401],
  }),
) {}
