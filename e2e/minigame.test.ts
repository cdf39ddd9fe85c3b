import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

/** Waits until the heart marks an entry of the main menu. */
async function waitForCursor(page: Page, entry: number): Promise<void> {
  await page.waitForFunction(
    (y) => {
      const canvas = document.querySelector<HTMLCanvasElement>('#minigameCanvas');
      const context = canvas?.getContext('2d');
      if (!canvas || !context) return false;
      const scale = canvas.width / 640;
      const [red = 0, green = 255] = context.getImageData(68 * scale, y * scale, 1, 1).data;
      return red > 200 && green < 120;
    },
    { polling: 50 },
    260 + entry * 40,
  );
}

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
  assert.equal(await page.evaluate('bossFight.runtime.suspended'), true);

  await page.goBack();
  await waitForCursor(page, 0);
  await page.keyboard.press('ArrowUp');
  await waitForCursor(page, 2);
  await page.close();
});
