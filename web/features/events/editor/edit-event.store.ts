/*
 * Holds the event that is being edited, together with the hosts that have been picked but not yet
 * saved. The first group of methods changes local state alone; the search and the second group
 * build on it, so the order of the blocks matters. Reads go through the query bus and writes
 * through the use cases, while withRequests runs them under the names event, save, url, hosts and
 * removal. An event has to be loaded with getEvent first: saving and the check of the address do
 * nothing without one, and removeHost relies on it.
 */
import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withProps, withState } from '@ngrx/signals';
import { RemoveEventHostUseCase, UpdateEventUseCase } from '@backend/events/events.use-cases';
import { CheckIfEventUrlExistsQuery, GetEventQuery } from '@kernel/queries/events.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Event } from '@kernel/records/event';
import type { UserSearchResult } from '@kernel/records/user';
import { userSearch } from '@kernel/requests/user-search';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

/**
 * Taken from the use case itself, so a change to what it accepts shows up here when the types are
 * checked.
 */
export type EventProps = Parameters<UpdateEventUseCase['execute']>[0]['props'];

interface EditEventState {
  /**
   * Undefined until getEvent succeeds, and again after dropEvent.
   */
  readonly event: Event | undefined;
  readonly urlInUse: boolean;
  /** Those whom the next save makes hosts, the latest first. */
  readonly eventHosts: readonly Pick<UserSearchResult, 'id' | 'nick' | 'avatar'>[];
}

/** An event while somebody edits it. */
export const EditEventStore = signalStore(
  withState<EditEventState>({
    event: undefined,
    urlInUse: false,
    eventHosts: [],
  }),
  withRequests<'event' | 'save' | 'url' | 'hosts' | 'removal'>(),

  withMethods((store) => {
    // Without an event the state stays undefined, so a late change cannot create half an event.
    const patchEvent = (changes: Partial<Event>) =>
      patchState(store, ({ event }) => ({ event: event && { ...event, ...changes } }));
    return {
      patchEvent,
      setActive: () => patchEvent({ active: true }),
      setFinished: () => patchEvent({ finished: true }),
      /** The event is no more. */
      dropEvent: () => patchState(store, { event: undefined }),
      /** Those who are hosts by now are not new: a save may have got no answer. */
      setNewHosts(chosen: EditEventState['eventHosts']): void {
        // With no event the set is empty and all the chosen stay. With hosts 4 and 7, a choice of
        // 9 and 7 leaves 9.
        const hosts = new Set(store.event()?.hosts.map(({ id }) => id));
        patchState(store, { eventHosts: chosen.filter(({ id }) => !hosts.has(id)) });
      },
    };
  }),

  withProps((store) => {
    // Passed as a function, so both lists are read at the time of the call and not once at
    // creation.
    const { results, search } = userSearch(store, 'hosts', () => [
      ...store.eventHosts(),
      ...(store.event()?.hosts ?? []),
    ]);
    return { hostsSearchResult: results, searchHosts: search };
  }),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      saving = inject(UpdateEventUseCase),
      hostRemoval = inject(RemoveEventHostUseCase),
    ) => ({
      /** By its address word or its number. */
      getEvent: (id: string | number, outcome: Outcome<Event>) =>
        store.load('event', () => queryBus.execute(new GetEventQuery({ id })), {
          ...outcome,
          // Stands after the spread to replace the caller's onSuccess, which it calls last. The
          // event is stored before setNewHosts, which compares with the hosts in the store.
          onSuccess: ({ event }) => {
            patchState(store, { event });
            store.setNewHosts(store.eventHosts());
            outcome.onSuccess?.(event);
          },
        }),

      /**
       * Saves what `propsFrom` makes of the event as it is stored at that moment; nothing when the
       * user would rather keep that.
       */
      async editEvent(
        propsFrom: (stored: Event) => EventProps | undefined,
        { onSuccess }: Outcome<Event>,
      ): Promise<void> {
        // Kept for the whole save: the read and the write concern the same event even if the store
        // changes in between.
        const eventId = store.event()?.id;
        if (!eventId) return;
        const save = async () => {
          const { event } = await queryBus.execute(new GetEventQuery({ id: eventId }));
          const props = propsFrom(event);
          if (!props) return undefined;
          // Read after the stored event has arrived, so hosts picked during that wait are saved
          // too.
          const hosts = store.eventHosts().map(({ id }) => id);
          await saving.execute({
            eventId,
            props: {
              ...props,
              homeBannerId: event.homeBanner.id,
              newHosts: hosts.length ? hosts : undefined,
            },
          });
          return event;
        };
        // When propsFrom returned undefined, nothing was written and onSuccess is not called.
        // Otherwise it receives the event as read before the write.
        await store.send('save', save(), { onSuccess: (event) => event && onSuccess?.(event) });
      },

      /** Without an answer, the note stays as it is. */
      async checkIfUrlExists(url: string): Promise<void> {
        const eventId = store.event()?.id;
        if (!eventId) return;
        await store.load(
          'url',
          () => queryBus.execute(new CheckIfEventUrlExistsQuery({ url, eventId })),
          {
            onSuccess: ({ doesExist }) => patchState(store, { urlInUse: doesExist }),
            onError: () => undefined,
          },
        );
      },

      // The latest goes first: adding 9 to 4 gives 9, 4.
      addHost: ({ id, nick, avatar }: UserSearchResult) =>
        patchState(store, ({ eventHosts }) => ({
          eventHosts: [{ id, nick, avatar }, ...eventHosts],
        })),

      removeNewHost: (hostId: number) =>
        patchState(store, ({ eventHosts }) => ({
          eventHosts: eventHosts.filter(({ id }) => id !== hostId),
        })),

      /** Takes a host's rights away at once. */
      async removeHost(hostId: number, outcome: Outcome<void>): Promise<void> {
        const work = hostRemoval.execute({ hostId, eventId: store.event()!.id });
        await store.send('removal', work, {
          ...outcome,
          onSuccess: () => {
            // Filters the hosts as they are when the answer comes. With hosts 4, 7 and 9, removing
            // 7 and 9 at the same time leaves 4, whichever answer is first.
            store.patchEvent({ hosts: store.event()!.hosts.filter(({ id }) => id !== hostId) });
            outcome.onSuccess?.();
          },
        });
      },
    }),
  ),
);
