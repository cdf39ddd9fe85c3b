import { readAddressWord } from '../data/address-word.ts';
import type { Row } from '../data/rows.ts';
import { badRequest } from '../frame/errors.ts';
import type { Fields } from '../frame/fields.ts';
import type { Language } from '../frame/language.ts';
import type { Services } from '../frame/services.ts';
import { REFUSALS } from './refusals.ts';

/** Whether no event but `eventId` could have the address. */
export const isAddressTaken = (
  { addressWords, database }: Services,
  word: string,
  eventId = 0,
): boolean =>
  addressWords.isReserved(word, 'events') ||
  database.get('SELECT 1 FROM events WHERE url = ? AND id <> ?', word, eventId) !== undefined;

type Read = (fields: Fields, name: string) => string | null;

/** A field that "null" clears, as forms have no other way to say it. */
const clearable =
  (read: Read): Read =>
  (fields, name) =>
    ['', 'null'].includes(fields.text(name)) ? null : read(fields, name);

const text =
  (min: number, max: number): Read =>
  (fields, name) =>
    fields.text(name, { min, max });

const date = clearable((fields, name) => {
  const time = new Date(fields.text(name));
  if (Number.isNaN(time.getTime())) throw badRequest(`${name} must be a date`);
  return time.toISOString();
});

const link = clearable(text(1, 300));

const COLUMNS: Readonly<Record<string, Read>> = {
  name: text(1, 120),
  description: text(0, 5_000_000),
  url: (fields, name) => {
    const word = readAddressWord(fields, name);
    if (!word) throw badRequest(`${name} must not be empty`);
    return word;
  },
  primaryColor: text(1, 60),
  secondaryColor: text(1, 60),
  eventKey: text(1, 200),
  country: clearable(text(2, 2)),
  instagramLink: link,
  twitterLink: link,
  webLink: link,
  startDate: date,
  endDate: date,
};

/** New values of an event's columns, as far as they were sent. */
export const readColumns = (fields: Fields): Row =>
  Object.fromEntries(
    Object.entries(COLUMNS)
      .filter(([name]) => fields.has(name))
      .map(([name, read]) => [name, read(fields, name)]),
  );

/** Refuses an address or a key that another event has. Part of the transaction that writes them. */
export function checkUnique(
  services: Services,
  { url, eventKey }: Row,
  language: Language,
  eventId = 0,
): void {
  if (typeof url === 'string' && isAddressTaken(services, url, eventId)) {
    throw badRequest(REFUSALS[language].addressTaken);
  }
  if (
    typeof eventKey === 'string' &&
    services.database.get('SELECT 1 FROM events WHERE eventKey = ? AND id <> ?', eventKey, eventId)
  ) {
    throw badRequest(REFUSALS[language].keyTaken);
  }
}
