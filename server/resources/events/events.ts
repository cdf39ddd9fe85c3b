/*
 * Declares the tables of events and their hosts and answers the requests that read them: a paged
 * list, a check of whether an address is taken, one event, and the caller's part in it. The list
 * has its own set of columns, while the two routes with an event in their path look it up through
 * findEvent first. The type at the end ties the columns of the schema to the fields that the web
 * side knows.
 */
import type { NoneLeft } from '../../../web/kernel/domain/none-left.ts';
import type { EventField } from '../../../web/kernel/events/event-fields.ts';
import { onlyColours } from '../../data/columns.ts';
import { pageOf } from '../../data/page-of.ts';
import type { ColumnsOf } from '../../data/schema.ts';
import { signedIn } from '../../frame/caller.ts';
import { Fields } from '../../frame/fields.ts';
import type { Resource } from '../../frame/resource.ts';
import { findEvent, isHost, type Event } from '../../events/event.ts';
import { isAddressTaken } from '../../events/fields.ts';
import { toEvent } from '../../events/record.ts';
import { PUBLIC } from '../../games/game.ts';

interface Of {
  /**
   * Text as it stands in the path, so a number arrives as a string too, and findEvent is given a
   * string.
   */
  readonly Params: { readonly event: string };
}

/** What a card of the list shows. */
const CARD = `id, url, name, icon, primaryColor, secondaryColor, active, finished, startDate,
  endDate, country, (SELECT COUNT(*) FROM eventGames JOIN games ON games.id = gameId
    WHERE eventId = events.id AND ${PUBLIC}) AS totalGames`;

/** Showcases of games, each with a page of its own. */
const events = {
  schema: [
    `CREATE TABLE events (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      url TEXT NOT NULL UNIQUE,
      name TEXT NOT NULL,
      description TEXT NOT NULL,
      icon TEXT NOT NULL,
      banner TEXT NOT NULL,
      primaryColor TEXT NOT NULL,
      secondaryColor TEXT NOT NULL,
      startDate TEXT,
      endDate TEXT,
      active INTEGER NOT NULL DEFAULT 0,
      finished INTEGER NOT NULL DEFAULT 0,
      eventKey TEXT NOT NULL UNIQUE,
      country TEXT,
      instagramLink TEXT,
      twitterLink TEXT,
      webLink TEXT,
      styles TEXT
    ) STRICT;
    CREATE TABLE eventHosts (
      eventId INTEGER NOT NULL REFERENCES events (id) ON DELETE CASCADE,
      userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
      PRIMARY KEY (eventId, userId)
    ) STRICT, WITHOUT ROWID;
    CREATE INDEX eventsOfHost ON eventHosts (userId);`,
    onlyColours('events'),
    'ALTER TABLE events ADD COLUMN attempt TEXT;',
  ] as const,

  routes(app, services) {
    const { database } = services;

    app.get('/api/events', ({ query }) => {
      // With finished and active as 0 or 1, a row (0, 1) comes before (0, 0), and both come before
      // any with finished 1. Events without a start date fall behind the dated ones of their
      // group, and id settles ties, so the order is the same on every page.
      const { rows, totalItems } = pageOf<Event>(database, query, {
        columns: CARD,
        from: 'events',
        // What is on comes first, then what is to come, then the past.
        order: 'finished, active DESC, startDate DESC NULLS LAST, id DESC',
        searched: 'name',
        searchField: 'title',
        limit: 9,
      });
      // The STRICT table holds both marks as integers, so 1 and 0 are turned into true and false
      // before they leave.
      return {
        totalItems,
        events: rows.map((event) => ({
          ...event,
          active: Boolean(event.active),
          finished: Boolean(event.finished),
        })),
      };
    });

    app.get('/api/events/url-exists', { onRequest: signedIn }, ({ query }) => {
      const fields = new Fields(query);
      // eventId may be left out, so an event that has no number yet can be asked about too.
      return {
        alreadyExists: isAddressTaken(
          services,
          fields.text('url'),
          fields.optionalInteger('eventId'),
        ),
      };
    });

    app.get<Of>('/api/events/:event', ({ params, caller }) => ({
      event: toEvent(database, findEvent(database, params.event), caller),
    }));

    app.get<Of>(
      '/api/events/:event/personal-data-about-event',
      { onRequest: signedIn },
      ({ params, account }) => ({
        isHost: isHost(database, findEvent(database, params.event), account),
        role: account.role,
      }),
    );
  },
} satisfies Resource;

/** Fields without a column: one step for each adds it, behind the others. */
type Missing = Exclude<EventField, 'homeBanner' | ColumnsOf<'events', typeof events.schema>>;
// Does nothing at run time and is there for the type checker. A name in EventField that no schema
// step has a column for stays in Missing; homeBanner is excluded by name because its file is kept
// in the table homeBanners.
true satisfies NoneLeft<Missing>;

export default events;
