import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import { readAddressWord } from './address-word.ts';
import type { Row } from './rows.ts';

type Read = (fields: Fields, name: string) => Row[string];

/** How the fields of a form become the columns of the same names. */
export type Columns<Name extends string = string> = Readonly<Record<Name, Read>>;

export const text =
  (min: number, max: number): Read =>
  (fields, name) =>
    fields.text(name, { min, max });

const COLOUR = /^(#[\da-f]{3,8}|[a-z]+|(rgb|hsl)a?\([\d\s,.%/-]+\))$/i;

/** A colour, and nothing else that styles can hold: browsers would fetch some of it. */
export const colour: Read = (fields, name) => {
  const value = fields.text(name, { min: 1, max: 60 });
  if (!COLOUR.test(value)) {
    throw badRequest(`${name} must be a colour`);
  }
  return value;
};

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

/** SQL that gives the rows of a table the usual colours in place of what is no colour. */
export const onlyColours = (table: string): string =>
  Object.entries({ primaryColor: '#0d0d0f', secondaryColor: '#0d6a97' })
    .map(
      ([column, usual]) => `UPDATE ${table} SET ${column} = '${usual}'
        WHERE ${column} LIKE '%url%' OR ${column} GLOB '*[^a-zA-Z0-9#(),.%/ -]*';`,
    )
    .join('\n');
