/*
 * Renders the download section against a hand-made store and launcher channel, and checks which
 * links it offers, that downloads are counted, and what the launcher is sent when a game is added.
 * The show function builds each case from the game's builds and a few flags; the mocks and the
 * ownership signal are shared by the tests, so it resets them first.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IpcService } from '@kernel/desktop/ipc.service';
import { AppConstants } from '@kernel/environment/app-constants';
import { GameDetailsStore } from '../game-details.store';
import { GameDownloadsComponent } from './game-downloads.component';

const folder = `${AppConstants.BUCKET}/games`;
const game = {
  id: 5,
  title: 'Comet',
  cover: 'c-large.webp',
  images: ['i-large.webp'],
  developer: { id: 7 },
};

describe('GameDownloadsComponent', () => {
  let element: HTMLElement;
  const incrementGameDownloads = vi.fn();
  const send = vi.fn();
  const hasGameInAccount = signal(false);

  async function show(
    builds: object,
    { isDesktop = false, isPendingGame = false, isInstalled = false } = {},
  ) {
    // Without this, calls from an earlier case would be counted in the next one, and the game
    // would already be owned.
    vi.clearAllMocks();
    hasGameInAccount.set(false);
    const store = {
      game: signal({ ...game, ...builds }),
      isDesktop: signal(isDesktop),
      isPendingGame: signal(isPendingGame),
      permissions: { hasGameInAccount },
      incrementGameDownloads,
      // Answers at once with success, and marks the game as owned before the callback runs.
      addGameToAccount: ({ onSuccess }: { onSuccess: () => void }) => {
        hasGameInAccount.set(true);
        onSuccess();
      },
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: GameDetailsStore, useValue: store },
        { provide: IpcService, useValue: { send, get: () => isInstalled } },
      ],
    });
    const fixture = TestBed.createComponent(GameDownloadsComponent);
    element = fixture.nativeElement;
    await fixture.whenStable();
    return fixture;
  }

  // The href property gives the resolved address, so a space in a file name appears as %20.
  const links = () => [...element.querySelectorAll('a')].map(({ href }) => href);

  it.each([
    ['a single build at once', { windowsFile: 'a b.zip' }, [`${folder}/5/windows/a%20b.zip`]],
    [
      'an HTML build at once when it may be downloaded',
      { htmlFile: 'a.zip', htmlDownloadable: true },
      [`${folder}/html/5/a.zip`],
    ],
    ['nothing of a game that only plays here', { htmlFile: 'a.zip' }, []],
  ])('offers %s', async (_name, builds, expected) => {
    await show(builds);
    expect(links()).toEqual(expected);
    // With one build there is nothing to choose, hence no button to open a list.
    expect(element.querySelector('button')).toBeNull();
  });

  it('lets players choose among several builds, and counts what they take', async () => {
    const fixture = await show({ linuxFile: 'l.zip', macFile: 'm.zip', htmlFile: 'h.zip' });
    element.querySelector('button')!.click();
    await fixture.whenStable();
    // The HTML build is missing since it is not marked as downloadable, yet it counts as a build,
    // so three builds leave two links.
    expect(links()).toEqual([`${folder}/5/mac/m.zip`, `${folder}/5/linux/l.zip`]);

    const link = element.querySelector('a')!;
    // Keeps the click from leading the test's page away to the file.
    link.addEventListener('click', (event) => event.preventDefault());
    link.click();
    expect(incrementGameDownloads).toHaveBeenCalledOnce();
  });

  it.each([
    ['with what it shows offline', false, [['storage-game-status', 5]]],
    ['where it stays installed', true, []],
  ])('adds the game to the library of the launcher, %s', async (_name, isInstalled, expected) => {
    // Each picture is answered with the last 12 characters of its address, which is just the
    // length of "c-large.webp". The offline record must therefore contain that name in base64.
    vi.stubGlobal('fetch', async (address: string) => new Response(address.slice(-12)));
    const fixture = await show({ linuxFile: 'l.zip' }, { isDesktop: true, isInstalled });
    element.querySelector('button')!.click();
    await vi.waitFor(() => expect(send).toHaveBeenCalled());
    await fixture.whenStable();
    expect(element.textContent.trim()).toBe('ADDED');
    // The first message carries the record; whatever was sent after it is kept as notices.
    const [[, record], ...notices] = send.mock.calls as [[string, object], ...unknown[]];
    expect(record).toMatchObject({
      id: 5,
      developer: 7,
      cover: expect.stringContaining(btoa('c-large.webp')),
      images: [expect.stringContaining(btoa('i-large.webp'))],
      linuxFile: 'l.zip',
      windowsFile: null,
    });
    // A game that the launcher reports as installed gets no status message, so that its state is
    // not overwritten.
    expect(notices).toEqual(expected);
    vi.unstubAllGlobals();
  });
});
