/*
 * Answers GetGameNewQuery with a GET request for the post, encoding its id so that it stays within
 * one path segment.
 */
import { Service } from '@angular/core';
import { restHandler } from '@backend/rest/rest-handler';
import { GetGameNewQuery } from '@kernel/queries/games.queries';
import type { GameNewDetails } from '@kernel/records/game-new';

@Service()
export class GetGameNewHandler extends restHandler(GetGameNewQuery, (rest, { gameNewId }) =>
  rest.get(`game-news/${encodeURIComponent(gameNewId)}`, {
    reply: (details: GameNewDetails) => details,
  }),
) {}
