/*
 * Checks which query a search for articles sends, and that a page which isn't a number is refused.
 */
import { inject } from '@angular/core';
import { httpPassing, testOperations, testRefusals } from '@backend/testing/operations';
import { ArticlesService } from '@kernel/ports/articles.service';
import { GetArticlesUseCase } from './get-articles.use-case';
import { HttpArticlesService } from './http-articles.service';

const providers = [{ provide: ArticlesService, useExisting: HttpArticlesService }];
/**
 * An empty page is enough here, since the reply has to come back unchanged.
 */
const found = { reply: { articles: [], totalItems: 0 }, gives: { articles: [], totalItems: 0 } };

describe('articles', () => {
  testOperations(providers, [
    {
      call: () => inject(GetArticlesUseCase).execute({ page: 2, nameFilter: 'party' }),
      sends: 'GET articles?page=2&value=party',
      ...found,
      fails: httpPassing,
    },
    {
      // An empty filter is left out of the query and not sent as `value=`.
      call: () => inject(GetArticlesUseCase).execute({ page: 1, nameFilter: '' }),
      sends: 'GET articles?page=1',
      ...found,
      fails: httpPassing,
    },
    {
      call: () => inject(GetArticlesUseCase).execute({ page: 1, id: 4 }),
      sends: 'GET articles?page=1&id=4',
      ...found,
      fails: httpPassing,
    },
  ]);

  // The string would look the same in the path. `as never` gets it past the compiler, so that the
  // check at run time is reached.
  testRefusals(providers, [
    ['page must be a number', () => inject(GetArticlesUseCase).execute({ page: '2' as never })],
  ]);
});
