import { TestBed } from '@angular/core/testing';
import { FakeSurroundings, game } from '../testing/fake-surroundings';
import { GameCardComponent } from './game-card.component';
import { UserGamesStore } from './user-games.store';

it('plays what is installed, also when only the HTML build is still offered', async () => {
  const playGame = vi.fn();
  const store = { state: () => 'idle', isOffline: () => false, playGame };
  new FakeSurroundings({ providers: [{ provide: UserGamesStore, useValue: store }] });
  const fixture = TestBed.createComponent(GameCardComponent);
  const builds = { windowsFile: null, linuxFile: null, htmlFile: 'game.zip' };
  fixture.componentRef.setInput('game', { ...game(7, builds), state: { isInstalled: true } });
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  element.querySelector<HTMLElement>('.button--play')!.click();
  expect(playGame).toHaveBeenCalledWith(7);
});
