/*
 * Follows one event from creation to deletion through the pages of four people: an administrator,
 * the host, a visitor without an account and a developer. The steps build on each other, since
 * each person sees what another has just done: the administrator names the host, the host starts
 * the event, the developer sends a game to it. At the end the host removes the game, finishes the
 * event and deletes it, and the visitor's pages must follow.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { formOf, pictureFile } from '../server/testing/forms.ts';
import { Site, type Account } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

const press = (page: Page, name: string) =>
  page.locator(`::-p-aria([name="${name}"][role="button"])`).click();

/**
 * Creates the event by a request to the server instead of the form. The address "kite-fair" and
 * the key "open the window" are used again by the test below.
 */
async function createEvent({ token }: Account): Promise<void> {
  const picture = [await pictureFile()];
  const response = await fetch(`${site.platform.settings.server}/api/events`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}` },
    body: formOf({
      name: 'Kite Fair',
      description: '<p>Games with wind in them</p>',
      url: 'kite-fair',
      eventKey: 'open the window',
      primaryColor: '#123456',
      secondaryColor: '#ffd479',
      icon: picture,
      banner: picture,
      homeBanner: picture,
    }),
  });
  assert.equal(response.status, 200);
}

const backgroundOf = (page: Page) =>
  page.$eval('app-event-details .background', (page) => getComputedStyle(page).backgroundImage);

test('an event from its first host to its last day', async () => {
  const hedda = await site.register('Hedda');
  const administrator = await site.demoAccount('admin');
  await createEvent(administrator);
  const office = await site.visit('/events/kite-fair/edit', { as: administrator });
  // Part of the name, in small letters, is enough to find the user.
  await office.locator('::-p-aria([name="Search users"])').fill('hedd');
  await office.locator('qg-user-picker .user ::-p-text(Hedda)').click();
  await press(office, 'Save changes');
  await office.waitForSelector('::-p-text(The event was updated correctly)');

  const host = await site.visit('/events/kite-fair', { as: hedda });
  await press(host, 'Edit appearance');
  await host.locator('.add ::-p-text(Background)').click();
  await host.locator('label ::-p-text(Linear Gradient)').click();
  await host.waitForSelector('qg-gradient-generator');
  const gradient = await backgroundOf(host);
  assert.match(gradient, /^linear-gradient\(/);
  await press(host, 'Save');
  await host.waitForSelector('::-p-text(Updated correctly)');
  await press(host, 'Cancel');
  await host.locator('.controls ::-p-text(Edit event)').click();
  await press(host, 'START EVENT');
  await press(host, 'Yes, start event');
  await host.waitForSelector('::-p-text(Event started!)');

  const visitor = await site.visit('/home');
  await visitor.locator('a:has(img[alt="home banner"])').click();
  await visitor.waitForSelector('img[alt="Kite Fair banner"]');
  assert.match(visitor.url(), /\/events\/kite-fair$/);
  // Waits instead of comparing once, as the background may come later than the banner. The
  // function runs in the browser and can't see the test's variables, so the gradient is handed
  // over as an argument.
  await visitor.waitForFunction(
    (wanted) =>
      getComputedStyle(document.querySelector('app-event-details .background')!).backgroundImage ===
      wanted,
    {},
    gradient,
  );

  const developer = await site.visit('/games/deep-signal', {
    as: await site.demoAccount('developer'),
  });
  await press(developer, 'Send to an event');
  // A locator looks for its element anew at each use, so this one serves for the wrong key and for
  // the right one.
  const key = developer.locator('::-p-aria([name="Secret event key"])');
  await key.fill('close the window');
  await press(developer, 'Send');
  await developer.waitForSelector('::-p-text(There is no event with that key)');
  await key.fill('open the window');
  await press(developer, 'Send');
  await developer.waitForSelector('::-p-text(Game is now part of the event)');

  const games = 'app-event-game-card ::-p-text(Deep Signal)';
  // The open page was loaded before the game was sent, so it is loaded again.
  await visitor.reload();
  await visitor.waitForSelector(games);

  await host.goto(site.address('/events/kite-fair/moderation/games'));
  await press(host, 'Remove');
  await host.waitForSelector('::-p-text(Game removed from event)');
  await host.goto(site.address('/events/kite-fair/edit'));
  await press(host, 'FINISH EVENT');
  await press(host, 'Yes, finish event');
  await host.waitForSelector('::-p-text(Event finished)');

  // The next check is that something is missing, which would also hold for a page still loading.
  // So the network has to come to rest first.
  await visitor.reload({ waitUntil: 'networkidle2' });
  assert.equal(await visitor.$(games), null);
  await visitor.goto(site.address('/home'));
  // With the event finished, the home page shows the banner of a game again.
  await visitor.waitForSelector('a[href$="/games/lantern-drift"] img[alt="home banner"]');

  await press(host, 'DELETE EVENT');
  await press(host, 'Yes, delete event');
  // Once any card is there the list has loaded, and the absence of this event means something.
  await host.waitForSelector('app-event-card');
  assert.match(host.url(), /\/events$/);
  assert.equal(await host.$('app-event-card ::-p-text(Kite Fair)'), null);
});
