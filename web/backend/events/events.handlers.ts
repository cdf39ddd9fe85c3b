/*
 * Answers queries about a single event by turning them into GET requests through restHandler,
 * which takes the query class and a function that builds the request. The event id is URI-encoded
 * before it goes into a path, because it can be a word such as expo as well as a number. From
 * there the reply function reshapes the server's answer, and the failures list turns an error
 * status into a domain error.
 */
import { Service } from '@angular/core';
import { noMapping, on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { EventNotFoundError } from '@kernel/errors/domain-errors';
import {
  CheckIfEventUrlExistsQuery,
  GetEventGamesQuery,
  GetEventQuery,
  GetPersonalDataAboutEventQuery,
} from '@kernel/queries/events.queries';
import type { Event, EventGame, PersonalDataAboutEvent } from '@kernel/records/event';

interface EventReply {
  /** The styles are still JSON text; a page that was never restyled has none. */
  event: Omit<Event, 'styles'> & { styles: string | null };
}

@Service()
export class GetEventHandler extends restHandler(GetEventQuery, (rest, { id }) =>
  rest.get(`events/${encodeURIComponent(id)}`, {
    // Only the outer layer is parsed: '{"games":"{}"}' becomes { games: '{}' }, whose sections are
    // still JSON text. Null styles fall back to '{}', so callers get an object either way.
    reply: ({ event }: EventReply) => ({
      event: { ...event, styles: JSON.parse(event.styles ?? '{}') },
    }),
    failures: [on(404, EventNotFoundError), only401],
  }),
) {}

@Service()
export class GetEventGamesHandler extends restHandler(
  GetEventGamesQuery,
  (rest, { eventId, page, limit, filters }) =>
    rest.get(`events/${encodeURIComponent(eventId)}/games`, {
      query: { page, ...filters, limit },
      reply: (found: { games: EventGame[]; totalItems: number }) => found,
      failures: [on(404, EventNotFoundError), only401],
    }),
) {}

@Service()
export class GetPersonalDataAboutEventHandler extends restHandler(
  GetPersonalDataAboutEventQuery,
  (rest, { eventId }) =>
    rest.get(`events/${encodeURIComponent(eventId)}/personal-data-about-event`, {
      reply: (visitor: PersonalDataAboutEvent) => visitor,
    }),
) {}

/** `eventId` names the event that may have the address. */
@Service()
export class CheckIfEventUrlExistsHandler extends restHandler(
  CheckIfEventUrlExistsQuery,
  (rest, { url, eventId }) =>
    rest.get('events/url-exists', {
      query: { url, eventId },
      reply: ({ alreadyExists }: { alreadyExists: boolean }) => ({ doesExist: alreadyExists }),
      failures: [noMapping],
    }),
) {}
