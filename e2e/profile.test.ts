/*
 * Follows a comment between two signed-in users whose pages stay open side by side, and checks
 * that news reaches them without a reload. A second test posts hostile markup straight to the API
 * and watches the title of the profile for a sign that it ran.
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

/**
 * The placeholder tells the editors apart, since the comment form and the reply form can be open
 * together.
 */
async function write(page: Page, placeholder: string, text: string): Promise<void> {
  await page.locator(`.ql-editor[data-placeholder="${placeholder}"]`).click();
  await page.keyboard.type(text);
}

test('an owner hears of a comment at once, and answers it', async () => {
  const [dora, emil] = [await site.register('Dora'), await site.register('Emil')];
  const owner = await site.visit('/home', { as: dora });
  const visitor = await site.visit(`/profile/${idOf(dora.token)}`, { as: emil });
  await write(visitor, 'Write a comment', 'I love your games! ');
  await press(visitor, 'Send');
  await visitor.waitForSelector('app-comment-card ::-p-text(I love your games!)');

  // The owner's page has stayed on the home page since before the comment, so the badge has to
  // arrive by itself.
  await owner.waitForSelector('.badge ::-p-text(1)');
  assert.match(await owner.title(), /^\(1\) /);
  await press(owner, 'Notifications 1');
  await owner.locator('::-p-text(Emil has written a comment on your profile)').click();
  await press(owner, 'Reply');
  await write(owner, 'Reply to Emil', 'Thank you.');
  // With both forms open there are several Send buttons. The last one belongs to the reply.
  const send = await owner.$$('app-comment-form button ::-p-text(Send)');
  await send.at(-1)!.click();
  await owner.waitForSelector('.replies ::-p-text(Thank you.)');

  await visitor.waitForSelector('.badge ::-p-text(1)');
});

test('a comment cannot bring scripts onto a profile', async () => {
  const fay = await site.register('Fay');
  const { server } = site.platform.settings;
  const id = idOf(fay.token);
  // Skips the editor, which could change the markup before it is sent.
  await fetch(`${server}/api/profile-comments/${id}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${fay.token}`, 'content-type': 'application/json' },
    body: JSON.stringify({ comment: '<p>Look<img src=x onerror="document.title=\'bad\'"></p>' }),
  });
  const page = await site.visit(`/profile/${id}`);
  await page.waitForSelector('app-comment-card ::-p-text(Look)');
  // The image has no valid source, so its error handler would rename the page to "bad" if it
  // survived.
  assert.equal(await page.title(), 'Fay - Profile');
});

/**
 * Reads the user's id from the middle part of the token, which is JSON in base64url.
 */
function idOf(token: string): number {
  return JSON.parse(Buffer.from(token.split('.')[1]!, 'base64url').toString()).data.id;
}
