import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Port } from '@kernel/domain/port';
import type { GameNewsPage } from '@kernel/records/game-new';

interface GameNewInput {
  gameId: number;
  title: NonEmptyString;
  /** HTML. */
  body: NonEmptyString;
  /** The post's address word. */
  url?: NonEmptyString;
  cover?: File;
}

/** News posts of games. */
export abstract class GameNewsService extends Port {
  abstract edit(gameNew: GameNewInput & { gameNewId: number }): Promise<{ newCover: string }>;
  abstract delete(gameNew: { gameNewId: number }): Promise<void>;
  /** What is sent again under the name of its `attempt` takes the place of the first. */
  abstract create(
    gameNew: GameNewInput & { attempt?: NonEmptyString },
  ): Promise<{ newCover: string; newId: number }>;
  abstract getGameNews(list: {
    page: number;
    gameId: number | string;
    limit: number;
    filters?: { title: NonEmptyString };
    /** For lists of titles: texts carry pictures of megabytes along. */
    withoutBody?: boolean;
  }): Promise<GameNewsPage>;
}
