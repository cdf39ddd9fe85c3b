import { LOCALE_ID, inject } from '@angular/core';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { GetJamsByFiltersUseCase } from '@backend/jams/jams.use-cases';
import { JwtService } from '@kernel/auth/jwt.service';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { JamsFilters } from '@kernel/ports/jams.service';
import { GetJamsDatesQuery, GetMyJamsQuery } from '@kernel/queries/jams.queries';
import { QueryBus } from '@kernel/queries/query-bus';
import type { Jam, JamDatesEntry } from '@kernel/records/jam';
import { withDates } from '../status/derive-jam-status';
import type { ListedJam } from '../status/jam-badges';
import { type MonthSpan, generateDateRange, generateMonthNames } from './chart/days';

/** How far the calendar reaches from today, in milliseconds. A jam may last a hundred years. */
const CALENDAR = { back: 90 * 86_400_000, ahead: 180 * 86_400_000 };

interface JamsListState {
  /** Of the list; the page's other parts come in on their own. */
  readonly state: 'idle' | 'loading';
  readonly hasFailed: boolean;
  readonly page: number;
  readonly totalItems: number;
  readonly maxPages: number;
  readonly itemsPerPage: number;
  readonly jams: readonly ListedJam[];
  /** Absent until loaded, null when that has failed; so are the visitor's. */
  readonly soonJams: readonly ListedJam[] | null | undefined;
  /** Null when they could not be loaded. */
  readonly jamsDates: readonly JamDatesEntry[] | null;
  /** The calendar's days, each by its local midnight. */
  readonly dateRange: readonly Date[];
  readonly monthsRange: readonly MonthSpan[];
  readonly myJams: readonly Jam[] | null | undefined;
  readonly isLoggedIn: boolean;
  readonly filters: JamsFilters;
}

type Callbacks = Pick<Hooks, 'onError'>;

export const JamsListStore = signalStore(
  withState<JamsListState>(() => ({
    state: 'idle',
    hasFailed: false,
    page: 1,
    totalItems: 0,
    maxPages: 0,
    itemsPerPage: 9,
    jams: [],
    soonJams: undefined,
    jamsDates: [],
    dateRange: [],
    monthsRange: [],
    myJams: undefined,
    isLoggedIn: inject(JwtService).loggedIn,
    filters: {},
  })),

  withMethods(
    (
      store,
      queryBus = inject(QueryBus),
      jamsByFilters = inject(GetJamsByFiltersUseCase),
      locale = inject(LOCALE_ID),
    ) => {
      let lastRequest = 0;

      async function getJams(callbacks: Callbacks): Promise<void> {
        const request = ++lastRequest;
        patchState(store, { state: 'loading' });
        const [found, failure] = await toResultPair(
          jamsByFilters.execute({ page: store.page(), filters: store.filters() }),
        );
        // Another filter has been chosen since.
        if (request !== lastRequest) return;
        patchState(store, { state: 'idle', hasFailed: Boolean(failure) });
        if (failure) return callbacks.onError(failure);

        const maxPages = Math.ceil(found.total / store.itemsPerPage());
        patchState(store, {
          totalItems: found.total,
          maxPages,
          jams: found.jams.map(withDates),
        });
        // The filter has left fewer pages than the one that was open.
        if (store.page() > maxPages && maxPages > 0) {
          patchState(store, { page: maxPages });
          await getJams(callbacks);
        }
      }

      return {
        getJams,
        setPage: (page: number) => patchState(store, { page }),
        setFilters: (filters: JamsFilters) => patchState(store, { filters }),

        async getStartingSoonJams({ onError }: Callbacks): Promise<void> {
          const [found, failure] = await toResultPair(
            jamsByFilters.execute({ page: 1, filters: { limit: 5, startInterval: 'this month' } }),
          );
          if (failure) {
            patchState(store, { soonJams: null });
            return onError(failure);
          }
          const now = Date.now();
          const startOf = ({ rawStartDate }: ListedJam) => rawStartDate?.getTime() ?? 0;
          patchState(store, {
            soonJams: found.jams
              .map(withDates)
              .filter((jam) => startOf(jam) > now)
              .sort((one, other) => startOf(one) - startOf(other)),
          });
        },

        async getMyJams({ onError }: Callbacks): Promise<void> {
          if (!store.isLoggedIn()) return;
          const [found, failure] = await toResultPair(queryBus.execute(new GetMyJamsQuery()));
          if (failure) {
            patchState(store, { myJams: null });
            return onError(failure);
          }
          patchState(store, { myJams: found.slice(0, 5).map(({ jam }) => jam) });
        },

        async getJamsDatesChart({ onError }: Callbacks): Promise<void> {
          const [found, failure] = await toResultPair(queryBus.execute(new GetJamsDatesQuery()));
          patchState(store, { jamsDates: failure ? null : found.jams });
          if (failure) return onError(failure);
          const [first] = found.jams;
          if (!first) return;
          const dates = found.jams.flatMap(({ startDate, endDate }) => [startDate, endDate ?? '']);
          const times = dates.filter(Boolean).map((date) => Date.parse(date));
          const now = Date.now();
          const dateRange = generateDateRange(
            new Date(Math.max(Date.parse(first.startDate), now - CALENDAR.back)),
            new Date(Math.min(Math.max(now, ...times), now + CALENDAR.ahead)),
          );
          patchState(store, {
            dateRange,
            monthsRange: generateMonthNames(dateRange, locale),
          });
        },
      };
    },
  ),
);
