import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import type { HTTPRequest, Page } from 'puppeteer-core';
import { Site, type Account, type Language } from './support/site.ts';

let site: Site;
let developer: Account;
let visitor: Page;
before(async () => {
  site = await Site.start();
  developer = await site.demoAccount('developer');
  visitor = await site.visit('/404');
});
after(() => site.stop());

const GAME = '/games/comet-courier';

/** A page as the server sends it, before any script has run. */
async function source(path: string, language: Language = 'en') {
  const answer = await fetch(site.address(path, language), { headers: { accept: 'text/html' } });
  return { status: answer.status, html: await answer.text() };
}

/** Opens the page and answers with what it asks the API for by itself. */
async function callsOf(path: string, language: Language): Promise<string[]> {
  const calls: string[] = [];
  const note = (request: HTTPRequest) => {
    if (new URL(request.url()).pathname.startsWith('/api/')) calls.push(request.url());
  };
  visitor.on('request', note);
  await visitor.goto(site.address(path, language), { waitUntil: 'networkidle0' });
  visitor.off('request', note);
  return calls;
}

for (const [language, path, text] of [
  ['en', '/home', 'Lantern Drift'],
  ['es', '/explore', 'Explora'],
  ['en', '/games?order=desc&orderBy=launchDate', 'Lantern Drift'],
  ['es', '/jams/one-button-jam', 'One Button Jam'],
  ['en', GAME, 'Comet Courier'],
  ['es', '/faq', 'Preguntas Frecuentes'],
] as const) {
  test(`${language}${path} arrives with its content, and the browser asks for nothing again`, async () => {
    const { status, html } = await source(path, language);
    assert.equal(status, 200);
    assert.ok(html.includes(text));
    assert.match(html, new RegExp(`<link rel="canonical" href="[^"]+/${language}/`));
    assert.deepEqual(await callsOf(path, language), []);
  });
}

test('every page that a visitor can open is drawn by the server', async () => {
  for (const path of [
    ...['/contact', '/presskit', '/rules', '/launcher', '/style-guide', '/minigame'],
    ...['/docs/game-jams', '/docs/game-news', '/docs/tessolin', '/login', '/register'],
    ...['/jams', '/jams/one-button-jam/submissions', '/events', '/engine/godot', '/profile/1'],
    ...[`${GAME}/news`, `${GAME}/code-and-tutorials`],
  ]) {
    const { status, html } = await source(path);
    assert.deepEqual([path, status, html.includes('ng-server-context')], [path, 200, true]);
  }
});

test('a missing game has status 404 and the page for it', async () => {
  const { status, html } = await source('/games/nobody-made-this');
  assert.equal(status, 404);
  assert.match(html, /<title>404/);
});

test('a text of a user stays a text, and a change shows at once', async () => {
  const { server } = site.platform.settings;
  const before = await source(GAME);
  const changes = new FormData();
  changes.set('shortDescription', '</script><script>window.wasRun = true</script>');
  const { game } = (await (await fetch(`${server}/api${GAME}`)).json()) as { game: { id: number } };
  const change = await fetch(`${server}/api/games/${game.id}/update`, {
    method: 'PUT',
    headers: { authorization: `Bearer ${developer.token}` },
    body: changes,
  });
  assert.equal(change.status, 200);

  const { html } = await source(GAME);
  assert.notEqual(html, before.html);
  assert.ok(!html.includes('<script>window.wasRun'));
  const page = await site.visit(GAME);
  assert.equal(await page.evaluate(() => 'wasRun' in window), false);
});

test('who is signed in goes on from the same page to their own', async () => {
  const page = await site.visit(GAME, { as: developer });
  await page.waitForSelector('app-owner-menu');
  assert.equal((await page.$$('app-root')).length, 1);
  assert.equal(await page.$('a[href$="/login"]'), null);

  const settings = await site.visit('/user-settings', { as: developer });
  assert.equal(new URL(settings.url()).pathname, '/en/user-settings');
});

/** Opens a page that somebody uses before its scripts arrive. */
async function useEarly(path: string, use: (page: Page) => Promise<void>, as?: Account) {
  const page = await site.visit('/404', { as });
  const scripts: HTTPRequest[] = [];
  const hold = (request: HTTPRequest) => {
    if (request.resourceType() === 'script') scripts.push(request);
    else void request.continue();
  };
  await page.setRequestInterception(true);
  page.on('request', hold);
  const arrival = page.goto(site.address(path), { waitUntil: 'networkidle0' });
  await page.waitForSelector('app-root[ng-server-context] app-footer');
  await use(page);
  page.off('request', hold);
  for (const request of scripts) await request.continue();
  await page.setRequestInterception(false);
  await arrival;
  return page;
}

test('what is typed into the login before it comes to life stays', async () => {
  const page = await useEarly('/login', async (drawn) => {
    await drawn.type('#email', developer.email);
    await drawn.type('#password', developer.password);
  });
  await page.click('form .button--primary:enabled');
  await page.waitForFunction(() => localStorage.getItem('access_token'));
});

test('filters chosen early find their games, and typed texts wait for Enter', async () => {
  const page = await useEarly('/games', async (drawn) => {
    for (const name of ['Score', 'Puzzle', 'Action', 'Windows']) {
      await drawn.click(`::-p-xpath(//app-filter-panel//label[normalize-space()="${name}"])`);
    }
    await drawn.type('#search-title', 'lantern');
  });
  await page.focus('#search-title');
  await page.keyboard.press('Enter');
  await page.waitForFunction(() => location.search.includes('title'));
  const found = new URL(page.url()).searchParams;
  assert.deepEqual(
    ['orderBy', 'genres', 'system', 'title'].map((name) => found.get(name)),
    ['score', '16,32', 'windows', 'lantern'],
  );
});

test('the search of who is signed in goes on in their own page', async () => {
  const search = 'app-menu input';
  const page = await useEarly('/home', (drawn) => drawn.type(search, 'lanter'), developer);
  await page.waitForSelector('app-header .user');
  await page.keyboard.type('n');
  await page.waitForSelector('app-menu a.result');
  assert.equal(await page.$eval(search, (box) => (box as HTMLInputElement).value), 'lantern');
});
