import type { EventField } from '../../web/kernel/events/event-fields.ts';
import { address, clearable, date, text, type Columns, colour } from '../data/columns.ts';
import type { Row } from '../data/rows.ts';
import { badRequest } from '../frame/errors.ts';
import type { Language } from '../frame/language.ts';
import type { Services } from '../frame/services.ts';
import type { EventPicture } from './pictures.ts';
import { REFUSALS } from './refusals.ts';

/** Whether no event but `eventId` could have the address. */
export const isAddressTaken = (
  { addressWords, database }: Services,
  word: string,
  eventId = 0,
): boolean =>
  addressWords.isReserved(word, 'events') ||
  database.get('SELECT 1 FROM events WHERE url = ? AND id <> ?', word, eventId) !== undefined;

const link = clearable(text(1, 300));

/** What those who look after an event decide about it, but for its pictures. */
export const EVENT_COLUMNS: Columns<Exclude<EventField, EventPicture>> = {
  name: (fields) => fields.visibleText('name', 120),
  description: text(0, 5_000_000),
  url: address,
  primaryColor: colour,
  secondaryColor: colour,
  eventKey: text(1, 200),
  country: clearable(text(2, 2)),
  instagramLink: link,
  twitterLink: link,
  webLink: link,
  startDate: date,
  endDate: date,
};

/** Refuses dates by which the event would be over before it begins. */
export function checkDates({ startDate, endDate }: Row): void {
  // Texts of this form stand in the order of their times.
  if (startDate && endDate && endDate <= startDate) {
    throw badRequest({
      en: 'The event must end after it starts',
      es: 'El evento debe terminar después de empezar',
    });
  }
}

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
  // Blanks around a key are lost on its way: a game would come into the other event.
  const isKeyTaken =
    typeof eventKey === 'string' &&
    services.database.get(
      'SELECT 1 FROM events WHERE trim(eventKey) = ? AND id <> ?',
      eventKey.trim(),
      eventId,
    );
  if (isKeyTaken) throw badRequest(REFUSALS[language].keyTaken);
}
