import { inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { SendJamEmailUseCase } from '@backend/jams/jams.use-cases';
import type { EMAIL_AUDIENCES } from '@kernel/ports/jams.service';
import { GetJamQuery, SearchJamUsersQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Jam } from '@kernel/records/jam';
import type { UserSearchResult } from '@kernel/records/user';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

type Recipient = Pick<UserSearchResult, 'id' | 'avatar' | 'nick'>;

interface JamModerationState {
  readonly jam: Jam | undefined;
  readonly emailTo: (typeof EMAIL_AUDIENCES)[number];
  /** Recipients of a mail to chosen users, the latest choice first. */
  readonly customUsers: readonly Recipient[];
  readonly usersSearchResult: readonly UserSearchResult[];
  readonly email: { readonly title: string; readonly body: string };
}

const NO_EMAIL = { title: '', body: '' };

/** The jam that is looked after, and the mail to its people. It outlives the page, whose tabs share it. */
export const JamModerationStore = signalStore(
  withState<JamModerationState>({
    jam: undefined,
    emailTo: 'all',
    customUsers: [],
    usersSearchResult: [],
    email: NO_EMAIL,
  }),
  withRequests<'jam' | 'search' | 'email'>(),

  withMethods((store, queryBus = inject(QueryBus), sending = inject(SendJamEmailUseCase)) => {
    const searchCustomUsers = (query: string) =>
      store.load(
        'search',
        async () =>
          query
            ? queryBus.execute(new SearchJamUsersQuery({ query, jamId: store.jam()!.id }))
            : { users: [] },
        {
          onSuccess: ({ users }) => {
            const chosen = store.customUsers().map(({ id }) => id);
            patchState(store, {
              usersSearchResult: users.filter(({ id }) => !chosen.includes(id)),
            });
          },
          onError: () => undefined,
        },
      );

    return {
      searchCustomUsers,
      // An answer that is still to come counts no more.
      clearUsersSearch: () => searchCustomUsers(''),

      /** Nothing may be done to the jam of an earlier visit. */
      getJam(url: string, outcome: Outcome<Jam>): Promise<void> {
        if (store.jam()?.url !== url) {
          patchState(store, { jam: undefined, usersSearchResult: [] });
        }
        return store.load(
          'jam',
          () => queryBus.execute(new GetJamQuery({ id: { identifiedBy: 'url', value: url } })),
          {
            ...outcome,
            onSuccess: ({ jam }) => {
              patchState(store, { jam });
              outcome.onSuccess?.(jam);
            },
          },
        );
      },

      changeEmailTo: (emailTo: JamModerationState['emailTo']) => patchState(store, { emailTo }),
      writeEmail: (email: JamModerationState['email']) => patchState(store, { email }),

      addUser: ({ id, avatar, nick }: Recipient) =>
        patchState(store, ({ customUsers, usersSearchResult }) => ({
          customUsers: [{ id, avatar, nick }, ...customUsers],
          usersSearchResult: usersSearchResult.filter((user) => user.id !== id),
        })),

      removeCustomUser: (removed: number) =>
        patchState(store, ({ customUsers }) => ({
          customUsers: customUsers.filter(({ id }) => id !== removed),
        })),

      sendJamEmail(outcome: Outcome<void>): Promise<void> {
        const query = store.emailTo();
        const usersId = store.customUsers().map(({ id }) => id);
        const work = sending.execute({
          jamId: store.jam()!.id,
          query,
          ...store.email(),
          ...(query === 'custom' && { usersId }),
        });
        return store.send('email', work, {
          ...outcome,
          onSuccess: () => {
            patchState(store, { email: NO_EMAIL });
            outcome.onSuccess?.();
          },
        });
      },
    };
  }),
);
