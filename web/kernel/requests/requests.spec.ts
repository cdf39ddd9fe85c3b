/*
 * Builds a small store from `withRequests` and `withPages` and lets each test settle its promises
 * by hand, in whatever order it needs. A call of `getList` notes the page asked for and leaves an
 * open promise in `asked`; the test resolves or rejects it, waits with `settled`, and then looks
 * at the store and at the failures that reached the toasts.
 */
import { TestBed } from '@angular/core/testing';
import { patchState, signalStore, withMethods, withState } from '@ngrx/signals';
import { ToastService } from '@kernel/toasts/toast.service';
import { withPages } from './with-pages';
import { withRequests } from './with-requests';

interface Answer {
  readonly totalItems: number;
  readonly names: readonly string[];
}

/** A store whose answers arrive when the test says so. */
function openStore() {
  // One entry for each question, in the order of asking: `asked[1]` belongs to the second.
  const asked: PromiseWithResolvers<Answer>[] = [];
  const pages: number[] = [];
  const ListStore = signalStore(
    withState({ names: [] as readonly string[] }),
    withRequests<'list' | 'save'>(),
    withPages(10),
    withMethods((store) => ({
      getList: () =>
        store.loadPage(
          'list',
          ({ page }) => {
            pages.push(page);
            asked.push(Promise.withResolvers<Answer>());
            return asked.at(-1)!.promise;
          },
          { onSuccess: ({ names }) => patchState(store, { names }) },
        ),
    })),
  );
  const failures: unknown[] = [];
  TestBed.configureTestingModule({
    providers: [
      ListStore,
      { provide: ToastService, useValue: { failure: (error: unknown) => failures.push(error) } },
    ],
  });
  return { store: TestBed.inject(ListStore), asked, pages, failures };
}

/**
 * A timer fires only after the waiting promise callbacks have run, so the store has dealt with the
 * answers by then.
 */
const settled = () => new Promise((done) => setTimeout(done));

describe('requests of a page', () => {
  it('shows the answer to the newest question only, whichever comes last', async () => {
    const { store, asked } = openStore();
    void store.getList();
    void store.getList();
    // The newer question is answered first, so the old answer comes when its request is no longer
    // the newest of that name.
    asked[1]!.resolve({ totalItems: 1, names: ['new'] });
    asked[0]!.resolve({ totalItems: 1, names: ['old'] });
    await settled();
    expect(store.names()).toEqual(['new']);
    expect(store.isLoaded('list')).toBe(true);
  });

  it('tells a failure, keeps what there is, and asks again', async () => {
    const { store, asked, failures } = openStore();
    void store.getList();
    expect(store.isLoading('list')).toBe(true);
    asked[0]!.reject(new Error('broken'));
    await settled();
    expect([store.hasFailed('list'), store.isLoaded('list')]).toEqual([true, false]);
    expect(failures).toHaveLength(1);

    // `retry` asks before it returns, which is why `asked[1]` is there on the next line.
    store.retry('list');
    asked[1]!.resolve({ totalItems: 1, names: ['there'] });
    await settled();
    expect(store.names()).toEqual(['there']);
  });

  it('leads to the last page when the open one is no more', async () => {
    const { store, asked, pages } = openStore();
    store.setPage(5);
    void store.getList();
    // Twelve items at ten a page make two pages, so page 5 is beyond the end. The store moves to
    // page 2 and asks again by itself, which fills `asked[1]`.
    asked[0]!.resolve({ totalItems: 12, names: [] });
    await settled();
    asked[1]!.resolve({ totalItems: 12, names: ['last'] });
    await settled();
    expect(pages).toEqual([5, 2]);
    expect([store.page(), store.names()]).toEqual([2, ['last']]);
  });

  it('does nothing once its page has gone, but still tells that a save has failed', async () => {
    const { store, asked, failures } = openStore();
    const hooks = { onSuccess: vi.fn(), onError: vi.fn() };
    const saving = Promise.withResolvers<void>();
    void store.getList();
    void store.send('save', saving.promise, hooks);
    // This destroys the store, as leaving the page would, while both requests are still under way.
    TestBed.resetTestingModule();
    asked[0]!.resolve({ totalItems: 1, names: ['late'] });
    saving.reject(new Error('refused'));
    await settled();
    expect(store.names()).toEqual([]);
    expect(hooks.onError).not.toHaveBeenCalled();
    // The failure is that of the save: with the page gone it goes to the toast instead of
    // `onError`.
    expect(failures).toHaveLength(1);
  });
});
