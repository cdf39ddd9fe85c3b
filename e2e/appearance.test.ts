/*
 * Takes a player through the appearance editor of their own profile in a real browser, then opens
 * the same profile without an account. The background's computed style, read once in the unsaved
 * preview, is the measure for the rest: it must be the same after saving, after a cancelled second
 * change and for the visitor.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

const background = (page: Page) =>
  page.$eval('app-profile .background', (element) => getComputedStyle(element).backgroundImage);

test('a player gives the profile a gradient, and visitors see it', async () => {
  const hana = await site.register('Hana');
  // The middle part of the token is base64url-encoded JSON, and its data names the player's id,
  // which the profile's address needs.
  const { id } = JSON.parse(Buffer.from(hana.token.split('.')[1]!, 'base64url').toString()).data;
  const owner = await site.visit(`/profile/${id}`, { as: hana });
  await press(owner, 'Edit appearance');
  await owner.locator('.add ::-p-text(Background)').click();
  await owner.locator('label ::-p-text(Linear Gradient)').click();
  await owner.waitForSelector('qg-gradient-generator');
  const gradient = await background(owner);
  assert.match(gradient, /^linear-gradient\(/);

  await press(owner, 'Save');
  await owner.waitForSelector('::-p-text(Updated correctly)');

  // Who tries a filter on the page keeps the editor in sight.
  await owner.setViewport({ width: 1440, height: 500 });
  await owner.locator('[role="switch"]').click();
  await owner.locator('app-appearance-panel textarea').fill("{'filter': 'sepia(1)'}");
  await owner.waitForSelector('app-profile .background[style*="sepia"]');
  const panel = await owner.$('app-appearance-panel .panel');
  assert.ok(await panel!.isIntersectingViewport({ threshold: 0.9 }));
  await press(owner, 'Cancel');
  // The saved gradient can be compared only after the cancelled filter has left the style.
  await owner.waitForSelector('app-profile .background:not([style*="sepia"])');
  assert.equal(await background(owner), gradient);

  const visitor = await site.visit(`/profile/${id}`, { language: 'es' });
  assert.equal(await background(visitor), gradient);
  // A visitor must get the look without the editor.
  assert.equal(await visitor.$('qg-profile-appearance-editor'), null);
});
