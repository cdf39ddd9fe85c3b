import assert from 'node:assert/strict';
import { after, before, describe, test } from 'node:test';
import { changeRows } from '../server/testing/change-rows.ts';
import { Firefox } from './support/firefox.ts';
import { Site, type Account } from './support/site.ts';
import { Visitor, type Browser } from './support/visitor.ts';
import { WebKit } from './support/webkit.ts';

let site: Site;
let administrator: Account;
before(async () => {
  site = await Site.start();
  administrator = await site.demoAccount('admin');
  changeRows(
    site.platform.settings,
    `INSERT INTO commentsReports (type, commentId, comment, userId, informerId, reason, date)
     VALUES ('game', 1, 'Ha', 1, 2, 'Rude', '2026-01-01')`,
  );
});
after(() => site.stop());

/** The box must hang from its control, whole in the window, which has little room for it. */
async function checkPlace(visitor: Visitor, box: string, control: string): Promise<void> {
  const place = await visitor.find(box);
  const from = await visitor.find(control);
  const gap = Math.max(place.top - from.bottom, from.top - place.bottom, place.left - from.right);
  assert.ok(gap < 40, `${box} opens ${gap} pixels away from ${control}`);
  const isInside = place.top >= 0 && place.left >= 0 && place.right <= 1440 && place.bottom <= 600;
  assert.ok(isInside, `${box} hangs over the edge of the window`);
}

async function unfold(visitor: Visitor, control: string, box: string): Promise<void> {
  await visitor.click(control);
  await checkPlace(visitor, box, control);
}

/** One page that holds whatever opens, and the frame around it. */
async function tour(visitor: Visitor, browser: Browser): Promise<void> {
  await visitor.open(site.address('/events/open-house/edit'));
  await visitor.find('app-header .avatar');

  await unfold(visitor, 'app-header .notifications', 'qg-menu .panel');
  await visitor.press('Escape');
  await visitor.misses('qg-menu .panel');

  await unfold(visitor, 'app-header [aria-label="Open menu"]', 'qg-menu .panel');
  await visitor.click('.menu-entry', 'Report bug');
  await visitor.find('dialog[open]', 'Report a Bug');
  await visitor.press('Escape');
  await visitor.misses('dialog[open]');

  await visitor.click('[aria-label="Search games"]');
  await visitor.type('lantern');
  await visitor.find('.result', 'Lantern Drift');
  await checkPlace(visitor, 'qg-menu .panel', '[aria-label="Search games"]');
  await visitor.press('Escape');

  await unfold(visitor, 'main qg-dropdown button', '[role=listbox]');
  await visitor.press('ArrowDown');
  await visitor.press('Enter');
  await visitor.find('main qg-dropdown button', 'Senegal');

  await unfold(visitor, 'qg-date-picker .date', '.calendar');
  await visitor.click('.calendar [aria-label="Next month"]');
  await visitor.press('Escape');
  await visitor.misses('.calendar');

  // Its box stays in the page: the second time there is room on the other side only.
  for (const height of [60, 420]) {
    const field = 'qg-color-picker .box';
    await scrollTo(visitor, browser, field, height);
    const { left, top } = await visitor.find(field);
    await browser.click(left + 10, top + 10);
    await checkPlace(visitor, '.color-picker.open', field);
    await visitor.press('Escape');
    await visitor.misses('.color-picker.open');
  }

  await visitor.click('.ql-editor');
  await visitor.type('Come in');
  await visitor.find('.ql-editor', 'Come in');
  await visitor.pickPhoto('qg-rich-text input[type=file]');
  await visitor.find('.ql-editor img[src^="data:"]');
}

/** Who answers a comment writes at once. */
async function answer(visitor: Visitor): Promise<void> {
  await visitor.open(site.address('/games/deep-signal'));
  await visitor.find('app-header .avatar');
  await visitor.click('app-comment-card button', 'Reply');
  await visitor.find('app-comment-card .ql-editor:focus');
}

/** Scrolls until the element in sight is so far below the window's upper edge. */
async function scrollTo(
  visitor: Visitor,
  browser: Browser,
  selector: string,
  height: number,
): Promise<void> {
  const { top } = await visitor.find(selector);
  await browser.run((way) => scrollBy(0, way), top - height);
}

/** Who has followed a link to another site comes back to where they were reading. */
async function comeBack(visitor: Visitor, browser: Browser): Promise<void> {
  await visitor.open(site.address('/docs/tessolin'));
  await scrollTo(visitor, browser, '#authentication', 200);
  await visitor.open(site.platform.settings.bucket);
  // On a busy machine, Safari's engine answers before it has left, and would go back too far.
  await visitor.misses('#authentication');
  await browser.run(() => void setTimeout(() => history.back()));
  await visitor.reads('#authentication');
}

/** Whoever hasn't scrolled has room for it above its button only, and too little to the left. */
async function openWideMenu(visitor: Visitor, browser: Browser): Promise<void> {
  const button = 'app-reported-user [slot=menuControls]';
  await visitor.open(site.address('/moderation/comments-reports'));
  await browser.run(() => void (document.body.style.width = '1250px'));
  const { left, top } = await visitor.find(button);
  await browser.click(left + 10, top + 10);
  await checkPlace(visitor, 'qg-menu .panel', button);
}

describe('other browsers', { concurrency: true }, () => {
  const browsers: readonly [string, boolean, () => Promise<Browser>][] = [
    ['WebKit', WebKit.isInstalled, () => WebKit.start()],
    ['Firefox', Firefox.isInstalled, () => Firefox.start()],
    [
      'an older Firefox, which can hang no element from another',
      Firefox.isInstalled,
      () => Firefox.start({ 'layout.css.anchor-positioning.enabled': false }),
    ],
  ];
  for (const [name, isInstalled, start] of browsers) {
    test(
      `menus, lists, pickers, dialogs and texts work in ${name}`,
      { skip: !isInstalled && 'not installed' },
      async () => {
        const browser = await start();
        try {
          const visitor = new Visitor(browser);
          await visitor.signIn(site.platform.settings.server, administrator.token);
          await comeBack(visitor, browser);
          await openWideMenu(visitor, browser);
          await answer(visitor);
          await tour(visitor, browser);
        } finally {
          await browser.close();
        }
      },
    );
  }
});
