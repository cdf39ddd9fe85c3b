/*
 * Holds the jam that a host is looking after and the mail drafts of jams, keyed by jam id. getJam
 * fills `jam`, the computed `mail` picks the draft that belongs to it, and the writing methods
 * merge their changes into that draft. sendJamEmail sends the draft and then empties its words. On
 * init, the drafts are handed to lookAfter and restored. Writing and sending need a loaded jam,
 * because they take its id without a check.
 */
import { computed, inject } from '@angular/core';
import {
  patchState,
  signalStore,
  withComputed,
  withHooks,
  withMethods,
  withProps,
  withState,
} from '@ngrx/signals';
import { SendJamEmailUseCase } from '@backend/jams/jams.use-cases';
import { lookAfter } from '@kernel/forms/typed-work';
import type { EMAIL_AUDIENCES } from '@kernel/ports/jams.service';
import { GetJamQuery, SearchJamUsersQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Jam } from '@kernel/records/jam';
import type { UserSearchResult } from '@kernel/records/user';
import { userSearch } from '@kernel/requests/user-search';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';

type Recipient = Pick<UserSearchResult, 'id' | 'avatar' | 'nick'>;

interface Mail {
  readonly title: string;
  readonly body: string;
  readonly emailTo: (typeof EMAIL_AUDIENCES)[number];
  /** Recipients of a mail to chosen users, the latest choice first. */
  readonly customUsers: readonly Recipient[];
}

/**
 * Stands in for a jam without a draft, and fills the gaps when a first partial change is written.
 */
const NO_MAIL: Mail = { title: '', body: '', emailTo: 'all', customUsers: [] };

interface JamModerationState {
  readonly jam: Jam | undefined;
  /** What hosts are writing, by the number of the jam. */
  readonly mails: Readonly<Record<number, Mail>>;
}

/** The jam that is looked after, and the mail to its people. It outlives the page, whose tabs share it. */
export const JamModerationStore = signalStore(
  withState<JamModerationState>({
    jam: undefined,
    mails: {},
  }),
  withComputed(({ jam, mails }) => ({
    mail: computed(() => mails()[jam()?.id ?? 0] ?? NO_MAIL),
  })),
  withRequests<'jam' | 'search' | 'email'>(),

  withProps((store, queryBus = inject(QueryBus)) => {
    // The chosen users go in as a function, so that the search reads the draft of the moment
    // rather than the one at creation.
    const { results, search } = userSearch(
      store,
      'search',
      () => store.mail().customUsers,
      (query) => queryBus.execute(new SearchJamUsersQuery({ query, jamId: store.jam()!.id })),
    );
    return { usersSearchResult: results, searchCustomUsers: search };
  }),

  withMethods((store, queryBus = inject(QueryBus), sending = inject(SendJamEmailUseCase)) => {
    // Later spreads win: defaults, then the draft, then the changes. With no draft for jam 7,
    // writing the title 'Hi' stores an empty body, the audience 'all' and no chosen users beside
    // it. A new object results from every write, which sendJamEmail relies on when it compares
    // drafts by identity.
    const write = (changes: Partial<Mail>, jamId = store.jam()!.id) =>
      patchState(store, ({ mails }) => ({
        mails: { ...mails, [jamId]: { ...NO_MAIL, ...mails[jamId], ...changes } },
      }));

    return {
      /** Nothing may be done to the jam of an earlier visit. */
      getJam(url: string, outcome: Outcome<Jam>): Promise<void> {
        // Drafts survive the change of jam; the jam itself and the user search are reset. Loading
        // the same url again keeps the old jam in view meanwhile.
        if (store.jam()?.url !== url) {
          patchState(store, { jam: undefined });
          void store.searchCustomUsers('');
        }
        return store.load(
          'jam',
          () => queryBus.execute(new GetJamQuery({ id: { identifiedBy: 'url', value: url } })),
          {
            ...outcome,
            // This replaces the caller's onSuccess from the spread, so it has to call it, and does
            // so once the store holds the jam.
            onSuccess: ({ jam }) => {
              patchState(store, { jam });
              outcome.onSuccess?.(jam);
            },
          },
        );
      },

      write: (changes: Partial<Mail>) => write(changes),

      // Copies just these three fields, so that nothing else of a search result ends up in the
      // draft.
      addUser: ({ id, avatar, nick }: Recipient) =>
        write({ customUsers: [{ id, avatar, nick }, ...store.mail().customUsers] }),

      removeCustomUser: (removed: number) =>
        write({ customUsers: store.mail().customUsers.filter(({ id }) => id !== removed) }),

      sendJamEmail(outcome: Outcome<void>): Promise<void> {
        // Jam and draft are read before the request starts, since both may have changed by the
        // time it ends.
        const jamId = store.jam()!.id;
        const mail = store.mail();
        const { title, body, emailTo: query, customUsers } = mail;
        // Ids go along with the audience 'custom' alone; for others, spreading `false` adds no
        // key.
        const usersId = customUsers.map(({ id }) => id);
        // A rejected request skips the clearing, so the host keeps the text. After success the
        // audience and the chosen users stay.
        const send = async () => {
          await sending.execute({
            jamId,
            query,
            title,
            body,
            ...(query === 'custom' && { usersId }),
          });
          // Wherever the host is now. What has been written meanwhile is another mail.
          if (store.mails()[jamId] === mail) write({ title: '', body: '' }, jamId);
        };
        return store.send('email', send(), outcome);
      },
    };
  }),

  withHooks((store) => ({
    onInit() {
      // A draft with neither title nor body doesn't count as written, even if it has an audience
      // or chosen users.
      const written = () =>
        Object.entries(store.mails()).filter(([, { title, body }]) => title || body);
      const typed = {
        changes: () => Object.fromEntries(written()),
        patchValue: (mails: JamModerationState['mails']) => patchState(store, { mails }),
      };
      lookAfter(typed, { place: 'jam-mails', asksNothing: true }).restore();
    },
  })),
);
