import { computed, inject } from '@angular/core';
import {
  patchState,
  signalStore,
  withComputed,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import { RemoveJamHostUseCase } from '@backend/jams/jams.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import {
  CheckIfJamUrlExistsQuery,
  GenerateJamInvitationQuery,
  GetManagedJamsQuery,
} from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Jam } from '@kernel/records/jam';
import type { UserSearchResult } from '@kernel/records/user';
import { userSearch } from '@kernel/requests/user-search';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

export type Host = Pick<UserSearchResult, 'id' | 'avatar' | 'nick'>;

type EarlierJam = Pick<Jam, 'id' | 'name'>;

interface JamFieldsState {
  /** The jam that is changed; a new one has no number yet. */
  readonly jamId: number | undefined;
  /** By this name the server knows a new one again that it has got without being heard. */
  readonly attempt: string | undefined;
  /** The address at which that jam is found now. */
  readonly jamUrl: string | undefined;
  /** Runs the jam without being one of its hosts. */
  readonly creatorId: number | undefined;
  /** Who hosts that jam already. */
  readonly hosts: readonly Host[];
  /** Who is to become a host, the latest choice first. */
  readonly jamHosts: readonly Host[];
  /** Another jam has the address that was typed last. */
  readonly urlInUse: boolean;
  readonly managedJams: readonly EarlierJam[];
  /** What another host may have chosen, who manages more of them. */
  readonly chosenJam: EarlierJam | undefined;
}

/** What the fields of a jam ask the platform while they are filled in. */
export const JamFieldsStore = signalStore(
  withState<JamFieldsState>(() => ({
    jamId: undefined,
    attempt: undefined,
    jamUrl: undefined,
    creatorId: inject(JwtService).tokenData?.data.id,
    hosts: [],
    jamHosts: [],
    urlInUse: false,
    managedJams: [],
    chosenJam: undefined,
  })),
  withRequests<'hosts' | 'address' | 'jams' | 'invitation' | 'removal'>(),

  withComputed(({ managedJams, chosenJam, jamId }) => ({
    /** Jams that this one may continue. */
    earlierJams: computed(() => {
      const jams = managedJams().filter(({ id }) => id !== jamId());
      const chosen = chosenJam();
      return chosen && jams.every(({ id }) => id !== chosen.id) ? [...jams, chosen] : jams;
    }),
  })),

  withProps((store) => {
    const { results, search } = userSearch(store, 'hosts', () => [
      ...store.hosts(),
      ...store.jamHosts(),
      { id: store.creatorId() },
    ]);
    return { hostsSearchResult: results, searchHosts: search };
  }),

  withMethods((store, queryBus = inject(QueryBus), removal = inject(RemoveJamHostUseCase)) => ({
    /** Fits the fields to a jam as it is stored. */
    setJam: ({ id, url, creator, hosts, editionOf }: Jam): void =>
      patchState(store, {
        chosenJam: typeof editionOf === 'object' ? (editionOf ?? undefined) : undefined,
        jamId: id,
        jamUrl: url,
        creatorId: creator.id,
        hosts: hosts.map((host) => ({ id: host.id, avatar: host.avatar, nick: host.name })),
      }),

    setAttempt: (attempt: string): void => patchState(store, { attempt }),

    getManagedJams: () =>
      store.load('jams', () => queryBus.execute(new GetManagedJamsQuery()), {
        onSuccess: ({ jams }) => patchState(store, { managedJams: jams }),
      }),

    /** Without an answer, the last one holds. */
    checkIfUrlExists: (url: string) =>
      store.load(
        'address',
        () => {
          const [jamId, attempt] = [store.jamId(), store.attempt()];
          return queryBus.execute(new CheckIfJamUrlExistsQuery({ url, jamId, attempt }));
        },
        {
          onSuccess: ({ doesExist }) => patchState(store, { urlInUse: doesExist }),
          onError: () => undefined,
        },
      ),

    addHost: ({ id, avatar, nick }: Host) =>
      patchState(store, ({ jamHosts }) => ({ jamHosts: [{ id, avatar, nick }, ...jamHosts] })),

    removeNewHost: (removed: number) =>
      patchState(store, ({ jamHosts }) => ({
        jamHosts: jamHosts.filter(({ id }) => id !== removed),
      })),

    /** Those that a save has made hosts are listed as such; others may have been chosen since. */
    keepHosts: (saved: readonly Host[]) =>
      patchState(store, ({ hosts, jamHosts }) => ({
        hosts: [...hosts, ...saved],
        jamHosts: jamHosts.filter((host) => !saved.includes(host)),
      })),

    /** Takes effect at once. */
    removeHost: (hostId: number, outcome: Outcome<void>) =>
      store.send('removal', removal.execute({ jamId: store.jamId()!, hostId }), {
        ...outcome,
        onSuccess: () => {
          patchState(store, ({ hosts }) => ({ hosts: hosts.filter(({ id }) => id !== hostId) }));
          outcome.onSuccess?.();
        },
      }),

    /** A new code; that of an existing jam is stored at once. */
    generateInvitation: (outcome: Outcome<{ invitation: string }>) =>
      store.send(
        'invitation',
        queryBus.execute(new GenerateJamInvitationQuery({ jamId: store.jamId() })),
        outcome,
      ),
  })),
);
