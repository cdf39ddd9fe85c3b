import type { Fight } from './fight.ts';

export type Argument = number | string;

/** Arguments in order; one that isn't given reads as 0, or as an empty text. */
export class Arguments {
  readonly #values: readonly Argument[];

  constructor(values: readonly Argument[]) {
    this.#values = values;
  }

  number(index: number): number {
    return Number(this.#values[index] ?? 0) || 0;
  }

  text(index: number): string {
    return String(this.#values[index] ?? '');
  }
}

export type EntryPoint = (fight: Fight, args: Arguments) => void;

const entryPoints = new Map<string, EntryPoint>();

/** Adds named operations that the rules and the attack scripts call. */
export function defineEntryPoints(named: Readonly<Record<string, EntryPoint>>): void {
  for (const [name, entryPoint] of Object.entries(named)) entryPoints.set(name, entryPoint);
}

/** Runs the operation of that name at once; a name that nobody defined does nothing. */
export function call(fight: Fight, name: string, ...values: readonly Argument[]): void {
  entryPoints.get(name)?.(fight, new Arguments(values));
}
