import { type AbstractType, inject, type Type } from '@angular/core';
import type { Port } from '@kernel/domain/port';
import { UseCase } from '@kernel/domain/use-case';
import { type Checked, checkInput, type Checks, type InputOf } from './input';

/** `UseCase` with its `execute` in place. */
interface Command<In, Out> extends UseCase<In, Out> {
  execute(input: In): Promise<Out>;
}

/**
 * Base of a use case that checks its input field by field, in the order of `checks`, and then
 * makes one call of the port. The checks also give the input its type.
 */
export function useCase<P extends Port, C extends Checks, Out>(
  port: AbstractType<P>,
  checks: C,
  call: (port: P, input: Checked<C>) => Promise<Out>,
): Type<Command<InputOf<C>, Out>> {
  return class extends eagerUseCase(port, checks, call) {
    override async execute(input: InputOf<C>): Promise<Out> {
      return super.execute(input);
    }
  };
}

/** A use case whose failing checks throw at the call itself, not through its promise. */
export function eagerUseCase<P extends Port, C extends Checks, Out>(
  port: AbstractType<P>,
  checks: C,
  call: (port: P, input: Checked<C>) => Promise<Out>,
): Type<Command<InputOf<C>, Out>> {
  return class extends UseCase<InputOf<C>, Out> {
    private readonly port = inject<P>(port);

    execute(input: InputOf<C>): Promise<Out> {
      return call(this.port, checkInput(checks, input));
    }
  };
}
