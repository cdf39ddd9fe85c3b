import type { Check } from './checks';

/** What a use case asks of the fields of its input, in the order in which it asks. */
export type Checks = Readonly<Record<string, Check<never, unknown>>>;

type GivenTo<C> = C extends Check<infer Given, unknown> ? Given : never;
type OptionalName<C> = { [N in keyof C]: undefined extends GivenTo<C[N]> ? N : never }[keyof C];

/** The input that the checks describe: what may be undefined may also be left out. */
export type InputOf<C extends Checks> = keyof C extends never
  ? void
  : { [N in Exclude<keyof C, OptionalName<C>>]: GivenTo<C[N]> } & {
      [N in OptionalName<C>]?: GivenTo<C[N]>;
    };

export type Checked<C extends Checks> = { [N in keyof C]: ReturnType<C[N]> };

/** Checks field by field; the first that fails decides the error. Fields without a check are dropped. */
export function checkInput<C extends Checks>(checks: C, input: InputOf<C>): Checked<C> {
  const given = Object(input) as Record<string, never>;
  const checked = Object.entries(checks).map(([name, check]) => [name, check(given[name]!, name)]);
  return Object.fromEntries(checked);
}

/** The check of a field that is a record itself. */
export const record =
  <C extends Checks>(checks: C): Check<InputOf<C>, Checked<C>> =>
  (input) =>
    checkInput(checks, input);
