/*
 * Checks in a real browser and with plain HTTP requests that pages arrive drawn by the server, and
 * that nothing a visitor does before the scripts arrive is lost. The tests share one running site,
 * and `source` comes before most page loads, so that the server has the drawn page ready when the
 * browser asks. `holdBack` pauses chosen requests and hands out a function that lets them go.
 * `openWithout` and `useEarly` build on it to act on a drawn page first and let the scripts
 * follow, while `useComments` does the same for the script of one part of a page.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import type { HTTPRequest, Page } from 'puppeteer-core';
import { PATIENCE, Site, logIn, type Account, type Language } from './support/site.ts';

let site: Site;
let developer: Account;
/**
 * One page that `callsOf` uses again for each address, which is why that function takes its
 * listener off when it is done.
 */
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
  // `PATIENCE` is added to a clock in milliseconds. The limit is looked at between two attempts,
  // so it doesn't cut short a request that is already under way.
  const end = Date.now() + PATIENCE;
  while (Date.now() < end) {
    const answer = await fetch(site.address(path, language), { headers: { accept: 'text/html' } });
    const html = await answer.text();
    // Angular leaves this attribute on what the server has drawn. The status isn't looked at, so a
    // drawn page with status 404 is an answer too, which the test of the missing game needs.
    if (html.includes('ng-server-context')) return { status: answer.status, html };
    // A busy server leaves a page to the first browser that asks, and has it for the next one.
    await wait(100);
  }
  throw new Error(`The server never draws ${path}`);
}

/** Opens the page and answers with what it asks the API for by itself. */
async function callsOf(path: string, language: Language): Promise<string[]> {
  const calls: string[] = [];
  const note = (request: HTTPRequest) => {
    // Compared by path alone, so an API on another host or port counts as well.
    if (new URL(request.url()).pathname.startsWith('/api/')) calls.push(request.url());
  };
  visitor.on('request', note);
  // `networkidle0` resolves after the network has been quiet for half a second, so calls that the
  // scripts make soon after the start are still noted.
  await visitor.goto(site.address(path, language), { waitUntil: 'networkidle0' });
  visitor.off('request', note);
  return calls;
}

// `as const` keeps 'en' and 'es' as literal types. As plain strings they wouldn't fit the
// parameter of type `Language`.
for (const [language, path, text] of [
  ['en', '/home', 'Lantern Drift'],
  ['es', '/explore', 'Explora'],
  ['en', '/games?order=desc&orderBy=launchDate', 'Lantern Drift'],
  ['es', '/jams/one-button-jam', 'One Button Jam'],
  ['en', GAME, 'Comet Courier'],
  ['es', '/faq', 'Preguntas Frecuentes'],
] as const) {
  test(`${language}${path} arrives with its content, and the browser asks for nothing again`, async () => {
    // This comes before the browser's visit on purpose: an undrawn page would have to fetch its
    // content itself, and the last check would fail for the wrong reason.
    const { status, html } = await source(path, language);
    assert.equal(status, 200);
    assert.ok(html.includes(text));
    assert.match(html, new RegExp(`<link rel="canonical" href="[^"]+/${language}/`));
    // Comparing with an empty list, rather than counting, makes a failure print the addresses that
    // were asked for.
    assert.deepEqual(await callsOf(path, language), []);
  });
}

test('every page that a visitor can open is drawn by the server', async () => {
  for (const path of [
    ...['/contact', '/presskit', '/rules', '/launcher', '/style-guide', '/minigame'],
    ...['/docs/game-jams', '/docs/game-news', '/docs/tessolin', '/login', '/register'],
    ...['/jams', '/jams/one-button-jam/submissions', '/events', '/events/open-house'],
    ...['/engine/godot', '/profile/1'],
    ...[`${GAME}/news`, `${GAME}/news/1`, `${GAME}/code-and-tutorials`],
  ]) {
    const { status } = await source(path);
    // The path stands on both sides so that a failure names it: a broken page would show as
    // ['/rules', 500] against ['/rules', 200].
    assert.deepEqual([path, status], [path, 200]);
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
  // The text begins by closing a script element. If the page carried it unescaped inside its own
  // inline data, the browser would end that script there and run the second one.
  changes.set('shortDescription', '</script><script>window.wasRun = true</script>');
  // The update goes by number, while `GAME` holds the readable name, so the number is asked for
  // first.
  const { game } = (await (await fetch(`${server}/api${GAME}`)).json()) as { game: { id: number } };
  const change = await fetch(`${server}/api/games/${game.id}/update`, {
    method: 'PUT',
    headers: { authorization: `Bearer ${developer.token}` },
    body: changes,
  });
  assert.equal(change.status, 200);

  const { html } = await source(GAME);
  // Without this, a copy drawn before the change would pass the next check simply because it
  // doesn't contain the text yet.
  assert.notEqual(html, before.html);
  assert.ok(!html.includes('<script>window.wasRun'));
  const page = await site.visit(GAME);
  assert.equal(await page.evaluate(() => 'wasRun' in window), false);
});

test('who is signed in goes on from the same page to their own', async () => {
  const page = await site.visit(GAME, { as: developer });
  // Until their own page has all it needs, it stands hidden beside the first.
  await page.waitForSelector('app-root:only-of-type app-owner-menu');
  // `$` looks once and doesn't wait, so it counts on the wait above, after which the page for
  // visitors is gone.
  assert.equal(await page.$('a[href$="/login"]'), null);

  const settings = await site.visit('/user-settings', { as: developer });
  assert.equal(new URL(settings.url()).pathname, '/en/user-settings');
});

/** What `holds` picks doesn't come until the answer is called. */
async function holdBack(
  page: Page,
  holds: (request: HTTPRequest) => boolean,
): Promise<() => Promise<void>> {
  // Requests that are paused, in the order in which the browser made them.
  const held: HTTPRequest[] = [];
  const hold = (request: HTTPRequest) => {
    // While interception is on, a request stands still until somebody decides about it, so those
    // that aren't held must be sent on explicitly.
    if (holds(request)) held.push(request);
    else void request.continue();
  };
  await page.setRequestInterception(true);
  page.on('request', hold);
  return async () => {
    // The listener goes first, so the list no longer grows while the loop works through it.
    // Interception ends last, when nothing held is left.
    page.off('request', hold);
    for (const request of held) await request.continue();
    await page.setRequestInterception(false);
  };
}

/** Opens a page that lacks what `holds` picks, until the answer is called. */
async function openWithout(
  holds: (request: HTTPRequest) => boolean,
  page: Page,
  path: string,
): Promise<() => Promise<unknown>> {
  await source(path);
  // Holding starts before the page is opened, or the first requests would slip through.
  const release = await holdBack(page, holds);
  // Not awaited here: the network can't fall quiet while a request is held, and the caller gets
  // the means to release it only after this function returns. The answer awaits it instead.
  const arrival = page.goto(site.address(path), { waitUntil: 'networkidle0' });
  await page.waitForSelector('app-root[ng-server-context] app-footer');
  return async () => {
    await release();
    await arrival;
  };
}

const isScript = (request: HTTPRequest) => request.resourceType() === 'script';
const isBanner = (request: HTTPRequest) => request.url().includes('/home-banners/');

// Each row has a name, whether the browser already knows the scripts, what the visitor does, and
// how many milliseconds the scripts may take to begin. The second row shows that the click starts
// them: one second of waiting and 8000 at most stay below the 12,000 to which the page's own wait
// is stretched. The third row does nothing, so its 20,000 must lie above that.
for (const [name, isKnown, act, patience] of [
  ['come at once where the browser has them', true, () => undefined, 8000],
  [
    'wait for the largest picture until somebody acts',
    false,
    (page) => page.mouse.click(5, 400),
    8000,
  ],
  ['wait for the largest picture, but not for ever', false, () => undefined, 20_000],
] as [string, boolean, (page: Page) => unknown, number][]) {
  test(`the scripts ${name}`, async () => {
    await source('/404');
    const page = await site.visit('/404');
    // On a busy machine, that page notes late which scripts the browser has.
    if (isKnown) await page.waitForFunction(() => localStorage.getItem('scripts'));
    else await page.evaluateOnNewDocument(() => localStorage.clear());
    // The longest wait is longer here, so that a busy machine doesn't come to its end by itself.
    await page.evaluateOnNewDocument(() => {
      // This function is sent to the browser and can't see the `wait` imported above, so it has
      // one of its own. It keeps the original timer, since the replacement would otherwise call
      // itself.
      const wait = window.setTimeout.bind(window);
      const patient = (work: () => void, time = 0) => wait(work, time === 5000 ? 12_000 : time);
      Object.assign(window, { setTimeout: patient });
    });
    const finish = await openWithout(isBanner, page, '/home');
    const begun = 'script[type=module]';
    // A second without a script element shows that the page is really waiting, before anybody acts
    // or the time runs out.
    if (!isKnown) {
      await wait(1000);
      assert.equal(await page.$(begun), null);
    }
    await act(page);
    // The banner is still held here, so scripts that begin now haven't waited for it. `finish`
    // must therefore come afterwards.
    await page.waitForSelector(begun, { timeout: patience });
    await finish();
  });
}

/** Opens a page that somebody uses before its scripts arrive. */
async function useEarly(path: string, use: (page: Page) => Promise<void>, as?: Account) {
  // The account, if there is one, is signed in on this first page, so that the page under test is
  // opened as that user.
  const page = await site.visit('/404', { as });
  // Otherwise Chromium would take the scripts from the page before.
  await page.goto('about:blank');
  // From here until `finish`, script files are held. What `use` does therefore meets the page as
  // the server drew it, and the returned page has had its scripts.
  const finish = await openWithout(isScript, page, path);
  await use(page);
  await finish();
  return page;
}

test('a login typed and sent before the page comes to life succeeds', async () => {
  const page = await useEarly('/login', async (drawn) => {
    await drawn.type('#email', developer.email);
    await drawn.type('#password', developer.password);
    await drawn.keyboard.press('Enter');
  });
  // Enter was pressed while the script files were held and isn't pressed again, so the token can
  // come only from that first attempt.
  await page.waitForFunction(() => localStorage.getItem('access_token'));
});

test('pages come to life where the browser keeps nothing for the site, and say why no login works', async () => {
  const page = await site.visit('/404');
  await page.evaluateOnNewDocument(() => {
    // Reading the property itself throws, not just a call such as `getItem`. Code that guards the
    // call alone but reads the storage outside would still fail here.
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    Object.defineProperty(window, 'localStorage', { get: refuse });
    Object.defineProperty(window, 'sessionStorage', { get: refuse });
  });
  await page.goto(site.address('/login'));
  await logIn(page, developer);
  await page.waitForSelector('::-p-text(Your browser keeps nothing for this site)');
});

test('a game starts for who has pressed "Play game" too early, signed in or not', async () => {
  for (const as of [undefined, developer]) {
    const page = await useEarly(
      '/games/lantern-drift',
      (drawn) => drawn.click('::-p-text(Play game)'),
      as,
    );
    // No second click follows, so the frame must come from the early one.
    await page.waitForSelector('iframe');
  }
});

test('a page whose first scripts got lost on the line comes to life once it is back', async () => {
  const page = await site.visit('/404');
  // Otherwise Chromium would take the scripts from the page before.
  await page.goto('about:blank');
  // Stays true until the browser reports the first failed request. Scripts asked for before that
  // report are aborted too, and later ones get through.
  let isBroken = true;
  await page.setRequestInterception(true);
  page.on('request', (request) => {
    if (isBroken && isScript(request)) void request.abort();
    else void request.continue();
  });
  page.on('requestfailed', () => (isBroken = false));
  await source('/games/lantern-drift');
  await page.goto(site.address('/games/lantern-drift'));
  await page.click('::-p-text(Play game)');
  await page.waitForSelector('iframe');
});

test('a page stays while a proxy says that the server is away, and comes to life once it is back', async () => {
  const page = await site.visit('/404');
  await page.goto('about:blank');
  // Counts the attempts by `fetch` to get a script again. The first takes it from 0 to 1 and the
  // second from 1 to 2, and both still get a 502, because `isAway` is worked out before the count
  // goes up. From then on scripts are let through. Requests by script elements get a 502 as well,
  // but don't count.
  let looks = 0;
  await page.setRequestInterception(true);
  page.on('request', (request) => {
    // For each of its two scripts, the page looks whether it could be had again.
    const isAway = looks < 2 && request.url().endsWith('.js');
    if (isAway && request.resourceType() === 'fetch') looks++;
    // A 502 is a complete answer, so to the browser the connection works, unlike with `abort` in
    // the test above.
    void (isAway ? request.respond({ status: 502 }) : request.continue());
  });
  await source('/login');
  await page.goto(site.address('/login'));
  await page.type('#email', developer.email);
  await page.type('#password', developer.password);
  await page.waitForSelector('app-login form button:not([type]):enabled');
});

/** Follows a link in a page that gets no scripts. */
async function followWithoutScripts(answer: (request: HTTPRequest) => Promise<void>) {
  const page = await site.visit('/404');
  await page.goto('about:blank');
  await page.setRequestInterception(true);
  page.on('request', (request) => {
    // Scripts fail for as long as the page lives, so whatever happens after the click comes from
    // the browser or from what is written into the page itself.
    if (isScript(request)) void request.abort();
    else if (request.url().endsWith('/faq')) void answer(request);
    // Without a page that still waits for it, the answer counts no more.
    else request.continue().catch(() => undefined);
  });
  await source('/login');
  await page.goto(site.address('/login'));
  // This click runs inside the page and returns without waiting for the next one, which lets each
  // caller decide what to wait for.
  await page.$eval('a[href$="/faq"]', (link) => link.click());
  return page;
}

test('a link in a page without scripts leads on, also where the next page is slow', async () => {
  const page = await followWithoutScripts(async (request) => {
    // Longer than the page waits before it tries to mend itself.
    await wait(5000);
    await request.continue().catch(() => undefined);
  });
  // The path changes when the new page has really taken over; the request alone would prove
  // nothing, since it is held for five seconds.
  await page.waitForFunction(() => location.pathname.endsWith('/faq'), { timeout: 30_000 });
});

test('a page without scripts soon mends itself after a link that leaves it open, like a download', async () => {
  // Cancelling the navigation leaves the login page open, as a download would.
  const page = await followWithoutScripts((request) => request.abort('aborted'));
  // The first load of this address is over by now, so a new request for it means that the page has
  // loaded itself again.
  await page.waitForRequest(site.address('/login'), { timeout: 30_000 });
});

test('who reads on from a heading stays there when the page comes to life', async () => {
  const page = await useEarly('/faq', async (drawn) => {
    await drawn.click('.faq-link[href$="#who-are-we"]');
    await drawn.click('.faq-link[href$="#who-are-we"]');
    await drawn.evaluate(() => scrollBy(0, 900));
  });
  await page.waitForSelector('.faq-link-active');
  // The link brings the heading near the top of the window, and scrolling 900 further puts it at
  // about -900. A jump back to the heading would give a value near 0, so -500 tells the two apart
  // with room for a header.
  const top = await page.$eval('#who-are-we', (heading) => heading.getBoundingClientRect().top);
  assert.ok(top < -500);
});

test('filters chosen early find their games', async () => {
  for (const as of [undefined, developer]) {
    const page = await useEarly(
      '/games',
      async (drawn) => {
        for (const name of ['Score', 'Puzzle', 'Action', 'Windows']) {
          await drawn.click(`::-p-xpath(//app-filter-panel//label[normalize-space()="${name}"])`);
        }
        await drawn.type('#search-title', 'lantern');
        await drawn.keyboard.press('Enter');
      },
      as,
    );
    // The title is typed last, so its presence in the address shows that the search has been
    // carried out.
    await page.waitForFunction(() => location.search.includes('title'));
    const found = new URL(page.url()).searchParams;
    // The four labels fill three parameters, as the two genres share one; the typed word fills the
    // fourth.
    assert.deepEqual(
      ['orderBy', 'genres', 'system', 'title'].map((name) => found.get(name)),
      ['score', '16,32', 'windows', 'lantern'],
    );
  }
});

test('the search of who is signed in goes on in their own page', async () => {
  const search = 'app-menu input';
  const use = async (drawn: Page) => {
    await drawn.type(search, 'lanter');
    await drawn.evaluate(() => scrollTo(0, 50));
  };
  const page = await useEarly('/home', use, developer);
  // `:only-of-type` matches once a single root is left, that is, when the user's own page has
  // replaced the first one.
  await page.waitForSelector('app-root:only-of-type app-header .profile');
  assert.equal(await page.evaluate(() => scrollY), 50);
  // Typed without choosing the box again, so it must hold the focus in the new page. The six
  // letters from before and this one make 'lantern'.
  await page.keyboard.type('n');
  await page.waitForSelector('app-menu a.result');
  assert.equal(await page.$eval(search, (box) => box.value), 'lantern');
});

// The heading is in the page from the start but hidden, because the server drew it without knowing
// who asks. `visibilityProperty` makes the check respect `visibility: hidden`, which it ignores by
// default.
test('who is signed in reads of a missing page only once it is sure', async () => {
  const isShown = () =>
    document.querySelector('app-not-found h1')!.checkVisibility({ visibilityProperty: true });
  const use = async (drawn: Page) => assert.equal(await drawn.evaluate(isShown), false);
  const page = await useEarly('/games/none', use, developer);
  await page.waitForFunction(isShown);
});

/** Comes down to the comments of a game, whose script arrives only after they were used. */
async function useComments(use: (page: Page) => Promise<void>): Promise<Page> {
  const page = await site.visit('/404');
  // A window this low keeps the comments out of sight, so their script isn't asked for during the
  // first load. `tap` needs the touch support.
  await page.setViewport({ width: 1440, height: 200, hasTouch: true });
  await source('/games/lantern-drift');
  await page.goto(site.address('/games/lantern-drift'), { waitUntil: 'networkidle0' });
  // Starts after the page has come to rest, so its other scripts are already there and the one for
  // the comments is held.
  const release = await holdBack(page, isScript);
  // Listening begins before the scroll, which could otherwise set off the request unnoticed.
  const script = page.waitForRequest(isScript);
  await page.$eval('app-comments', (comments) => comments.scrollIntoView());
  await script;
  await use(page);
  await release();
  return page;
}

test('links in comments lead on, even if the script of the comments never arrives', async () => {
  // Both steps run before `useComments` releases the script, so the link has to work without it.
  await useComments(async (drawn) => {
    await drawn.click('app-comments a[href*="/login"]');
    await drawn.waitForSelector('app-login');
  });
});

test('comments that are just coming to life answer mouse, finger and key once each', async () => {
  const replies = 'app-comment-card .toggle';
  for (const use of [
    (page: Page) => page.click(replies),
    (page: Page) => page.tap(replies),
    async (page: Page) => {
      await page.focus(replies);
      await page.keyboard.press('Enter');
    },
  ]) {
    const page = await useComments(use);
    await page.waitForSelector(`${replies}[aria-expanded=false]`);
    // A second answer, which opens them again, would follow at once.
    await wait(500);
    // One answer sets the attribute to false and a second would set it back, so the same selector
    // must still match after the pause.
    assert.ok(await page.$(`${replies}[aria-expanded=false]`));
  }
});

test('the key that brings the choice of languages to life opens it', async () => {
  const page = await site.visit('/faq');
  await page.focus('app-language-choice button');
  // Pressed once: the same key has to wake the control and open its list.
  await page.keyboard.press('Enter');
  await page.waitForSelector('app-language-choice [role=option]');
});

test('what waits for life keeps its look when the page goes whose widgets it shared', async () => {
  const page = await site.visit('/games?order=desc&orderBy=launchDate');
  await page.waitForSelector('app-filter-panel qg-dropdown:not([ngb])');
  const look = () =>
    page.$eval('footer [role="combobox"]', (choice) => getComputedStyle(choice).borderRadius);
  const before = await look();
  await page.click('app-header a[href$="/home"]');
  await page.waitForSelector('app-home');
  // The new page can be there while the old one is still leaving. The look is measured after the
  // filter panel has gone, since its going is what could take shared styles along.
  await page.waitForFunction(() => !document.querySelector('app-filter-panel'));
  assert.equal(await look(), before);
});
