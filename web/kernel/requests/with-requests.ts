import { DestroyRef, inject, signal } from '@angular/core';
import { signalStoreFeature, withMethods } from '@ngrx/signals';
import { toResultPair } from '@kernel/domain/to-result-pair';
import { ToastService } from '@kernel/toasts/toast.service';

type RequestState = 'loading' | 'failed' | 'done';

export interface Outcome<Result> {
  readonly onSuccess?: (result: Result) => void;
  /** In place of the toast that tells the reason. */
  readonly onError?: (failure: Error) => void;
}

/**
 * Store feature for all that a page reads and sends. Each thing it waits for has a name, by which
 * the template tells apart what is loading, what has failed and what is there:
 *
 *     withRequests<'jam' | 'joining'>(),
 *     withMethods((store, queryBus = inject(QueryBus)) => ({
 *       getJam: (id: number) =>
 *         store.load('jam', () => queryBus.execute(new GetJamQuery({ id })), {
 *           onSuccess: ({ jam }) => patchState(store, { jam }),
 *         }),
 *     })),
 */
export const withRequests = <Name extends string>() =>
  signalStoreFeature(
    withMethods((_store, toasts = inject(ToastService), destroyRef = inject(DestroyRef)) => {
      const states = signal<ReadonlyMap<Name, RequestState>>(new Map());
      const newest = new Map<Name, () => void>();
      let page = {};

      const setState = (name: Name, state: RequestState) =>
        states.update((all) => new Map(all).set(name, state));

      /** The page has gone: whatever is still under way acts no more. */
      const leavePage = (): void => {
        page = {};
        newest.clear();
        states.set(new Map());
      };
      destroyRef.onDestroy(leavePage);

      async function load<Result>(
        name: Name,
        ask: () => Promise<Result>,
        outcome: Outcome<Result> = {},
      ): Promise<void> {
        const again = () => void load(name, ask, outcome);
        newest.set(name, again);
        setState(name, 'loading');
        const [result, failure] = await toResultPair(ask());
        if (newest.get(name) !== again) return;
        setState(name, failure ? 'failed' : 'done');
        if (!failure) outcome.onSuccess?.(result);
        else if (outcome.onError) outcome.onError(failure);
        else toasts.failure(failure);
      }

      return {
        isLoading: (name: Name) => states().get(name) === 'loading',
        hasFailed: (name: Name) => states().get(name) === 'failed',
        /** Only now may a page say that there is nothing. */
        isLoaded: (name: Name) => states().get(name) === 'done',

        /** For stores that outlive their page: it calls this when it is left. */
        leavePage,

        /** Reads something. Only the answer to the newest request of that name counts. */
        load,

        /** Asks once more for what could not be loaded. */
        retry: (name: Name): void => newest.get(name)?.(),

        /** Changes something. A failure is told even when the page has been left meanwhile. */
        async send<Result>(
          name: Name,
          work: Promise<Result>,
          outcome: Outcome<Result> = {},
        ): Promise<void> {
          const askedFrom = page;
          setState(name, 'loading');
          const [result, failure] = await toResultPair(work);
          const isHere = askedFrom === page;
          if (isHere) setState(name, failure ? 'failed' : 'done');
          if (failure) {
            if (isHere && outcome.onError) outcome.onError(failure);
            else toasts.failure(failure);
          } else if (isHere) outcome.onSuccess?.(result);
        },
      };
    }),
  );
