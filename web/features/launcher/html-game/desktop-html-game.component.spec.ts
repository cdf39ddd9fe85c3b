/*
 * Drives the page for game 42 with the launcher's messages and the server's answers given by hand.
 * `play` stops once Play has been clicked and nothing has answered yet; a test then chooses which
 * side speaks first and watches the frame's address, which depends on both.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router, convertToParamMap } from '@angular/router';
import { AppConstants } from '@kernel/environment/app-constants';
import { FakeSurroundings, game } from '../testing/fake-surroundings';
import { DesktopHtmlGameComponent } from './desktop-html-game.component';

describe('DesktopHtmlGameComponent', () => {
  // The settings must be in place before the component is created, because its constructor already
  // looks up `42html`.
  async function play(settings: object) {
    const snapshot = { paramMap: convertToParamMap({ id: '42' }) };
    const around = new FakeSurroundings({
      providers: [{ provide: ActivatedRoute, useValue: { snapshot } }],
    });
    Object.assign(around.settings, settings);
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
    const fixture = TestBed.createComponent(DesktopHtmlGameComponent);
    fixture.autoDetectChanges();
    const element = fixture.nativeElement as HTMLElement;
    element.querySelector<HTMLElement>('.html-play-game')!.click();
    await vi.waitFor(() => expect(element.querySelector('.full-screen')).not.toBeNull());
    // Looks the frame up anew at each call. Undefined means there is no frame; one without an
    // address would give null.
    const source = () => element.querySelector('iframe')?.getAttribute('src');
    return { around, element, navigate, source };
  }

  it('plays the installed copy, also without a connection', async () => {
    const { around, navigate, source } = await play({ '42html': true });
    expect(around.sent).toEqual([['get-html-game-path', '42']]);
    await around.loseConnection('user-games/42');
    // The launcher has not told the path yet, so there is nothing to load.
    expect(source()).toBeUndefined();
    await around.say('html-game-path', 'about:blank#installed');
    expect(source()).toBe('about:blank#installed');
    expect(navigate).not.toHaveBeenCalled();
  });

  it('plays the platform’s copy when there is none', async () => {
    const { around, source } = await play({ '42html': false });
    expect(around.sent).toEqual([]);
    await around.answer('GET user-games/42', { game: game(42) });
    expect(source()).toBe(`${AppConstants.BUCKET}/games/html/42/data/index.html`);
  });

  it('plays the platform’s copy when the installed one is gone', async () => {
    const { around, source } = await play({ '42html': true });
    await around.answer('GET user-games/42', { game: game(42) });
    // The message carries no path: `isInstalled` falls back to false, and the game that arrived
    // earlier now gives the address.
    await around.say('html-game-path');
    expect(source()).toBe(`${AppConstants.BUCKET}/games/html/42/data/index.html`);
  });

  it('says that a game can’t be played without a connection, and tries again', async () => {
    const { around, source, element } = await play({});
    await around.loseConnection('user-games/42');
    // The store still says 'playing' from the first click, so the game starts after the retry
    // without another one.
    element.querySelector<HTMLElement>('qg-load-failed button')!.click();
    await around.answer('GET user-games/42', { game: game(42) });
    await vi.waitFor(() => expect(source()).toContain('/42/'));
  });

  it('leads to the page for lost addresses when there is no such game', async () => {
    const { around, navigate } = await play({});
    await around.answer('GET user-games/42', {}, 404);
    // This request goes out only after the first 404; both lists must lack the game before the
    // page is left.
    await around.answer('GET games/42', {}, 404);
    expect(navigate).toHaveBeenCalledWith(['404'], { replaceUrl: true });
  });
});
