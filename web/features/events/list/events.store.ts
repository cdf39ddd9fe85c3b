/*
 * Holds the open page of events and the filter it was asked for with. A load takes the page number
 * from the paging feature and the title from the state, then replaces the events.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetEventsUseCase } from '@backend/events/events.use-cases';
import { COUNTRIES, type Country } from '@kernel/environment/countries';
import type { ListedEvent } from '@kernel/records/event';
import { withPages } from '@kernel/requests/with-pages';
import { withRequests } from '@kernel/requests/with-requests';

/**
 * The country is undefined when the event has none or its code is not in the list.
 */
export type EventEntry = ListedEvent & {
  readonly countryObject: Country | undefined;
};

interface EventsState {
  readonly events: readonly EventEntry[];
  readonly filters: { readonly title?: string | undefined };
}

/** One page of the list of events. */
export const EventsStore = signalStore(
  withState<EventsState>({ events: [], filters: {} }),
  withRequests<'events'>(),
  withPages(9),
  withMethods((store, listing = inject(GetEventsUseCase)) => ({
    setFilters: (filters: EventsState['filters']) => patchState(store, { filters }),

    // Reads the filter when the request is made, so set it first. The total is handed on as
    // totalItems for the paging: 20 events at 9 to a page make three pages.
    getJams: () =>
      store.loadPage(
        'events',
        async ({ page }) => {
          const { total, events } = await listing.execute({ page, filters: store.filters() });
          return { totalItems: total, events };
        },
        {
          onSuccess: ({ events }) =>
            patchState(store, {
              events: events.map((event) => ({
                ...event,
                countryObject: COUNTRIES.find(({ code }) => code === event.country),
              })),
            }),
        },
      ),
  })),
);
