/*
 * Drives the moderation pages in a browser against one site that the tests share, and checks what
 * a decision there changes. Games and reports are first put in place through the HTTP API, under
 * the account that hands them in; the browser then acts as the moderator. The tests depend on each
 * other's tidiness: they wait for "Nothing to do here." after their decisions, because a later
 * test may open the same queue and take its first entry.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { formOf, pictureFile } from '../server/testing/forms.ts';
import { zipOf } from '../server/testing/games.ts';
import { type Account, Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

/**
 * Matches the accessible name together with the role, so a heading or link with the same words is
 * not hit. The locator waits until the button can be clicked.
 */
const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

/**
 * Any status but 200 fails the test right at the call that caused it, with method and path in the
 * message.
 */
async function call(method: string, path: string, { token }: Account, body: object) {
  // A form gets no content type here: fetch has to write that header itself, because it names the
  // boundary between the parts.
  const isForm = body instanceof FormData;
  const reply = await fetch(`${site.platform.settings.server}/api/${path}`, {
    method,
    headers: {
      authorization: `Bearer ${token}`,
      ...(!isForm && { 'content-type': 'application/json' }),
    },
    body: isForm ? body : JSON.stringify(body),
  });
  assert.equal(reply.status, 200, `${method} ${path}`);
  return reply.json();
}

/** A game with a Linux build, as the upload wizard hands it in. */
async function submitGame(developer: Account, title: string): Promise<void> {
  // The zip holds a single small script. Its length is announced twice, as text in the form and as
  // a number when the upload begins.
  const archive = await zipOf({ 'run.sh': 'echo play' });
  // The returned lastId ties the later steps to this pending game: it is part of the next path and
  // goes into the completion as pendingGameId.
  const { lastId } = await call(
    'POST',
    'pending-games/create',
    developer,
    formOf({
      title,
      description: '<p>Fold it. Throw it.</p>',
      shortDescription: 'Fold it',
      requirements: '{"storage":"1 MB"}',
      cover: [await pictureFile()],
      images: [await pictureFile()],
      genres: '[26]',
      engine: 'Godot',
      technologies: '["C#"]',
      immediatePublish: 'true',
      linuxVersion: '1.0',
      linuxFileName: 'game.zip',
      linuxFileSize: String(archive.length),
    }),
  );
  // Shared by the start and the completion of the upload, so both describe the same file.
  const build = { fileName: 'game.zip', isHtmlGame: false, isJamGame: false };
  const { urls, uploadId, manifestUrl } = await call(
    'POST',
    `pending-games/${lastId}/init-upload`,
    developer,
    { ...build, fileSize: archive.length },
  );
  // The whole archive goes out as one part. The address has the key 0, while the part has the
  // number 1. The ETag from the reply identifies the stored part and is needed to complete the
  // upload, so this request must come first.
  const sent = await fetch(urls['0'], { method: 'PUT', body: new Uint8Array(archive) });
  const parts = [{ ETag: sent.headers.get('etag'), PartNumber: 1 }];
  const upload = { ...build, pendingGameId: lastId, uploadId, parts };
  await call('PUT', 'pending-games/complete-upload', developer, upload);
  // Names run.sh, the one file in the archive, as the program of version 1.0, which is also the
  // linuxVersion in the form.
  await fetch(manifestUrl, {
    method: 'PUT',
    headers: { 'content-type': 'application/json' },
    body: '{"path":"run.sh","version":"1.0"}',
  });
}

test('a moderator approves a submitted game, and players find it', async () => {
  await submitGame(await site.demoAccount('developer'), 'Paper Comet');
  const moderator = await site.demoAccount('moderator');
  const page = await site.visit('/moderation', { as: moderator });
  await page.locator('a ::-p-text(Pending Games)').click();
  await page.locator('summary ::-p-text(See full details)').click();
  await press(page, 'Approve');
  await page.waitForSelector('::-p-text(The game is approved and the user notified)');
  await page.waitForSelector('::-p-text(Nothing to do here.)');

  // Opened without an account, so the approved game has to show up for the public and not just for
  // its developer or the moderator.
  const player = await site.visit('/games?title=Paper%20Comet');
  await player.locator('a ::-p-text(Paper Comet)').click();
  await player.waitForSelector('h1 ::-p-text(Paper Comet)');
});

test('a game leaves the list when a moderator rejects it', async () => {
  // The list must be empty before this, since the first "See full details" on the page has to
  // belong to this game.
  await submitGame(await site.demoAccount('developer'), 'Mud');
  const page = await site.visit('/moderation', { as: await site.demoAccount('moderator') });
  await page.locator('a ::-p-text(Pending Games)').click();
  await page.locator('summary ::-p-text(See full details)').click();
  await press(page, 'Reject');
  // The reason is typed into the dialog that is open at the moment; its own button then confirms
  // the rejection.
  await page.locator('dialog[open] textarea').fill('It is mud');
  await page.locator('dialog[open] .button--danger').click();
  await page.waitForSelector('::-p-text(Nothing to do here.)');
});

test('a moderator bans a reported user, which settles the report', async () => {
  const rude = await site.register('Rude');
  // A token has three parts with dots between them. The middle one is JSON in base64url, and the
  // user's id lies in it under data.id.
  const { data } = JSON.parse(Buffer.from(rude.token.split('.')[1]!, 'base64url').toString());
  const report = { userId: data.id, reason: 'This user is a bot' };
  await call('POST', 'users-reports', await site.demoAccount('player'), report);

  const moderator = await site.demoAccount('moderator');
  // In this language the page mixes Spanish and English names, so the buttons below are pressed by
  // exactly the words it shows.
  const page = await site.visit('/moderation/users-reports', { as: moderator, language: 'es' });
  await page.waitForSelector('app-report-card ::-p-text(This user is a bot)');
  await press(page, 'Actions');
  await press(page, 'Temporal ban');
  await press(page, '1 semana');
  await page.locator('dialog[open] textarea').fill('No bots here');
  await press(page, 'Banear usuario');
  await page.waitForSelector('::-p-text(Nothing to do here.)');

  // Asks the API instead of the page, so the ban itself is checked and not just the emptied list.
  const profile = await fetch(`${site.platform.settings.server}/api/users/${data.id}`);
  assert.equal((await profile.json()).userProfile.user.isBanned, true);
});

test('a double click discards one report, not the one that takes its place as well', async () => {
  const player = await site.demoAccount('player');
  // The calls run one after the other, so "No sound" is filed first. It is also the one left over
  // below, which means that the first Delete button belongs to the newer "No light".
  for (const bug of ['No sound', 'No light']) await call('POST', 'bug-reports', player, { bug });
  const moderator = await site.demoAccount('moderator');
  const page = await site.visit('/moderation/bugs-reports', { as: moderator });
  await press(page, 'Delete');
  // From here on the remaining report has moved up to where the pointer still rests.
  await page.waitForFunction(() => document.querySelectorAll('main li').length === 1);
  // A click count of 2 makes this the second half of a double click that began with the press
  // above. The mouse does not move in between.
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  // After a reload the list comes from the server again, so a second deletion would show even if
  // the old page had hidden it.
  await page.reload();
  await page.waitForSelector('app-root:only-of-type ::-p-text(No sound)');

  // Whoever goes on clicking means the other one, too.
  for (const clickCount of [2, 3]) {
    // The pointer is still on the same spot after the reload, so these clicks land on the Delete
    // button of "No sound". The counts 2 and 3 continue the earlier series.
    await page.mouse.down({ clickCount });
    await page.mouse.up({ clickCount });
  }
  await page.waitForSelector('::-p-text(Nothing to do here.)');
});
