/*
 * Runs the edit form against the real store, services and query handlers, with only the HTTP
 * backend replaced. Each test starts with two loaded games, the first of them selected, and works
 * through the page as a user would. The save helper plays the server up to the update request and
 * returns what was sent; the test then answers that request itself, with success or a lost
 * connection.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  type TestRequest,
  provideHttpClientTesting,
} from '@angular/common/http/testing';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Store, provideStore } from '@ngrx/store';
import { CheckIfGameUrlIdentifierExistsHandler } from '@backend/games/games.handlers';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpJamsService } from '@backend/jams/http-jams.service';
import { pictureFile } from '@backend/testing/pictures';
import { AppConstants } from '@kernel/environment/app-constants';
import { genresReducers, loadGenresSuccess } from '@kernel/genres/genres.reducer';
import { GamesService } from '@kernel/ports/games.service';
import { JamsService } from '@kernel/ports/jams.service';
import { provideQueryBus } from '@kernel/queries/query-bus';
import { userEvent } from 'vitest/browser';
import { GetDevelopedGamesHandler } from '../uploaded-games.handlers';
import { UploadedGamesStore } from '../uploaded-games.store';
import { EditGameComponent } from './edit-game.component';

const requirements = { os: '', cpu: '', gpu: '', ram: '', storage: '1 GB', other: '' };

/**
 * Already in the form in which the component sends it, so the tests can compare it as it stands.
 */
const video = 'https://youtu.be/abcdefghijk';

/**
 * A stored game as the server lists it. It is valid as it is, so the save button is disabled at
 * first for want of changes, not because of errors.
 */
const gameOf = (id: number) => ({
  id,
  title: `Game ${id}`,
  shortDescription: 'Fly',
  description: '<p>Fly</p>',
  cover: 'c-large.webp',
  images: ['a'],
  videos: ['x'],
  genres: [{ id: 5, name: 'action' }],
  engine: 'Homemade',
  technologies: ['C'],
  requirements,
  collaborators: [],
  urlIdentifier: null,
  teamSize: null,
  isPrivate: false,
  commentsActive: true,
  votesActive: false,
  htmlVersion: '',
  htmlDownloadable: true,
});

describe('EditGameComponent', () => {
  let fixture: ComponentFixture<EditGameComponent>;
  let store: InstanceType<typeof UploadedGamesStore>;
  let page: HTMLElement;
  let update: TestRequest;

  // Waits until the request has been made, since the code under test gets there asynchronously.
  // expectOne throws until then, and takes the request off the open ones once it matches, so the
  // same path can be awaited again later.
  const request = (path: string) =>
    vi.waitFor(() =>
      TestBed.inject(HttpTestingController).expectOne(`${AppConstants.SERVER}/api/${path}`),
    );
  // Finds a button by its whole trimmed text. The result is undefined when none matches, and the
  // test then fails at its first use.
  const button = (text: string) =>
    [...page.querySelectorAll('button')].find((one) => one.textContent.trim() === text)!;

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        UploadedGamesStore,
        provideRouter([]),
        provideStore(genresReducers),
        provideHttpClient(),
        provideHttpClientTesting(),
        provideQueryBus([GetDevelopedGamesHandler, CheckIfGameUrlIdentifierExistsHandler]),
        { provide: GamesService, useExisting: HttpGamesService },
        { provide: JamsService, useExisting: HttpJamsService },
      ],
    });
    store = TestBed.inject(UploadedGamesStore);
    // Not awaited yet: the promise settles only after the request below is answered.
    const loading = store.getUserPersonalDevelopedGames({ onError: vi.fn() });
    (await request('games/developed')).flush({ games: [gameOf(1), gameOf(2)] });
    await loading;
    fixture = TestBed.createComponent(EditGameComponent);
    page = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    // The list may come after the games.
    const genres = [5, 6, 7, 8].map((id) => ({ id, name: `genre ${id}` }));
    // Sent after the first rendering on purpose, to show that the form copes with genres that
    // arrive late. The games have genre 5, so the first of the four boxes is ticked.
    TestBed.inject(Store).dispatch(loadGenresSuccess({ genres }));
    await fixture.whenStable();
  });

  /** Answers with what is sent, once the game is stored as `changes` say. */
  const save = async (changes = {}) => {
    await vi.waitFor(() => expect(button('Save changes').disabled).toBe(false));
    button('Save changes').click();
    // A save first reads the games afresh. This answer stands for what is stored by then,
    // including what others have changed, and only after it does the update request go out.
    (await request('games/developed')).flush({ games: [{ ...gameOf(1), ...changes }] });
    update = await request('games/1/update');
    // Turns the form data into a plain object, which keeps just the last value of a repeated name.
    // The update itself is still unanswered and waits in the shared variable.
    return Object.fromEntries(update.request.body as FormData);
  };

  it('sends only what was changed, and of pictures and videos only the new ones', async () => {
    expect(button('Save changes').disabled).toBe(true);
    // Text that is no link is refused with a message and must not reach the save.
    await userEvent.type(page.querySelector('#new-video')!, 'a cat{Enter}');
    expect(page.textContent).toContain('no link to a YouTube video');
    await userEvent.fill(page.querySelector('#new-video')!, video);
    // Leaving the field adds the link just as Enter does.
    await userEvent.keyboard('{Tab}');
    expect(await save()).toEqual({ videos: `["${video}"]` });
  });

  it('sends the same again when no answer came, and keeps what others have changed', async () => {
    const title = page.querySelector<HTMLInputElement>('#game-title')!;
    const summary = page.querySelector<HTMLTextAreaElement>('#game-short')!;
    await userEvent.fill(title, 'Kite');
    // In the first round someone else has changed the summary. In the next two the title is stored
    // already, as if the save had worked and only its answer was lost. The title must be sent each
    // time all the same.
    for (const stored of [{ shortDescription: 'Fly on' }, { title: 'Kite' }, { title: 'Kite' }]) {
      expect(await save(stored)).toEqual({ title: 'Kite' });
      update.error(new ProgressEvent('error'));
    }
    await save({ shortDescription: 'Fly on' });
    // Typed while the save is under way.
    await userEvent.fill(title, 'Kites');
    // The save succeeds with 'Kite' while the box already holds 'Kites', so the later text has to
    // survive and count as a new change.
    update.flush({});
    const stored = { ...gameOf(1), title: 'Kite', shortDescription: 'Fly on' };
    (await request('games/developed')).flush({ games: [stored] });
    await fixture.whenStable();
    expect([title.value, summary.value]).toEqual(['Kites', 'Fly on']);
    expect(await save(stored)).toEqual({ title: 'Kites' });
  });

  it('names pictures alike until an answer comes, whatever is sent along', async () => {
    const choose = async () => {
      // A file input takes its files only as a FileList, and a DataTransfer is the way to make one
      // in a browser.
      const files = new DataTransfer();
      files.items.add(await pictureFile('kite.png'));
      const picker = page.querySelector<HTMLInputElement>('app-edit-screenshots input')!;
      picker.files = files.files;
      picker.dispatchEvent(new Event('change'));
      await fixture.whenStable();
    };
    await choose();
    const { attempt } = await save();
    // Without an answer the picture may or may not be stored. The next save must bear the same
    // attempt, even though a title now goes with it.
    update.error(new ProgressEvent('error'));
    await userEvent.fill(page.querySelector('#game-title')!, 'Kite');
    expect(await save()).toMatchObject({ attempt, title: 'Kite', images: expect.any(File) });
    update.flush({});
    (await request('games/developed')).flush({ games: [{ ...gameOf(1), title: 'Kite' }] });
    await fixture.whenStable();
    await choose();
    // After a success the name is used up, so a newly chosen picture comes with another one.
    expect((await save({ title: 'Kite' }))['attempt']).not.toBe(attempt);
  });

  it('takes three genres at most, and one at least', async () => {
    const boxes = [...page.querySelectorAll<HTMLInputElement>('app-genre-boxes input')];
    // With the genre ticked from the start this makes three, and the fourth box must then be
    // disabled.
    boxes[1]!.click();
    boxes[2]!.click();
    await fixture.whenStable();
    expect(boxes.map(({ checked, disabled }) => [checked, disabled])).toEqual([
      [true, false],
      [true, false],
      [true, false],
      [false, true],
    ]);
    // Unticks all three, which leaves the form without a genre.
    for (const box of boxes.slice(0, 3)) box.click();
    await fixture.whenStable();
    expect(button('Save changes').disabled).toBe(true);
    expect(button('Save changes').closest('footer')!.textContent).toContain('Pick a genre');
  });

  it('refuses an address that another game has, until it is changed', async () => {
    const field = page.querySelector<HTMLInputElement>('#game-url')!;
    await userEvent.fill(field, 'My Game');
    // The check asks for the address in the form in which it would be stored, so 'My Game' becomes
    // my-game.
    const check = await request('games/1/url-identifier-exists?urlIdentifier=my-game');
    check.flush({ alreadyExists: true });
    await vi.waitFor(() => expect(page.textContent).toContain('This URL is not available'));
    expect(button('Save changes').disabled).toBe(true);
    // Empty is also what the game has stored, so the error and the change go away together.
    await userEvent.fill(field, '');
    await fixture.whenStable();
    expect(page.textContent).not.toContain('This URL is not available');
    expect(page.textContent).toContain('nothing to save');
  });

  it('asks before people are forgotten who were picked and not saved', () => {
    // Whoever is asked says no. The first call still gives true, because without unsaved work
    // there is no question.
    vi.spyOn(window, 'confirm').mockReturnValue(false);
    expect(fixture.componentInstance.mayChangeGame()).toBe(true);
    store.addCollaborator({ id: 3, name: 'Ana', avatar: 'a-large.webp' });
    expect(fixture.componentInstance.mayChangeGame()).toBe(false);
  });

  it('brings back people who were picked, but for those who work on the game by then', async () => {
    const [ana, leo] = [3, 4].map((id) => ({ id, name: `User ${id}`, avatar: 'a-large.webp' }));
    store.addCollaborator(ana!);
    store.addCollaborator(leo!);
    // Stands for the page being left, the moment at which unsaved work is kept for the next visit.
    window.dispatchEvent(new Event('pagehide'));
    fixture.destroy();
    // Ana has become a collaborator in the meantime, so only Leo may come back as picked.
    store.patchApprovedGame(1, () => ({ collaborators: [ana!] }));
    await TestBed.createComponent(EditGameComponent).whenStable();
    expect(store.newGameCollaborators()).toEqual([leo]);
  });

  it('asks before another game is selected, and forgets what was not saved then', async () => {
    await userEvent.type(page.querySelector('#new-video')!, `${video}{Enter}`);
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    expect(fixture.componentInstance.mayChangeGame()).toBe(false);
    asked.mockReturnValue(true);
    expect(fixture.componentInstance.mayChangeGame()).toBe(true);
    await userEvent.fill(page.querySelector('#game-title')!, 'Other');
    // Moves on to the second game while the first has an unsaved title and video.
    store.changeAnimationStateNext();
    await fixture.whenStable();
    expect(page.querySelector<HTMLInputElement>('#game-title')!.value).toBe('Game 2');
    // The one that remains is the stored video of the second game; the link added to the first is
    // gone.
    expect(page.querySelectorAll('app-edit-videos [readonly]')).toHaveLength(1);
    expect(button('Save changes').disabled).toBe(true);
    // Clears the earlier calls, so that the last line proves that nothing was asked this time.
    asked.mockClear();
    expect(fixture.componentInstance.mayChangeGame()).toBe(true);
    expect(asked).not.toHaveBeenCalled();
  });
});
