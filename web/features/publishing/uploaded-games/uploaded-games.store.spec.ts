/*
 * Runs the store against the real handlers and HTTP services, with only the HTTP layer replaced.
 * The tests follow one pattern: start a store method, answer its request by path, await the
 * method, then look at the state and the hooks. Starting and answering are separate steps, so a
 * test can change the selection or check the loading flag while a request is still open.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { CheckIfGameUrlIdentifierExistsHandler } from '@backend/games/games.handlers';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpJamsService } from '@backend/jams/http-jams.service';
import { SearchUsersHandler } from '@backend/users/search-users.handler';
import { AppConstants } from '@kernel/environment/app-constants';
import { UnauthorizedError } from '@kernel/errors/domain-errors';
import { genresReducers } from '@kernel/genres/genres.reducer';
import { GamesService } from '@kernel/ports/games.service';
import { JamsService } from '@kernel/ports/jams.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { GetDevelopedGamesHandler, GetPendingGamesHandler } from './uploaded-games.handlers';
import { UploadedGamesStore } from './uploaded-games.store';

/**
 * Every game has the same images, videos and jam, so a change applied to the wrong game would show
 * when it is compared with a fresh `gameOf`.
 */
const gameOf = (id: number) => ({
  id,
  title: `Game ${id}`,
  images: ['a', 'b'],
  videos: ['x'],
  collaborators: [{ id: 50, name: 'Ana', avatar: '' }],
  isPublished: false,
  jam: { id: 3 },
});

describe('UploadedGamesStore', () => {
  const hooks = { onSuccess: vi.fn(), onError: vi.fn() };
  let store: InstanceType<typeof UploadedGamesStore>;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        UploadedGamesStore,
        provideStore(genresReducers),
        provideHttpClient(),
        provideHttpClientTesting(),
        provideQueryBus([
          GetDevelopedGamesHandler,
          GetPendingGamesHandler,
          CheckIfGameUrlIdentifierExistsHandler,
          SearchUsersHandler,
        ]),
        { provide: GamesService, useExisting: HttpGamesService },
        { provide: JamsService, useExisting: HttpJamsService },
      ],
    });
    store = TestBed.inject(UploadedGamesStore);
  });

  // Retries until the request is there, since a method may send it only after some awaited steps;
  // `expectOne` throws as long as none matches. A status such as 401 makes the request fail.
  const answer = (path: string, body: object, status = 200) =>
    vi.waitFor(() =>
      TestBed.inject(HttpTestingController)
        .expectOne(`${AppConstants.SERVER}/api/${path}`)
        .flush(body, { status, statusText: `${status}` }),
    );

  // Leaves the store with games 1 to `count` and the middle one selected.
  async function load(count: number): Promise<void> {
    const loading = store.getUserPersonalDevelopedGames(hooks);
    const games = Array.from({ length: count }, (_, index) => gameOf(index + 1));
    await answer('games/developed', { games });
    await loading;
    // Loading calls `onSuccess` too, which would spoil the counts of calls in the tests.
    vi.clearAllMocks();
  }

  // The index is the truncated half of count - 1: for 6 games 2.5 becomes 2, which is id 3, and
  // for 2 games 0.5 becomes 0, which is id 1. No games leave index 0 with nothing behind it.
  it.each([
    [0, undefined],
    [1, 1],
    [2, 1],
    [3, 2],
    [6, 3],
  ])('selects the middle one of %i games', async (count, id) => {
    await load(count);
    expect(store.selectedGame()?.id).toBe(id);
  });

  // Game 2 at index 1 is selected at first. Deleting it keeps index 1, now game 3; deleting game 1
  // moves the index to 0, still game 2; deleting game 3 changes nothing.
  it.each([
    ['the selected game', 2, 3],
    ['one before it', 1, 2],
    ['one behind it', 3, 2],
  ])('keeps a game selected when %s is deleted', async (_name, deleted, selected) => {
    await load(3);
    store.removeApproved(deleted);
    expect(store.selectedGame()?.id).toBe(selected);
  });

  it('selects the new last game when the last one is deleted, and none in the end', async () => {
    await load(2);
    // Moves from index 0 to 1. The removal then leaves one game, and the index is pulled back to
    // 0.
    store.changeAnimationStateNext();
    store.removeApproved(2);
    expect(store.selectedGame()?.id).toBe(1);
    store.removeApproved(1);
    expect(store.selectedGame()).toBeUndefined();
  });

  it('applies an answer to the game that it was asked for', async () => {
    await load(3);
    const publishing = store.publishGame(hooks);
    const leaving = store.removeJamSubmission(hooks);
    const deleting = store.deleteImage({ gameId: 2, imageName: 'a' }, hooks);
    // All three requests were started for game 2, and none is answered yet. The answers must still
    // change game 2 and leave game 3 alone.
    store.moveToApprovedGame(3);
    await answer('games/2/publish', {});
    await answer('jams/3/remove-submission?gameId=2&isPendingGame=false', {});
    await answer('games/2/delete-image', {});
    await Promise.all([publishing, leaving, deleting]);
    expect(hooks.onSuccess).toHaveBeenCalledTimes(3);
    expect(store.selectedGame()).toEqual(gameOf(3));
    store.changeAnimationStatePrevious();
    expect(store.selectedGame()).toMatchObject({ isPublished: true, images: ['b'] });
    expect(store.selectedGame()?.jam).toBeUndefined();
  });

  it('leaves everything as it was when the back end refuses', async () => {
    await load(1);
    const publishing = store.publishGame(hooks);
    // The flag rises before the first await, so it can be checked without waiting.
    expect(store.loading.form()).toBe(true);
    await answer('games/1/publish', {}, 401);
    await publishing;
    expect(hooks.onError).toHaveBeenCalledExactlyOnceWith(expect.any(UnauthorizedError));
    expect([store.loading.form(), store.selectedGame()?.isPublished]).toEqual([false, false]);
  });

  it('shows a saved game as the back end keeps it now', async () => {
    await load(1);
    const mayReplace = vi.fn(() => true);
    const saving = store.updateGame(
      { gameId: 1, informationToUpdate: { title: 'Kite', videos: ['y'] }, mayReplace },
      hooks,
    );
    // Somebody else's title at the time of the save; `mayReplace` has to be given this version and
    // not the one in the store.
    const others = { ...gameOf(1), title: 'Dragon' };
    await answer('games/developed', { games: [others] });
    await answer('games/1/update', {});
    expect(mayReplace).toHaveBeenCalledExactlyOnceWith(others);
    // Both videos are there although only 'y' was sent, which proves that the state comes from the
    // second fetch and not from the values sent.
    const saved = { ...gameOf(1), title: 'Kite', videos: ['x', 'y'] };
    await answer('games/developed', { games: [saved] });
    await saving;
    expect(store.selectedGame()).toEqual(saved);
  });

  it('offers users who do not work on the game yet, and adds those who are picked', async () => {
    await load(1);
    const searching = store.searchCollaborators('an');
    const user = (id: number) => ({ id, nick: `User ${id}`, avatar: '', banner: '' });
    // User 50 already works on the game and so must be missing from the results.
    await answer('users/search?searchValue=an', { users: [user(50), user(51), user(52)] });
    await searching;
    expect(store.collaboratorsSearchResult().map(({ id }) => id)).toEqual([51, 52]);

    store.addCollaborator({ id: 51, name: 'User 51', avatar: '' });
    // Picking 51 shortens the results without another search.
    expect(store.collaboratorsSearchResult().map(({ id }) => id)).toEqual([52]);
    const adding = store.confirmNewCollaborators(hooks);
    await answer('games/1/add-collaborators', {});
    await adding;
    expect(store.selectedGame()?.collaborators.map(({ id }) => id)).toEqual([50, 51]);
    expect(store.newGameCollaborators()).toEqual([]);
  });
});
