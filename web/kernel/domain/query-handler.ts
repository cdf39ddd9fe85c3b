import { assertNever } from './assert-never';
import type { Query, QueryType, ResultOf } from './query';

const HANDLED_QUERY = Symbol('handled query');

export abstract class QueryHandler<Q extends Query = Query> {
  abstract handle(query: Q): Promise<ResultOf<Q>>;
}

/** Base of the handler that serves this query class. */
export function handlerFor<Q extends Query>(query: QueryType<Q>) {
  abstract class HandlerOfQuery extends QueryHandler<Q> {
    static readonly [HANDLED_QUERY] = query;
  }
  return HandlerOfQuery;
}

/** The query class that a handler, or a handler's class, was made for. */
export function handledQueryOf(handler: unknown): QueryType | undefined {
  const isObject = typeof handler === 'object' && handler !== null;
  if (!isObject && typeof handler !== 'function') return assertNever(handler as never);
  const handlerClass = isObject ? handler.constructor : handler;
  return (handlerClass as { [HANDLED_QUERY]?: QueryType } | undefined)?.[HANDLED_QUERY];
}
