import { CssJson } from '@kernel/domain/css-json';
import { Email } from '@kernel/domain/email';
import { guard } from '@kernel/domain/guard';
import { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Password } from '@kernel/domain/password';

/** Checks one field of a use case's input and hands it on, perhaps wrapped; or raises. */
export type Check<Given, Checked = Given> = (value: Given, field: string) => Checked;

/** `{}` in the message stands for the field's name. */
export function must<Given>(message: string, holds: (value: Given) => boolean): Check<Given> {
  return (value, field) => {
    guard(message.replace('{}', field), holds(value));
    return value;
  };
}

export const unchecked =
  <Given>(): Check<Given> =>
  (value) =>
    value;

/** For a field without a value (nothing, an empty text, 0 or false) there is nothing to check. */
export function optional<Given, Checked>(
  check: Check<Given, Checked>,
): Check<Given | null | undefined, Checked | undefined> {
  return (value, field) => (value ? check(value, field) : undefined);
}

/** Several checks of one field, one after the other. */
export function all<Given>(...checks: Check<Given>[]): Check<Given> {
  return (value, field) => checks.reduce((checked, check) => check(checked, field), value);
}

export const isFile = (value: unknown) => value instanceof File;
export const isNumber = (value: unknown) => typeof value === 'number';
export const isKebabCase = (value: string) => /^[a-z0-9]+(-[a-z0-9]+)*$/.test(value);

export const number = must<number>('{} must be a number', isNumber);
export const wholeNumber = must<number>('{} must be a number', Number.isSafeInteger);
export const boolean = must<boolean>('{} must be a boolean', (value) => typeof value === 'boolean');
export const string = must<string>('{} must be a string', (value) => typeof value === 'string');
export const file = must<File>('{} must be a file', isFile);
export const list = <Item>() => must<Item[]>('{} must be an array', Array.isArray);
export const oneOf = <Value extends string>(values: readonly Value[], message: string) =>
  must<Value>(message, (value) => values.includes(value));
export const fileList = must<FileList>(
  '{} must be a fileList',
  (value) => value instanceof FileList,
);

export const text: Check<string, NonEmptyString> = (value) => new NonEmptyString({ value });
export const email: Check<string, Email> = (value) => new Email({ value });
export const password: Check<string, Password> = (value) => new Password({ value });
/** The word in the address of a jam, an event or a news post. */
export const url: Check<string, NonEmptyString> = (value) => {
  guard('Url must be kebab case', isKebabCase(value));
  return new NonEmptyString({ value });
};
/** Null clears the field; nothing, or an empty text, leaves it as it is. */
export const clearableText = (value: string | null | undefined, field: string) =>
  value === null ? null : optional(text)(value, field);
/** Lists and records that travel as text. */
export const json = <Value extends object>(value: Value) =>
  new NonEmptyString({ value: JSON.stringify(value) });
/** The style declarations of one page section. */
export const css: Check<object, CssJson> = (value) => new CssJson({ value: JSON.stringify(value) });

/** The same check for each of these fields. */
export function each<Name extends string, Given, Checked>(
  names: readonly Name[],
  check: Check<Given, Checked>,
) {
  type Checks = Record<NoInfer<Name>, Check<Given, Checked>>;
  return Object.fromEntries(names.map((name) => [name, check])) as Checks;
}
