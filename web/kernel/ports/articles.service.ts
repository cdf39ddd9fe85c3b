/*
 * Contract for reading posts page by page, optionally narrowed by name or id; it offers no writes.
 */
import { Port } from '@kernel/domain/port';
import type { Article } from '@kernel/records/article';

/** The platform's own posts. */
export abstract class ArticlesService extends Port {
  abstract getArticles(
    page: number,
    nameFilter?: string,
    id?: number,
  ): Promise<{ articles: Article[]; totalItems: number }>;
}
