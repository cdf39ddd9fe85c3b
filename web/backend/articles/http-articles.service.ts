/*
 * Fetches one page of articles over REST, with the name filter sent as `value`.
 */
import { Service } from '@angular/core';
import { httpPassing } from '@backend/rest/failure-rules';
import { restPort } from '@backend/rest/rest-port';
import { ArticlesService } from '@kernel/ports/articles.service';
import type { Article } from '@kernel/records/article';

@Service()
export class HttpArticlesService extends restPort(ArticlesService, (rest) => ({
  // An empty filter becomes undefined and so stays out of the query, like a missing `id`.
  getArticles: (page, nameFilter, id) =>
    rest.get('articles', {
      query: { page, value: nameFilter || undefined, id },
      reply: (found: { articles: Article[]; totalItems: number }) => found,
      failures: [httpPassing],
    }),
})) {}
