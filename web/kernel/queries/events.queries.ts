/*
 * Typed read requests about events, sent through a QueryBus. The string passed to defineQuery is
 * the key under which the bus finds the handler, so two queries on one bus can't share it.
 */
import { defineQuery } from '@kernel/domain/query';
import type { Event, EventGame, PersonalDataAboutEvent } from '@kernel/records/event';

/** `id` is the address word or the number. */
export class GetEventQuery extends defineQuery<{ id: number | string }, { event: Event }>(
  'get-event',
) {}

export class GetEventGamesQuery extends defineQuery<
  {
    /**
     * Not called `id`: a payload field of that name would replace the query's own generated id.
     */
    eventId: number | string;
    page: number;
    limit: number;
    filters: { title?: string | null };
  },
  { games: EventGame[]; totalItems: number }
>('get-event-games') {}

export class GetPersonalDataAboutEventQuery extends defineQuery<
  { eventId: number | string },
  PersonalDataAboutEvent
>('get-personal-data-about-event') {}

export class CheckIfEventUrlExistsQuery extends defineQuery<
  { url: string; eventId?: number },
  { doesExist: boolean }
>('check-if-event-url-exists') {}
