/*
 * Works in the administration panel as the demo admin and then checks the result where others meet
 * it: on the home page, in the launcher, through the server's API or on an event's page. open()
 * brings up a view, press() and pick() operate it, and call() sends requests as some other
 * account, past the panel. The tests share one site and one temporary folder, so what one of them
 * creates is still there for the next.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { pictureFile } from '../server/testing/forms.ts';
import { zipOf } from '../server/testing/games.ts';
import { tokenData } from '../server/testing/test-platform.ts';
import { Launcher, endGame } from './support/launcher.ts';
import { type Account, Site } from './support/site.ts';

let site: Site;
let folder: string;
before(async () => {
  site = await Site.start();
  folder = await mkdtemp(join(tmpdir(), 'quorvel-administration-'));
});
after(async () => {
  await site.stop();
  await rm(folder, { recursive: true, force: true });
});

/**
 * Finds a button by the name that a screen reader would announce. The locator waits until the
 * button can be clicked, so pressing also waits for the step before.
 */
const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

const open = async (view: string) =>
  site.visit(`/_admin/${view}`, { as: await site.demoAccount('admin') });

/**
 * The browser takes uploads by path, so the bytes are written to the shared folder first. The
 * label has to match that of the picker exactly.
 */
async function pick(page: Page, label: string, content: Uint8Array, name: string): Promise<void> {
  const file = join(folder, name);
  await writeFile(file, content);
  const picker = await page.waitForSelector(`app-file-picker[label="${label}"] input`);
  await picker!.uploadFile(file);
}

/**
 * A body is always sent, at least an empty object, so the method must be one that fetch allows a
 * body for.
 */
const call = (method: string, path: string, { token }: Account, body?: object) =>
  fetch(`${site.platform.settings.server}/api/${path}`, {
    method,
    headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
    body: JSON.stringify(body ?? {}),
  });

test('an article written in the panel appears on the home page', async () => {
  const page = await open('articles');
  await press(page, 'New');
  await page.locator('#newArticleTitle').fill('The snow party');
  // The picture cannot be loaded, so its handler would rename the page if it were still there when
  // the article is shown.
  const trap = '<img src="/none" onerror="document.title = \'stolen\'">';
  await page.locator('#newArticleContent').fill(`<p>Bring a <b>scarf</b>.</p>${trap}`);
  await pick(page, 'select cover', await pictureFile(), 'cover.png');
  await press(page, 'Create');
  await page.locator('app-article-row ::-p-text(The snow party)').wait();
  await press(page, 'New');
  // After creating, the form must come up empty and not with the last article.
  const title = page.locator('#newArticleTitle').map((field) => (field as HTMLInputElement).value);
  assert.equal(await title.wait(), '');

  // Half a change outlasts a reload, too.
  await press(page, 'edit this article');
  await page.locator('dialog[open] [formcontrolname=title]').fill('The ice party');
  // Has to listen before the reload, which waits until the browser's question about leaving is
  // answered.
  page.once('dialog', (question) => question.accept());
  await page.reload();
  await page.waitForFunction(
    () =>
      document.querySelector<HTMLInputElement>('dialog[open] [formcontrolname=title]')?.value ===
      'The ice party',
  );

  // The new title was never saved, so visitors still find the snow party.
  const home = await site.visit('/home');
  await home.locator('app-article h2 ::-p-text(The snow party)').wait();
  await home.locator('app-article b ::-p-text(scarf)').wait();
  assert.notEqual(await home.title(), 'stolen');
});

test('a game made in the panel with its Windows build is installed and played', async () => {
  const developer = await site.demoAccount('developer');
  const page = await open('games');
  await press(page, 'New');
  for (const [field, text] of [
    ['Title', 'Kite Weather'],
    ['ShortDescription', 'Hold on'],
    ['Description', '<p>Up it goes</p>'],
    ['Requirements', '{"storage":"1 MB"}'],
    ['Developer', 'Paper Moon Games'],
    ['Version', '1.0'],
  ]) {
    await page.locator(`#newGame${field}`).fill(text!);
  }
  // What Windows would run; the test's own computer needs a script.
  const build = await zipOf({ 'Kite/Kite.exe': '#!/bin/sh\nsleep 60' });
  await pick(page, 'Select file', build, 'kite.zip');
  await pick(page, 'select cover', await pictureFile(), 'cover.png');
  await press(page, 'Create');
  const card = page.locator('app-admin-game-card a[href*="/games/"] ::-p-aria(Kite Weather)');
  // The card's picture carries the game's title as its name; the link around it ends with the id
  // that the server gave the game.
  const link = await card.map((image) => image.closest('a')!.href).wait();
  const id = link.split('/').at(-1)!;
  // The launcher signs in with this same account further down, and looks for the game's card
  // there.
  assert.equal((await call('POST', `user-games/${id}`, developer)).status, 200);

  const launcher = await Launcher.open(site.platform);
  try {
    const login = await launcher.loginWindow();
    await login.locator('#email').fill(developer.email);
    await login.locator('#password').fill(developer.password);
    await login.locator('form .button--primary').click();
    const app = await launcher.appWindow();
    // Takes effect with the next document, hence the reload right after it. From then on the page
    // believes that it runs on Windows.
    await app.evaluateOnNewDocument(() =>
      Object.defineProperty(navigator, 'platform', { get: () => 'Win32' }),
    );
    await app.reload();
    // Looks for the button within the card that has this title, since other games may offer a
    // button of the same name.
    const inCard = (name: string) =>
      app.locator(
        `::-p-xpath(//app-game-card[.//h2[text()="Kite Weather"]]//button[normalize-space()="${name}"])`,
      );
    await inCard('Install').click();
    // The button for playing takes the place of waiting for the installation: the click happens
    // once it is there.
    await inCard('Play').click();
    await endGame(join(launcher.home, 'Games', id));
  } finally {
    // Also runs when a step fails, so that no launcher stays open behind the tests.
    await launcher.close();
  }
});

test('a reported user is banned for a week and cannot comment until the ban is lifted', async () => {
  const rude = await site.register('Rude');
  const { id } = tokenData(rude.token);
  // Answers with the status alone, so the same request can show both the ban and its end.
  const comment = async () =>
    (await call('POST', `profile-comments/${id}`, rude, { comment: '<p>Ha!</p>' })).status;
  const report = { userId: id, reason: 'Laughs at everybody' };
  await call('POST', 'users-reports', await site.demoAccount('player'), report);

  const page = await open('user-reports');
  await page.locator('app-report-card ::-p-text(Laughs at everybody)').wait();
  await press(page, 'Actions');
  await press(page, 'Temporal ban');
  await page.locator('dialog[open] textarea').fill('Be kind');
  // Whoever reloads the page by mistake goes on where they were.
  page.once('dialog', (question) => question.accept());
  await page.reload();
  // Nothing opens the dialog again after the reload: it has to come back by itself, at the point
  // where it was left.
  await press(page, '1 week');
  await press(page, 'Ban user');
  // The list empties once the report is dealt with. Without this wait, the comment could reach the
  // server before the ban.
  await page.locator('::-p-text(Nothing to do here.)').wait();
  assert.equal(await comment(), 403);

  await page.locator('.panel nav ::-p-text(Users)').click();
  await page.locator('[role=search] input[aria-label="Search"].input').fill('rude');
  await press(page, 'Search');
  await press(page, 'Unban');
  // The button's disappearance shows that the ban is lifted; commenting sooner could still be
  // refused.
  await page.waitForFunction(() => !document.body.textContent.includes('Unban'));
  assert.equal(await comment(), 200);
});

test('a change is not saved over that of a colleague, wherever it has moved the user', async () => {
  const { token } = await site.register('Willow');
  const { id } = tokenData(token);
  const admin = await site.demoAccount('admin');
  const page = await open('users');
  await page.locator('[role=search] input[aria-label="Search"].input').fill('willow');
  await press(page, 'Search');
  // Until the search has narrowed the list to one row, the edit button found first could belong to
  // somebody else.
  await page.waitForFunction(() => document.querySelectorAll('app-user-row').length === 1);
  await press(page, 'edit this user');
  await page.locator('dialog[open] [formcontrolname=nick]').fill('Oak');

  // The colleague's change arrives while the dialog is open, so the form still rests on the name
  // Willow.
  assert.equal((await call('PUT', 'users/edit', admin, { id, nick: 'Birch' })).status, 200);
  // Set up before saving, because the question stops the page until it is answered. Dismissing it
  // declines to overwrite, and its text is kept for the comparison.
  const question = new Promise<string>((resolve) =>
    page.once('dialog', (dialog) => void dialog.dismiss().then(() => resolve(dialog.message()))),
  );
  await press(page, 'Save');
  assert.match(await question, /"Birch"/);
});

test('an event made in the panel opens with its hosts', async () => {
  const page = await open('events');
  await page.locator('#eventName').fill('Winter Expo');
  await page.locator('#eventDescription').fill('<p>Cold games</p>');
  // Typed with a space and capitals, it becomes winter-expo in the event's address.
  await page.locator('#eventUrl').fill('Winter Expo');
  await page.locator('qg-user-picker input').fill('paper');
  await page.locator('qg-user-picker button ::-p-text(Paper Moon Games)').click();
  // The chip shows that the host has been taken into the form, which must happen before it is
  // sent.
  await page.locator('qg-user-chips ::-p-text(Paper Moon Games)').wait();
  for (const picture of ['icon', 'banner', 'homeBanner']) {
    await pick(page, `select ${picture}`, await pictureFile(), `${picture}.png`);
  }
  await press(page, 'Create');
  await page.locator('a ::-p-text(open its page)').click();
  await page.locator('h1 ::-p-text(Winter Expo)').wait();

  const host = await site.demoAccount('developer');
  const event = await site.visit('/events/winter-expo', { as: host });
  // The admin made the event, so this link shows that being named as host is enough to be offered
  // its editing page.
  await event.locator('a[href$="/events/winter-expo/edit"]').wait();
});
