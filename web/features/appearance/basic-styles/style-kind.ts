import type { CssDeclarations } from '@kernel/records/appearance';

/** What users type as a length: a number without its unit. */
export type Amount = number | string;

/** One way to style a section with a form, and how the form and CSS are turned into each other. */
export interface StyleKind<Form> {
  /** What the form holds when the user adds it. */
  readonly initial: Form;
  /** The properties that the form speaks for. Whatever it writes replaces them all. */
  readonly properties: readonly string[];
  toCss(form: Form): CssDeclarations;
  fromCss(css: CssDeclarations): Form;
  /** Whether the CSS says more than the form could. */
  conflicts(css: CssDeclarations): boolean;
}

/** The parts of a value that stand between single blanks. */
export const partsOf = (value = ''): string[] => value.trim().split(' ');

/** Whether a value holds a colour such as `rgb(0 0 0)`, which the forms would tear apart. */
export const hasSpacedColor = (value = ''): boolean => /\([^)]*\s/.test(value);

/** The number that a length starts with. */
export function numberOf(length: Amount | undefined): number | undefined {
  const number = parseFloat(String(length));
  return Number.isNaN(number) ? undefined : number;
}

/** Whether the user typed a number at all: an empty field says nothing. */
export const isNumber = (amount: Amount): boolean =>
  String(amount).trim() !== '' && Number.isFinite(Number(amount));

/** An emptied field, or a unit typed into it, would make browsers drop the whole declaration. */
export const px = (amount: Amount): string => `${numberOf(amount) ?? 0}px`;
