/*
 * Keeps what the page of an event shows: the event, one page of its games, a few developers, the
 * visitor's rights and the checked styles. getEvent resets the styles to plain, and the caller
 * then fills them in with styleSection. getGames combines the paging of withPages with the title
 * filter; changing the filter does not load anything by itself. Failed reads of games and rights
 * leave the state as it was, while a failed read of the event is left to the caller.
 */
import { TransferState, inject, makeStateKey } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { HtmlReader } from '@kernel/browser/html-reader';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Role } from '@kernel/environment/app-constants';
import {
  GetEventGamesQuery,
  GetEventQuery,
  GetPersonalDataAboutEventQuery,
} from '@kernel/queries/events.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { CssDeclarations } from '@kernel/records/appearance';
import type { EventGame, ShownEvent } from '@kernel/records/event';
import type { UserRef } from '@kernel/records/user';
import { withPages } from '@kernel/requests/with-pages';
import { type Outcome, withRequests } from '@kernel/requests/with-requests';
import { EVENT_SECTIONS, type EventSection } from '@kernel/styles/page-sections';
import { writeStyles } from '@kernel/styles/style-text';
import { processDescription } from '@ui-kit/trusted-iframe/process-description';
import { pickDevelopers } from './pick-developers';

/**
 * Has an entry for each section, so a section can be read without checking that it exists.
 */
export type EventLook = Readonly<Record<EventSection, CssDeclarations>>;

interface EventDetailsState {
  readonly event: ShownEvent | null;
  readonly games: readonly EventGame[];
  /** Drawn once, from the first games that somebody has made. */
  readonly developers: readonly UserRef[];
  readonly gamesFilters: { readonly title?: string };
  /**
   * Starts with no rights at all; isLoggedIn is read once, when the store is created.
   */
  readonly permissions: {
    readonly isHost: boolean;
    readonly role: Role;
    readonly isLoggedIn: boolean;
  };
  readonly trustedCSS: EventLook;
}

/**
 * One empty set of declarations per section, used both as the initial look and as the reset.
 */
export const PLAIN = Object.fromEntries(
  EVENT_SECTIONS.map((section) => [section, {}]),
) as EventLook;

const CHANCE = makeStateKey<number>('order of the developers');

/** The page of one event. */
export const EventDetailsStore = signalStore(
  withState<EventDetailsState>(() => ({
    event: null,
    games: [],
    developers: [],
    gamesFilters: {},
    permissions: { isHost: false, role: 'USER', isLoggedIn: inject(JwtService).loggedIn },
    trustedCSS: PLAIN,
  })),
  withRequests<'event' | 'games' | 'permissions'>(),
  withPages(12),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      transfer = inject(TransferState),
      reader = inject(HtmlReader),
    ) => {
      // What the server has drawn stays as it is.
      const chance = transfer.get(CHANCE, Math.random());
      // On the server no number is stored yet, so a random one is drawn and sent along with the
      // page. The browser then finds that number and ignores its own, and pickDevelopers gets the
      // same chance in both places.
      transfer.set(CHANCE, chance);

      return {
        /** Like the other reads, it takes the event's address word in place of its number. */
        getEvent: (id: string, outcome: Outcome<ShownEvent>) =>
          store.load('event', () => queryBus.execute(new GetEventQuery({ id })), {
            ...outcome,
            // Replaces the caller's onSuccess from the spread above and calls it at the end.
            onSuccess: ({ event: found }) => {
              const event = {
                ...found,
                frontDescription: processDescription(found.description, reader),
              };
              // The reset must come before the caller's onSuccess, which starts adding styles;
              // afterwards it would wipe them. It also clears sections left from an earlier
              // answer.
              patchState(store, { event, trustedCSS: PLAIN });
              outcome.onSuccess?.(event);
            },
          }),

        getGames: (eventId: string) =>
          store.loadPage(
            'games',
            (paging) =>
              queryBus.execute(
                new GetEventGamesQuery({ eventId, ...paging, filters: store.gamesFilters() }),
              ),
            {
              // Turning the page replaces the games but keeps the developers. While that list is
              // empty, the next games are tried again.
              onSuccess: ({ games }) =>
                patchState(store, ({ developers }) => ({
                  games,
                  developers: developers.length ? developers : pickDevelopers(games, chance),
                })),
              // The page tells, unless there is no such event: then it leads elsewhere.
              onError: () => undefined,
            },
          ),

        /** Without an answer, the visitor stays without rights. */
        async checkEventPermissions(eventId: string): Promise<void> {
          // A visitor who is not logged in causes no request and keeps the initial rights.
          if (!store.permissions.isLoggedIn()) return;
          await store.load(
            'permissions',
            () => queryBus.execute(new GetPersonalDataAboutEventQuery({ eventId })),
            {
              // Replaces the whole object, so isLoggedIn has to be given again; it is true here
              // because of the check above.
              onSuccess: ({ isHost, role }) =>
                patchState(store, { permissions: { isHost, role, isLoggedIn: true } }),
              onError: () => undefined,
            },
          );
        },

        // The open page is not touched, so the caller has to choose one and load it.
        setTitleFilter: (title: string) =>
          patchState(store, ({ gamesFilters }) => ({ gamesFilters: { ...gamesFilters, title } })),

        // Starts from the latest state, so sections that finish at nearly the same moment do not
        // overwrite one another: styling games leaves the other seven as they are.
        styleSection: (section: EventSection, style: CssDeclarations) =>
          patchState(store, ({ trustedCSS }) => ({
            trustedCSS: { ...trustedCSS, [section]: style },
          })),

        /** Takes over what a host has saved. */
        setCss: (trustedCSS: EventLook) =>
          patchState(store, ({ event }) => ({
            trustedCSS,
            event: event && { ...event, styles: writeStyles(trustedCSS) },
          })),
      };
    },
  ),
);
