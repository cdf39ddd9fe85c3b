import { Service } from '@angular/core';
import { on, only401 } from '@backend/rest/failure-rules';
import { restHandler } from '@backend/rest/rest-handler';
import { EventNotFoundError } from '@kernel/errors/domain-errors';
import { GetEventGamesQuery, GetEventQuery } from '@kernel/queries/events.queries';
import type { Event, EventGame } from '@kernel/records/event';

interface EventReply {
  /** The styles are still JSON text. */
  event: Omit<Event, 'styles'> & { styles: string };
}

@Service()
export class GetEventHandler extends restHandler(GetEventQuery, (rest, { id }) =>
  rest.get(`events/${encodeURIComponent(id)}`, {
    reply: ({ event }: EventReply) => ({ event: { ...event, styles: JSON.parse(event.styles) } }),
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
