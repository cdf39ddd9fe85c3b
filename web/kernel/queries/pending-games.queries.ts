/*
 * Typed read requests about games that await approval, each answered by the handler registered
 * under its string name.
 */
import { defineQuery } from '@kernel/domain/query';
import type {
  GameKey,
  GameSummary,
  PendingGame,
  PendingGameSummary,
  PersonalDataAboutPendingGame,
} from '@kernel/records/game';

export class GetPendingGamesQuery extends defineQuery<void, PendingGameSummary[]>(
  'get-pending-games',
) {}

/**
 * The game's `requirements` are JSON text and its pictures Base64, unlike those of a published
 * game.
 */
export class GetPendingGameQuery extends defineQuery<
  { pendingGameId: GameKey },
  { game: PendingGame; relatedGames: GameSummary[] }
>('get-pending-game') {}

export class GetPersonalDataAboutPendingGameQuery extends defineQuery<
  { pendingGameId: GameKey },
  PersonalDataAboutPendingGame
>('get-personal-data-about-pending-game') {}

/**
 * Answers with an address, not with the file; the game must be given by number.
 */
export class DownloadPendingGameQuery extends defineQuery<
  { pendingGameId: number; os: string },
  { presignedUrl: string }
>('download-pending-game') {}
