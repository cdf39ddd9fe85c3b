/*
 * Checks that users found by a search in one jam do not stay on offer in the next. It runs the
 * real store and handlers against a test server, visiting two jams in turn with one store.
 */
import { TestBed } from '@angular/core/testing';
import { GetJamHandler } from '@backend/jams/jams.handlers';
import { SendJamEmailUseCase } from '@backend/jams/jams.use-cases';
import { answer, provideJamsServer } from '@backend/testing/jams-server';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { SearchJamUsersHandler } from './jam-moderation.handlers';
import { JamModerationStore } from './jam-moderation.store';

it('offers nobody of another jam, also when a search fails', async () => {
  TestBed.configureTestingModule({
    providers: [
      JamModerationStore,
      SendJamEmailUseCase,
      provideQueryBus([GetJamHandler, SearchJamUsersHandler]),
      provideJamsServer(),
    ],
  });
  const store = TestBed.inject(JamModerationStore);
  // Opens a jam in the store. The load is started without waiting, since it cannot end before the
  // answer below is given; awaiting it first would hang.
  const visit = async (id: number, url: string) => {
    const visited = store.getJam(url, {});
    await answer(`jams/${url}`, {
      jam: { id, url, styles: '{}' },
      recentSubmissions: [],
      submissionsSelection: [],
    });
    await visited;
  };

  // The first search has to find somebody, or the empty list at the end would prove nothing.
  await visit(5, 'kites');
  const search = store.searchCustomUsers('ad');
  await answer('jams/5/search-users?searchValue=ad', { users: [{ id: 1, nick: 'Ada' }] });
  await search;
  expect(store.usersSearchResult().map(({ nick }) => nick)).toEqual(['Ada']);

  // The search in jam 6 fails with a 500 and brings no list of its own, so Ada from jam 5 would
  // still be there if nothing had cleared her.
  await visit(6, 'boats');
  const failing = store.searchCustomUsers('be');
  await answer('jams/6/search-users?searchValue=be', {}, 500);
  await failing;
  expect(store.usersSearchResult()).toEqual([]);
});
