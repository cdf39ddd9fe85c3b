import { Uuid } from './uuid';

declare const RESULT: unique symbol;

export abstract class DomainMessage {
  /** A UUID, unless the payload brings an `id` of its own. */
  readonly id: unknown = Uuid.generate().toPrimitives();
  readonly occurredOn = new Date();

  constructor(readonly type: string) {}
}

/** A read that a query bus answers with `Out`, which only the compiler knows. */
export abstract class Query<Out = unknown> extends DomainMessage {
  declare readonly [RESULT]: Out;
}

export type ResultOf<Q extends Query> = Q extends Query<infer Out> ? Out : never;

/** The class of a query, whatever its payload. */
export interface QueryType<Q extends Query = Query> {
  readonly type: string;
  new (...payload: never[]): Q;
}

type Payload<In> = keyof In extends never
  ? []
  : Partial<In> extends In
    ? [payload?: In]
    : [payload: In];

type QueryWith<In, Out> = In extends object ? Query<Out> & Readonly<In> : Query<Out>;

export interface QueryClass<In, Out> {
  readonly type: string;
  new (...payload: Payload<In>): QueryWith<In, Out>;
  create(...payload: Payload<In>): QueryWith<In, Out>;
}

/**
 * Makes the class of the query called `name`: `In` is its payload, `Out` its answer.
 *
 *     export class GetJamQuery extends defineQuery<{ url: string }, Jam>('get-jam') {}
 */
export function defineQuery<In = void, Out = unknown>(name: string): QueryClass<In, Out> {
  class NamedQuery extends Query<Out> {
    static readonly type = name;

    constructor(payload?: In) {
      super(name);
      Object.assign(this, payload);
      Object.freeze(this);
    }

    static create(payload?: In): NamedQuery {
      return new this(payload);
    }
  }
  return NamedQuery as unknown as QueryClass<In, Out>;
}
