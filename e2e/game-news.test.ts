/*
 * Follows one post through its life with two pages open on the same site: a signed-in developer
 * publishes, changes and deletes it, while a reader in Spanish finds it and later reloads it. The
 * steps build on each other, as the reader's reload expects the title that the developer has just
 * saved.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

/**
 * Finds a button by its accessible name, and the locator waits until it can be clicked.
 */
const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

test('a developer writes news that players find on the page of the game', async () => {
  const developer = await site.demoAccount('developer');
  const page = await site.visit('/games/night-shift-fm', { as: developer });
  await page.locator('app-owner-menu a ::-p-text(Write new or announcement)').click();
  await page.waitForSelector('::-p-text(No posts yet)');
  await press(page, 'Write');
  await page.locator('#post-title').fill('Tonight we take calls');
  await page.locator('#post-body').click();
  await page.keyboard.type('Bring a question.');
  await page.locator('#post-url').fill('we-take-calls');
  await press(page, 'Publish');
  await page.waitForSelector('h1 ::-p-text(Tonight we take calls)');

  const reader = await site.visit('/games/night-shift-fm', { language: 'es' });
  await reader.locator('qg-latest-game-news a ::-p-text(Tonight we take calls)').click();
  await reader.waitForSelector('article ::-p-text(Bring a question.)');
  assert.match(reader.url(), /\/es\/games\/night-shift-fm\/news\/we-take-calls$/);

  await press(page, 'Edit post');
  await page.locator('#post-title').fill('Tomorrow we take calls');
  // Listening starts before the button is pressed, so a quick answer isn't missed. Awaiting it
  // keeps the reader from reloading before the server has the new title.
  const saved = page.waitForResponse((answer) => answer.request().method() === 'PUT');
  await press(page, 'Save');
  await saved;
  await press(page, 'Go back');
  await reader.reload();
  await reader.waitForSelector('h1 ::-p-text(Tomorrow we take calls)');

  await press(page, 'Delete post');
  await press(page, 'Yes');
  await page.waitForSelector('::-p-text(No posts yet)');
});
