/*
 * Tests the shell with a real browser on a virtual display. All tests share one shell, one folder
 * and one small local site, and run in order, so each has to leave no window and no unheard
 * message behind. The test page reports `loaded` through the bridge and evaluates the code that it
 * is sent. Its answers arrive in `hearMessage`, wait in `messages` and are taken out by `hear`. A
 * second way into the browser, the devtools port, lets tests act as the player or open windows
 * behind the shell's back.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { mkdir, mkdtemp, readlink, rm, writeFile } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import puppeteer, { type Dialog } from 'puppeteer-core';
import { freePort } from '../../server/testing/test-platform.ts';
import { startVirtualDisplay, stopVirtualDisplay } from '../testing/virtual-display.ts';
import { findBrowser } from './browser-path.ts';
import { ChromiumShell } from './chromium-shell.ts';
import type { ShellPage } from './native-shell.ts';

/**
 * Kept as text because it is evaluated in the launcher's page as well as in the site's frame.
 */
const BRIDGE =
  "['ipcBridge', 'linkBridge', 'settingsBridge', 'callQuorvelShell'].map((name) => typeof window[name])";

/**
 * Names under `.example` belong to no real server, so what loads from here comes out of the
 * shell's own folder.
 */
const PLATFORM = 'http://quorvel.example';

/** Says what it finds, then does what the test asks for. */
const PAGE = `<!doctype html><title>Page</title><script>
ipcBridge.on('run', async (_event, code) => ipcBridge.send('done', await eval(code)));
ipcBridge.on('do', (_event, code) => void eval(code));
ipcBridge.send('loaded', { path: location.pathname, agent: navigator.userAgent });
</script>`;

describe('native shell', () => {
  // The key 7 is the string '7' for the page, as with every object key.
  const settings: Record<string, unknown> = { 7: true };
  const messages: { page: ShellPage; name: string; payload: unknown }[] = [];
  const links: string[] = [];
  // Stands for the next message only; `hearMessage` replaces it each time.
  let heard = Promise.withResolvers<void>();
  let folder: string;
  let shell: ChromiumShell;
  let site: Server;
  let siteUrl: string;

  async function hear(name: string): Promise<{ page: ShellPage; payload: unknown }> {
    // Looks into the queue first, so a message that came before the call counts too. It loops
    // because the next message may have another name. Other messages stay queued, and without a
    // fitting one this waits forever.
    for (;;) {
      const index = messages.findIndex((message) => message.name === name);
      if (index >= 0) return messages.splice(index, 1)[0]!;
      await heard.promise;
    }
  }

  // Takes the oldest `loaded`, so one left over from an earlier test would give the wrong page.
  async function openPage(): Promise<ShellPage> {
    await shell.openPages();
    return (await hear('loaded')).page;
  }

  // Answers carry no mark of their question, so only one `run` may be under way at a time. Code
  // that throws sends no `done`, and this would never return. Code that leaves the page or blocks
  // it goes through `do` instead, which expects no answer.
  async function run(page: ShellPage, code: string): Promise<unknown> {
    page.send('run', code);
    return (await hear('done')).payload;
  }

  let devtoolsPort: number;

  before(async () => {
    await startVirtualDisplay();
    devtoolsPort = await freePort();
    folder = await mkdtemp(join(tmpdir(), 'quorvel-shell-'));
    await mkdir(join(folder, 'pages/en'), { recursive: true });
    await writeFile(join(folder, 'pages/en/index.html'), PAGE);
    await writeFile(join(folder, 'pages/en/data.json'), '{"a":1}');

    site = createServer((request, response) => {
      // `/start` redirects, `/silent` keeps its request open, and other addresses report what they
      // see of the bridge.
      if (request.url === '/start') {
        response.writeHead(302, { location: '/login?token=abc' }).end();
        return;
      }
      if (request.url === '/silent') return;
      response.setHeader('content-type', 'text/html');
      // The page has another origin than this site; without the header its `fetch` would fail.
      response.setHeader('access-control-allow-origin', '*');
      response.end(`<script>top.postMessage(${BRIDGE}, '*')</script>`);
    }).listen(0, '127.0.0.1');
    // Port 0 lets the system choose one, which is known only once the server listens.
    await once(site, 'listening');
    siteUrl = `http://localhost:${(site.address() as AddressInfo).port}`;

    shell = await ChromiumShell.start({
      executable: findBrowser()!,
      profile: join(folder, 'browser'),
      pages: join(folder, 'pages'),
      language: 'en',
      site: PLATFORM,
      product: 'Quorvel/1.2.3',
      firstSizes: { pages: { width: 500, height: 550 }, site: { width: 600, height: 670 } },
      splash: '<p>Loading...</p>',
      devtoolsPort,
      readSettings: () => settings,
      openLink: (url) => links.push(url),
      hearMessage: (page, name, [payload]) => {
        messages.push({ page, name, payload });
        // The message is queued before this wakes those who wait, and the new promise is for
        // whoever finds nothing fitting.
        heard.resolve();
        heard = Promise.withResolvers();
      },
    });
  });

  after(async () => {
    // The question marks let the clean-up run also when `before` failed halfway. The browser ends
    // before its folder is removed.
    await shell?.close();
    site?.close();
    stopVirtualDisplay();
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  });

  it('shows the pages at any address, also after a reload', async () => {
    const page = await openPage();
    assert.match(String(await run(page, 'navigator.userAgent')), / Quorvel\/1\.2\.3$/);
    assert.equal(
      await run(page, "fetch('/en/data.json').then((it) => it.json()).then((it) => it.a)"),
      1,
    );

    // As long as what the launcher keeps of a few hundred games, with their pictures.
    assert.equal(await run(page, `"${'x'.repeat(110e6)}".length`), 110e6);

    page.send('do', "history.pushState(0, '', '/en/games/5'); location.reload()");
    const { page: reloaded, payload } = await hear('loaded');
    assert.equal((payload as { path: string }).path, '/en/games/5');
    // A reload ends the `ShellPage` and brings a new one, while the window stays the same object.
    assert.equal(page.gone.aborted, true);
    assert.equal(reloaded.window, page.window);
    await reloaded.window.close();
  });

  it('gives the bridge to the page itself, not to frames of other origins', async () => {
    const page = await openPage();
    // The fourth is undefined even here: the page itself must not find the function that the
    // bridge calls.
    assert.deepEqual(await run(page, BRIDGE), ['object', 'object', 'object', 'undefined']);
    const found = await run(
      page,
      `new Promise((done) => {
        addEventListener('message', ({ data }) => done(data));
        document.body.appendChild(document.createElement('iframe')).src = '${siteUrl}/game';
      })`,
    );
    assert.deepEqual(found, ['undefined', 'undefined', 'undefined', 'undefined']);
    await page.window.close();
  });

  it('reaches servers on this computer, and reads settings as they are now', async () => {
    const page = await openPage();
    assert.equal(await run(page, `fetch('${siteUrl}').then((answer) => answer.status)`), 200);
    // This first question makes the page load all settings; before it, there is nothing for
    // `tellSetting` to update. The `settings` object keeps its true, so the false below can only
    // have come through `tellSetting`.
    assert.equal(await run(page, "settingsBridge.get('7')"), true);
    shell.tellSetting('7', false);
    shell.tellSetting('7version', '1.0');
    assert.deepEqual(
      await run(page, "['7', '7version', 'x'].map((it) => settingsBridge.get(it) ?? null)"),
      [false, '1.0', null],
    );
    await page.window.close();
  });

  it('keeps two windows apart, which share their storage', async () => {
    // The two opens run one after the other, so each gets the `loaded` of its own window.
    const [first, second] = [await openPage(), await openPage()];
    await run(first, "localStorage.setItem('a', '1')");
    assert.equal(await run(second, "localStorage.getItem('a')"), '1');
    await first.window.close();
    assert.deepEqual([first.window.isOpen, second.window.isOpen], [false, true]);
    // Sending to a closed window must neither throw nor disturb the other one.
    first.send('do', '1');
    assert.equal(await run(second, '2'), 2);
    await second.window.close();
  });

  it('opens whatever leads out of the launcher in the system browser', async () => {
    const page = await openPage();
    links.length = 0;
    // Returns all links heard so far and empties the list, so that each check starts with none.
    const follow = async (code: string) => {
      page.send('do', code);
      while (links.length === 0) await new Promise((done) => setTimeout(done, 20));
      return links.splice(0);
    };
    const click = (attributes: string) =>
      `document.body.innerHTML = '<a ${attributes}>x</a>'; document.querySelector('a').click()`;
    // Without a `target` the bridge's click listener leaves the link alone, so here the navigation
    // itself has to be caught.
    assert.deepEqual(await follow(click(`href="${siteUrl}/a"`)), [`${siteUrl}/a`]);
    assert.deepEqual(await follow(click(`href="${siteUrl}/b" target="_blank"`)), [`${siteUrl}/b`]);
    // The bridge resolves a relative address against the page's own before it hands it on.
    assert.deepEqual(await follow(click('href="/en/games/5" target="_blank"')), [
      `${PLATFORM}/en/games/5`,
    ]);
    assert.deepEqual(await follow(`window.open('${siteUrl}/c')`), [`${siteUrl}/c`]);
    assert.deepEqual(await follow(`linkBridge.open('${siteUrl}/d')`), [`${siteUrl}/d`]);
    // None of the five links has moved the page itself.
    assert.equal(await run(page, 'location.pathname'), '/en/');

    // A link to the platform's own origin stays in the window, and arrives with the language put
    // before its path.
    page.send('do', click(`href="${PLATFORM}/games/7"`));
    const { payload } = await hear('loaded');
    assert.equal((payload as { path: string }).path, '/en/games/7');
    assert.deepEqual(links, []);
    await page.window.close();
  });

  it('shows other sites without a bridge, and tells which pages they show', async () => {
    const visits: string[] = [];
    const redirected = Promise.withResolvers<void>();
    const window = await shell.openSite({
      title: 'Sign-in',
      url: `${siteUrl}/start`,
      size: { width: 600, height: 670 },
      // `push` returns the new length: 1 for `/start` does nothing, 2 for the page it redirects to
      // ends the wait.
      onVisit: (url) => visits.push(url) === 2 && redirected.resolve(),
    });
    await redirected.promise;
    assert.deepEqual(visits, [`${siteUrl}/start`, `${siteUrl}/login?token=abc`]);
    await window.close();
  });

  it('waits for no site that never answers', async () => {
    const size = { width: 610, height: 650 };
    const onVisit = () => undefined;
    // No answer ever comes for this address, so opening must not depend on one.
    const window = await shell.openSite({ title: '', url: `${siteUrl}/silent`, size, onVisit });
    assert.deepEqual(window.size, size);
    assert(await window.close());
  });

  it('opens a window where the last one was closed, and as large', async () => {
    const bounds = '[screenX, screenY, outerWidth, outerHeight]';
    const page = await openPage();
    await page.window.place({ width: 900, height: 700 });
    await page.window.resize({ width: 900, height: 710 });
    // Resizing from 700 to 710 leaves the corner at 350, 150. The next window has to repeat all
    // four numbers instead of taking the 500 by 550 of `firstSizes`.
    assert.deepEqual(await run(page, bounds), [350, 150, 900, 710]);
    await page.window.close();
    assert.deepEqual(page.window.size, { width: 900, height: 710 });

    const next = await openPage();
    assert.deepEqual(await run(next, bounds), [350, 150, 900, 710]);
    // The browser remembers this size as well, so later tests begin with the usual one again.
    await next.window.place({ width: 500, height: 550 });
    await next.window.close();
  });

  it('places a window also while its first page is on the way', async () => {
    // Several rounds, because what is tested is a race between placing and loading.
    for (let time = 0; time < 5; time++) {
      const window = await shell.openPages();
      let isLoaded = false;
      // Not awaited, so that the loop can go on placing. It also takes the message out of the
      // queue, which the next test relies on.
      void hear('loaded').then(() => (isLoaded = true));
      // Each round asks for one pixel more, so no call repeats the size before it.
      for (let width = 600; !isLoaded; width++) await window.place({ width, height: 550 });
      await window.close();
    }
  });

  it('closes every window that it has not opened, whatever its address', async () => {
    const page = await openPage();
    const devtools = `http://127.0.0.1:${devtoolsPort}/json`;
    for (const address of ['about:blank', 'data:text/html,<title>Login</title>']) {
      // Opens a window past the shell. Chromium accepts this request only as PUT.
      assert.ok((await fetch(`${devtools}/new?${address}`, { method: 'PUT' })).ok);
    }
    const shown = async () => {
      const targets = (await (await fetch(`${devtools}/list`)).json()) as { type: string }[];
      return targets.filter(({ type }) => type === 'page').length;
    };
    // Ends when one page is left; the `run` after it proves that this is the shell's own.
    while ((await shown()) > 1) await new Promise((done) => setTimeout(done, 50));
    assert.equal(await run(page, '1'), 1);
    await page.window.close();
  });

  it('keeps a growing window on the screen', async () => {
    const page = await openPage();
    await page.window.resize({ width: 500, height: 950 });
    assert(await run(page, 'screenY + outerHeight <= screen.availHeight'));
    // Above it, the system's title bar needs room.
    await page.window.place({ width: 500, height: 1000 });
    // A top edge at 0 would leave no room for the title bar, hence more than 0.
    assert(await run(page, 'screenY > 0 && screenY + outerHeight <= screen.availHeight'));
    await page.window.close();
  });

  it('keeps the window of a player who has not saved something', async () => {
    const page = await openPage();
    const browserURL = `http://127.0.0.1:${devtoolsPort}`;
    // A second client of the same browser plays the player, so its clicks and closing don't pass
    // through the shell.
    const player = await puppeteer.connect({ browserURL, defaultViewport: null });
    const [seen] = await player.pages();
    await run(page, 'onbeforeunload = (event) => event.preventDefault()');
    let questions = 0;
    seen!.on('dialog', () => questions++);
    // Pages can only ask who has done something in them.
    while (!(await run(page, 'navigator.userActivation.hasBeenActive'))) {
      // Repeated, since a click may come before the page is ready for it.
      await seen!.mouse.click(50, 50);
    }
    assert.deepEqual([await page.window.close(), page.window.isOpen], [false, true]);
    // Until the page goes on, the browser takes no second wish to close it.
    await run(page, '1');

    // The player is closing it: only they answer. Once it has the focus, the browser has heard
    // all that came before, also from the player.
    const isQuestioned = new Promise<Dialog>((done) => seen!.once('dialog', done));
    // Asks the page as a player's closing does, and returns without waiting for the answer.
    await seen!.close({ runBeforeUnload: true });
    const question = await isQuestioned;
    await page.window.focus();
    // Not awaited: it can only be answered once the player's question is dismissed below.
    const answer = page.window.close();
    await page.window.focus();
    await question.dismiss();
    // Two questions: one from the shell's first `close`, one from the player's. The shell's second
    // `close` joins the open question and adds none.
    assert.deepEqual([await answer, page.window.isOpen, questions], [false, true, 2]);

    // A question of the page itself keeps no window.
    const isAsked = new Promise((done) => seen!.once('dialog', done));
    // Goes through `do`, because `confirm` blocks the page and `run` would get no answer.
    page.send('do', "onbeforeunload = null; confirm('Sure?')");
    await isAsked;
    assert.equal(await page.window.close(), true);
    // Only lets go of the browser; closing it here would end the shell's windows too.
    await player.disconnect();
  });

  // Comes last: nothing opens after it.
  it('closes its windows when the browser crashes', async () => {
    const page = await openPage();
    // Names the browser's process.
    const lock = await readlink(join(folder, 'browser', 'SingletonLock'));
    // The link ends in a hyphen and the process id. The last piece is taken because a host name
    // before it may have hyphens too.
    process.kill(Number(lock.split('-').at(-1)), 'SIGKILL');
    // Both have to settle without any call to `close`.
    await Promise.all([page.window.closed, shell.ended]);
    assert.equal(page.gone.aborted, true);
  });
});
