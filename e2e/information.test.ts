/*
 * Checks the pages that inform and explain: links beside long texts, the terms opened from the
 * registration form, the change of language in the footer, and the playground for styles. The
 * tests are independent of each other and share just the running site. They look at where the
 * reader ends up, by scroll position and focus, more than at the wording.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

test('every link beside a long text leads to its heading', async () => {
  for (const path of ['/faq', '/docs/game-jams', '/docs/game-news', '/docs/tessolin']) {
    const page = await site.visit(path);
    const linked = await page.$$eval(`qg-section-links a[href*="${path}#"]`, (links) =>
      links.map((link) => link.getAttribute('href')!.split('#')[1]),
    );
    const headings = await page.$$eval('.guide-text h2[id]', (found) => found.map(({ id }) => id));
    // Compares both lists in order, so a heading without a link, a link without a heading and a
    // swapped pair all fail, and the path tells which page it was.
    assert.deepEqual(linked, headings, path);
    await page.close();
  }
});

test('whoever registers can read the terms first', async () => {
  const form = await site.visit('/register');
  await form.locator('#nick').fill('Dora');
  // The listener is set before the click, since the new tab may open before the click has
  // returned.
  const opened = new Promise<Page | null>((resolve) => form.once('popup', resolve));
  await form.locator('a::-p-text(Terms and Conditions)').click();
  const page = (await opened)!;
  await page.waitForFunction(() => {
    const top = document.querySelector('#terms-and-conditions')?.getBoundingClientRect().top;
    // The heading has to be at the top of the window, with up to 100 pixels left for a header
    // above it.
    return top !== undefined && top >= 0 && top < 100;
  });
  await page.waitForSelector('.faq-link-active');
  const marked = await page.$$eval('.faq-link-active', (links) => links.map((a) => a.textContent));
  assert.deepEqual(marked, ['Terms and Conditions']);
  // The terms opened in a tab of their own, so the half-filled form must still hold what was
  // typed.
  assert.equal(await form.$eval('#nick', (field) => (field as HTMLInputElement).value), 'Dora');

  // The keyboard goes on where the visitor reads.
  await page.locator('.faq-link::-p-text(Privacy policy)').click();
  await page.waitForFunction(() => document.activeElement?.id === 'privacy-policy');
  await page.locator('footer a::-p-text(FAQ)').click();
  // Following a link to another page has to start at its top, not at the depth reached in the long
  // text.
  await page.waitForFunction(() => scrollY === 0);
  await page.locator('footer a::-p-text(Rules)').click();
  await page.waitForFunction(() => document.activeElement?.localName === 'main');
});

test('the footer leads to the other language', async () => {
  const page = await site.visit('/rules');
  await page.locator('#languages button').click();
  await page.locator('#languages ::-p-text(Español)').click();
  await page.waitForFunction(() => location.pathname.startsWith('/es'));
  await page.waitForSelector('footer ::-p-text(Reglas)');
});

test('the playground refuses what would break a page, and keeps the last good style', async () => {
  const page = await site.visit('/style-guide');
  const write = (block: string) => page.locator('textarea').fill(block);
  await write("{'color': 'red'}");
  await page.waitForSelector('.playground[style*="color: red"]');
  // One refused property rejects the whole block: the valid blue in it isn't applied either, and
  // the red from before stays.
  await write("{'height': '1px', 'color': 'blue'}");
  await page.waitForFunction(
    () =>
      document.querySelector('.message')?.textContent ===
      'height is an invalid CSS property. Sorry',
  );
  assert.ok(await page.$('.playground[style*="color: red"]'));
});
