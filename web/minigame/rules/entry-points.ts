import { hasRoom, type Fight } from './fight.ts';
import { cos, sin } from './geometry.ts';

export type Argument = number | string;

const MOST_AT_ONCE = 1000;

/** Arguments in order; one that isn't given reads as 0, or as an empty text. */
export class Arguments {
  readonly #values: readonly Argument[];

  constructor(values: readonly Argument[]) {
    this.#values = values;
  }

  number(index: number): number {
    const value = Number(this.#values[index] ?? 0);
    return Number.isFinite(value) ? value : 0;
  }

  /** How often something is to be made: a whole number that no typing error makes endless. */
  count(index: number): number {
    return Math.min(Math.floor(this.number(index)), MOST_AT_ONCE);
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

/**
 * Calls an operation that creates one object for each object of a row. They line up behind the
 * first, against the direction of flight. Arguments: x, y, length, direction, speed, count, spacing.
 */
export function callInRow(fight: Fight, name: string, args: Arguments): void {
  const [x, y, length, direction, speed] = [0, 1, 2, 3, 4].map((index) => args.number(index)) as [
    number,
    number,
    number,
    number,
    number,
  ];
  const spacing = Math.floor(args.number(6));
  const count = args.count(5);
  for (let i = 0; i < count && hasRoom(fight); i++) {
    const back = spacing * i;
    const placeX = x - cos(direction * 90) * back;
    const placeY = y - sin(direction * 90) * back;
    call(fight, name, placeX, placeY, length, direction, speed);
  }
}
