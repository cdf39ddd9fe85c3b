/*
 * Tests the path of a query from its class through QueryBus to the handler and back, using two
 * small queries with handlers of their own. `provideBus` builds a fresh injector for each bus, so
 * registrations don't leak between cases. The second group covers the query objects themselves and
 * the lookup from a handler to its query.
 */
import { Injectable, InjectionToken, Injector, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defineQuery } from '@kernel/domain/query';
import { handledQueryOf, handlerFor } from '@kernel/domain/query-handler';
import { QueryBus, provideQueryBus } from './query-bus';

class DoubleQuery extends defineQuery<{ value: number }, { doubled: number }>('double') {}
class GreetQuery extends defineQuery<void, string>('greet') {}

@Injectable()
class DoubleHandler extends handlerFor(DoubleQuery) {
  async handle({ value }: DoubleQuery) {
    return { doubled: value * 2 };
  }
}

const GREETING = new InjectionToken<string>('greeting');

class GreetHandler extends handlerFor(GreetQuery) {
  /**
   * `inject` in a field initialiser works only while an injector is creating the handler, which
   * happens when the bus factory injects it.
   */
  private readonly greeting = inject(GREETING);

  async handle(): Promise<string> {
    // An empty greeting is falsy, which gives the tests a handler that fails on demand.
    if (!this.greeting) throw new RangeError('nothing to say');
    return this.greeting;
  }
}

function provideBus(handlers: Parameters<typeof provideQueryBus>[0], greeting = 'hello') {
  // `provideQueryBus` returns an array, hence the `flat()` below.
  const providers = [provideQueryBus(handlers), { provide: GREETING, useValue: greeting }];
  return Injector.create({ providers: providers.flat(), parent: TestBed.inject(Injector) });
}

describe('QueryBus', () => {
  it('hands each query to its handler and passes results and failures on', async () => {
    const bus = provideBus([DoubleHandler, GreetHandler]).get(QueryBus);
    const { doubled } = await bus.execute(new DoubleQuery({ value: 21 }));
    expect(doubled).toBe(42);
    expect(await bus.execute(new GreetQuery())).toBe('hello');

    // The empty string is passed explicitly, so the default 'hello' doesn't apply; the handler's
    // RangeError must come through unchanged.
    const speechless = provideBus([GreetHandler], '').get(QueryBus);
    await expect(speechless.execute(GreetQuery.create())).rejects.toThrow(RangeError);
  });

  it('does not ask the bus of an outer scope', async () => {
    const parent = provideBus([DoubleHandler]);
    // The parent could answer DoubleQuery, but the inner scope has its own empty bus, so the
    // lookup ends there.
    const inner = Injector.create({ providers: provideQueryBus([]), parent }).get(QueryBus);
    await expect(inner.execute(new DoubleQuery({ value: 1 }))).rejects.toThrow(
      'this query does not have a handler registered: double',
    );
  });

  it('refuses a second handler for a query', () => {
    // The factory runs only when the bus is first requested, so `get` has to be inside the
    // function that is expected to throw.
    expect(() => provideBus([DoubleHandler, DoubleHandler]).get(QueryBus)).toThrow(
      'You have tried to register a query that already has been registered: double',
    );
  });
});

describe('queries', () => {
  it('carry their payload, a name and an id of their own, and never change', () => {
    // Equal payloads on purpose: the ids must differ even so.
    const [first, second] = [new DoubleQuery({ value: 1 }), new DoubleQuery({ value: 1 })];
    expect(first).toMatchObject({ type: 'double', value: 1, occurredOn: expect.any(Date) });
    expect(first.id).not.toBe(second.id);
    // `Object.assign` throws a TypeError when it can't write a property, so this proves that
    // `value` is read-only at run time too.
    expect(() => Object.assign(first, { value: 2 })).toThrow(TypeError);
  });

  it('take an id from the payload instead', () => {
    class FindQuery extends defineQuery<{ id: { slug: string } }>('find') {}
    expect(new FindQuery({ id: { slug: 'jam' } }).id).toEqual({ slug: 'jam' });
  });

  it('are found from their handler, be it the class or an object', () => {
    expect(handledQueryOf(DoubleHandler)).toBe(DoubleQuery);
    expect(handledQueryOf(new DoubleHandler())).toBe(DoubleQuery);
    // A class that handles no query gives undefined, whereas a value that is neither class nor
    // object throws.
    expect(handledQueryOf(class {})).toBeUndefined();
    expect(() => handledQueryOf(5)).toThrow("Didn't expect to get here, but it did: 5");
  });
});
