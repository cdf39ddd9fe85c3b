/*
 * Typed read requests about published games, the user's library and the games a developer
 * maintains. The first type argument is the payload that the query object carries, the second is
 * what `execute` resolves to. QueryBus matches a query to its handler by the string alone, so
 * renaming a class is harmless, while a repeated string makes registration throw.
 */
import { defineQuery } from '@kernel/domain/query';
import type { CommentPage } from '@kernel/records/comment';
import type {
  CatalogueGame,
  DevelopedGame,
  Game,
  GameKey,
  GameSummary,
  LibraryGame,
  PersonalDataAboutGame,
} from '@kernel/records/game';
import type { GameNewDetails } from '@kernel/records/game-new';
import type { HomeBanner } from '@kernel/records/home-banner';
import type { CodeAndTutorialsReply } from '@kernel/records/tutorial';

/**
 * With a void payload the query is built without arguments: `new GetPopularGamesQuery()`.
 */
export class GetPopularGamesQuery extends defineQuery<void, CatalogueGame[]>('get-popular-games') {}

export class GetRandomFeaturedGameQuery extends defineQuery<void, CatalogueGame>(
  'get-random-featured-game',
) {}

export class GetActiveHomeBannerQuery extends defineQuery<void, HomeBanner>(
  'get-active-home-banner',
) {}

/**
 * `game.score.total` is NaN for a game without votes, so test it before comparing or showing it.
 */
export class GetGameQuery extends defineQuery<
  { gameId: GameKey },
  { game: Game; relatedGames: GameSummary[] }
>('get-game') {}

/**
 * Takes the number only; an address word, which GetGameQuery accepts, doesn't fit here.
 */
export class GetGameCommentsQuery extends defineQuery<
  { gameId: number; page: number },
  CommentPage
>('get-game-comments') {}

export class GetPersonalDataAboutGameQuery extends defineQuery<
  { gameId: GameKey },
  PersonalDataAboutGame
>('get-personal-data-about-game') {}

/**
 * The episodes arrive as JSON text in `codeAndTutorials`, which has to be parsed before use.
 */
export class GetGameCodeAndTutorialsQuery extends defineQuery<
  { gameId: GameKey },
  CodeAndTutorialsReply
>('get-game-code-and-tutorials') {}

export class GetGameNewQuery extends defineQuery<{ gameNewId: number | string }, GameNewDetails>(
  'get-game-new',
) {}

export class GetUserGamesGamesQuery extends defineQuery<void, LibraryGame[]>(
  'get-user-games-games',
) {}

export class GetUserGameQuery extends defineQuery<{ gameId: number }, LibraryGame>(
  'get-user-game',
) {}

export class GetDevelopedGamesQuery extends defineQuery<void, DevelopedGame[]>(
  'get-developed-games',
) {}

/** `gameId` when the game is already published; `attempt` names one that is being handed in. */
export class CheckIfGameUrlIdentifierExistsQuery extends defineQuery<
  { urlIdentifier: string; gameId?: number; attempt?: string },
  { doesExist: boolean }
>('check-if-game-url-identifier-exists') {}
