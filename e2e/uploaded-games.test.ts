/*
 * Takes one game of the demo developer from a new title through two new builds to its deletion.
 * The changes are made by hand in a browser page, and after each of them the API is asked what the
 * server has now. The steps build on one another: the stored file is named after the new title,
 * and the second build reuses the archive of the first.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { zipOf } from '../server/testing/games.ts';
import { selectGame } from './support/own-games.ts';
import { Site, logIn } from './support/site.ts';

let site: Site;
let folder: string;
before(async () => {
  site = await Site.start();
  folder = await mkdtemp(join(tmpdir(), 'quorvel-builds-'));
});
after(async () => {
  await site.stop();
  await rm(folder, { recursive: true, force: true });
});

/**
 * The accessible name has to match in full, so "Upload" does not press "Upload new version".
 */
const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

/**
 * The status is left alone on purpose of the last step: a deleted game gives a reply without
 * "game", and so undefined.
 */
async function gameOnServer(key: string) {
  const reply = await fetch(`${site.platform.settings.server}/api/games/${key}`);
  const { game } = (await reply.json()) as {
    game?: { title: string; linuxVersion: string; linuxFile: string; windowsVersion: string };
  };
  return game;
}

test('a developer looks after a game: its numbers, its texts, its builds and its end', async () => {
  // The email and the password are needed as such, because this test signs in through the form and
  // not with a stored token.
  const developer = site.platform.demoAccounts.find(({ role }) => role === 'developer')!;
  const page = await site.visit('/login');
  await logIn(page, developer);
  // The name in the header shows that the sign-in is complete. Going to the next page sooner could
  // cut it short.
  await page.locator('app-header ::-p-text(Paper Moon Games)').wait();
  await page.goto(site.address('/uploaded-games'));
  await selectGame(page, 'Deep Signal');
  await page.waitForSelector('app-game-stats ::-p-text(great work)');

  await page.locator('#game-title').fill('Deeper Signal');
  await press(page, 'Save changes');
  await page.waitForSelector('app-game-stats h3 ::-p-text(Deeper Signal)');
  // The key in the address stays "deep-signal" although the title has changed, so later lookups
  // keep using it.
  assert.equal((await gameOnServer('deep-signal'))?.title, 'Deeper Signal');

  const build = join(folder, 'new-build.zip');
  await writeFile(build, await zipOf({ 'game/play.sh': 'echo 2' }));
  await press(page, 'Upload new version');
  // The second entry of the list takes the Linux build, and the first one, further down, the
  // Windows build.
  const picker = await page.waitForSelector('qg-update-game-dialog li:nth-child(2) input');
  await picker!.uploadFile(build);
  await page.locator('#update-linuxVersion').fill('2.0');
  await page.locator('#update-linuxExecutableName').fill('play.sh');
  await press(page, 'Upload');
  await page.waitForSelector('::-p-text(Game updated successfully)');
  const updated = await gameOnServer('deep-signal');
  assert.equal(updated?.linuxVersion, '2.0');
  // The server makes up the file's name from the current title, as in
  // "Deeper-Signal-17-linux.zip"; "new-build.zip" leaves no trace in it.
  assert.match(updated.linuxFile, /^Deeper-Signal-\d+-linux\.zip$/);

  // The first one is still in the form.
  await press(page, 'Upload new version');
  const other = await page.waitForSelector('qg-update-game-dialog li:nth-child(1) input');
  await other!.uploadFile(build);
  await page.locator('#update-windowsVersion').fill('2.0');
  await page.locator('#update-windowsExecutableName').fill('play.sh');
  await press(page, 'Upload');
  // The message about success could still be there from the first upload, so the closed dialog is
  // what shows that this one is through.
  await page.waitForFunction(() => !document.querySelector('dialog[open]'));
  assert.equal((await gameOnServer('deep-signal'))?.windowsVersion, '2.0');

  await press(page, 'Delete');
  await page.locator('dialog[open] input[type=password]').fill(developer.password);
  await press(page, 'Yes, delete approved game');
  await page.waitForSelector('::-p-text(Game deleted)');
  // The list drops the deleted game without a reload, which leaves two.
  await page.waitForFunction(() => document.querySelectorAll('app-approved-games li').length === 2);
  assert.equal(await gameOnServer('deep-signal'), undefined);
});
