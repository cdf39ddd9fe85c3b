/*
 * Plays through a seeded jam as one player, from joining to a stored vote, and then checks the
 * tabs of a jam whose address resembles one of them. Both tests share a site and write to its
 * database while pages are open, so that bans, dates and categories change under a player's hands.
 * What the page shows afterwards tells whether it has kept the player's input and taken in the
 * change.
 */
import assert from 'node:assert/strict';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { after, before, test } from 'node:test';
import type { ElementHandle, Page } from 'puppeteer-core';
import { Site, type Account } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

/** Changes rows behind the server's back: time passes slowly, and approval is another story. */
function change(sql: string, ...values: (string | number)[]): void {
  const database = new DatabaseSync(join(site.platform.settings.data, 'platform.db'));
  // The server has the same file open. Rather than fail at once on a locked database, a statement
  // waits up to five seconds for its turn.
  database.exec('PRAGMA busy_timeout = 5000');
  database.prepare(sql).run(...values);
  database.close();
}

function publishGame({ email }: Account, title: string): void {
  const columns =
    'shortDescription, description, requirements, engine, technologies, genres, cover';
  change(
    `INSERT INTO games (developerId, title, launchDate, isPublished, ${columns})
     SELECT (SELECT id FROM users WHERE email = ?), ?, ?, 1, ${columns} FROM games WHERE id = 1`,
    email,
    title,
    new Date().toISOString(),
  );
}

test('a player joins a jam, submits a game, and rates another once voting has begun', async () => {
  const ida = await site.register('Ida');
  change('UPDATE users SET isEmailVerified = 1 WHERE email = ?', ida.email);
  publishGame(ida, 'Press Here');

  const page = await site.visit('/jams', { as: ida });
  await page.locator('app-jam-card a ::-p-text(One Button Jam)').click();
  // A bare year is enough: as text or as a date, 2999 lies after today and 2000 before it. The ban
  // can so be set and ended while the page stays open.
  const banUntil = (year: string) =>
    change('UPDATE users SET bannedUntil = ? WHERE email = ?', year, ida.email);
  banUntil('2999');
  await press(page, 'Join');
  await page.waitForSelector('::-p-text(Banned users)');
  banUntil('2000');
  await press(page, 'Join');
  await press(page, 'Submit game');
  await page.locator('submit-game-dialog qg-dropdown').click();
  await page.locator('submit-game-dialog ::-p-text(Press Here)').click();
  await page.locator('::-p-aria([name="What does your button do?"])').fill('Everything');
  await page.locator('submit-game-dialog ::-p-text(Yes)').click();
  await press(page, 'Submit');
  await page.waitForSelector('::-p-text(Thanks for your submission!)');

  const [yesterday, tomorrow] = [-1, 1].map((days) =>
    new Date(Date.now() + days * 86_400_000).toISOString(),
  );
  // ?1 is bound once and used twice, so submissions end at the very moment voting begins, a day
  // ago; ?2 is tomorrow.
  change(
    "UPDATE jams SET endDate = ?1, votingStart = ?1, votingEnd = ?2 WHERE url = 'one-button-jam'",
    yesterday!,
    tomorrow!,
  );
  await page.reload({ waitUntil: 'networkidle2' });
  await page.locator('::-p-aria([name="Vote now"])').click();
  await page.waitForSelector('app-submission-card ::-p-text(Press Here)');
  const cards = await page.$$('app-submission-card');
  const [other, card] = [cards[0]!, cards.at(-1)!];
  const starsIn = (shown: ElementHandle) =>
    shown.$$eval('qg-star-rating', (all) =>
      all.map((stars) => stars.getAttribute('aria-valuenow')),
    );
  for (const rated of [other, card]) {
    const stars = await rated.$$('.area');
    // The right half of the fourth star, then of the second one in the next category.
    for (const star of [stars[3]!, stars[6]!]) {
      // Each category has five areas, so index 3 is the fourth star of the first and index 6 the
      // second star of the next. At 0.8 of the width the click lands in the right half.
      const { width } = (await star.boundingBox())!;
      await star.click({ offset: { x: width * 0.8, y: 5 } });
    }
  }
  // Meanwhile a host puts the categories into another order: the stars go with theirs.
  change(
    `UPDATE jams SET votingCategories = (SELECT json_group_array(value) FROM
       (SELECT value FROM json_each(votingCategories) ORDER BY key DESC))
     WHERE url = 'one-button-jam'`,
  );
  // Sends the stars under the old order of categories. The page has to report the change and turn
  // 4 and 2 into 2 and 4, on the other card as well, which hasn't been sent at all.
  await (await card.$('button'))!.click();
  await page.waitForSelector('::-p-text(The hosts have just changed this voting)');
  await page.waitForNetworkIdle();
  assert.deepEqual([await starsIn(other), await starsIn(card)], Array(2).fill(['2', '4']));

  const loadedAnew = page.waitForResponse((reply) => reply.url().includes('/submissions?'));
  await (await card.$('button'))!.click();
  await page.waitForSelector('::-p-text(Game voted!)');
  await (await loadedAnew).text();
  await page.waitForNetworkIdle();
  // The list was loaded anew after the vote, yet these unsent stars must survive.
  assert.deepEqual(await starsIn(other), ['2', '4']);

  await page.reload({ waitUntil: 'networkidle2' });
  // Matches only once a single app-root is left in the document, so the cards aren't read while
  // there are two of them.
  await page.waitForSelector('app-root:only-of-type app-submission-card ::-p-text(Voted)');
  const voted = (await page.$$('app-submission-card')).at(-1)!;
  const text = await voted.evaluate((element) => element.textContent);
  assert.match(text, /Voted/);
  assert.deepEqual(await starsIn(voted), ['2', '4']);
});

test('the tabs of a jam leave the window where it is, whatever the jam is called', async () => {
  // The new address begins like the name of a tab, and must not make the page take Submissions for
  // the open one.
  change("UPDATE jams SET url = 'submissions-only' WHERE url = 'rainy-window-jam'");
  const page = await site.visit('/jams/submissions-only');
  const open = () => page.$eval('nav [aria-current="page"].button', (tab) => tab.textContent);
  assert.equal(await open(), 'Information');

  await page.evaluate(() => scrollTo(0, 400));
  await page.locator('a::-p-text(Submissions)').click();
  await page.waitForSelector('app-submission-card');
  assert.equal(await page.evaluate(() => scrollY), 400);

  const video = '<iframe src="https://www.youtube.com/embed/a"></iframe>';
  // In SQL, || appends text. The video has to appear on the way back to the tab, without a reload
  // of the page.
  change("UPDATE jams SET text = text || ? WHERE url = 'submissions-only'", video);
  await page.locator('nav a::-p-text(Information)').click();
  await page.waitForSelector('app-jam-details iframe');
});
