/*
 * Carries out the EventsService port over REST: its methods turn their arguments into a path,
 * query, body or form, and list the rules that translate a failed response. The use cases check
 * the input beforehand, so nothing is validated again here. Where several rules could match a
 * failure, the earlier one wins, so the order inside a failures list matters.
 */
import { Service } from '@angular/core';
import {
  httpPassing,
  noMapping,
  on,
  only401,
  pass,
  serverMessage,
} from '@backend/rest/failure-rules';
import { clearable, stylesText } from '@backend/rest/fields';
import { OwnRemovalError } from '@backend/rest/own-removal-error';
import { restPort } from '@backend/rest/rest-port';
import {
  GameAlreadyInEventError,
  InvalidCssError,
  InvalidEventKeyError,
} from '@kernel/errors/domain-errors';
import type { EventField } from '@kernel/events/event-fields';
import { EventsService } from '@kernel/ports/events.service';
import type { ListedEvent } from '@kernel/records/event';

@Service()
export class HttpEventsService extends restPort(EventsService, (rest) => ({
  getEvents: (page, filters) =>
    rest.get('events', {
      query: { page, ...filters },
      reply: ({ totalItems, events }: { totalItems: number; events: ListedEvent[] }) => ({
        total: totalItems,
        events,
      }),
      failures: [noMapping],
    }),

  // The event is named in the path and the game in the query: event 4 and game 7 give
  // events/4/remove-game?gameId=7.
  deleteEventGame: ({ eventId, gameId }) =>
    rest.delete(`events/${eventId}/remove-game`, { query: { gameId }, failures: [only401] }),

  finishEvent: ({ eventId }) => rest.put(`events/${eventId}/finish`, { failures: [only401] }),

  startEvent: ({ eventId }) => rest.put(`events/${eventId}/set-active`, { failures: [only401] }),

  deleteEvent: ({ eventId }) => rest.delete(`events/${eventId}`, { failures: [only401] }),

  // Null and undefined differ: null asks for a field to be emptied and goes through clearable as
  // the text 'null', while an undefined field is left out of the form. Because pass(400) comes
  // before serverMessage, a 400 reaches the caller as the plain HttpErrorResponse.
  update: ({ eventId, props }) =>
    rest.put(`events/${eventId}`, {
      form: {
        primaryColor: props.primaryColor,
        secondaryColor: props.secondaryColor,
        icon: props.icon,
        eventKey: props.eventKey,
        homeBanner: props.homeBanner,
        homeBannerId: props.homeBannerId,
        country: clearable(props.country),
        webLink: clearable(props.webLink),
        instagramLink: clearable(props.instagramLink),
        twitterLink: clearable(props.twitterLink),
        name: props.name,
        // HTML has no word that stands for nothing.
        description: props.description === null ? '' : props.description,
        banner: props.banner,
        url: props.url,
        startDate: clearable(props.startDate),
        newHosts: props.newHosts,
        endDate: clearable(props.endDate),
      } satisfies Record<EventField | 'homeBannerId' | 'newHosts', unknown>,
      failures: [pass(400), serverMessage],
    }),

  removeHost: ({ eventId, hostId }) =>
    rest.delete(`events/${eventId}/remove-host`, {
      query: { hostId },
      failures: [on(403, OwnRemovalError), only401],
    }),

  // Taking eventId out first keeps it in the path and out of the styles text.
  updateCss: ({ eventId, ...sections }) =>
    rest.put(`events/${eventId}/update-styles`, {
      body: { styles: stylesText(sections) },
      failures: [on(400, InvalidCssError), only401],
    }),

  // Both 400 rules look for a word in the server's message. A text with both words, such as
  // 'Invalid key, or already there', must hit the 'Invalid' rule first; swapping the two would
  // report it as GameAlreadyInEventError.
  sendGame: (gameId, eventKey) =>
    rest.post('events/add-game', {
      body: { gameId, eventKey },
      failures: [
        on(400, InvalidEventKeyError, 'Invalid'),
        on(400, GameAlreadyInEventError, 'already'),
        httpPassing,
      ],
    }),
})) {}
