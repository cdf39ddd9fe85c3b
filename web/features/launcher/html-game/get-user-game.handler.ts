/*
 * Answers the query for one game from the player's own list first and, if that answers 404, from
 * the list of games at large.
 */
import { Service } from '@angular/core';
import { on } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { GameNotFoundError } from '@kernel/errors/domain-errors';
import { GetUserGameQuery } from '@kernel/queries/games.queries';
import type { LibraryGame } from '@kernel/records/game';

/** Games that are not in the library can be played as well. */
@Service()
export class GetUserGameHandler extends restHandler(GetUserGameQuery, async (rest, { gameId }) => {
  const read = (list: string) =>
    rest.get(`${list}/${gameId}`, {
      reply: ({ game }: { game: LibraryGame }) => game,
      failures: [on(404, GameNotFoundError)],
    });
  const [game, failure] = await toResultPair(read('user-games'));
  if (game) return game;
  // Only a 404 leads on to the second list; a lost connection is thrown as it is, so it is not
  // mistaken for a missing game.
  if (failure instanceof GameNotFoundError) return read('games');
  throw failure;
}) {}
