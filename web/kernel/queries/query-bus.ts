import { type Provider, type Type, inject } from '@angular/core';
import type { Query, QueryType } from '@kernel/domain/query';
import { QueryHandler, handledQueryOf } from '@kernel/domain/query-handler';

/**
 * Answers the reads of the scope that provides it: the application, a feature or a component.
 * The nearest bus answers alone; it never asks an outer one.
 */
export class QueryBus {
  private readonly bindings = new Map<string, QueryHandler>();

  register<Q extends Query>(query: QueryType<Q>, handler: QueryHandler<Q>): void {
    if (this.bindings.has(query.type)) {
      throw new Error(
        `You have tried to register a query that already has been registered: ${query.type}`,
      );
    }
    this.bindings.set(query.type, handler);
  }

  async execute<Out>(query: Query<Out>): Promise<Out> {
    const handler = this.bindings.get(query.type);
    if (!handler) throw new Error(`this query does not have a handler registered: ${query.type}`);
    return handler.handle(query) as Promise<Out>;
  }
}

/** The providers of a scope whose bus has these handlers, and only these. */
export function provideQueryBus(handlers: readonly Type<QueryHandler>[]): Provider[] {
  return [
    ...handlers,
    {
      provide: QueryBus,
      useFactory: () => {
        const bus = new QueryBus();
        for (const handler of handlers) {
          bus.register(handledQueryOf(handler) as QueryType, inject(handler));
        }
        return bus;
      },
    },
  ];
}
