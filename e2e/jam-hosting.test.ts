/*
 * Takes a single jam through its life in real browser pages: created by a form, joined, edited by
 * two hosts at once, prolonged, voted on, decided and deleted. The tests share one site, three
 * accounts and the invitation code, and each goes on from what the one before has stored, so they
 * have to run in this order. Dates are moved straight in the database, which spares the tests the
 * waiting. The API is asked for what was really saved.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import type { ElementHandle, Page } from 'puppeteer-core';
import { changeRows } from '../server/testing/change-rows.ts';
import { pictureFile } from '../server/testing/forms.ts';
import { lastMail } from './support/mails.ts';
import { Site, type Account } from './support/site.ts';
import { SlowLine } from './support/slow-line.ts';

const DAY = 86_400_000;
/**
 * Takes fractions and negative numbers too: inDays(-0.5) is twelve hours ago. The result is ISO
 * text in UTC.
 */
const inDays = (days: number) => new Date(Date.now() + days * DAY).toISOString();

let site: Site;
let line: SlowLine;
let folder: string;
let host: Account;
let ana: Account;
let ben: Account;
before(async () => {
  site = await Site.start();
  line = await SlowLine.open();
  folder = await mkdtemp(join(tmpdir(), 'quorvel-new-jam-'));
  await writeFile(join(folder, 'picture.png'), await pictureFile());
  [host, ana, ben] = [
    await site.register('Hostess'),
    await site.register('Ana'),
    await site.register('Ben'),
  ];
  change('UPDATE users SET isEmailVerified = 1');
});
after(async () => {
  await site.stop();
  line.close();
  await rm(folder, { recursive: true, force: true });
});

/** Time passes slowly, and the approval of games is another story. */
const change = (sql: string, ...values: string[]) =>
  changeRows(site.platform.settings, sql, ...values);
/**
 * An array in a template is joined by commas, so a startDate of -2 with an endDate of 1 gives
 * "startDate = ?,endDate = ?". Keys and values come in the same order, which keeps each date with
 * its column.
 */
const passTo = (dates: Readonly<Record<string, number>>) =>
  change(
    `UPDATE jams SET ${Object.keys(dates).map((name) => `${name} = ?`)} WHERE url = 'kite-jam'`,
    ...Object.values(dates).map(inDays),
  );

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();
/**
 * Serves as an assertion: it fails the test when the text hasn't appeared within the timeout.
 */
const see = (page: Page, text: string) => page.locator(`::-p-text(${text})`).wait();

/**
 * A GET must not carry a body, or fetch throws; other methods send an empty JSON object. The
 * status isn't checked, so a refusal comes back as parsed JSON too, and the last test reads its
 * message.
 */
async function ask(as: Account, path: string, method = 'GET') {
  const reply = await fetch(`${site.platform.settings.server}/api/jams/${path}`, {
    method,
    headers: { authorization: `Bearer ${as.token}`, 'content-type': 'application/json' },
    body: method === 'GET' ? null : '{}',
  });
  return reply.json();
}

let invitation = '';

test('a host creates a private jam with questions, and loses nothing on the way', async () => {
  const page = await site.visit('/jams', { as: host, line });
  await page.locator('::-p-aria([name="Create a jam"])').click();
  await page.waitForSelector('#banner');
  for (const picture of ['#banner', '#icon']) {
    const picker = (await page.$(`input${picture}`)) as ElementHandle<HTMLInputElement>;
    await picker.uploadFile(join(folder, 'picture.png'));
  }
  await press(page, 'Confirm');
  await page.locator('#name').fill('Kite Jam');
  await see(page, 'Write the description');
  await page.locator('#description').fill('All about the wind');
  await press(page, 'Next');

  await page.locator('#text').click();
  await page.keyboard.type('Up it goes');
  await page.locator('#url').fill('One Button Jam');
  await see(page, 'This URL is not available');
  // Leaves the half-filled form through the browser's history and comes back: the task of choosing
  // another URL and the typed text must still be there.
  await page.goBack();
  await page.waitForSelector('app-jams');
  await page.goForward();
  await page.locator('qg-open-tasks ::-p-text(Choose another URL)').wait();
  await see(page, 'Up it goes');
  await page.locator('#url').fill('kite-jam');
  // What is below the notice moves up when it goes.
  await page.waitForSelector('::-p-text(This URL is not available)', { hidden: true });
  await press(page, 'Add custom field');
  await page.locator('#question-0').fill('Why?');
  await press(page, 'Add custom field');
  await page.locator('#question-1').fill('With string?');
  await page.locator('#question-type-1').click();
  await page.locator('[role=option] ::-p-text(Radio Button)').click();
  for (const option of ['Yes', 'No']) {
    await page.locator('#question-options-1').fill(option);
    await page.keyboard.press('Enter');
  }
  await press(page, 'Next');
  await see(page, 'Gameplay');
  await press(page, 'Next');

  await page.locator('label ::-p-text(Private jam)').click();
  await press(page, 'Generate code');
  const field = await page.waitForSelector('#invitationCode');
  // The code may arrive some time after the press. An empty value counts as false, so this waits
  // for the first real one.
  await page.waitForFunction((code) => (code as HTMLInputElement).value, {}, field);
  invitation = await field!.evaluate((code) => (code as HTMLInputElement).value);
  // With answers lost, CREATE ends in an error. The second press has to succeed from the same form
  // and under the same address, which the check of the page's URL confirms.
  line.losesAnswers = true;
  await press(page, 'CREATE');
  await see(page, 'Something went wrong');
  line.losesAnswers = false;
  await press(page, 'CREATE');
  await see(page, 'The jam was created correctly');
  await page.locator('app-jam-details h1 ::-p-text(Kite Jam)').wait();
  assert.equal(page.url(), site.address('/jams/kite-jam'));

  await page.goBack();
  const next = await page.waitForSelector('#invitationCode');
  const code = await next!.evaluate((field) => (field as HTMLInputElement).value);
  assert.equal(code, '', 'the next jam gets a code of its own');
  await page.close();
});

/** Hands in a game of the player's own. */
async function submit(page: Page, player: Account): Promise<void> {
  // Copied from game 1, so the new game is filled in wherever that one is. The one list serves
  // both INSERT and SELECT, which keeps names and values in step.
  const columns =
    'shortDescription, description, requirements, engine, technologies, genres, cover';
  change(
    `INSERT INTO games (developerId, title, launchDate, isPublished, ${columns})
     SELECT (SELECT id FROM users WHERE email = ?), ?, ?, 1, ${columns} FROM games WHERE id = 1`,
    player.email,
    `Kite of ${player.nick}`,
    inDays(0),
  );
  await press(page, 'Submit game');
  await page.locator('submit-game-dialog qg-dropdown').click();
  await page.locator(`submit-game-dialog ::-p-text(Kite of ${player.nick})`).click();
  await page.locator('::-p-aria([name="Why?"])').fill('Why not');
  await page.locator('submit-game-dialog ::-p-text(Yes)').click();
  await press(page, 'Submit');
  await see(page, 'Thanks for your submission!');
}

test('players get in with the code or by the host, who writes to them', async () => {
  passTo({ startDate: -2, endDate: 1 });
  const guest = await site.visit('/jams/kite-jam', { as: ana });
  await guest.locator('::-p-aria([name="Enter invitation code"])').fill(invitation);
  // While a form's submit button is disabled, Enter in a field submits nothing.
  await guest.waitForSelector('app-join-jam button:enabled');
  await guest.keyboard.press('Enter');
  await submit(guest, ana);
  await guest.close();

  // Ben asks to join without a code, so the host has to accept him before he can submit.
  await ask(ben, 'kite-jam/join', 'POST');
  const panel = await site.visit('/jams/kite-jam', { as: host });
  await panel.locator('::-p-aria([name="Moderate jam"])').click();
  await press(panel, 'Accept user');
  await see(panel, 'User accepted for jam');
  await panel.locator('::-p-aria([name="Send emails"])').click();
  await panel.locator('#emailTitle').fill('Soon over');
  await panel.locator('#emailBody').fill('Hurry up');
  await press(panel, 'Send');
  await see(panel, 'Email sent to users');
  // [^] matches line breaks too, so the body may stand any number of lines below the subject.
  assert.match(await lastMail(site, ben.email), /Subject: Soon over[^]+Hurry up/);
  assert.doesNotMatch(await lastMail(site, ben.email), new RegExp(ana.email));
  await panel.close();

  const late = await site.visit('/jams/kite-jam', { as: ben });
  await submit(late, ben);
  await late.close();
});

test('two hosts change the jam at once, and both find all of it', async () => {
  change(`INSERT INTO jamHosts (jamId, userId)
    SELECT jams.id, users.id FROM jams, users WHERE url = 'kite-jam' AND nick = 'Ben'`);
  // Both pages are loaded before either saves, so the second one works from a state that is out of
  // date by the time it is sent.
  const [first, second] = [
    await site.visit('/jams/kite-jam/edit', { as: host }),
    await site.visit('/jams/kite-jam/edit', { as: ben }),
  ];
  const save = async (page: Page) => {
    await press(page, 'Save changes');
    await see(page, 'The jam was updated correctly');
  };
  const addQuestion = async (page: Page, question: string) => {
    await press(page, 'Add custom field');
    // Two questions exist already, so the new one gets number 2 in both pages, and the additions
    // collide there.
    await page.locator('#question-2').fill(question);
  };
  await addQuestion(first, 'How high?');
  await first.locator('#description').fill('All about storms');
  await save(first);
  await addQuestion(second, 'Which colour?');
  await second.locator('#name').fill('Kites');
  await save(second);
  await second.locator('h1 ::-p-text(Kites)').wait();
  assert.equal(
    await second.$eval('#description', (field) => (field as HTMLTextAreaElement).value),
    'All about storms',
  );
  const { jam } = await ask(host, 'kite-jam');
  // Neither addition is lost; the one saved last stands before the one that was stored already.
  assert.deepEqual(
    jam.customFields.map(({ name }: { name: string }) => name),
    ['Why?', 'With string?', 'Which colour?', 'How high?'],
  );
  for (const page of [first, second]) await page.close();
});

/**
 * The 15th exists in every month, so the pick never depends on the day the test runs. Escape
 * closes the calendar.
 */
async function pickNextMonth(page: Page, date: string): Promise<void> {
  await page.locator(date).click({ count: 2 });
  await press(page, 'Next month');
  await page.locator('[data-day="15"]').click();
  await page.keyboard.press('Escape');
}

test('the host gives more time; then players vote, and the host breaks the tie', async () => {
  const before = await ask(host, 'kite-jam');
  const page = await site.visit('/jams/kite-jam/edit', { as: host });
  await pickNextMonth(page, '#endDate');
  // The page stays open until that day is over: saved then, it would end the jam for good.
  await page.evaluate(`Today = Date; Date = class extends Today {
    constructor(...parts) { super(...(parts.length ? parts : [Today.now() + ${90 * DAY}])); }
  };`);
  // In the page, new Date() without arguments is now 90 days ahead, further than the day just
  // picked, so the new end counts as past. Dates made from a value are unchanged.
  await press(page, 'Save changes');
  await see(page, 'Let the jam end in the future');
  assert.deepEqual(await ask(host, 'kite-jam'), before);
  await page.evaluate('Date = Today');
  await pickNextMonth(page, '#endDate');
  await press(page, 'Save changes');
  await see(page, 'The jam was updated correctly');
  const { jam } = await ask(host, 'kite-jam');
  assert.ok(jam.endDate > before.jam.endDate);
  // Apart from the end, only the time zone may differ: it is taken from the new answer, so any
  // value passes.
  assert.deepEqual(
    { ...jam, endDate: null },
    { ...before.jam, endDate: null, timeZone: jam.timeZone },
  );
  await page.close();

  passTo({ endDate: -1, votingStart: -0.5, votingEnd: 1 });
  for (const [voter, other] of [
    [ana, ben],
    [ben, ana],
  ] as const) {
    const votes = await site.visit('/jams/kite-jam/submissions', { as: voter });
    const card = `app-submission-card:has(img[alt="Kite of ${other.nick} cover"])`;
    // Both players click the first area on the other's card, so the two games tie.
    await votes.locator(`${card} .area`).click();
    await votes.locator(`${card} button.button`).click();
    await see(votes, 'Game voted!');
    await votes.close();
  }
  // The jam ends while its page is open.
  const results = await site.visit('/jams/kite-jam/submissions', { as: host });
  // Loaded while voting is still on, but saved at the end of this test, when it is over.
  const editor = await site.visit('/jams/kite-jam/edit', { as: host });
  await editor.locator('#description').fill('All about the sky');
  await pickNextMonth(editor, '#votingEnd');
  // To the page, time that passes all at once is another host's change.
  editor.on('dialog', (question) => void question.accept());
  passTo({ votingEnd: -0.1 });
  await results.locator('app-jam-details nav ::-p-text(Information)').click();
  await results.locator('button ::-p-text(Select for position #1)').click();
  // Set up before the press, as an answer that came sooner would be missed.
  const saved = results.waitForResponse((answer) => answer.url().endsWith('/update-results'));
  await press(results, 'Save changes');
  assert.equal((await saved).status(), 200);
  await see(results, 'Winners');
  await results.waitForFunction(() => !document.body.textContent.includes('Tie!'));
  await results.close();
  // A list of lists: flattened, it must hold one entry, so the tie is broken in the stored result
  // too.
  assert.equal((await ask(host, 'kite-jam/winners')).winners.flat().length, 1);

  // More time comes too late; the text doesn't.
  await press(editor, 'Save changes');
  await see(editor, 'This jam has ended');
  // The first press only brought the notice; the second one saves what can still be changed.
  await press(editor, 'Save changes');
  await see(editor, 'The jam was updated correctly');
  await see(editor, 'its custom fields can no longer be changed');
  await editor.close();
  assert.equal((await ask(host, 'kite-jam')).jam.description, 'All about the sky');
});

test('the creator, asked once about the way back from the new address, deletes the jam with the password', async () => {
  const page = await site.visit('/jams/kite-jam', { as: host });
  await page.locator('::-p-aria([name="Edit jam"])').click();
  await page.locator('#url').fill('kites');
  await press(page, 'Save changes');
  await page.waitForFunction(() => location.pathname.endsWith('/jams/kites/edit'));
  await page.locator('#description').fill('All about the end');
  let questions = 0;
  // The handler stays on after the promise has resolved, so a later question would still be
  // counted.
  const asked = new Promise<void>((resolve) =>
    page.on('dialog', (question) => {
      questions++;
      void question.dismiss().then(resolve);
    }),
  );
  // page.goBack() would wait for a navigation, which the dismissed question prevents.
  await page.evaluate(() => history.back());
  await asked;

  await press(page, 'DELETE JAM');
  await page.locator('#deletion-password').fill(host.password);
  await press(page, 'Yes, delete jam');
  await see(page, 'You did not host any jams yet');
  // Checked after the deletion, which also leaves the page with its text unsaved and must not ask
  // again.
  assert.equal(questions, 1);
  assert.equal((await ask(host, 'kites')).message, 'There is no such jam');
  await page.goBack();
  await see(page, 'It looks like you are lost');
});
