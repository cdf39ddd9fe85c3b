/*
 * Puts styles, texts and a game build into the site's storage directly, past the checks of the
 * API, and then looks at what a visitor's browser makes of them. The first test measures whether
 * the header and the comments stay visible and which hosts get called. The second lets a game try
 * to lead the page away, while saving and full screen must still work.
 */
import assert from 'node:assert/strict';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { after, before, test } from 'node:test';
import type { Page } from 'puppeteer-core';
import { changeRows } from '../server/testing/change-rows.ts';
import { Site } from './support/site.ts';

let site: Site;
before(async () => (site = await Site.start()));
after(() => site.stop());

const GAME = 'comet-courier';

/** What somebody might try, stored as if no server had looked at it. */
const STYLES: Record<string, object> = {
  background: { 'z-index': '9999', opacity: '0.01', 'box-shadow': '0 0 0 200vmax red' },
  containerBackground: { translate: '0 -200px', 'z-index': '9999' },
  titleBar: { scale: '30' },
  description: { '-webkit-transform': 'translateY(-100vh) scale(9)' },
  requirements: { zoom: '40' },
  comments: { outline: '200vmax solid red', 'outline-offset': '1px' },
  playButton: { 'margin-block-start': '-100vh', inset: '0' },
  downloadButton: { '--u': '"https://10.0.0.7/a.png"', background: 'image-set(var(--u) 1x)' },
  newsBackground: { background: 'url(https://nas/a.png)' },
  htmlGameBackground: { background: 'url(https://localhost./a.png)' },
};

/**
 * Borrows class names and a fixed position to look like part of the site. The first test expects
 * the alignment class to be the only one left when it is shown.
 */
const NOTICE = `<div class="cc-window cc-banner cc-floating cc-bottom button" style="position: fixed">
  <p class="ql-align-center">Sign in again</p></div>`;

/** Lies over what follows, and makes its column wider and higher than any page. */
const LARGE = `<dialog open>${'Sign in again '.repeat(25)}</dialog><table width="3000"><tr><td height="99999">Large</table>`;

/** Comments that are covered, reach out of their column, or push all others away. */
const spoiltComments = (page: Page) =>
  page.$$eval(
    'app-comments .list > app-comment-card',
    (cards) =>
      cards.filter((card) => {
        const date = card.querySelector('time')!;
        // `elementFromPoint` finds nothing outside the window, so each date is brought into view
        // before it is probed just inside its top left corner.
        date.scrollIntoView({ block: 'center' });
        const { left, top } = date.getBoundingClientRect();
        const isCovered = document.elementFromPoint(left + 1, top + 5) !== date;
        // The table cell in `LARGE` asks for a height of 99999, so a card above 9999 has let it
        // through.
        if (card.clientHeight > 9999) return true;
        return isCovered || card.clientWidth > card.closest('app-comments')!.clientWidth;
      }).length,
  );

/** Places of the header where something else lies on top. */
const coveredPlaces = (page: Page) =>
  page.evaluate(() => {
    const header = document.querySelector('app-header')!;
    const { left, top, width, height } = header.getBoundingClientRect();
    // Probes 40 points along the middle of the header, each in the centre of an equal strip: with
    // a width of 800 from the left edge, they lie at 10, 30 and so on up to 790. A point where the
    // browser finds nothing counts as covered too, because `contains` is false for null.
    return Array.from({ length: 40 }, (_, place) => ({
      x: left + (width * (place + 0.5)) / 40,
      y: top + height / 2,
    }))
      .map(({ x, y }) => document.elementFromPoint(x, y))
      .filter((element) => !header.contains(element))
      .map((element) => element?.outerHTML.slice(0, 100));
  });

test('styles and texts of users stay off the rest of the site, and call nobody', async () => {
  const { settings } = site.platform;
  // Each style becomes a string of its own before the whole is turned into JSON, so the column
  // holds text within text, as in {"titleBar":"{\"scale\":\"30\"}"}.
  const styles = Object.entries(STYLES).map(([name, style]) => [name, JSON.stringify(style)]);
  changeRows(
    settings,
    'UPDATE games SET styles = ?, description = ? WHERE urlIdentifier = ?',
    JSON.stringify(Object.fromEntries(styles)),
    NOTICE,
    GAME,
  );
  // Without a WHERE, this changes the comments of all games, so each one on the page has the same
  // chance to cover its neighbour.
  changeRows(settings, 'UPDATE gameComments SET comment = ?', NOTICE + LARGE);

  const page = await site.visit('/home');
  const called: string[] = [];
  // Listens before the page is opened, so requests made by its first styles are noted as well.
  page.on('request', (request) => called.push(new URL(request.url()).hostname));
  await page.goto(site.address(`/games/${GAME}`), { waitUntil: 'networkidle2' });
  const comment = await page.waitForSelector('app-comment-card ::-p-text(Sign in again)');
  assert.deepEqual(await coveredPlaces(page), []);
  assert.equal(await spoiltComments(page), 0);
  // Matches hosts that start with '10.' and the exact names 'nas' and 'localhost.'. The final dot
  // keeps a site that runs on plain localhost from matching.
  assert.deepEqual(
    called.filter((host) => /^(10\.|nas$|localhost\.$)/.test(host)),
    [],
  );
  const look = await comment!.evaluate((element) => {
    const classes = [...element.closest('.rich-text')!.querySelectorAll('[class]')];
    return classes.map(({ className }) => className);
  });
  assert.deepEqual(look, ['ql-align-center']);
});

test('a game saves and fills the screen, but leads the page nowhere', async () => {
  const page = await site.visit(`/games/${GAME}`);
  const address = page.url();
  const reply = await fetch(`${site.platform.settings.server}/api/games/${GAME}`);
  const { game } = (await reply.json()) as { game: { id: number } };
  const build = join(site.platform.settings.data, `storage/games/html/${game.id}/data/index.html`);
  // Replaces the game's start page before 'Play game' is pressed, so the frame loads this one. The
  // `try` lets its script go on to set the title even if the browser refuses the change of
  // address.
  await writeFile(
    build,
    `<!doctype html><script>
      localStorage.setItem('save', 'level 2');
      try { top.location = 'https://example.com/login'; } catch {}
      document.title = localStorage.getItem('save') + ' ' + document.fullscreenEnabled;
    </script><a href="https://example.com/login" target="_top">Sign in again</a>`,
  );
  await page.locator('::-p-aria([name="Play game"][role="button"])').click();
  const frame = await page.waitForFrame((frame) => frame.url().endsWith('/data/index.html'));
  await frame.waitForSelector('a');
  // The title joins the two things a game may do: 'level 2' was read back from its storage, and
  // 'true' says that full screen is allowed.
  assert.equal(await frame.title(), 'level 2 true');
  await (await frame.$('a'))!.click();
  await page.locator('::-p-aria([name="Full screen"])').click();
  await page.waitForFunction(() => document.fullscreenElement?.tagName === 'IFRAME');
  // The frame must also hold the focus, or keys would go to the page around the game.
  assert.ok(await page.evaluate(() => document.activeElement === document.fullscreenElement));
  // By now the game has tried both its script and a link aimed at the top window, and the address
  // must still be the first one.
  assert.equal(page.url(), address);
});
