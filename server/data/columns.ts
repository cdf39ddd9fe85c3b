import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import { readAddressWord } from './address-word.ts';
import type { Row } from './rows.ts';

type Read = (fields: Fields, name: string) => Row[string];

/** How the fields of a form become the columns of the same names. */
export type Columns = Readonly<Record<string, Read>>;

export const text =
  (min: number, max: number): Read =>
  (fields, name) =>
    fields.text(name, { min, max });

export const flag: Read = (fields, name) => fields.flag(name);

/** A field that "null" clears, as forms have no other way to say it. */
export const clearable =
  (read: Read): Read =>
  (fields, name) =>
    ['', 'null'].includes(fields.text(name)) ? null : read(fields, name);

export const date = clearable((fields, name) => {
  const time = new Date(fields.text(name));
  if (Number.isNaN(time.getTime())) throw badRequest(`${name} must be a date`);
  return time.toISOString();
});

/** The address word of a page that can't be without one. */
export const address: Read = (fields, name) => {
  const word = readAddressWord(fields, name);
  if (!word) throw badRequest(`${name} must not be empty`);
  return word;
};

/** New values of the columns, as far as they were sent. */
export const readColumns = (fields: Fields, columns: Columns): Row =>
  Object.fromEntries(
    Object.entries(columns)
      .filter(([name]) => fields.has(name))
      .map(([name, read]) => [name, read(fields, name)]),
  );
