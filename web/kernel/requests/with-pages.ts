/*
 * Holds the open page, the page size and the total of a list, and loads through the `load` that
 * the store already has. An answer first updates the total, from which the number of pages
 * follows, and then either reaches the caller or moves the store to the last page for another
 * question. `setPage` only notes the number; loading is up to the caller.
 */
import { computed } from '@angular/core';
import {
  patchState,
  signalStoreFeature,
  type,
  withComputed,
  withMethods,
  withState,
} from '@ngrx/signals';
import type { Outcome } from './with-requests';

export interface Paging {
  /** Counted from 1. */
  readonly page: number;
  readonly limit: number;
}

/** Store feature of a list that comes page by page. It stands behind `withRequests`. */
export const withPages = (itemsPerPage: number) =>
  signalStoreFeature(
    {
      methods: type<{
        load<Result>(
          name: string,
          ask: () => Promise<Result>,
          outcome: Outcome<Result>,
        ): Promise<void>;
      }>(),
    },
    withState({ page: 1, itemsPerPage, totalItems: 0 }),
    withComputed((store) => ({
      maxPages: computed(() => Math.ceil(store.totalItems() / store.itemsPerPage())),
    })),
    withMethods((store) => {
      /** Loads the open page. When others have emptied it meanwhile, the last one is shown. */
      async function loadPage<Result extends { readonly totalItems: number }>(
        name: string,
        ask: (paging: Paging) => Promise<Result>,
        outcome: Outcome<Result>,
      ): Promise<void> {
        let isBeyond = false;
        // The page is read when the question is asked, so a retry asks for the page open by then.
        await store.load(name, () => ask({ page: store.page(), limit: store.itemsPerPage() }), {
          ...outcome,
          // Stands after the spread to take the place of the caller's `onSuccess`; the caller's
          // `onError` stays.
          onSuccess: (result) => {
            patchState(store, { totalItems: result.totalItems });
            // An empty list has 0 pages by the count, but page 1 must remain open.
            const lastPage = Math.max(store.maxPages(), 1);
            isBeyond = store.page() > lastPage;
            if (isBeyond) patchState(store, { page: lastPage });
            else outcome.onSuccess?.(result);
          },
        });
        // Stays false after a failure or an outdated answer, so neither asks again.
        if (isBeyond) await loadPage(name, ask, outcome);
      }

      return { loadPage, setPage: (page: number) => patchState(store, { page }) };
    }),
  );
