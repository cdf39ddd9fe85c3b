import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { RemoveEventHostUseCase, UpdateEventUseCase } from '@backend/events/events.use-cases';
import { CheckIfEventUrlExistsQuery, GetEventQuery } from '@kernel/queries/events.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import { SearchUsersQuery } from '@kernel/queries/users.queries';
import type { Event } from '@kernel/records/event';
import type { UserSearchResult } from '@kernel/records/user';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

export type EventProps = Parameters<UpdateEventUseCase['execute']>[0]['props'];

interface EditEventState {
  readonly event: Event | undefined;
  readonly urlInUse: boolean;
  readonly hostsSearchResult: readonly UserSearchResult[];
  /** Those whom the next save makes hosts, the latest first. */
  readonly eventHosts: readonly Pick<UserSearchResult, 'id' | 'nick' | 'avatar'>[];
}

/** An event while somebody edits it. */
export const EditEventStore = signalStore(
  withState<EditEventState>({
    event: undefined,
    urlInUse: false,
    hostsSearchResult: [],
    eventHosts: [],
  }),
  withRequests<'event' | 'save' | 'url' | 'hosts'>(),

  withMethods((store) => {
    const patchEvent = (changes: Partial<Event>) =>
      patchState(store, ({ event }) => ({ event: event && { ...event, ...changes } }));
    return {
      patchEvent,
      setActive: () => patchEvent({ active: true }),
      setFinished: () => patchEvent({ finished: true }),
      clearHostsSearch: () => patchState(store, { hostsSearchResult: [] }),
    };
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
          onSuccess: ({ event }) => {
            patchState(store, { event, eventHosts: [], hostsSearchResult: [] });
            outcome.onSuccess?.(event);
          },
        }),

      async editEvent(props: EventProps, outcome: Outcome<void>): Promise<void> {
        const event = store.event();
        if (!event) return;
        const hosts = store.eventHosts().map(({ id }) => id);
        const work = saving.execute({
          eventId: event.id,
          props: {
            ...props,
            homeBannerId: event.homeBanner.id,
            newHosts: hosts.length ? hosts : undefined,
          },
        });
        await store.send('save', work, outcome);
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

      searchHosts: (query: string) =>
        store.load('hosts', () => queryBus.execute(new SearchUsersQuery({ query })), {
          onSuccess: ({ users }) => {
            const hosts = [...store.eventHosts(), ...(store.event()?.hosts ?? [])];
            patchState(store, {
              hostsSearchResult: users.filter((user) => !hosts.some(({ id }) => id === user.id)),
            });
          },
        }),

      addHost: ({ id, nick, avatar }: UserSearchResult) =>
        patchState(store, ({ eventHosts, hostsSearchResult }) => ({
          eventHosts: [{ id, nick, avatar }, ...eventHosts],
          hostsSearchResult: hostsSearchResult.filter((user) => user.id !== id),
        })),

      removeNewHost: (hostId: number) =>
        patchState(store, ({ eventHosts }) => ({
          eventHosts: eventHosts.filter(({ id }) => id !== hostId),
        })),

      /** Takes a host's rights away at once. */
      async removeHost(hostId: number, outcome: Outcome<void>): Promise<void> {
        const work = hostRemoval.execute({ hostId, eventId: store.event()!.id });
        await store.send('hosts', work, {
          ...outcome,
          onSuccess: () => {
            store.patchEvent({ hosts: store.event()!.hosts.filter(({ id }) => id !== hostId) });
            outcome.onSuccess?.();
          },
        });
      },
    }),
  ),
);
