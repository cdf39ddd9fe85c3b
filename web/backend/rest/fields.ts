import type { CssJson } from '@kernel/domain/css-json';
import { ValueObject } from '@kernel/domain/value-object';

/** Named values of one request. Those that are null or undefined are not sent. */
export type Fields<Value> = Readonly<
  Record<string, Value | ValueObject<string> | null | undefined>
>;

export type FormValue = string | number | boolean | Blob | FileList | readonly unknown[];

/** The fields that have a value; a value object gives the plain value it holds. */
export function given<Value>(fields: Fields<Value>): Record<string, Value | string> {
  const entries = Object.entries(fields).flatMap(([name, value]) =>
    value === null || value === undefined
      ? []
      : [[name, value instanceof ValueObject ? value.toPrimitives() : value]],
  );
  return Object.fromEntries(entries);
}

/** A form with one part for each field. Chosen files have one each, other lists are JSON text. */
export function multipart(fields: Fields<FormValue>): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(given(fields))) {
    if (value instanceof FileList) for (const file of value) form.append(name, file);
    else if (value instanceof Blob) form.append(name, value);
    else if (Array.isArray(value)) form.append(name, JSON.stringify(value));
    else form.append(name, String(value));
  }
  return form;
}

/** For a form field that may be cleared: there null is a value, sent as text. */
export const clearable = <Value>(value: Value) => (value === null ? 'null' : value);

/** The styles of a page as the API stores them: JSON text of each section's own JSON text. */
export function stylesText(sections: Readonly<Record<string, CssJson>>): string {
  return JSON.stringify(given(sections));
}
