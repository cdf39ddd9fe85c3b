/*
 * Plays the canvas game in a browser and judges it by its pixels, as there are no elements to look
 * for inside the picture. The red heart that marks the current choice serves as the probe: a test
 * sends keys, a gamepad or a finger, then waits until the heart is where it should be. Each test
 * opens a page of its own.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'puppeteer-core';
import { Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

/** Whether the heart is at a place of the picture; runs in the page. */
function isHeartAt(x: number, y: number): boolean {
  // Puppeteer sends the function's source to the page, so it can't use anything declared outside
  // its own body.
  const canvas = document.querySelector<HTMLCanvasElement>('#minigameCanvas');
  const context = canvas?.getContext('2d');
  if (!canvas || !context) return false;
  // Places are given for a picture of 640 by 480. On a canvas of 1600 by 960 the scale is 2 and
  // the left margin 160, so (68, 260) is read at (296, 520).
  const scale = canvas.height / 480;
  // There may be touch controls on both sides.
  const left = (canvas.width - 640 * scale) / 2;
  // The defaults stand for a colour that isn't the heart's, so a missing value counts as no.
  const [red = 0, green = 255] = context.getImageData(left + x * scale, y * scale, 1, 1).data;
  return red > 200 && green < 120;
}

const waitForHeart = (page: Page, x: number, y: number) =>
  page.waitForFunction(isHeartAt, { polling: 50 }, x, y);

/** Where the heart marks an entry of the main menu. */
const cursorAt = (entry: number) => [68, 260 + entry * 40] as const;
const waitForCursor = (page: Page, entry: number) => waitForHeart(page, ...cursorAt(entry));

test('the game takes the arrow keys, stops when it is left, and starts afresh', async () => {
  const page = await site.visit('/minigame');
  const robots = () => page.$$eval('meta[name="robots"]', (tags) => tags.length);
  await waitForCursor(page, 0);
  assert.equal(await robots(), 1);
  await page.keyboard.press('ArrowDown');
  await waitForCursor(page, 1);
  assert.equal(await page.evaluate(() => scrollY), 0);

  await page.locator('a[href$="/rules"]').click();
  await page.waitForFunction(() => location.pathname.endsWith('/rules'));
  assert.equal(await robots(), 0);
  // Passed as text, since bossFight is a global of the page that TypeScript doesn't know here.
  assert.equal(await page.evaluate('bossFight.runtime.suspended'), true);

  await page.goBack();
  await waitForCursor(page, 0);
  // Up from the first entry wraps round to the last, which is number 2.
  await page.keyboard.press('ArrowUp');
  await waitForCursor(page, 2);
  await page.close();
});

test('a gamepad steers, and brings the picture into a low window', async () => {
  const page = await site.visit('/minigame');
  await page.setViewport({ width: 1280, height: 560 });
  await waitForCursor(page, 0);
  await page.evaluate(() => {
    const buttons = Array.from({ length: 17 }, (_, index) => ({ pressed: index === 13 }));
    // The same object is returned at each call, so to the game the button, down on a standard
    // gamepad, stays held.
    const gamepad = { index: 0, connected: true, mapping: 'standard', axes: [0, 0], buttons };
    navigator.getGamepads = () => [gamepad as unknown as Gamepad];
  });
  await waitForCursor(page, 1);
  const below = await page.$eval(
    '#minigameCanvas',
    (canvas) => canvas.getBoundingClientRect().bottom - innerHeight,
  );
  assert.ok(below <= 0, `${below} pixels are below the window`);
  await page.close();
});

test('the first finger chooses what it touches, though the controls make the picture smaller', async () => {
  const page = await site.visit('/minigame');
  await page.setViewport({ width: 1440, height: 1130 });
  // The picture grows a moment after the window.
  await page.waitForSelector('#minigameCanvas[width="1280"]');
  await waitForCursor(page, 0);
  const client = await page.createCDPSession();
  await client.send('Emulation.setTouchEmulationEnabled', { enabled: true });
  // The width gives the scale both ways. At 1280 pixels the finger lands 240 to the right and 604
  // down, on entry 1, whose heart is at height 300.
  const [x, y] = await page.$eval('#minigameCanvas', (canvas) => {
    const { left, top, width } = canvas.getBoundingClientRect();
    return [left + (width * 120) / 640, top + (width * 302) / 640] as const;
  });
  await page.touchscreen.tap(x, y);
  // The list of attacks.
  await waitForHeart(page, 36, 88);
  await page.close();
});

test('a fight waits for a player who was called away', async () => {
  const page = await site.visit('/minigame');
  await waitForCursor(page, 0);
  await page.keyboard.press('ArrowDown');
  await waitForCursor(page, 1);
  await page.keyboard.press('Enter');
  await waitForHeart(page, 36, 88);
  await page.keyboard.press('Enter');
  await wait(500);
  await page.evaluate(() => {
    // Hides the page and shows it again. The property has to be configurable, or defining it a
    // second time would throw.
    for (const value of [true, false]) {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });
  // Seconds of a fight in which the boss speaks and breathes.
  const picture = () => page.$eval('canvas', (canvas) => canvas.toDataURL());
  await wait(500);
  // Two equal pictures half a second apart mean that the fight stands still, though the page is
  // visible again.
  const before = await picture();
  await wait(500);
  assert.equal(await picture(), before);
  // Whatever is pressed only goes on, also the key that would leave for the main menu.
  await page.keyboard.press('Escape');
  await wait(500);
  assert.notEqual(await picture(), before);
  assert.equal(await page.evaluate(isHeartAt, ...cursorAt(0)), false);
  await page.close();
});
