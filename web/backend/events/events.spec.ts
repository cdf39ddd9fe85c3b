/*
 * Follows event use cases and query handlers from the call down to the HTTP request and back. In a
 * testOperations case, call starts the work, sends and body describe the expected request, reply
 * is the server's answer, gives is what the caller should receive, and fails pairs a status with
 * the expected error. testRefusals pairs a message with a call whose input must be turned down.
 * The calls are wrapped in functions because inject works only inside an injection context, which
 * does not exist while describe is collecting cases.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import {
  httpPassing,
  noMapping,
  only401,
  serverMessage,
  testOperations,
  testRefusals,
} from '@backend/testing/operations';
import * as errors from '@kernel/errors/domain-errors';
import { EventsService } from '@kernel/ports/events.service';
import {
  CheckIfEventUrlExistsQuery,
  GetEventGamesQuery,
  GetEventQuery,
  GetPersonalDataAboutEventQuery,
} from '@kernel/queries/events.queries';
import { EVENT_SECTIONS, type EventSection } from '@kernel/styles/page-sections';
import * as handlers from './events.handlers';
import * as useCases from './events.use-cases';
import { HttpEventsService } from './http-events.service';

/**
 * useExisting makes the port an alias of HttpEventsService, so the use cases run against the real
 * REST mapping and not a stub.
 */
const providers = [{ provide: EventsService, useExisting: HttpEventsService }];

const eventId = 4;
const banner = new File(['banner'], 'banner.png', { type: 'image/png' });
/**
 * Object.fromEntries yields plain string keys, so the cast gives the section names back to the
 * compiler. A case can then spread this and override one section.
 */
const styles = Object.fromEntries(EVENT_SECTIONS.map((section) => [section, {}])) as Record<
  EventSection,
  object
>;

describe('events', () => {
  testOperations(providers, [
    {
      // The parts are expected in the order of the form in HttpEventsService, not in the order of
      // these props. A null link or date travels as the text 'null', newHosts as the JSON text
      // '[4]', and the homeBannerId of 0 is not sent.
      call: () =>
        inject(useCases.UpdateEventUseCase).execute({
          eventId,
          props: {
            name: 'Expo',
            homeBanner: banner,
            homeBannerId: 0,
            country: 'AR',
            webLink: '',
            twitterLink: null,
            description: null,
            startDate: '2027-03-01T18:00:00.000Z',
            endDate: null,
            newHosts: [4],
          },
        }),
      sends: 'PUT events/4',
      body: [
        ['homeBanner', banner],
        ['country', 'AR'],
        ['twitterLink', 'null'],
        ['name', 'Expo'],
        ['description', ''],
        ['startDate', '2027-03-01T18:00:00.000Z'],
        ['newHosts', '[4]'],
        ['endDate', 'null'],
      ],
      fails: { ...serverMessage, 400: HttpErrorResponse },
    },
    {
      // Styles are encoded twice: a section becomes JSON text, and the object holding the sections
      // becomes JSON text again. Key order counts, since the expected body is one string;
      // overriding search after the spread keeps its place among the keys.
      call: () =>
        inject(useCases.UpdateEventCssUseCase).execute({
          eventId,
          ...styles,
          search: { color: 'red' },
        }),
      sends: 'PUT events/4/update-styles',
      body: {
        styles: JSON.stringify({
          background: '{}',
          games: '{}',
          gamesBackground: '{}',
          buttons: '{}',
          search: '{"color":"red"}',
          developers: '{}',
          developersBackground: '{}',
          description: '{}',
        }),
      },
      fails: { ...only401, 400: errors.InvalidCssError },
    },
    {
      call: () => inject(useCases.StartEventUseCase).execute({ id: eventId }),
      sends: 'PUT events/4/set-active',
      fails: only401,
    },
    {
      call: () => inject(useCases.FinishEventUseCase).execute({ id: eventId }),
      sends: 'PUT events/4/finish',
      fails: only401,
    },
    {
      call: () => inject(useCases.DeleteEventUseCase).execute({ id: eventId }),
      sends: 'DELETE events/4',
      fails: only401,
    },
    {
      call: () => inject(useCases.DeleteEventGameUseCase).execute({ eventId, gameId: 7 }),
      sends: 'DELETE events/4/remove-game?gameId=7',
      fails: only401,
    },
    {
      // The 403 is expected as a message and not as an error class; HttpEventsService maps that
      // status to OwnRemovalError.
      call: () => inject(useCases.RemoveEventHostUseCase).execute({ eventId, hostId: 3 }),
      sends: 'DELETE events/4/remove-host?hostId=3',
      fails: { ...only401, 403: "You can't remove yourself!" },
    },
    {
      // Two different errors share status 400 and are told apart by the server's text. The first
      // message contains both 'Invalid' and 'already' and must still give InvalidEventKeyError,
      // which pins the order of the rules in sendGame.
      call: () => inject(useCases.SendGameToEventUseCase).execute({ gameId: 7, eventKey: 'key' }),
      sends: 'POST events/add-game',
      body: { gameId: 7, eventKey: 'key' },
      fails: {
        ...httpPassing,
        '400 Invalid key, or already there': errors.InvalidEventKeyError,
        '400 It is already there': errors.GameAlreadyInEventError,
      },
    },
    {
      call: () => inject(useCases.GetEventsUseCase).execute({ page: 1 }),
      sends: 'GET events?page=1',
      reply: { totalItems: 0, events: [] },
      gives: { total: 0, events: [] },
      fails: noMapping,
    },
    {
      // Here the id is a word; the next case uses a number for the same handler. The styles are
      // unpacked one level, so games stays the text '{}'.
      call: () => inject(handlers.GetEventHandler).handle(new GetEventQuery({ id: 'expo' })),
      sends: 'GET events/expo',
      reply: { event: { id: eventId, styles: '{"games":"{}"}' } },
      gives: { event: { id: eventId, styles: { games: '{}' } } },
      fails: { ...only401, 404: errors.EventNotFoundError },
    },
    {
      call: () => inject(handlers.GetEventHandler).handle(new GetEventQuery({ id: eventId })),
      sends: 'GET events/4',
      reply: { event: { styles: null } },
      gives: { event: { styles: {} } },
      fails: {},
    },
    {
      call: () =>
        inject(handlers.GetPersonalDataAboutEventHandler).handle(
          new GetPersonalDataAboutEventQuery({ eventId: 'expo' }),
        ),
      sends: 'GET events/expo/personal-data-about-event',
      reply: { isHost: true, role: 'USER' },
      gives: { isHost: true, role: 'USER' },
    },
    {
      call: () =>
        inject(handlers.CheckIfEventUrlExistsHandler).handle(
          new CheckIfEventUrlExistsQuery({ url: 'expo', eventId }),
        ),
      sends: 'GET events/url-exists?url=expo&eventId=4',
      reply: { alreadyExists: true },
      gives: { doesExist: true },
      fails: noMapping,
    },
    {
      // The title lands between page and limit because the handler spreads the filters there, and
      // sends compares the whole address.
      call: () =>
        inject(handlers.GetEventGamesHandler).handle(
          new GetEventGamesQuery({ eventId, page: 1, limit: 15, filters: { title: 'kite' } }),
        ),
      sends: 'GET events/4/games?page=1&title=kite&limit=15',
      reply: { games: [], totalItems: 0 },
      gives: { games: [], totalItems: 0 },
      fails: { ...only401, 404: errors.EventNotFoundError },
    },
  ]);

  // The first two calls hold more than one bad field, and the expected message belongs to the
  // field declared first: homeBanner comes before url, and gameId before eventKey. Reordering the
  // checks in a use case would change these messages. The cast to never gets a wrong type past the
  // compiler.
  testRefusals(providers, [
    [
      'Home banner must be a file',
      () =>
        inject(useCases.UpdateEventUseCase).execute({
          eventId,
          props: { homeBanner: 'banner.png' as never, url: 'My Event' },
        }),
    ],
    [
      'gameId must be a number',
      () => inject(useCases.SendGameToEventUseCase).execute({ gameId: 3.5, eventKey: '' }),
    ],
    [
      'value must not be empty',
      () => inject(useCases.SendGameToEventUseCase).execute({ gameId: 7, eventKey: '' }),
    ],
    ['page must be a number', () => inject(useCases.GetEventsUseCase).execute({ page: 1.5 })],
  ]);
});
