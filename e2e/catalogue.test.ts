/*
 * Leads visitors through the lists of games by link, search box, keyboard and history, and checks
 * what they see against the address of the page. The tests share one site, but each opens pages of
 * its own. Covers are compared by the alternative texts of their pictures, and since lists change
 * without a new page, the tests wait for the right number of covers before they compare.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

const covers = (page: Page) =>
  page.$$eval('qg-cover-card .whole img', (images) => images.map((image) => image.alt));

/** Waits until the list holds that many games. */
const count = (page: Page, games: number) =>
  page.waitForFunction(
    (wanted) => document.querySelectorAll('qg-cover-card').length === wanted,
    {},
    games,
  );

test('the way from the home page to a shelf of games and an engine', async () => {
  const page = await site.visit('/home', { language: 'es', width: 390 });
  await page.waitForSelector('a[href$="/games/lantern-drift"] img[alt="home banner"]');
  assert.equal((await page.$$('qg-game-card')).length, 3);
  await page.locator('::-p-text(Ver post completo)').click();

  await page.locator('::-p-text(Continuar explorando)').click();
  await page.locator('::-p-text(Mejor valorados)').click();
  await page.waitForSelector('.list qg-game-card ::-p-text(Rain on Vela Street)');
  // The shelf stays empty until it is scrolled into sight, so a visitor who doesn't get that far
  // loads none of its games.
  assert.equal(await page.$('app-shelf qg-game-card'), null);
  await page.$eval('app-shelf', (shelf) => shelf.scrollIntoView());
  await page.waitForSelector('app-shelf qg-game-card');

  await page.locator('::-p-text(Hechos con Unreal Engine)').click();
  await page.waitForSelector('qg-cover-card img[alt="Tidewatch"]');
  assert.equal(await page.title(), 'Juegos hechos con Unreal Engine - Quorvel Games');
});

test('the arrow keys lead through more results than the window has room for', async () => {
  const page = await site.visit('/home');
  await page.setViewport({ width: 1440, height: 500 });
  await page.locator('[aria-label="Search games"]').fill('the');
  // Waits for at least three results, since fewer would fit the low window and leave nothing to
  // scroll to.
  const results = await page.waitForSelector('.results:has(.result + .result + .result)');
  for (let step = 0; step < 3; step++) await page.keyboard.press('ArrowDown');
  const chosen = await results!.waitForSelector('.result:last-of-type.selected');
  // At least nine tenths of the chosen result must be in sight, so the list has to scroll along
  // with the arrow keys.
  assert.ok(await chosen!.isIntersectingViewport({ threshold: 0.9 }));

  // Who types on has another game in mind than the chosen one.
  await page.keyboard.press('ArrowUp');
  await page.setRequestInterception(true);
  page.on('request', (request) => {
    // On a slow line, the loader hides what was found before.
    if (!request.url().includes('/games/search')) void request.continue();
  });
  await page.keyboard.type(' moon');
  await page.keyboard.press('ArrowDown');
  await page.waitForSelector('app-menu qg-loader');
  // No new results have come, so Enter must search for what was typed, "the moon", and not open
  // the game chosen earlier.
  await page.keyboard.press('Enter');
  await page.waitForFunction(() => location.search.endsWith('title=the%20moon'));
});

test('whoever has clicked on Explore scrolls by keyboard without its panel', async () => {
  const page = await site.visit('/home');
  await page.locator('app-menu a[href$="/explore"]').click();
  await page.waitForSelector('app-games');
  // The pointer leaves the link first, so that it can't be what holds the panel open.
  await page.mouse.move(900, 700);
  await page.keyboard.press('ArrowDown');
  await page.waitForSelector('.explore-panel', { hidden: true });
});

test('a search can be narrowed, gone back on and passed on', async () => {
  const page = await site.visit('/games?order=desc&orderBy=launchDate&genres=26');
  const horror = await covers(page);
  assert.ok(horror.length > 0);

  await page.locator('label ::-p-text(Puzzle)').click();
  await page.waitForFunction(() => location.search.includes('genres=26,32'));
  await page.waitForNetworkIdle();
  const both = await covers(page);
  // A second genre adds games: the list holds those of either genre, not just those of both.
  assert.ok(both.length > horror.length);

  // The first three characters of the path are the language, as in "/en/games", and are cut off to
  // get a path of the kind that is passed to visit elsewhere.
  const shared = await site.visit(
    new URL(page.url()).pathname.slice(3) + new URL(page.url()).search,
  );
  assert.deepEqual(await covers(shared), both);

  // Going back must undo the choice of the genre, and going forward must bring it again, with the
  // list following the address each time.
  await page.goBack();
  await count(page, horror.length);
  assert.deepEqual(await covers(page), horror);
  await page.goForward();
  await count(page, both.length);
  await page.goBack();
  await count(page, horror.length);

  // A link of the menu to the very address by which the page was entered.
  await page.locator('label ::-p-text(Puzzle)').click();
  await count(page, both.length);
  // The end of the query tells the menu's link from others: "genres=26" fits, "genres=26,32"
  // doesn't. If there were no such link, nothing would be clicked and the wait below would fail.
  await page.evaluate(() =>
    [...document.querySelectorAll('a')].find((link) => link.search.endsWith('genres=26'))?.click(),
  );
  await count(page, horror.length);
});

test('the notice about cookies takes no press that is meant for the page', async () => {
  const page = await site.visit('/games', { width: 390 });
  // Without this cookie the notice appears on the next load.
  await page.deleteCookie({ name: 'cookieconsent_status', url: page.url() });
  await page.reload({ waitUntil: 'networkidle2' });
  await page.waitForSelector('app-cookie-banner section');
  // These clicks press the mouse at the middle of the element, so a notice lying over it would
  // catch them.
  await page.click('.toggle');
  await page.click('.show');
  await page.waitForSelector('.show', { hidden: true });

  // Nor does it hide what the keyboard leads to.
  await page.keyboard.press('Tab');
  await page.waitForSelector('app-cookie-banner section', { hidden: true });

  // It makes way for whoever fills in a form, and is back as soon as they press a button under it.
  await page.goto(site.address('/login'), { waitUntil: 'networkidle2' });
  const button = await page.waitForSelector('main form button:not([type])');
  const { y, height } = (await button!.boundingBox())!;
  // Makes the window end 20 pixels below the button: one that starts at 500 and is 40 high gets a
  // window of 560. That puts the button where the notice returns.
  await page.setViewport({ width: 390, height: Math.ceil(y + height + 20) });
  await page.type('main form input', 'nobody@example.com');
  const answer = page.waitForResponse((response) => response.url().endsWith('/auth/login'));
  await page.type('main form input[type=password]', 'wrong-word');
  // The pause between press and release gives the notice time to come back in between, and the
  // click must still count.
  await button!.click({ delay: 50 });
  // Any answer will do, even a refusal: it proves that the form was sent.
  await answer;
});
