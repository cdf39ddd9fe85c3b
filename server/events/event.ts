import type { EventField } from '../../web/kernel/events/event-fields.ts';
import type { Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { isStaff } from '../frame/caller.ts';
import { badRequest, forbidden, notFound } from '../frame/errors.ts';

/** A row of `events`. Flags are 0 or 1; dates are UTC texts. */
export interface Event {
  readonly id: number;
  readonly url: string;
  readonly name: string;
  /** HTML. */
  readonly description: string;
  readonly icon: string;
  readonly banner: string;
  readonly primaryColor: string;
  readonly secondaryColor: string;
  readonly startDate: string | null;
  readonly endDate: string | null;
  readonly active: number;
  readonly finished: number;
  /** With it developers send their games to the event. */
  readonly eventKey: string;
  readonly country: string | null;
  readonly instagramLink: string | null;
  readonly twitterLink: string | null;
  readonly webLink: string | null;
  /** JSON text; null until somebody restyles the page. */
  readonly styles: string | null;
}

/** Each with whether everybody may know it. */
export const EVENT_ROW = {
  id: true,
  url: true,
  name: true,
  description: true,
  icon: true,
  banner: true,
  primaryColor: true,
  secondaryColor: true,
  startDate: true,
  endDate: true,
  active: true,
  finished: true,
  country: true,
  instagramLink: true,
  twitterLink: true,
  webLink: true,
  styles: true,
  eventKey: false,
} as const satisfies Record<keyof Event | Exclude<EventField, 'homeBanner'>, boolean>;

/** The event; `key` is its number or its address word, which always holds a letter. */
export function findEvent(database: Database, key: string): Event {
  const column = /^\d+$/.test(key) ? 'id' : 'url';
  const event = database.get<Event>(`SELECT * FROM events WHERE ${column} = ?`, key);
  if (!event) throw notFound({ en: 'There is no such event', es: 'Ese evento no existe' });
  return event;
}

export const isHost = (database: Database, event: Event, { id }: Account): boolean =>
  database.get('SELECT 1 FROM eventHosts WHERE eventId = ? AND userId = ?', event.id, id) !==
  undefined;

/** Whether somebody looks after the event: its hosts and the platform's staff. */
export const manages = (database: Database, event: Event, caller: Account | null): boolean =>
  caller !== null && (isStaff(caller) || isHost(database, event, caller));

/** The event, for a request that only those may send who look after it. */
export function managedEvent(database: Database, key: string, account: Account): Event {
  const event = findEvent(database, key);
  if (!manages(database, event, account)) {
    throw forbidden({
      en: 'You are not a host of this event',
      es: 'No eres anfitrión de este evento',
    });
  }
  return event;
}

/** Adds users as hosts; those who are hosts already stay. Part of a transaction. */
export function addHosts(database: Database, eventId: number, ids: readonly unknown[]): void {
  for (const id of ids) {
    if (typeof id !== 'number' || !database.get('SELECT 1 FROM users WHERE id = ?', id)) {
      throw badRequest('hosts must be numbers of users');
    }
    database.run('INSERT OR IGNORE INTO eventHosts (eventId, userId) VALUES (?, ?)', eventId, id);
  }
}
