/*
 * Checks which buttons a card offers for a given game, its state and what the library is doing.
 * The store is a plain object, so the tests see the card's own decisions and the calls it makes.
 */
import { TestBed } from '@angular/core/testing';
import { FakeSurroundings, game } from '../testing/fake-surroundings';
import { GameCardComponent } from './game-card.component';
import { UserGamesStore } from './user-games.store';

function start(builds: object, libraryState: string) {
  const store = {
    state: () => libraryState,
    isOffline: () => false,
    playGame: vi.fn(),
    installGame: vi.fn(),
  };
  // Comes before the component is created, which injects this store.
  new FakeSurroundings({ providers: [{ provide: UserGamesStore, useValue: store }] });
  const fixture = TestBed.createComponent(GameCardComponent);
  const show = async (state: object) => {
    // Replaces the whole state: a flag not named in a call is undefined and counts as false, even
    // if an earlier call had set it.
    fixture.componentRef.setInput('game', { ...game(7, builds), state });
    await fixture.whenStable();
  };
  const element: HTMLElement = fixture.nativeElement;
  const buttons = () => [...element.querySelectorAll<HTMLElement>('.actions button')];
  return { store, show, buttons, element };
}

it('plays what is installed, also when only the HTML build is still offered', async () => {
  const builds = { windowsFile: null, linuxFile: null, htmlFile: 'game.zip' };
  const { store, show, buttons } = start(builds, 'idle');
  // An installed native build decides the matter before `htmlFile` is looked at, so the card is
  // not about the HTML build.
  await show({ isInstalled: true });
  buttons()[0]!.click();
  expect(store.playGame).toHaveBeenCalledWith(7);
});

it('plays an HTML build that is installed while the other one is out of reach', async () => {
  const { store, show, buttons } = start({}, 'idle');
  // Set before the first `show`: this is no signal, so the card would not notice a later change by
  // itself.
  store.isOffline = () => true;
  await show({ isHtmlInstalled: true });
  expect(buttons().map(({ textContent }) => textContent.trim())).toEqual(['Play']);
});

it('offers nothing of a game that nobody gets any more, and says so', async () => {
  const { show, buttons, element } = start({ windowsFile: null, linuxFile: null }, 'idle');
  await show({ isInstalled: false });
  expect(buttons()).toHaveLength(0);
  expect(element.textContent).toContain('Not available right now');
  // `isWithheld` does not look at `isInstalling`, so the template has to hold the notice back.
  await show({ isInstalled: false, isInstalling: true });
  expect(element.textContent).not.toContain('Not available right now');
});

it('updates a game after the one that is being updated, and offers neither to play', async () => {
  const { store, show, buttons } = start({}, 'installing');
  // The library is busy with another game, but this one is not installing, paused or queued, so
  // `canUpdate` holds. With `isInstalling` below it no longer does.
  await show({ isInstalled: true, hasUpdate: true });
  buttons()[0]!.click();
  expect(store.installGame).toHaveBeenCalledWith(expect.objectContaining({ id: 7 }), false);
  await show({ isInstalled: true, hasUpdate: true, isInstalling: true });
  expect(buttons()).toHaveLength(0);
});
