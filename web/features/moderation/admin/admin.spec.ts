/*
 * Runs the panel's store, the developer validator and the dialog for editing a game against a
 * simulated server. The providers are those of the real route, so use cases, handlers and the HTTP
 * service take part, and only the replies are made up. Most tests start an action without awaiting
 * it, answer its request and then await the action; awaiting it first would block forever.
 * Messages of toasts are collected for each test.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { HttpArticlesService } from '@backend/articles/http-articles.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { genresReducers } from '@kernel/genres/genres.reducer';
import { ArticlesService } from '@kernel/ports/articles.service';
import { QueryBus } from '@kernel/queries/query-bus';
import type { UserSearchResult } from '@kernel/records/user';
import { ToastService } from '@kernel/toasts/toast.service';
import { provideStore } from '@ngrx/store';
import { firstValueFrom, from } from 'rxjs';
import { AdminPanelStore } from './admin-panel.store';
import { adminRoutes } from './admin.routes';
import type { AdminGame, AdminUser } from './data/admin.records';
import { developerValidator } from './games/developer-search';
import { DialogEditGame } from './games/dialog-edit-game.component';

const user = (id: number, nick: string, urlIdentifier: string | null = null): UserSearchResult => ({
  id,
  nick,
  urlIdentifier,
  avatar: '',
  banner: '',
});

/**
 * A complete stored game. Tests copy it with changes instead of altering it, because they share
 * this object.
 */
const game: AdminGame = {
  id: 9,
  title: 'Kite',
  description: '<p>Up</p>',
  shortDescription: 'Up',
  engine: 'Godot',
  developer: { id: 7, name: 'Nova' },
  images: [],
  launchDate: '2026-01-01',
  technologies: ['Lua'],
  coverUrl: 'c',
  windowsFileUrl: 'w.zip',
  linuxFileUrl: '',
  version: '1.0',
  linuxVersion: '',
  genresNames: ['Puzzle'],
  requirements: { storage: '1 GB' },
  isPrivate: false,
  isDeleted: false,
  ban: null,
};

describe('the administration panel', () => {
  let store: InstanceType<typeof AdminPanelStore>;
  let toasts: string[];

  beforeEach(() => {
    // The genres' state and the articles service are not among the route's providers, so they are
    // added here.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore(genresReducers),
        { provide: ArticlesService, useExisting: HttpArticlesService },
        adminRoutes[0]!.providers!,
      ],
    });
    store = TestBed.inject(AdminPanelStore);
    toasts = [];
    TestBed.inject(ToastService).toastEvents$.subscribe(({ message }) => toasts.push(message));
  });

  // Answers the one open request to this path, query included, and returns the body that was sent.
  // expectOne throws as long as the request has not gone out, and waitFor then tries again, so
  // callers need not know how many asynchronous steps come before it.
  const answer = (path: string, body: object, status = 200) =>
    vi.waitFor(() => {
      const call = TestBed.inject(HttpTestingController).expectOne(
        ({ urlWithParams }) => urlWithParams === `${AppConstants.SERVER}/api/${path}`,
      );
      call.flush(body, { status, statusText: `${status}` });
      return call.request.body;
    });

  it('sends no game whose requirements nobody could read', async () => {
    // A stored game holds its developer as an object, a new one only the id, so the two are taken
    // apart.
    const { developer, ...texts } = game;
    const onSuccess = vi.fn();
    const newGame = {
      ...texts,
      developer: developer.id,
      requirements: 'Windows 10',
      genres: { ids: [], names: [] },
      cover: undefined,
      windowsFile: undefined,
    };
    // This can be awaited without an answer only because the parsing fails before anything is
    // sent; verify then confirms that no request is open.
    await store.createGame(newGame, 'Nova', { onSuccess });
    TestBed.inject(HttpTestingController).verify();
    expect(toasts).toEqual([expect.stringContaining('requirements must be')]);
    expect(onSuccess).not.toHaveBeenCalled();

    // An empty JSON object is readable, so this time the request goes out. The row combines the id
    // 10 from the answer with the developer's id 7 and the name passed in.
    const creation = store.createGame({ ...newGame, requirements: '{}' }, 'Nova', { onSuccess });
    await answer('games/create.php', { lastId: 10, cover: 'c', gameFile: 'g' });
    await creation;
    expect(store.games.rows()).toMatchObject([{ id: 10, developer, isPrivate: true }]);
  });

  it('tells in the row why a user could not be unbanned, until it works', async () => {
    const banned = { id: 3, bannedUntil: '2033-12-12', hasBan: true } as AdminUser;
    store.users.addRow(banned);
    const refused = store.unbanUser(banned);
    // The row is busy as soon as the call is made, before the server has answered.
    expect(store.users.busyRows().has(3)).toBe(true);
    await answer('users/unban/3', { message: 'Not today' }, 403);
    await refused;
    expect(store.users.troubles().get(3)).toBe('Not today');

    const unbanned = store.unbanUser(banned);
    await answer('users/unban/3', {});
    await unbanned;
    // The refusal's message stays with the row until a later attempt succeeds.
    expect(store.users.troubles().size).toBe(0);
    expect(store.users.rows()).toMatchObject([{ bannedUntil: null, hasBan: false }]);
  });

  it('offers nobody as a host twice', async () => {
    store.addHost(user(1, 'Ada'));
    store.addHost(user(2, 'Ben'));
    const search = store.searchHosts('a');
    await answer('users/search?searchValue=a', { users: [user(1, 'Ada'), user(3, 'Cleo')] });
    await search;
    // The latest host comes first.
    expect(store.eventHosts().map(({ nick }) => nick)).toEqual(['Ben', 'Ada']);
    expect(store.hostsSearchResult().map(({ nick }) => nick)).toEqual(['Cleo']);
  });

  // A name matches the nick whatever its case, the identifier in the address, or the id: "12"
  // finds user 12, whose nick is "Max 12". "Ad" is only the beginning of "Ada" and finds nobody,
  // while "Twin" fits two users and is refused.
  it.each([
    ['ada', 1, null],
    ['the-cleo', 3, null],
    ['12', 12, null],
    ['Ad', undefined, { unknownUser: true }],
    ['Twin', undefined, { severalUsers: true }],
  ])('takes "%s" for the developer %s', async (name, id, errors) => {
    const found = vi.fn();
    const validate = developerValidator(TestBed.inject(QueryBus), found);
    // firstValueFrom subscribes at once, which starts the check; the request can then be answered
    // before the result is awaited. `from` accepts a promise as well as an observable.
    const checked = firstValueFrom(from(validate(new FormControl(name))));
    const users = [
      user(1, 'Ada'),
      user(3, 'Cleo', 'the-cleo'),
      user(12, 'Max 12'),
      user(4, 'Twin'),
      user(5, 'Twin'),
    ];
    // The same five users come back in each case, so the choice among them is the validator's own
    // work.
    await answer(`users/search?searchValue=${name}`, { users });
    expect(await checked).toEqual(errors);
    expect(found.mock.lastCall?.[0]?.id).toBe(id);
  });

  it('saves what was changed about a game, whose title may be longer than a new one', async () => {
    // This title has 54 characters, above the limit of 50. It is accepted as long as it stays as
    // stored, but one more character is refused.
    const stored = { ...game, title: 'A kite that rises above the clouds, and further up yet' };
    const fixture = TestBed.createComponent(DialogEditGame);
    const dialog = { close: vi.fn() };
    const edited = vi.fn();
    fixture.componentInstance.gameEdited.subscribe(edited);
    fixture.componentRef.setInput('dialog', dialog);
    fixture.componentRef.setInput('game', stored);
    fixture.componentRef.setInput('genres', [
      { id: 16, name: 'Action' },
      { id: 32, name: 'Puzzle' },
    ]);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const save = [...element.querySelectorAll('button')].at(-1)!;
    // Setting the value alone would go unnoticed: the form hears of it through the input event.
    // The field ids end in the game's id, here 9.
    const type = async (id: string, text: string) => {
      const field = element.querySelector<HTMLInputElement>(`#${id}-9`)!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    };

    // Ticks Action, while Puzzle is already chosen through the game's genre names. The tick alone
    // does not enable the save button.
    element.querySelector<HTMLElement>('app-genre-boxes input')!.click();
    await fixture.whenStable();
    expect(save.disabled).toBe(true);
    await type('title', `${stored.title}!`);
    expect(save.disabled).toBe(true);
    expect(element.textContent).toContain('At most 50 characters');
    await type('title', stored.title);
    // Saving first asks the server for the game as it stands now, and the update follows only
    // after that. The empty list in this answer does not stop it.
    const press = async () => {
      save.click();
      await answer('games/admin?page=1&limit=15&id=9', { games: [], totalItems: 0 });
    };
    // The text is not JSON, so the attempt ends in a toast and no update is sent.
    await type('requirements', 'none');
    await press();
    await vi.waitFor(() => expect(toasts).toHaveLength(1));

    await type('requirements', '{"storage":2,"sea":"Calm"}');
    await press();
    // Here `answer` hands back the form that was sent. The title, typed back to its stored value,
    // is not in it, and the requirements go out exactly as typed.
    const sent = (await answer('games/update.php', { newCover: '', file: 'w.zip' })) as FormData;
    expect(Object.fromEntries(sent)).toEqual({
      id: '9',
      requirements: '{"storage":2,"sea":"Calm"}',
      genre: 'Action,Puzzle',
      genreID: '16,32',
      // No file was chosen.
      cover: '',
      game: '',
    });
    await vi.waitFor(() => expect(dialog.close).toHaveBeenCalledOnce());
    // The emitted game differs from the text that was sent: the number 2 becomes "2", the unknown
    // key "sea" is dropped and missing entries become empty strings.
    expect(edited).toHaveBeenCalledExactlyOnceWith({
      ...stored,
      // As the server stores them: the next change would seem to replace somebody else's.
      requirements: { os: '', cpu: '', gpu: '', ram: '', storage: '2', other: '' },
      genresNames: ['Action', 'Puzzle'],
    });

    // Without a stored Windows file, a version number alone cannot be saved.
    fixture.componentRef.setInput('game', { ...stored, windowsFileUrl: '', version: '' });
    await fixture.whenStable();
    await type('version', '2.0');
    expect(save.disabled).toBe(true);
    expect(element.textContent).toContain('Select the file of this version, too');
  });
});
