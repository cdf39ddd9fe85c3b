/*
 * Tests the editor together with the real store and form, with only the server's answers played by
 * hand. A save makes two requests: it fetches the game anew, to see what others have changed, and
 * then posts the update. The save helper answers the first, and the tests answer the second
 * themselves, which lets them look at the state in between. Reloads are imitated by a pagehide
 * event and a reset of the testing module, while the browser's storage lives on.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { AppConstants } from '@kernel/environment/app-constants';
import { loadGenresSuccess } from '@kernel/genres/genres.reducer';
import { ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';
import type { DraftField } from './game-draft';
import { GameEditor } from './game-editor';
import { gameForm } from './game-form';
import { gamePageProviders } from '../testing/game-page.providers';

/**
 * As the server delivers it: requirements and styles are JSON in strings. Tests spread it to play
 * a game that was changed elsewhere.
 */
const game = {
  id: 5,
  title: 'Comet',
  shortDescription: 'Fly',
  description: '<p>Fly</p>',
  requirements: '{"storage":"1 MB"}',
  styles: '{}',
  score: { positive: 0, negative: 0 },
  engine: 'Canvas',
  technologies: ['HTML5'],
  genres: [{ id: 16, name: 'Action' }],
  teamSize: 2,
  favicon: null as string | null,
  isPrivate: false,
};

describe('GameEditor', () => {
  let editor: GameEditor;
  let form: ReturnType<typeof gameForm>;
  let store: InstanceType<typeof GameDetailsStore>;
  let toasts: string[];

  async function answer(path: string, reply: object, status = 200): Promise<unknown> {
    // The request may be sent only after some asynchronous steps; expectOne throws until it is
    // there, and waitFor tries again.
    const call = await vi.waitFor(() =>
      TestBed.inject(HttpTestingController).expectOne(`${AppConstants.SERVER}/api/${path}`),
    );
    call.flush(reply, { status, statusText: `${status}` });
    // Lets the promises that hang on the answer finish before the test looks at the result.
    await new Promise((done) => setTimeout(done));
    const { body } = call.request;
    // Form data carries text, so the expected values are strings such as "true" and "[26]".
    return body instanceof FormData ? Object.fromEntries(body) : body;
  }

  async function open(isPendingGame = false) {
    TestBed.configureTestingModule({
      providers: [...gamePageProviders, GameEditor],
    });
    const genres = [...game.genres, { id: 26, name: 'Horror' }];
    // The editor sends genres as numbers; the names shown after a save come from this list.
    TestBed.inject(Store).dispatch(loadGenresSuccess({ genres }));
    store = TestBed.inject(GameDetailsStore);
    editor = TestBed.inject(GameEditor);
    // A second form over the same draft stands in for the ones on the page: what is set here is
    // what the editor saves.
    form = TestBed.runInInjectionContext(() => gameForm(editor.draft));
    toasts = [];
    TestBed.inject(ToastService).toastEvents$.subscribe(({ title }) => toasts.push(title));
    const hooks = { onSuccess: vi.fn(), onError: vi.fn() };
    // Not awaited, since it cannot finish before the answer below is given.
    if (isPendingGame) void store.fetchPendingGame({ gameId: 5 }, hooks);
    else void store.fetchGame({ gameId: 5 }, hooks);
    await answer(isPendingGame ? 'pending-games/5' : 'games/5', { game, related: [] });
  }

  /** Opens the page as the game's developer. */
  async function visit(isPendingGame = false): Promise<void> {
    // The personal data is asked for only with a token, and it is what makes the visitor the
    // game's developer.
    localStorage.setItem('access_token', 'token');
    await open(isPendingGame);
    const [ask, path] = isPendingGame
      ? [store.fetchPersonalPendingDataIfLogged, 'pending-games/5/personal-data-about-pending-game']
      : [store.fetchPersonalDataIfLogged, 'games/5/personal-data-about-game'];
    // Forms are restored only after the personal data has come, when the editor can know who is
    // visiting.
    void ask({ gameId: 5 }).then(() => editor.restore());
    await answer(path, { userId: 7, role: 'USER', isDeveloper: true, vote: '', hasGame: false });
  }

  /** Saves, while the game may have been changed elsewhere. */
  async function save(field: DraftField, path = 'games/5', changes = {}): Promise<void> {
    editor.save(field);
    await answer(path, { game: { ...game, ...changes }, related: [] });
  }

  // The same two conditions as in the field's form.
  const canSave = (field: DraftField) => form[field]().valid() && editor.canSave(field);

  it('saves a field, shows its new value and leaves the other forms open', async () => {
    await open();
    editor.toggle('title');
    editor.toggle('shortDescription');
    expect([canSave('title'), canSave('shortDescription')]).toEqual([true, false]);
    // One character too many, as 60 are allowed, and a title of nothing but blanks.
    for (const title of ['x'.repeat(61), '  ']) {
      form.title().value.set(title);
      expect(canSave('title')).toBe(false);
    }
    form.title().value.set('Comets');
    form.shortDescription().value.set('Fly away');

    await save('title');
    // The game has been fetched again by now, but the title's update is still unanswered.
    expect(canSave('shortDescription')).toBe(false);
    expect(await answer('games/5/update', {})).toEqual({ title: 'Comets' });
    expect(store.game()!.title).toBe('Comets');
    // Success closes the saved form only; the other keeps its text, although the store's game has
    // changed.
    expect(editor.editionMode()).toEqual({ title: false, shortDescription: true });
    expect(form.shortDescription().value()).toBe('Fly away');
    expect(toasts).toEqual(['Success']);
  });

  it('keeps what was refused, and forgets what was cancelled', async () => {
    await open();
    editor.toggle('technologies');
    const { engine, technologies } = form.technologies;
    expect(engine().value()).toBe('Canvas');
    engine().value.set('');
    expect(canSave('technologies')).toBe(false);
    engine().value.set('Godot');
    technologies().value.set(Array(9).fill('C#'));
    await save('technologies');
    // The refusal names the field, and the toast says so in the page's own words. Neither the nine
    // entries in the form nor the old engine in the store may be touched by it.
    await answer('games/5/update', { message: 'technologies must be a list' }, 400);
    expect(toasts).toEqual(['Invalid technologies']);
    expect([technologies().value().length, store.game()!.engine]).toEqual([9, 'Canvas']);

    // The first toggle cancels and the second opens the form again, which then starts from the
    // stored value.
    editor.toggle('technologies');
    editor.toggle('technologies');
    expect(technologies().value()).toEqual(['HTML5']);
  });

  it.each<[DraftField, object, object]>([
    ['genre', { genres: '[26]' }, { genres: [{ id: 26, name: 'Horror' }] }],
    ['visibility', { isPrivate: 'true' }, { isPrivate: true }],
    ['teamSize', { teamSize: '0' }, { teamSize: 0 }],
    ['description', { description: '<p>New</p>' }, { frontDescription: '<p>New</p>' }],
  ])('sends a new %s as %o', async (field, sent, shown) => {
    await open();
    editor.toggle(field);
    // All four fields are changed in every case, yet only the saved one may be in the request. The
    // emptied team size is sent as 0.
    form.genre().value.set([26]);
    form.visibility().value.set(1);
    form.teamSize().value.set(null);
    form.description().value.set('<p>New</p>');
    await save(field);
    expect(await answer('games/5/update', {})).toEqual(sent);
    expect(store.game()).toMatchObject(shown);
  });

  it('undoes nothing that a colleague has changed meanwhile', async () => {
    await open();
    editor.toggle('requirements');
    form.requirements.ram().value.set('4 GB');
    // A colleague has changed the title and the storage since the form was opened. Only the memory
    // was typed here, so the update must join "4 GB" with the colleague's "2 MB".
    await save('requirements', 'games/5', { title: 'Comets', requirements: '{"storage":"2 MB"}' });
    // Typed after the update was sent, so that one still carries "4 GB".
    form.requirements.ram().value.set('8 GB');
    const { requirements } = (await answer('games/5/update', {})) as { requirements: string };
    expect(JSON.parse(requirements)).toMatchObject({ ram: '4 GB', storage: '2 MB' });
    expect(store.game()!.title).toBe('Comets');
    // What was typed during the save waits for the next one.
    expect([form.requirements.ram().value(), canSave('requirements')]).toEqual(['8 GB', true]);

    // Here both sides have changed the same value, so the developer is asked, and declines to
    // overwrite.
    const asked = vi.spyOn(window, 'confirm').mockReturnValue(false);
    editor.toggle('title');
    form.title().value.set('Comet 2');
    await save('title', 'games/5', { title: 'Comet Courier' });
    expect(asked.mock.lastCall![0]).toContain('"Comet Courier"');
    // Fails if an update was sent despite the refusal.
    TestBed.inject(HttpTestingController).verify();
    expect([form.title().value(), store.game()!.title]).toEqual(['Comet 2', 'Comet Courier']);
  });

  it('takes what it has sent for its own, though no answer came and other fields were saved', async () => {
    const asked = vi.spyOn(window, 'confirm');
    await open();
    editor.toggle('title');
    editor.toggle('teamSize');
    form.title().value.set('Comets');
    await save('title');
    // Status 0 means that the connection broke: the server may have stored the title without the
    // editor learning of it.
    await answer('games/5/update', {}, 0);
    form.teamSize().value.set(3);
    await save('teamSize', 'games/5', { title: 'Comets' });
    await answer('games/5/update', {});
    form.title().value.set('Comet 2');
    // The server's "Comets" differs from the "Comet" that the form started from, but the editor
    // sent it itself, so it is no colleague's change and needs no question.
    await save('title', 'games/5', { title: 'Comets' });
    expect(await answer('games/5/update', {})).toEqual({ title: 'Comet 2' });
    expect(asked).not.toHaveBeenCalled();
  });

  it('opens the forms again that a reload has closed', async () => {
    await visit();
    editor.toggle('title');
    editor.toggle('shortDescription');
    form.title().value.set('Half a ti');
    // What a browser fires when a page is left; the editor keeps unsaved text at this moment.
    window.dispatchEvent(new Event('pagehide'));
    TestBed.resetTestingModule();

    await visit();
    // The short description was open too, but nothing was typed there, so it stays closed.
    expect(editor.editionMode()).toEqual({ title: true });
    expect(form.title().value()).toBe('Half a ti');
    localStorage.clear();
  });

  it('knows what was typed about a game before its approval', async () => {
    await visit(true);
    editor.toggle('title');
    form.title().value.set('Half a ti');
    window.dispatchEvent(new Event('pagehide'));
    TestBed.resetTestingModule();

    // Who comes back to the old page is led to the new one.
    localStorage.setItem('access_token', 'token');
    await open(true);
    // Hands over what was typed under the pending game, so that the visit to the approved one
    // below finds it.
    editor.moveTo(5, '5');
    TestBed.resetTestingModule();
    await visit();
    expect(form.title().value()).toBe('Half a ti');
    localStorage.clear();
  });

  it('learns the name of a first icon from the server', async () => {
    await open();
    editor.updateGame('favicon', { favicon: new File(['x'], 'x.png') });
    // Unlike a field's save, this posts the update first and fetches the game after it, because
    // only then does the server have a name for the icon.
    await answer('games/5/update', {});
    await answer('games/5', { game: { ...game, favicon: 'favicon.ico' }, related: [] });
    // The time added to the name makes the address new, so that a browser does not show an icon
    // from its cache.
    expect(store.game()!.favicon).toMatch(/^favicon\.ico\?t=\d+$/);
  });

  it('changes a game that awaits approval, too', async () => {
    await open(true);
    editor.toggle('requirements');
    form.requirements.ram().value.set('4 GB');
    await save('requirements', 'pending-games/5');
    // Requirements are sent whole, with empty text for those never named. They are compared as a
    // JSON string, so the order of the keys matters here.
    const requirements = { os: '', cpu: '', gpu: '', ram: '4 GB', storage: '1 MB', other: '' };
    expect(await answer('pending-games/5/update', {})).toEqual({
      requirements: JSON.stringify(requirements),
    });
    // A cover has an address of its own and is sent at once, without fetching the game first.
    editor.updateCover(new File(['x'], 'x.png'));
    await answer('pending-games/5/update-cover', {}, 400);
    expect(toasts).toEqual(['Success', 'Invalid cover']);
  });
});
