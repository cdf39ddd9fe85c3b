import { type AbstractType, inject, type Type } from '@angular/core';
import { Port } from '@kernel/domain/port';
import { RestClient } from './rest-client';

/**
 * Base of a port's implementation. `operations` holds the request of each operation;
 * its arguments and result are typed by the port.
 */
export function restPort<P extends Port>(
  port: AbstractType<P>,
  operations: (rest: RestClient) => NoInfer<P>,
): Type<{ [Operation in keyof P]: P[Operation] }> {
  class RestPort extends (port as Type<Port>) {
    constructor() {
      super();
      Object.assign(this, operations(inject(RestClient)));
    }
  }
  return RestPort as Type<P>;
}
