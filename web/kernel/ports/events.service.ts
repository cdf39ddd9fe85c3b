import type { CssJson } from '@kernel/domain/css-json';
import type { NonEmptyString } from '@kernel/domain/non-empty-string';
import { Port } from '@kernel/domain/port';
import type { ListedEvent } from '@kernel/records/event';
import type { EventSection } from '@kernel/styles/page-sections';

/** Only what is given changes; where null is possible, it clears the field. */
export interface EventChanges {
  name?: NonEmptyString;
  /** HTML. */
  description?: NonEmptyString | null;
  url?: NonEmptyString;
  primaryColor?: NonEmptyString;
  secondaryColor?: NonEmptyString;
  icon?: File;
  banner?: File;
  /** Replaces the picture of the home banner that `homeBannerId` names. */
  homeBanner?: File;
  homeBannerId?: number;
  /** What developers must give to add a game. */
  eventKey?: NonEmptyString;
  country?: NonEmptyString | null;
  webLink?: NonEmptyString | null;
  instagramLink?: NonEmptyString | null;
  twitterLink?: NonEmptyString | null;
  /** Dates are texts in UTC. */
  startDate?: NonEmptyString | null;
  endDate?: NonEmptyString | null;
  newHosts?: number[];
}

/** Showcases of games, each with a page of its own. */
export abstract class EventsService extends Port {
  abstract getEvents(
    page: number,
    filters?: { title?: string | null },
  ): Promise<{ total: number; events: ListedEvent[] }>;
  abstract deleteEventGame(game: { eventId: number; gameId: number }): Promise<void>;
  abstract finishEvent(event: { eventId: number }): Promise<void>;
  abstract startEvent(event: { eventId: number }): Promise<void>;
  abstract deleteEvent(event: { eventId: number }): Promise<void>;
  abstract update(changes: { eventId: number; props: EventChanges }): Promise<void>;
  abstract removeHost(host: { eventId: number; hostId: number }): Promise<void>;
  abstract updateCss(styles: { eventId: number } & Record<EventSection, CssJson>): Promise<void>;
  abstract sendGame(gameId: number, eventKey: NonEmptyString): Promise<void>;
}
