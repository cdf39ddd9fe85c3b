/*
 * Takes a visitor through a game's page, from reading and downloading to voting and commenting,
 * and then checks that the keyboard focus follows what opens and closes there. What the page shows
 * is compared with what the API reports, read by `gameOnServer` before and after. Downloads land
 * in a temporary folder that lasts as long as the tests do.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { Site, logIn } from './support/site.ts';

let site: Site;
let folder: string;
before(async () => {
  site = await Site.start();
  folder = await mkdtemp(join(tmpdir(), 'quorvel-downloads-'));
});
after(async () => {
  await site.stop();
  await rm(folder, { recursive: true, force: true });
});

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

async function gameOnServer(): Promise<{ downloads: number; score: { positive: number } }> {
  const reply = await fetch(`${site.platform.settings.server}/api/games/deep-signal`);
  // The type refers back to this function's own result, so the shape of a game is written down
  // once.
  return ((await reply.json()) as { game: Awaited<ReturnType<typeof gameOnServer>> }).game;
}

/** Lets the browser keep what the page has it download, and waits for the next file. */
async function nextDownload(page: Page): Promise<string> {
  const session = await page.createCDPSession();
  await session.send('Browser.setDownloadBehavior', {
    behavior: 'allow',
    browserContextId: page.browserContext().id,
    downloadPath: folder,
    eventsEnabled: true,
  });
  // Filled when the download begins and handed out when it is completed, because the event for
  // progress doesn't carry the name.
  let name = '';
  session.on('Browser.downloadWillBegin', ({ suggestedFilename }) => (name = suggestedFilename));
  return new Promise((done) =>
    session.on('Browser.downloadProgress', ({ state }) => state === 'completed' && done(name)),
  );
}

test('a visitor reads about a game, downloads it, signs in, votes and comments', async () => {
  const gil = await site.register('Gil');
  // Later checks compare with these numbers plus one, so they don't depend on what the site starts
  // with.
  const before = await gameOnServer();
  const page = await site.visit('/games/deep-signal');
  await page.waitForSelector('app-game-description ::-p-text(You see nothing down there)');

  // Not awaited yet: it settles after a file has arrived, and the click that starts the file is
  // still to come.
  const download = nextDownload(page);
  await press(page, 'Download');
  await page.locator('app-game-downloads a ::-p-text(Linux)').click();
  assert.match(await download, /\.zip$/);
  assert.equal((await gameOnServer()).downloads, before.downloads + 1);

  await page.locator('app-comments a ::-p-text(Log in)').click();
  await logIn(page, gil);
  await page.locator('app-header ::-p-text(Gil)').wait();

  await page.goto(site.address('/games/deep-signal'));
  await press(page, 'I like it');
  // The button changes its name after the vote. Asking the server before that could still give the
  // old count.
  await page.locator('::-p-aria([name="Remove my vote"])').wait();
  assert.equal((await gameOnServer()).score.positive, before.score.positive + 1);
  await page.locator('.ql-editor').click();
  await page.keyboard.type('I can hear it.');
  await press(page, 'Send');
  await page.waitForSelector('app-comment-card ::-p-text(I can hear it.)');

  // After a reload, the comment and the vote can't come from the memory of the page, so they must
  // have been stored.
  await page.reload();
  await page.waitForSelector('app-comment-card ::-p-text(I can hear it.)');
  await page.waitForSelector('app-game-votes [aria-pressed=true] ::-p-text(I like it)');
});

test('the keyboard goes on where something has opened or closed', async () => {
  const page = await site.visit('/games/deep-signal', { as: await site.demoAccount('developer') });
  const enter = async (name: string) => {
    const button = `::-p-aria([name="${name}"][role="button"])`;
    await page.waitForSelector(button);
    await page.focus(button);
    await page.keyboard.press('Enter');
  };
  // Waits instead of looking once, since the focus may move a moment after the key.
  const holdsFocus = (selector: string) =>
    page.waitForFunction((wanted) => document.activeElement?.matches(wanted), {}, selector);

  await enter('Download');
  await holdsFocus('app-game-downloads a');
  // Opening a field must lead the focus into its control, and cancelling must lead it back to the
  // button with the same label: 'Edit the title' goes to the input and returns to that button.
  for (const [field, control] of [
    ['Edit the cover', 'app-cover-form input'],
    ['Edit the title', 'app-field-form input'],
    ['Edit the description', 'app-field-form .ql-editor'],
  ] as const) {
    await enter(field);
    await holdsFocus(control);
    await enter('Cancel');
    await holdsFocus(`[aria-label="${field}"]`);
  }
  // In Safari, the page's whole content gets it when a button is clicked.
  await page.focus('main');
  // A click made by script doesn't move the focus, so it stays on `main`, as in Safari.
  await page.$eval('[aria-label="Edit the title"]', (button) => (button as HTMLElement).click());
  await holdsFocus('app-field-form input');
  // Who scrolls on while it is being saved stays there.
  await page.evaluate(() => {
    // Both steps run in one go, so the scroll comes before the page can react to an answer from
    // the server.
    document.querySelector<HTMLElement>('app-edit-actions .button--primary')!.click();
    scrollTo(0, 900);
  });
  await page.waitForSelector('[aria-label="Edit the title"]');
  // Slightly less than the 900 scrolled to, which allows for small shifts but not for a jump back
  // to the title.
  assert.ok(await page.evaluate(() => scrollY > 800));

  await page.locator('app-comment-form .ql-editor').click();
  await page.keyboard.type('Thank you all.');
  await enter('Send');
  await holdsFocus('app-comment-form');

  // Three quick clicks and then two: whatever the extra ones do, the focus must end up in the
  // report.
  await page.locator('[aria-label="Open menu"]').click({ count: 3 });
  await page.locator('.menu-entry ::-p-text(Report bug)').click({ count: 2 });
  await holdsFocus('#bug');
});
