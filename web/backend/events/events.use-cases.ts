/*
 * Checks the input of event operations field by field and hands the checked values to the
 * EventsService port. The classes have no bodies of their own: useCase or eagerUseCase builds them
 * from the port, a map of field names to checks, and a function that calls the port. In the
 * update, each gives one check to several names, and the satisfies clause turns a field missing
 * from the record into a compile error.
 */
import { Service } from '@angular/core';
import {
  clearableText,
  css,
  each,
  isFile,
  list,
  must,
  number,
  optional,
  text,
  unchecked,
  url,
  wholeNumber,
} from '@backend/use-case/checks';
import { record } from '@backend/use-case/input';
import { eagerUseCase, useCase } from '@backend/use-case/use-case';
import type { EventField } from '@kernel/events/event-fields';
import { EventsService } from '@kernel/ports/events.service';
import { EVENT_SECTIONS } from '@kernel/styles/page-sections';

/**
 * A page of 1.5 is refused, while the filters are passed on without a check.
 */
@Service()
export class GetEventsUseCase extends eagerUseCase(
  EventsService,
  { page: wholeNumber, filters: unchecked<{ title?: string | null } | undefined>() },
  (eventsService, { page, filters }) => eventsService.getEvents(page, filters),
) {}

/**
 * Field order decides which message a caller sees: a gameId of 3.5 is reported before a bad
 * eventKey.
 */
@Service()
export class SendGameToEventUseCase extends useCase(
  EventsService,
  { gameId: wholeNumber, eventKey: text },
  (eventsService, { gameId, eventKey }) => eventsService.sendGame(gameId, eventKey),
) {}

/**
 * The styles argument holds eventId next to the sections, and updateCss in HttpEventsService
 * separates them again. A new name in EVENT_SECTIONS is checked here without further changes.
 */
@Service()
export class UpdateEventCssUseCase extends useCase(
  EventsService,
  { eventId: wholeNumber, ...each(EVENT_SECTIONS, css) },
  (eventsService, styles) => eventsService.updateCss(styles),
) {}

@Service()
export class RemoveEventHostUseCase extends useCase(
  EventsService,
  { eventId: number, hostId: number },
  (eventsService, host) => eventsService.removeHost(host),
) {}

/** Changes only what is given. */
@Service()
export class UpdateEventUseCase extends useCase(
  EventsService,
  {
    eventId: wholeNumber,
    props: record({
      icon: optional(must<File>('Icon must be a file', isFile)),
      banner: optional(must<File>('Banner must be a file', isFile)),
      homeBanner: optional(must<File>('Home banner must be a file', isFile)),
      newHosts: optional(list<number>()),
      url: optional(url),
      ...each(['name', 'primaryColor', 'secondaryColor', 'eventKey'], optional(text)),
      ...each(
        [
          'description',
          'country',
          'instagramLink',
          'twitterLink',
          'webLink',
          'startDate',
          'endDate',
        ],
        clearableText,
      ),
      homeBannerId: optional(unchecked<number>()),
    } satisfies Record<EventField | 'homeBannerId' | 'newHosts', unknown>),
  },
  (eventsService, changes) => eventsService.update(changes),
) {}

@Service()
export class DeleteEventGameUseCase extends useCase(
  EventsService,
  { gameId: number, eventId: number },
  (eventsService, game) => eventsService.deleteEventGame(game),
) {}

/**
 * Callers pass id, but the port expects eventId, so the value is renamed on the way.
 */
@Service()
export class DeleteEventUseCase extends useCase(
  EventsService,
  { id: number },
  (eventsService, { id }) => eventsService.deleteEvent({ eventId: id }),
) {}

@Service()
export class StartEventUseCase extends useCase(
  EventsService,
  { id: number },
  (eventsService, { id }) => eventsService.startEvent({ eventId: id }),
) {}

@Service()
export class FinishEventUseCase extends useCase(
  EventsService,
  { id: number },
  (eventsService, { id }) => eventsService.finishEvent({ eventId: id }),
) {}
