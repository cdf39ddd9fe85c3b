/*
 * Takes a new developer the whole way from an unconfirmed email address to a submitted game that
 * can be played before its approval. The archive is written to a temporary folder first, because
 * the wizard picks it as a file. The steps build on each other: the mailed link opens the wizard,
 * and the address of the submitted game serves the last check with a signed-out visitor.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { zipOf } from '../server/testing/games.ts';
import { mailedLink } from './support/mails.ts';
import { Site, logIn } from './support/site.ts';
import { addBuild, describeGame } from './support/upload-wizard.ts';

let site: Site;
let folder: string;
before(async () => {
  site = await Site.start();
  folder = await mkdtemp(join(tmpdir(), 'quorvel-new-game-'));
});
after(async () => {
  await site.stop();
  await rm(folder, { recursive: true, force: true });
});

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

test('a developer submits a game, and plays it while it waits for approval', async () => {
  const build = { 'index.html': '<title>Kite</title><h1>Up it goes</h1>' };
  await writeFile(join(folder, 'kite.zip'), await zipOf(build));

  const kim = await site.register('Kim');
  const page = await site.visit('/upload', { as: kim });
  await page.locator('app-upload ::-p-aria([name="verify your email"])').click();
  await press(page, 'Send verification email');
  await page.locator('::-p-text(Confirmation email has been sent)').wait();
  // The mail is looked up just once and its absence is an error, so the message about the sent
  // mail has to be awaited first.
  await page.goto(await mailedLink(site, kim.email));
  await page.locator('app-verify-email h1').wait();
  await page.goto(site.address('/upload'));

  await describeGame(page, folder, 'Kite');
  // Three presses lead from step 5 back to step 2, and three more return to step 5. The
  // description must still be there in between.
  for (let step = 5; step > 2; step--) await press(page, 'Previous');
  await page.locator('#description ::-p-text(All about the wind)').wait();
  for (let step = 2; step < 5; step++) await press(page, 'Next');
  await addBuild(page, 'html', join(folder, 'kite.zip'));
  await press(page, 'SEND');

  await page.locator('app-game-details ::-p-text(waiting to be approved)').wait();
  assert.match(page.url(), /\/games\/\d+\?isPendingGame=true$/);
  await page.locator('app-game-description ::-p-text(All about the wind)').wait();
  await press(page, 'Play game');
  // The game runs in a frame of its own, so its heading cannot be found through the page itself.
  const frame = await page.waitForFrame((frame) => frame.url().includes('/pending-games-html/'));
  await frame.waitForSelector('h1 ::-p-text(Up it goes)');

  // Whoever follows the link before signing in comes back to it afterwards.
  const { pathname, search } = new URL(page.url());
  // The paths given to visit carry no language: /en/games/12 becomes /games/12, followed by the
  // same query.
  const signedOut = await site.visit(pathname.replace('/en', '') + search);
  await logIn(signedOut, kim);
  await signedOut.locator('app-game-description ::-p-text(All about the wind)').wait();
});
