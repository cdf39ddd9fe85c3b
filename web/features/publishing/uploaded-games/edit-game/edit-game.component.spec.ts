import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Store, provideStore } from '@ngrx/store';
import { CheckIfGameUrlIdentifierExistsHandler } from '@backend/games/games.handlers';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpJamsService } from '@backend/jams/http-jams.service';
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

const video = 'https://youtu.be/abcdefghijk';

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
});

describe('EditGameComponent', () => {
  let fixture: ComponentFixture<EditGameComponent>;
  let store: InstanceType<typeof UploadedGamesStore>;
  let page: HTMLElement;

  const request = (path: string) =>
    vi.waitFor(() =>
      TestBed.inject(HttpTestingController).expectOne(`${AppConstants.SERVER}/api/${path}`),
    );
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
    const loading = store.getUserPersonalDevelopedGames({ onError: vi.fn() });
    (await request('games/developed')).flush({ games: [gameOf(1), gameOf(2)] });
    await loading;
    fixture = TestBed.createComponent(EditGameComponent);
    page = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    // The list may come after the games.
    const genres = [5, 6, 7, 8].map((id) => ({ id, name: `genre ${id}` }));
    TestBed.inject(Store).dispatch(loadGenresSuccess({ genres }));
    await fixture.whenStable();
  });

  const save = async () => {
    await fixture.whenStable();
    button('Save changes').click();
    const { body } = (await request('games/1/update')).request;
    return Object.fromEntries(body as FormData);
  };

  it('sends the whole form, but of pictures and videos only the new ones', async () => {
    expect(button('Save changes').disabled).toBe(true);
    await userEvent.type(page.querySelector('#new-video')!, 'a cat{Enter}');
    expect(page.textContent).toContain('no link to a YouTube video');
    await userEvent.fill(page.querySelector('#new-video')!, video);
    await userEvent.keyboard('{Enter}');
    expect(await save()).toEqual({
      title: 'Game 1',
      shortDescription: 'Fly',
      description: '<p>Fly</p>',
      engine: 'Homemade',
      technologies: '["C"]',
      requirements: '{"os":"","cpu":"","gpu":"","ram":"","storage":"1 GB","other":""}',
      genres: '[5]',
      videos: `["${video}"]`,
      isPrivate: 'false',
      commentsActive: 'true',
      votesActive: 'false',
    });
  });

  it('takes three genres at most, and one at least', async () => {
    const boxes = [...page.querySelectorAll<HTMLInputElement>('app-genre-boxes input')];
    boxes[1]!.click();
    boxes[2]!.click();
    await fixture.whenStable();
    expect(boxes.map(({ checked, disabled }) => [checked, disabled])).toEqual([
      [true, false],
      [true, false],
      [true, false],
      [false, true],
    ]);
    for (const box of boxes.slice(0, 3)) box.click();
    await fixture.whenStable();
    expect(button('Save changes').disabled).toBe(true);
    expect(page.querySelector('footer')!.textContent).toContain('Pick a genre');
  });

  it('refuses an address that another game has, until it is changed', async () => {
    const field = page.querySelector<HTMLInputElement>('#game-url')!;
    await userEvent.fill(field, 'My Game');
    const check = await request('games/1/url-identifier-exists?urlIdentifier=my-game');
    check.flush({ alreadyExists: true });
    await vi.waitFor(() => expect(page.textContent).toContain('This URL is not available'));
    expect(button('Save changes').disabled).toBe(true);
    await userEvent.fill(field, '');
    expect(await save()).toMatchObject({ urlIdentifier: '' });
  });

  it('forgets what was not saved when another game is selected', async () => {
    await userEvent.type(page.querySelector('#new-video')!, `${video}{Enter}`);
    await userEvent.fill(page.querySelector('#game-title')!, 'Other');
    store.changeAnimationStateNext();
    await fixture.whenStable();
    expect(page.querySelector<HTMLInputElement>('#game-title')!.value).toBe('Game 2');
    expect(page.querySelectorAll('app-edit-videos [readonly]')).toHaveLength(1);
    expect(button('Save changes').disabled).toBe(true);
  });
});
