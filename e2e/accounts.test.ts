/*
 * Takes people through registration, verification, password recovery and an outside provider in a
 * real browser, with one site for the whole block. Since the accounts stay on that site, each test
 * uses names of its own. submit() works on whichever form is open, so the tests wait for a sign of
 * the next page before they fill in anything more.
 */
import assert from 'node:assert/strict';
import { after, before, describe, it } from 'node:test';
import type { Page } from 'puppeteer-core';
import { mailedLink } from './support/mails.ts';
import { Site } from './support/site.ts';

describe('accounts', () => {
  let site: Site;
  before(async () => (site = await Site.start()));
  after(() => site.stop());

  /** Fills in the page's form by the ids of its fields, and sends it. */
  async function submit(page: Page, fields: Record<string, string>, count = 1): Promise<void> {
    for (const [id, text] of Object.entries(fields)) await page.locator(`#${id}`).fill(text);
    // A button without a type sends its form, which sets it apart from the form's other buttons.
    await page.locator('main form button:not([type])').click({ count, delay: 50 });
  }
  const loginForm = (page: Page) => page.locator('app-login #password').wait();
  const signedInAs = (page: Page, nick: string) =>
    page.locator(`app-header ::-p-text(${nick})`).wait();

  for (const language of ['en', 'es'] as const) {
    it(`are made, verified by mail and recovered by mail, all in "${language}"`, async () => {
      // The language is part of the name and the address, so that the second round does not meet
      // an address already taken.
      const nick = `Ana-${language}`;
      const email = `${nick}@example.com`;
      const page = await site.visit('/register', { language });
      await page.locator('app-captcha label').click();
      await submit(page, { email, nick, pass: 'forgotten', confirmPass: 'forgotten' });
      await loginForm(page);

      const verification = await mailedLink(site, email);
      assert.ok(verification.startsWith(site.address('/verify-email/', language)));
      await page.goto(verification);
      await page.locator('app-verify-email h1').wait();

      await page.goto(site.address('/login', language));
      await page.locator('app-login a[rel=nofollow]').click();
      await submit(page, { email });
      await loginForm(page);
      await page.goto(await mailedLink(site, email));
      await submit(page, { pass: 'remembered' });
      await loginForm(page);

      // The old password has to be refused before the new one is tried, or the recovery would have
      // proved nothing.
      await submit(page, { email, password: 'forgotten' });
      await page.locator('app-login [role=alert]').wait();
      await submit(page, { email, password: 'remembered' });
      await signedInAs(page, nick);
    });
  }

  it('leave the button in sight when their address is taken', async () => {
    const { nick, email } = await site.register('Cleo');
    const page = await site.visit('/register');
    await page.locator('app-captcha label').click();
    const button = (await page.waitForSelector('main form button:not([type])'))!;
    const { y, height } = (await button.boundingBox())!;
    // The window ends just beneath the button: with y at 700.4 and a height of 48 it becomes 759
    // high. A notice that pushed the button down would move it out of sight.
    await page.setViewport({ width: 1440, height: Math.ceil(y + height) + 10 });
    await submit(page, { email, nick, pass: 'secret-34', confirmPass: 'secret-34' });
    await page.locator('app-register .notice').wait();
    const isInSight = await page.$eval('main form button:not([type])', (button) => {
      const { left, top } = button.getBoundingClientRect();
      // Outside the window this finds nothing, and beneath something else it finds that instead,
      // so both cases fail.
      return document.elementFromPoint(left + 9, top + 9) === button;
    });
    assert.ok(isInSight);
  });

  it('can be entered through an outside provider', async () => {
    const page = await site.visit('/login');
    await page.locator('app-login a[href$="/api/auth/google"]').click();
    // A double click must still lead to one ordinary sign-in.
    await submit(page, { nick: 'Bea', email: 'bea@example.com' }, 2);
    await signedInAs(page, 'Bea');
    // The whole address is compared, so nothing of the sign-in may be left behind in it.
    assert.equal(page.url(), site.address('/home'));
  });
});
