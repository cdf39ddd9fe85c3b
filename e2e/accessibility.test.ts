/*
 * Opens the site's pages in a browser and gathers what would keep somebody from using them: broken
 * axe-core rules, a focus that cannot be seen, a path that leads elsewhere, or content wider than
 * a narrow window. check() puts one page through all of this and returns its faults as text, while
 * checkAll() spreads a list of paths over several loops and fails once, with everything found. The
 * site, the developer's account and the profile are made once, before the tests that share them.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { after, before, test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import type axe from 'axe-core';
import type { Page } from 'puppeteer-core';
import { Site, type Account } from './support/site.ts';

/**
 * Kept as text because it is evaluated inside the pages, where Node's modules cannot be imported.
 */
const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');
const WIDTHS = [1440, 390];
/** What a window of 1280 pixels shows at 400 %. */
const ZOOMED = 320;
/** A laptop's. */
const SMALL_WINDOW = { width: 1366, height: 650 };
const PAGES_AT_ONCE = 4;

const PUBLIC = [
  '/home',
  '/explore',
  '/games',
  '/games/deep-signal',
  '/games/deep-signal/news',
  '/games/deep-signal/code-and-tutorials',
  '/engine/unity',
  '/jams',
  '/jams/lighthouse-jam-2',
  '/jams/lighthouse-jam-2/submissions',
  '/jams/lighthouse-jam/submissions',
  '/events',
  '/events/open-house',
  '/profile/1',
  '/minigame',
  '/launcher',
  '/contact',
  '/rules',
  '/faq',
  '/presskit',
  '/style-guide',
  '/docs/game-jams',
  '/docs/game-news',
  '/docs/tessolin',
  '/login',
  '/register',
  '/404',
];
/** All of them under a header that counts unread notifications. */
const SIGNED_IN = ['/user-settings', '/uploaded-games', '/upload', '/my-jams', '/create-jam'];
const STAFF = [
  '/moderation',
  '/_admin',
  '/_admin/users',
  '/_admin/articles',
  '/_admin/games',
  '/_admin/events',
  '/events/open-house/edit',
  '/jams/lighthouse-jam-2/edit',
  '/jam-moderation/lighthouse-jam-2',
];
/** What opens above a page: the page, the width, and what is pressed there. */
const OPENED: readonly [path: string, width: number, button: string][] = [
  ['/home', 390, '.bar button'],
  ['/home', 1440, 'button.notifications'],
  ['/home', 1440, '[aria-label="Open menu"]'],
  ['/jams', 1440, 'qg-dropdown button'],
  ['/create-jam', 1440, 'qg-date-picker input'],
  ['/games/deep-signal', 390, 'app-owner-menu button'],
];
/** Asks phones not to zoom, because fingers steer the game. */
const GAME = '/minigame';

let site: Site;
let developer: Account;
/** The developer's profile, with a comment and its answer. */
let profile: string;
before(async () => {
  site = await Site.start();
  developer = await site.demoAccount('developer');
  const visitor = await site.register('Gia');
  // The user's id is in the token itself: the part between the two dots is JSON in base64url, with
  // the id under data.
  const { id } = JSON.parse(
    Buffer.from(developer.token.split('.')[1]!, 'base64url').toString(),
  ).data;
  profile = `/profile/${id}`;
  const comment = async (path: string, { token }: Account) => {
    const reply = await fetch(`${site.platform.settings.server}/api/profile-comments/${path}`, {
      method: 'POST',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: JSON.stringify({ comment: '<p>Hello!</p>' }),
    });
    assert.equal(reply.status, 200);
    return (await reply.json()).newComment.id as number;
  };
  // The inner call runs first: the visitor's comment has to exist before its id can go into the
  // address of the developer's answer.
  await comment(`${id}/reply/${await comment(`${id}`, visitor)}`, developer);
});
after(() => site.stop());

/** Each rule that the page breaks, with the elements that break it. */
async function faults(page: Page, mayZoom: boolean): Promise<string[]> {
  // This function runs in the page and sees no variables from here, so mayZoom is handed over as
  // an argument. The page must have evaluated AXE before, or there is no checker.
  return page.evaluate(async (mayZoom) => {
    const checker = (window as unknown as { axe: typeof axe }).axe;
    const rules = { 'meta-viewport': { enabled: mayZoom } };
    const { violations } = await checker.run(document, { iframes: false, rules });
    return violations.map(
      ({ id, nodes }) => `${id}: ${nodes.map(({ target }) => target.join(' ')).join(', ')}`,
    );
  }, mayZoom);
}

/** Runs in the page: what keeps the element that has the focus from being seen. */
function lookAtFocus(): string | undefined {
  const focus = document.activeElement as HTMLInputElement & HTMLAnchorElement;
  // A visually hidden field shows its focus on its label, so the label is what has to be in sight.
  const shown = focus.matches('.visually-hidden') ? focus.labels![0]! : focus;
  // An element without a box gets 0 for all four edges and is then reported as out of sight.
  const [box] = shown.getClientRects();
  // The box is cut to the window: one from 1300 to 1400 in a window of 1366 keeps 1300 to 1366,
  // and its middle at 1333 is the point to be tested.
  const [left, right] = [Math.max(box?.left ?? 0, 0), Math.min(box?.right ?? 0, innerWidth)];
  const [top, bottom] = [Math.max(box?.top ?? 0, 0), Math.min(box?.bottom ?? 0, innerHeight)];
  const name = shown.outerHTML.slice(0, 200);
  if (left >= right || top >= bottom) return `${name} is out of sight`;
  const there = document.elementFromPoint((left + right) / 2, (top + bottom) / 2);
  // Something inside the element, such as a button's icon, belongs to it, and an ancestor at that
  // point does not count as a cover.
  if (shown.contains(there) || there?.contains(shown)) return undefined;
  // The link of a whole card lies under its title, which leads there as well.
  if (focus.href && there?.closest('a')?.href === focus.href) return undefined;
  return `${name} lies under ${there?.outerHTML.slice(0, 200)}`;
}

/** Leads through the page by keyboard: whoever does so sees where they are. */
async function walk(page: Page): Promise<string[]> {
  const found: string[] = [];
  for (;;) {
    await page.keyboard.press('Tab');
    // Marks each element it reaches. The walk ends when the focus falls back to the body or
    // returns to a marked element, so a page that leads round in a circle cannot keep it going.
    const isNew = await page.evaluate(() => {
      const { activeElement: focus, body } = document;
      const isNew = focus !== body && !focus!.matches('[data-seen]');
      focus!.setAttribute('data-seen', '');
      return isNew;
    });
    if (!isNew) return found;
    if (!(await page.evaluate(lookAtFocus))) continue;
    // What has opened around the last one takes a moment to close.
    await wait(500);
    // Just what still looks wrong after the pause is a fault; elements that pass at the first look
    // cost no waiting.
    const fault = await page.evaluate(lookAtFocus);
    if (fault) found.push(fault);
  }
}

async function check(path: string, as?: Account): Promise<string[]> {
  const page = await site.visit(path, { as, isFirst: true });
  const found: string[] = [];
  const { pathname } = new URL(page.url());
  if (!pathname.startsWith(`/en${path}`)) found.push(`${path} leads to ${pathname}`);
  // Without its animations, a page has its final colours at once.
  await page.emulateMediaFeatures([{ name: 'prefers-reduced-motion', value: 'reduce' }]);
  await page.setViewport(SMALL_WINDOW);
  // The walk comes while the cookie banner is still there, so that a focus hidden beneath it is
  // found.
  found.push(...(await walk(page)).map((fault) => `${path}: ${fault}`));
  // What it covers, the rules would leave out.
  await page.$eval('app-cookie-banner', (notice) => notice.remove());
  // Later steps change the viewport without loading the page again, so one injection serves both
  // widths.
  await page.evaluate(AXE);
  for (const width of WIDTHS) {
    await page.setViewport({ width, height: 900 });
    found.push(
      ...(await faults(page, path !== GAME)).map((fault) => `${path} at ${width}: ${fault}`),
    );
  }
  await page.setViewport({ width: ZOOMED, height: 900 });
  // The root's scroll width grows beyond the window as soon as something sticks out: 350 here
  // means 30 pixels of sideways scrolling.
  const needed = await page.evaluate(() => document.documentElement.scrollWidth);
  if (needed > ZOOMED) found.push(`${path} is ${needed} pixels wide in a window of ${ZOOMED}`);
  await page.browserContext().close();
  return found;
}

async function checkAll(paths: readonly string[], as?: Account): Promise<void> {
  // A copy, because the loops empty it.
  const waiting = [...paths];
  const found: string[] = [];
  const work = async () => {
    // Taking a path is synchronous, so no two loops get the same one. A loop that finishes early
    // goes on with the next path until none is left.
    for (let path = waiting.shift(); path; path = waiting.shift()) {
      found.push(...(await check(path, as)));
    }
  };
  await Promise.all(Array.from({ length: PAGES_AT_ONCE }, work));
  // Comparing with an empty list makes the failure print all faults of all pages.
  assert.deepEqual(found, []);
}

test('everybody can use the public pages, at any width', () => checkAll(PUBLIC));

// The profile's path is read when the test runs; while the file loads, it is not set yet.
test('everybody can use the pages of signed-in users, at any width', () =>
  checkAll([...SIGNED_IN, profile], developer));

test('everybody can use the pages of the staff, at any width', async () =>
  checkAll(STAFF, await site.demoAccount('admin')));

test('everybody can use what opens above a page', async () => {
  const found: string[] = [];
  for (const [path, width, button] of OPENED) {
    const page = await site.visit(path, { as: developer, width });
    await page.emulateMediaFeatures([{ name: 'prefers-reduced-motion', value: 'reduce' }]);
    await page.locator(button).click();
    // Any of the three shows that something has opened. The rules must run after that, or they
    // would judge the page without it.
    await page.waitForSelector(':popover-open, dialog[open], .scrim');
    await page.evaluate(AXE);
    found.push(...(await faults(page, true)).map((fault) => `${path}, ${button}: ${fault}`));
    await page.browserContext().close();
  }
  assert.deepEqual(found, []);
});
