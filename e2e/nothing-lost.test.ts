/*
 * Checks that what people write is neither lost, doubled nor shown to somebody else when things go
 * wrong: two windows, a lost answer, a reload, an ended session, a detour or a change of account.
 * The tests share one site and one slow line, but open their own pages. Most of them leave or
 * reload a page and then read its fields. Where a draft has to come back, they first wait for
 * "Welcome back", since a field read earlier could still be empty.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { Site } from './support/site.ts';
import { SlowLine } from './support/slow-line.ts';

let site: Site;
let line: SlowLine;
before(async () => {
  site = await Site.start();
  line = await SlowLine.open();
});
after(async () => {
  await site.stop();
  line.close();
});

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();
const sees = (page: Page, text: string) => page.locator(`::-p-text(${text})`).wait();
/**
 * Reads at once and fails if the field is missing, so the page has to be ready before this is
 * called.
 */
const valueOf = (page: Page, field: string) =>
  page.$eval(field, (element) => (element as HTMLInputElement).value);

/** Answers the browser's next question, and tells what it was. */
const answerNext = (page: Page, isAccepted: boolean) =>
  new Promise<string>((asked) =>
    page.once('dialog', async (dialog) => {
      // An open dialog holds up the page, so it is answered before the promise settles. Callers
      // must set this up before the step that raises the question, because a dialog that opened
      // earlier goes unheard.
      await (isAccepted ? dialog.accept() : dialog.dismiss());
      asked(dialog.message());
    }),
  );

test('two windows save the same profile, and nothing of either is undone', async () => {
  const ana = await site.register('Ana');
  // Both windows load before either one saves, so the second still holds the profile without a
  // biography.
  const first = await site.visit('/user-settings', { as: ana });
  const second = await site.visit('/user-settings', { as: ana });
  await first.locator('#biography').fill('I make small games.');
  await press(first, 'save');
  await sees(first, 'Profile updated!');

  await second.locator('#nick').fill('Ana Banana');
  await press(second, 'save');
  await sees(second, 'Profile updated!');
  // The second window sent a new nick along with an outdated biography. It must end up showing the
  // text from the first window instead of wiping it out.
  assert.equal(await valueOf(second, '#biography'), 'I make small games.');

  // This time both windows have changed the same field, so no merge can keep both values and the
  // page has to ask. The question names the stored nick, and the refusal leaves that one in place.
  await first.locator('#nick').fill('Ana the First');
  const question = answerNext(first, false);
  await press(first, 'save');
  assert.match(await question, /"Ana Banana"/);
  // A fresh window shows what the server holds, not what the first window still has in its form.
  const again = await site.visit('/user-settings', { as: ana });
  assert.equal(await valueOf(again, '#nick'), 'Ana Banana');
});

test('a comment whose answer got lost is there once after another try', async () => {
  const page = await site.visit('/games/comet-courier', { as: await site.register('Bo'), line });
  await page.locator('app-comments .ql-editor').click();
  await page.keyboard.type('What a ride!');
  // The answer to the first Send gets lost on the line, so the page reports an error although the
  // comment may already be stored. The second Send must not store it again.
  line.losesAnswers = true;
  await press(page, 'Send');
  await sees(page, 'Something went wrong');
  line.losesAnswers = false;
  await press(page, 'Send');
  // A function, because the card is looked for twice: once after sending and once in the reloaded
  // page.
  const card = () => page.waitForSelector('app-comment-card ::-p-text(What a ride!)');
  await card();
  await page.reload();
  // Until then, their own page is in preparation beside the one that everybody gets.
  await page.waitForSelector('app-root:only-of-type app-header .avatar');
  await card();
  // Counted after the reload, when the cards come from the server. Before that, a double could
  // have stayed unseen.
  assert.equal((await page.$$('app-comment-card ::-p-text(What a ride!)')).length, 1);
});

test('a text half written survives a way out taken by mistake, a reload and the end of a session', async () => {
  const cai = await site.register('Cai');
  const page = await site.visit('/user-settings', { as: cai });
  await page.locator('#biography').fill('Half a thought');
  const question = answerNext(page, false);
  await page.locator('app-header a[href$="/home"]').click();
  assert.match(await question, /Leave this page\?/);
  assert.equal(await valueOf(page, '#biography'), 'Half a thought');

  // The reload raises the same question and cannot go on until it is accepted. The text of the
  // question does not matter here, so nobody awaits it.
  void answerNext(page, true);
  await page.reload();
  await sees(page, 'Welcome back');
  assert.equal(await valueOf(page, '#biography'), 'Half a thought');

  // The sign-in ends while somebody writes.
  await page.evaluate(() => localStorage.setItem('access_token', 'x.e30.x'));
  await press(page, 'save');
  // With the replaced token, saving leads to the home page instead of storing the biography.
  await page.waitForFunction(() => location.pathname.endsWith('/home'));
  // Puts Cai's own token back, so the draft is looked for under the same account that wrote it.
  await page.evaluate((token) => localStorage.setItem('access_token', token), cai.token);
  await page.goto(site.address('/user-settings'));
  await sees(page, 'Welcome back');
  assert.equal(await valueOf(page, '#biography'), 'Half a thought');
});

test('a half-planned jam survives a reload of the page that its host looked at meanwhile', async () => {
  const page = await site.visit('/create-jam', { as: await site.demoAccount('developer') });
  await page.locator('#name').fill('Kite Jam');
  // No answer is prepared for this way out: a question here would hold up the test.
  await page.locator('app-root a[href$="/upload"]').click();
  await page.waitForSelector('app-upload');
  // The reload happens on the upload page, so the draft cannot survive in the memory of the jam
  // page alone.
  await page.reload();
  await page.locator('app-root a[href$="/jams"]').click();
  await page.locator('::-p-aria([name="Create a jam"])').click();
  await sees(page, 'Welcome back');
  assert.equal(await valueOf(page, '#name'), 'Kite Jam');
});

test('who first stays with a half-written comment finds the way back to their place in a search', async () => {
  const page = await site.visit('/games', { as: await site.register('Dee') });
  await page.waitForSelector('qg-cover-card');
  await page.locator('label ::-p-text(HTML5)').click();
  await page.waitForFunction(() => location.search.includes('system=html'));
  const search = page.url();
  // The filtered cards have to be there before the position is measured, or later ones would shift
  // it.
  await page.waitForNetworkIdle();
  // Brings the ninth card to the middle of the window and keeps the scroll offset that results,
  // for comparison at the end.
  const place = await page.$eval('qg-cover-card:nth-child(9) a', (game) => {
    game.scrollIntoView({ block: 'center' });
    return scrollY;
  });
  await page.locator('qg-cover-card:nth-child(9) a').click();
  await page.locator('app-comments .ql-editor').click();
  await page.keyboard.type('Half a thought');
  const game = page.url();

  // The first round refuses to leave and must stay on the game; the second agrees and must reach
  // the search. If the refusal used up a step of the history, the second way back would end
  // somewhere else.
  for (const [leaves, address] of [
    [false, game],
    [true, search],
  ] as const) {
    const question = answerNext(page, leaves);
    await page.evaluate(() => history.back());
    assert.match(await question, /Leave this page\?/);
    await page.waitForFunction((address) => location.href === address, {}, address);
  }
  // Allows for less than 5 pixels of difference: with a place of 800, offsets between 795 and 805
  // will do.
  await page.waitForFunction((place) => Math.abs(scrollY - place) < 5, {}, place);
});

test('nobody writes in the name of whoever has signed in in another tab meanwhile', async () => {
  const dana = await site.register('Dana');
  const page = await site.visit('/user-settings', { as: dana });
  await page.locator('#biography').fill('I am Dana');
  // A tab in the same browser context shares its local storage with the first page. A token
  // written there therefore signs in both, and the first page has to notice by itself.
  const tab = await page.browserContext().newPage();
  await tab.goto(site.address('/games'));
  const signIn = (token: string) =>
    tab.evaluate((token) => localStorage.setItem('access_token', token), token);
  await signIn((await site.register('Eli')).token);
  await page.bringToFront();
  await page.waitForSelector('app-header ::-p-text(Eli)');
  await page.waitForSelector('#biography');
  // Eli gets the same form, but without Dana's draft.
  assert.equal(await valueOf(page, '#biography'), '');

  // The draft was set aside for Dana and not thrown away, so it returns along with her token.
  await signIn(dana.token);
  await sees(page, 'Welcome back');
  assert.equal(await valueOf(page, '#biography'), 'I am Dana');
});
