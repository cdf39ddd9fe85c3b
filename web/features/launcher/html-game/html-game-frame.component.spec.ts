/*
 * Renders the frame of game 7 in a real browser, so that sizes, colours and focus are measured
 * rather than assumed. `start` sets the inputs and waits for the first rendering; the tests then
 * click Play, answer the request that counts it, and look at the frame. Pending games are the
 * exception, as they send no such request.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';
import { AppConstants } from '@kernel/environment/app-constants';
import { FakeSurroundings } from '../testing/fake-surroundings';
import { HtmlGameFrameComponent } from './html-game-frame.component';

describe('HtmlGameFrameComponent', () => {
  async function start(inputs: object = {}) {
    // The sizes expected below depend on this width: a game without a resolution fills it.
    await page.viewport(1600, 1000);
    const around = new FakeSurroundings();
    const fixture = TestBed.createComponent(HtmlGameFrameComponent);
    const given = {
      gameId: 7,
      gameImage: 'a-large-b-large.webp',
      cssEdition: false,
      isPendingGame: false,
      trustedCSS: { playButton: { color: 'rgb(1, 2, 3)' } },
      trustedCSSEdit: {
        htmlGameBackground: { 'background-color': 'rgb(4, 5, 6)' },
        playButton: { background: '#000' },
      },
      ...inputs,
    };
    // The inputs are required, so they must be set before the first rendering, which would throw
    // without them.
    Object.entries(given).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // Despite the `!` this is null when nothing matches; the tests for absent elements rely on
    // that.
    const find = (selector: string) => element.querySelector<HTMLElement>(selector)!;
    return { around, fixture, find, container: find('.html-game-container') };
  }

  // 1280x720 is taken literally. The empty text gives no resolution, so the game takes the 1600
  // pixels of the window, and 900 is the height at 16:9.
  it.each([
    ['1280x720', 1280, 720],
    ['', 1600, 900],
  ])('gives a game made for %j its room', async (gameResolution, width, height) => {
    const { container } = await start({ gameResolution });
    expect([container.offsetWidth, container.offsetHeight]).toEqual([width, height]);
    // Only the last "large" of the name gives way to "medium"; the one inside the name stays.
    expect(getComputedStyle(container).backgroundImage).toContain('a-large-b-medium.webp');
  });

  it('follows the developer’s styles, and those being edited', async () => {
    const { container, find, fixture } = await start();
    expect(getComputedStyle(find('.html-play-game')).color).toBe('rgb(1, 2, 3)');
    // The edited look replaces the other one whole. It names no colour for the button, so rgb(1,
    // 2, 3) must not linger.
    fixture.componentRef.setInput('cssEdition', true);
    await fixture.whenStable();
    // Dark words would not be seen on it.
    expect(getComputedStyle(find('.html-play-game')).color).toBe('oklch(0.97 0 0)');
    expect(getComputedStyle(container).backgroundColor).toBe('rgb(4, 5, 6)');
  });

  it('plays the game, even when the play is not counted', async () => {
    // The failed count is logged on purpose; this keeps it out of the test's output.
    vi.spyOn(console, 'error').mockReturnValue();
    const { around, find } = await start();
    find('.html-play-game').click();
    await around.answer('PUT games/7/increment-plays', {}, 500);
    const address = `${AppConstants.BUCKET}/games/html/7/data/index.html`;
    expect(find('iframe').getAttribute('src')).toBe(address);
    expect(find('a').getAttribute('href')).toBe(address);
    expect(find('.html-play-game')).toBeNull();
  });

  it('gives the keys to the game, unless its player writes elsewhere meanwhile', async () => {
    const { around, find } = await start();
    find('.html-play-game').click();
    await around.answer('PUT games/7/increment-plays', {});
    const comment = document.body.appendChild(document.createElement('textarea'));
    comment.focus();
    // Loading is announced by hand, so the focus can be checked at a known moment: first with the
    // text field in use, then without it.
    find('iframe').dispatchEvent(new Event('load'));
    expect(document.activeElement).toBe(comment);
    comment.remove();
    find('iframe').dispatchEvent(new Event('load'));
    expect(document.activeElement).toBe(find('iframe'));
  });

  it.each([true, false])('offers the full screen where there is one: %s', async (isThere) => {
    // Must come before `start`, because the player reads this once, when it is created.
    vi.spyOn(document, 'fullscreenEnabled', 'get').mockReturnValue(isThere);
    const { around, find } = await start();
    find('.html-play-game').click();
    await around.answer('PUT games/7/increment-plays', {});
    expect(find('.full-screen') !== null).toBe(isThere);
  });

  it('counts no play of a waiting game, whose number a published one may have', async () => {
    const { fixture, find } = await start({ isPendingGame: true });
    find('.html-play-game').click();
    await fixture.whenStable();
    const address = `${AppConstants.BUCKET}/pending-games-html/7/data/index.html`;
    expect(find('iframe').getAttribute('src')).toBe(address);
    TestBed.inject(HttpTestingController).expectNone(({ method }) => method === 'PUT');
  });
});
