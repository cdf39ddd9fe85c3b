/*
 * Holds the state of the jams list: the filtered pages, the jams starting soon, the visitor's own
 * and the calendar. Each load method runs under its own request name, so loading and failure are
 * tracked apart, and writes its part of the state on success. Listed jams pass through find, which
 * adds their dates; the calendar's days and months are derived together from one reply.
 */
import { LOCALE_ID, inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetJamsByFiltersUseCase } from '@backend/jams/jams.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import type { JamsFilters } from '@kernel/ports/jams.service';
import { GetJamsDatesQuery, GetMyJamsQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Jam, JamDatesEntry } from '@kernel/records/jam';
import { withPages } from '@kernel/requests/with-pages';
import { withRequests } from '@kernel/requests/with-requests';
import { withDates } from '../status/derive-jam-status';
import type { ListedJam } from '../status/jam-badges';
import { type MonthSpan, generateDateRange, generateMonthNames } from './chart/days';

/** How far the calendar reaches from today, in milliseconds. A jam may last a hundred years. */
const CALENDAR = { back: 90 * 86_400_000, ahead: 180 * 86_400_000 };

interface JamsListState {
  readonly jams: readonly ListedJam[];
  readonly soonJams: readonly ListedJam[];
  readonly jamsDates: readonly JamDatesEntry[];
  /** The calendar's days, each by its local midnight. */
  readonly dateRange: readonly Date[];
  readonly monthsRange: readonly MonthSpan[];
  readonly myJams: readonly Jam[];
  /**
   * Read once when the store is created; getMyJams relies on it.
   */
  readonly isLoggedIn: boolean;
  readonly filters: JamsFilters;
}

export const JamsListStore = signalStore(
  withState<JamsListState>(() => ({
    jams: [],
    soonJams: [],
    jamsDates: [],
    dateRange: [],
    monthsRange: [],
    myJams: [],
    isLoggedIn: inject(JwtService).loggedIn,
    filters: {},
  })),

  withRequests<'jams' | 'soonJams' | 'myJams' | 'jamsDates'>(),
  withPages(9),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      jamsByFilters = inject(GetJamsByFiltersUseCase),
      locale = inject(LOCALE_ID),
    ) => {
      // Shared by the paged list and the soon list. The total is renamed to totalItems, which the
      // paging reads.
      async function find(page: number, filters: JamsFilters) {
        const { total, jams } = await jamsByFilters.execute({ page, filters });
        return { totalItems: total, jams: jams.map(withDates) };
      }

      return {
        setFilters: (filters: JamsFilters) => patchState(store, { filters }),

        getJams: () =>
          store.loadPage('jams', ({ page }) => find(page, store.filters()), {
            onSuccess: ({ jams }) => patchState(store, { jams }),
          }),

        getStartingSoonJams: () =>
          store.load('soonJams', () => find(1, { limit: 5, startInterval: 'this month' }), {
            onSuccess: ({ jams }) => {
              const now = Date.now();
              // A jam without a start date counts as 0, long past, and so drops out of the filter
              // below.
              const startOf = ({ rawStartDate }: ListedJam) => rawStartDate?.getTime() ?? 0;
              patchState(store, {
                soonJams: jams
                  .filter((jam) => startOf(jam) > now)
                  .sort((one, other) => startOf(one) - startOf(other)),
              });
            },
          }),

        async getMyJams(): Promise<void> {
          // Without a login no request is sent, and myJams stays empty.
          if (!store.isLoggedIn()) return;
          await store.load('myJams', () => queryBus.execute(new GetMyJamsQuery()), {
            onSuccess: (found) =>
              patchState(store, { myJams: found.slice(0, 5).map(({ jam }) => jam) }),
          });
        },

        getJamsDatesChart: () =>
          store.load('jamsDates', () => queryBus.execute(new GetJamsDatesQuery()), {
            onSuccess: ({ jams }) => {
              patchState(store, { jamsDates: jams });
              const [first] = jams;
              if (!first) return;
              // An open end adds no time of its own. The blank is filtered out before parsing, as
              // a single NaN would make the whole Math.max NaN.
              const dates = jams.flatMap(({ startDate, endDate }) => [startDate, endDate ?? '']);
              const times = dates.filter(Boolean).map((date) => Date.parse(date));
              const now = Date.now();
              // The calendar starts with the first entry, so the reply has to list the earliest
              // jam first. It ends at the latest date of any jam but not before today, and both
              // ends are held within CALENDAR: a jam ending in 300 days is drawn up to day 180.
              const dateRange = generateDateRange(
                new Date(Math.max(Date.parse(first.startDate), now - CALENDAR.back)),
                new Date(Math.min(Math.max(now, ...times), now + CALENDAR.ahead)),
              );
              // Months are counted on the same array of days and stored in the same patch, so
              // headers and columns can't disagree.
              patchState(store, { dateRange, monthsRange: generateMonthNames(dateRange, locale) });
            },
          }),
      };
    },
  ),
);
