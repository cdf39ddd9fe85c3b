/*
 * Answers the query for the user's games with a GET of user-games, unwrapping the array from the
 * reply's games field.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { GetUserGamesGamesQuery } from '@kernel/queries/games.queries';
import type { LibraryGame } from '@kernel/records/game';

@Service()
export class GetUserGamesGamesHandler extends restHandler(GetUserGamesGamesQuery, (rest) =>
  rest.get('user-games', { reply: ({ games }: { games: LibraryGame[] }) => games }),
) {}
