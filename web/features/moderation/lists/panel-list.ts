import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import type { Hooks } from '@kernel/domain/hooks';
import { toResultPair } from '@kernel/domain/to-result-pair';
import type { Listing } from '@kernel/records/moderation';
import { withPages } from '@kernel/requests/with-pages';
import { withRequests } from '@kernel/requests/with-requests';
import { TROUBLE, failureReason } from '@kernel/toasts/failure-reason';

interface RowWithId {
  readonly id: number;
}

interface Rows<Row> {
  readonly rows: readonly Row[];
  /** On all pages together. */
  readonly totalItems: number;
}

interface ListState<Row extends RowWithId> {
  readonly rows: readonly Row[];
  /** The search that holds. */
  readonly title: string;
  /** Rows that something is being done about. */
  readonly busyRows: ReadonlySet<number>;
  /** Why the last thing that was tried on a row didn't work. */
  readonly troubles: ReadonlyMap<number, string>;
}

interface ActHooks<Result> {
  readonly onSuccess: (result: Result) => void;
  /** Beside what the row itself tells. */
  readonly onError?: (failure: Error) => void;
}

/**
 * Makes a list of a staff panel: its open page, its search, and what happens to its rows. It
 * belongs to the store that makes it, and is found again as it was left.
 */
export function panelList<Row extends RowWithId>(
  ask: (listing: Listing) => Promise<Rows<Row>>,
  itemsPerPage = 15,
) {
  const List = signalStore(
    withState<ListState<Row>>({
      rows: [],
      title: '',
      busyRows: new Set<number>(),
      troubles: new Map<number, string>(),
    }),
    withRequests<'rows'>(),
    withPages(itemsPerPage),

    withMethods((store) => ({
      reload: (): Promise<void> =>
        store.loadPage('rows', (paging) => ask({ ...paging, filters: { title: store.title() } }), {
          onSuccess: ({ rows }) => patchState(store, { rows, troubles: new Map() }),
          // The list tells it in its own place.
          onError: () => undefined,
        }),

      /** A row as it is stored by now, wherever it stands in the list; nothing when it is gone. */
      async readRow(id: number): Promise<Row | undefined> {
        const { rows } = await ask({ id, page: 1, limit: store.itemsPerPage(), filters: {} });
        return rows.find((row) => row.id === id);
      },

      /** One that was sent again may be listed already. */
      addRow: (row: Row): void =>
        patchState(store, ({ rows }) => ({
          rows: [...rows.filter(({ id }) => id !== row.id), row],
        })),

      replaceRow: (row: Row): void =>
        patchState(store, ({ rows }) => ({
          rows: rows.map((other) => (other.id === row.id ? row : other)),
        })),

      removeRow: (id: number): void =>
        patchState(store, ({ rows }) => ({ rows: rows.filter((row) => row.id !== id) })),
    })),

    withMethods((store) => {
      const goToPage = (page: number): Promise<void> => {
        store.setPage(page);
        return store.reload();
      };

      return {
        goToPage,

        search(title: string): Promise<void> {
          patchState(store, { title });
          return goToPage(1);
        },

        isBusy: (): boolean => store.isLoading('rows') || store.busyRows().size > 0,

        /**
         * Does something about a row, unless something is being done already: a double click is
         * faster than the page. What goes wrong is told in the row's place.
         */
        async act<Result>(
          id: number,
          work: () => Promise<Result>,
          hooks: ActHooks<Result>,
        ): Promise<void> {
          if (store.busyRows().has(id)) return;
          patchState(store, ({ busyRows, troubles }) => ({
            busyRows: new Set([...busyRows, id]),
            troubles: new Map([...troubles].filter(([row]) => row !== id)),
          }));
          const [result, failure] = await toResultPair(work());
          patchState(store, ({ busyRows, troubles }) => ({
            busyRows: new Set([...busyRows].filter((row) => row !== id)),
            troubles: failure
              ? new Map([...troubles, [id, failureReason(failure) ?? TROUBLE]])
              : troubles,
          }));
          if (failure) hooks.onError?.(failure);
          else hooks.onSuccess(result);
        },
      };
    }),

    withMethods((store) => {
      /** Takes out what has been dealt with; the next load counts the pages anew. */
      const dropRow = (id: number): void => {
        store.removeRow(id);
        patchState(store, ({ totalItems }) => ({ totalItems: totalItems - 1 }));
      };

      return {
        dropRow,

        /** Deletes a row for good; the total stays that of the last load. */
        remove: (id: number, work: () => Promise<void>, { onSuccess, onError }: Hooks) =>
          store.act(id, work, {
            onSuccess: () => {
              store.removeRow(id);
              onSuccess();
            },
            onError,
          }),

        /** Does what ends the matter of a row. */
        settle: (id: number, work: () => Promise<void>): Promise<void> =>
          store.act(id, work, { onSuccess: () => dropRow(id) }),
      };
    }),
  );
  return new List();
}

/** The list that a use case answers with, under the name that it has there. */
export const listOf = <Name extends string, Row extends RowWithId>(
  name: Name,
  useCase: {
    execute(listing: Listing): Promise<Record<Name, Row[]> & { readonly totalItems: number }>;
  },
) =>
  panelList<Row>(async (listing) => {
    const answer = await useCase.execute(listing);
    return { rows: answer[name], totalItems: answer.totalItems };
  });

/** What the components around the rows need to know. */
export type ShownList = Omit<
  ReturnType<typeof panelList<RowWithId>>,
  'addRow' | 'replaceRow' | 'rows'
> & { readonly rows: () => readonly RowWithId[] };
