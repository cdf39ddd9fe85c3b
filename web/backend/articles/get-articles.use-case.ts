/*
 * Checks the page, an optional name and an optional id before it asks for articles; an empty name
 * passes, and the request then goes out without it.
 */
import { Service } from '@angular/core';
import { must, number, optional } from '@backend/use-case/checks';
import { eagerUseCase } from '@backend/use-case/use-case';
import { ArticlesService } from '@kernel/ports/articles.service';

@Service()
export class GetArticlesUseCase extends eagerUseCase(
  ArticlesService,
  {
    page: number,
    nameFilter: optional(must<string>('name must be a string', (name) => typeof name === 'string')),
    id: optional(number),
  },
  (articlesService, { page, nameFilter, id }) => articlesService.getArticles(page, nameFilter, id),
) {}
