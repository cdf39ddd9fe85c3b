import type { Account } from '../accounts/account.ts';
import type { Database } from '../data/database.ts';
import { publicPart } from '../data/rows.ts';
import { toMember } from '../jams/record.ts';
import { EVENT_ROW, manages, type Event } from './event.ts';

export interface HomeBanner {
  readonly id: number;
  readonly file: string;
}

export const homeBannerOf = (database: Database, { id }: Event): HomeBanner =>
  database.get<HomeBanner>('SELECT id, banner AS file FROM homeBanners WHERE eventId = ?', id)!;

/** Everything that the event's own page shows, and for those who look after it the key. */
export const toEvent = (database: Database, event: Event, caller: Account | null) => ({
  ...publicPart(event, EVENT_ROW),
  eventKey: manages(database, event, caller) ? event.eventKey : undefined,
  active: Boolean(event.active),
  finished: Boolean(event.finished),
  homeBanner: homeBannerOf(database, event),
  hosts: database
    .all<Account>(
      'SELECT users.* FROM eventHosts JOIN users ON users.id = userId WHERE eventId = ? ORDER BY nick',
      event.id,
    )
    .map(toMember),
});

/** The events that a game takes part in, as the game's page shows them. */
export const eventsOfGame = (database: Database, gameId: number) =>
  database.all(
    `SELECT events.id, url, name, icon, primaryColor, secondaryColor
     FROM eventGames JOIN events ON events.id = eventId WHERE gameId = ? ORDER BY eventId DESC`,
    gameId,
  );
