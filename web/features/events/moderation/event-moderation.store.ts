/*
 * Keeps an event, the open page of its games and the title they are filtered by. Reads go through
 * the query bus and the removal through its own use case, with separate request names so that
 * their progress can be told apart.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { DeleteEventGameUseCase } from '@backend/events/events.use-cases';
import { GetEventGamesQuery, GetEventQuery } from '@kernel/queries/events.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Event, EventGame } from '@kernel/records/event';
import { withPages } from '@kernel/requests/with-pages';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

interface EventModerationState {
  readonly event: Event | undefined;
  readonly eventGames: readonly EventGame[];
  readonly filters: { readonly title?: string };
}

/** The games of an event, for those who may take them out. */
export const EventModerationStore = signalStore(
  withState<EventModerationState>({ event: undefined, eventGames: [], filters: {} }),
  withRequests<'event' | 'games' | 'removal'>(),
  withPages(15),
  withMethods((store, queryBus = inject(QueryBus), removing = inject(DeleteEventGameUseCase)) => ({
    /** Like the games, by the event's address word. */
    getEvent: (id: string, outcome: Outcome<Event>) =>
      store.load('event', () => queryBus.execute(new GetEventQuery({ id })), {
        ...outcome,
        // Stands after the spread so that it replaces the caller's hook, then calls it itself. The
        // state is set first, so the caller finds the event already in the store.
        onSuccess: ({ event }) => {
          patchState(store, { event });
          outcome.onSuccess?.(event);
        },
      }),

    getEventGames: (eventId: string) =>
      store.loadPage(
        'games',
        (paging) =>
          queryBus.execute(
            new GetEventGamesQuery({ eventId, ...paging, filters: store.filters() }),
          ),
        { onSuccess: ({ games }) => patchState(store, { eventGames: games }) },
      ),

    // Sets the filter and asks for nothing; the games have to be fetched afterwards.
    search: (title: string) => patchState(store, { filters: { title } }),

    // Needs a loaded event: without one, reading its id throws before a request is made.
    async removeEventGame(gameId: number, outcome: Outcome<void>): Promise<void> {
      const work = removing.execute({ eventId: store.event()!.id, gameId });
      await store.send('removal', work, {
        ...outcome,
        onSuccess: () => {
          // Drops the game from the open page without a new request, and after success alone, so a
          // failed removal leaves the list as it was.
          patchState(store, ({ eventGames }) => ({
            eventGames: eventGames.filter(({ id }) => id !== gameId),
          }));
          outcome.onSuccess?.();
        },
      });
    },
  })),
);
