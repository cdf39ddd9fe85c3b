/*
 * Answers two queries for lists of games over REST, each by naming a path and unwrapping the list
 * from the reply object. The handlers serve a query bus only where they are provided to one, as
 * the page component does.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { GetDevelopedGamesQuery } from '@kernel/queries/games.queries';
import { GetPendingGamesQuery } from '@kernel/queries/pending-games.queries';
import type { DevelopedGame, PendingGameSummary } from '@kernel/records/game';

@Service()
export class GetDevelopedGamesHandler extends restHandler(GetDevelopedGamesQuery, (rest) =>
  rest.get('games/developed', { reply: ({ games }: { games: DevelopedGame[] }) => games }),
) {}

@Service()
export class GetPendingGamesHandler extends restHandler(GetPendingGamesQuery, (rest) =>
  rest.get('pending-games/personal', {
    reply: ({ pendingGames }: { pendingGames: PendingGameSummary[] }) => pendingGames,
  }),
) {}
