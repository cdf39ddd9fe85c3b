/*
 * Declares what administrators can change, as an abstract class so that it can also serve as the
 * injection token. The use cases depend on it alone, and the spec binds HttpAdminService to it.
 * Listings are absent because they go over the query bus.
 */
import { DomainError } from '@kernel/domain/domain-error';
import { Port } from '@kernel/domain/port';
import type {
  ArticleEdit,
  GameEdit,
  NewArticle,
  NewEvent,
  NewGame,
  UserEdit,
} from './admin.records';

/**
 * Expected by the spec when the server answers 400 to creating or editing an article.
 */
export class InvalidArticleArgumentError extends DomainError {
  constructor() {
    super('Domain Exception: Invalid article argument');
  }
}

export class InvalidGameArgumentError extends DomainError {
  constructor() {
    super('Domain Exception: Invalid game argument');
  }
}

interface GameFiles {
  readonly newCover: string;
  readonly newWindowsFile: string;
}

/** What only administrators change. */
export abstract class AdminService extends Port {
  abstract createEvent(event: NewEvent): Promise<void>;
  abstract editGame(game: GameEdit): Promise<GameFiles>;
  abstract editUser(user: UserEdit): Promise<void>;
  /** Without a name in the answer the article keeps its cover. */
  abstract editArticle(article: ArticleEdit): Promise<{ readonly newCover?: string }>;
  abstract deleteUser(userId: number): Promise<void>;
  abstract deleteArticle(articleId: number): Promise<void>;
  abstract deleteGame(gameId: number): Promise<void>;
  /**
   * Adds the new id to the file names, which an edit has no need to return.
   */
  abstract createGame(game: NewGame): Promise<GameFiles & { readonly newId: number }>;
  abstract createArticle(
    article: NewArticle,
  ): Promise<{ readonly newId: number; readonly newCover: string }>;
  abstract unbanUser(userId: number): Promise<void>;
}
