/*
 * Drives the owner dialogs through the DOM, with the real HTTP services behind the ports and a
 * testing backend that holds each request until the test replies. A test calls `show` first, which
 * sets the game and renders the dialogs, then clicks, then calls `answer` to reply and get the
 * request's body. What the page made of the reply is read from the `game` signal and the collected
 * toasts.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { HttpEventsService } from '@backend/events/http-events.service';
import { HttpGamesService } from '@backend/games/http-games.service';
import { HttpPendingGamesService } from '@backend/pending-games/http-pending-games.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { EventsService } from '@kernel/ports/events.service';
import { GamesService } from '@kernel/ports/games.service';
import { PendingGamesService } from '@kernel/ports/pending-games.service';
import { ToastService } from '@kernel/toasts/toast.service';
import { GameDetailsStore } from '../game-details.store';
import { OwnerDialogsComponent } from './owner-dialogs.component';

interface Shown {
  images: string[];
  windowsVersion?: string;
  linuxVersion?: string;
  linuxFile?: string;
  imageNames?: string[];
  videos?: string[];
}

describe('OwnerDialogsComponent', () => {
  // One signal serves all the tests. `show` replaces its whole value, so nothing stays from the
  // test before.
  const game = signal<Shown & { id: number }>({ id: 5, images: [] });
  let element: HTMLElement;
  let toasts: string[];
  // Assigned by `show`, so it can't be called earlier.
  let settle: () => Promise<unknown>;

  async function show(pictures: Shown, isPendingGame = false) {
    // The spread comes last, so a test's own videos replace the empty default: videos ['v1'] stay
    // ['v1'], and without them the list is [].
    game.set({ id: 5, videos: [], ...pictures });
    const store = {
      game,
      isPendingGame: signal(isPendingGame),
      permissions: { isDeveloper: () => true },
      // A shallow merge in which the patch wins, even where it holds null or undefined; the test
      // of deleted builds relies on linuxFile turning null.
      patchGame: (changes: Partial<Shown>) => game.update((old) => ({ ...old, ...changes })),
    };
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: GameDetailsStore, useValue: store },
        { provide: EventsService, useExisting: HttpEventsService },
        { provide: GamesService, useExisting: HttpGamesService },
        { provide: PendingGamesService, useExisting: HttpPendingGamesService },
      ],
    });
    toasts = [];
    // Subscribed before the component exists, so that no toast can slip by.
    TestBed.inject(ToastService).toastEvents$.subscribe(({ message }) => toasts.push(message));
    const fixture = TestBed.createComponent(OwnerDialogsComponent);
    element = fixture.nativeElement;
    settle = () => fixture.whenStable();
    await settle();
  }

  async function answer(path: string, reply: object, status = 200) {
    // A request may leave a little after the click. expectOne throws until exactly one matches,
    // and waitFor tries again. A match is also taken off the open requests, so the same path can
    // be answered twice in one test.
    const call = await vi.waitFor(() =>
      TestBed.inject(HttpTestingController).expectOne(`${AppConstants.SERVER}/api/${path}`),
    );
    call.flush(reply, { status, statusText: `${status}` });
    // The code under test goes on in promises after the reply; a timer turn lets them run before
    // the view is awaited.
    await new Promise((done) => setTimeout(done));
    await settle();
    return call.request.body;
  }

  const press = (selector: string) => element.querySelector<HTMLElement>(selector)!.click();
  // Queried anew at each call, since the list is rendered again after a deletion.
  const deletions = () => element.querySelectorAll<HTMLButtonElement>('li button');

  // A published game names the image by its entry in `images`, here 'b', and a pending one by its
  // entry in `imageNames`, here 'two'.
  it.each([
    ['a published game', false, 'games/5/delete-image', 'b'],
    ['a game that awaits approval', true, 'pending-games/5/delete-image', 'two'],
  ])('removes an image of %s, but never the last one', async (_, isPending, path, imageName) => {
    await show(
      { images: ['a', 'b'], imageNames: isPending ? ['one', 'two'] : undefined },
      isPending,
    );
    // Index 1 is the second image, so 'a' must stay, still paired with 'one' when the game is
    // pending.
    deletions()[1]!.click();
    expect(await answer(path, {})).toEqual({ imageName });
    expect(game()).toMatchObject({ images: ['a'], imageNames: isPending ? ['one'] : undefined });
    expect(deletions()[0]!.disabled).toBe(true);
  });

  it('keeps the chosen images until they are uploaded', async () => {
    await show({ images: ['a'] });
    const chooser = element.querySelector<HTMLInputElement>('input[type=file]')!;
    // The files of an input can only be set to a FileList, and a DataTransfer is a way to make
    // one.
    const files = new DataTransfer();
    files.items.add(new File(['x'], 'x.png'));
    files.items.add(new File(['y'], 'y.png'));
    chooser.files = files.files;
    chooser.dispatchEvent(new Event('change'));
    await settle();
    const upload = 'qg-upload-images-dialog .button--primary';
    press(upload);
    // The refusal must leave both chosen files in place, as the next press sends them again
    // without a new choice.
    await answer('games/5/upload-images', { message: 'Max 10 images allowed' }, 400);
    expect(element.querySelector('.chooser')!.textContent).toContain('2 images');

    press(upload);
    // The form carries the two new files, but the reply lists all three images, and that list
    // replaces the old one.
    const form = await answer('games/5/upload-images', { images: ['a', 'x', 'y'] });
    expect((form as FormData).getAll('images')).toHaveLength(2);
    expect(game().images).toEqual(['a', 'x', 'y']);
    expect(element.querySelector<HTMLButtonElement>(upload)!.disabled).toBe(true);
    expect(toasts).toEqual(['Images limit reached', 'Images uploaded correctly']);
  });

  it('shows the videos that the server made of the links', async () => {
    await show({ images: ['a'], videos: ['v1'] });
    const link = element.querySelector<HTMLInputElement>('#new-video')!;
    link.value = 'watch?v=2';
    link.dispatchEvent(new Event('input'));
    await settle();
    press('qg-upload-video-dialog .button--primary');
    expect(await answer('games/5/attach-video', { videos: ['v1', 'v2'] })).toEqual({
      video: 'watch?v=2',
    });
    // The page shows 'v2' from the reply and not the link that was typed, and the field is emptied
    // for the next one.
    expect([game().videos, link.value]).toEqual([['v1', 'v2'], '']);

    press('.video button');
    expect(await answer('games/5/delete-video', {})).toEqual({ videoName: 'v1' });
    expect(game().videos).toEqual(['v2']);
  });

  it('takes a deleted build off the page, but not the last one', async () => {
    await show({ images: ['a'], windowsVersion: '1', linuxVersion: '2', linuxFile: 'l.zip' });
    const dialog = 'qg-delete-game-version-dialog';
    const tiles = () => [...element.querySelectorAll<HTMLElement>(`${dialog} .tiles button`)];
    // A tile holds more than the name, so only its first word is compared. Mac and HTML have no
    // version here and get no tile.
    expect(tiles().map(({ textContent }) => textContent.trim().split(/\s+/)[0])).toEqual([
      'Windows',
      'Linux',
    ]);
    expect(element.querySelector<HTMLButtonElement>(`${dialog} .button--danger`)!.disabled).toBe(
      true,
    );
    tiles()[1]!.click();
    await settle();
    press(`${dialog} .button--danger`);
    // After the refusal Linux is still chosen, so the second press needs no new click on a tile.
    await answer('games/5/remove-version', { message: 'A game keeps at least one build' }, 400);
    expect(game()).toMatchObject({ linuxVersion: '2', linuxFile: 'l.zip' });
    press(`${dialog} .button--danger`);
    expect(await answer('games/5/remove-version', {})).toEqual({ version: 'linux' });
    expect(game()).toMatchObject({ windowsVersion: '1', linuxVersion: '', linuxFile: null });
    expect(toasts).toEqual([expect.stringContaining('at least one'), 'Build deleted correctly']);
  });
});
