/*
 * Runs the edit store with its real query handlers against a stubbed jams server. It follows one
 * selection from loading through choosing to saving, and checks what is still offered at each
 * stage.
 */
import { TestBed } from '@angular/core/testing';
import { GetJamHandler, GetJamSubmissionsHandler } from '@backend/jams/jams.handlers';
import { answer, provideJamsServer } from '@backend/testing/jams-server';
import { provideQueryBus } from '@kernel/queries/query-bus';
import type { JamSubmission } from '@kernel/records/jam';
import { GetJamSubmissionsSelectionHandler } from './edit-jam.handlers';
import { EditJamStore } from './edit-jam.store';

/**
 * Two games can share an id and differ only in isPendingGame, so these two fields are enough to
 * tell them apart here.
 */
const game = (id: number, isPendingGame: boolean) => ({ id, isPendingGame }) as JamSubmission;

it('offers every game that is not selected, also beside another of the same number', async () => {
  TestBed.configureTestingModule({
    providers: [
      EditJamStore,
      provideQueryBus([GetJamHandler, GetJamSubmissionsHandler, GetJamSubmissionsSelectionHandler]),
      provideJamsServer(),
    ],
  });
  const store = TestBed.inject(EditJamStore);
  const offered = () =>
    store.offeredSubmissions().map(({ id, isPendingGame }) => [id, isPendingGame]);

  // Not awaited, because the request stays open until the next statement answers it.
  void store.getJam('kites', {});
  await answer('jams/kites', {
    jam: { id: 5, url: 'kites', styles: '{}' },
    recentSubmissions: [],
    submissionsSelection: [],
  });
  // The calls below read the jam's id from the store, so the jam has to be there first.
  await vi.waitFor(() => expect(store.jam()).toBeDefined());
  void store.getSubmissionsSelection();
  await answer('jams/5/submissions-selection', { selection: [game(7, false)] });
  void store.getSubmissions();
  await answer('jams/5/submissions?page=1&title=&limit=50', {
    submissions: [game(7, false), game(7, true), game(8, false), game(9, false)],
    totalItems: 4,
  });
  await vi.waitFor(() => expect(store.isLoaded('submissions')).toBe(true));
  expect(offered()).toEqual([
    [7, true],
    [8, false],
    [9, false],
  ]);

  // Skips the 8, which must still be offered at the end. The 9 is added before the 7 to show that
  // the order of choosing is kept.
  const [seven, , nine] = store.offeredSubmissions();
  store.addGameToSelection(nine!);
  store.addGameToSelection(seven!);
  const onSuccess = vi.fn();
  void store.saveSubmissionsSelection({ onSuccess });
  expect(await answer('jams/5/add-game-selection', {})).toEqual({
    games: '[{"id":9,"isPendingGame":false},{"id":7,"isPendingGame":true}]',
  });
  await vi.waitFor(() => expect(onSuccess).toHaveBeenCalled());
  // Saved games follow those that were selected already, without loading the selection again.
  expect(store.submissionsSelection()).toEqual([game(7, false), game(9, false), game(7, true)]);
  expect(offered()).toEqual([[8, false]]);
});
