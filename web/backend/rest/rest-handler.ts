import { inject, type Type } from '@angular/core';
import type { Query, QueryType, ResultOf } from '@kernel/domain/query';
import { handlerFor } from '@kernel/domain/query-handler';
import { RestClient } from './rest-client';

/** Base of the handler that answers this query with one call of the API. */
export function restHandler<Q extends Query>(
  query: QueryType<Q>,
  handle: (rest: RestClient, query: Q) => Promise<NoInfer<ResultOf<Q>>>,
): Type<{ handle(query: Q): Promise<ResultOf<Q>> }> {
  return class extends handlerFor(query) {
    private readonly rest = inject(RestClient);

    handle(query: Q): Promise<ResultOf<Q>> {
      return handle(this.rest, query);
    }
  };
}
