/*
 * Drives the desktop launcher against a running site through one long session: sign-in,
 * installing, updating, playing, going offline and signing out. The steps share the site, the
 * launcher and its current window, and later ones count on which games earlier ones have left
 * installed. Results are read from three places: the page, the launcher's settings and the files
 * in its home folder. The speed of the line is turned down where a step has to catch a download
 * halfway, and up again afterwards.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { existsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { after, before, describe, it } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'puppeteer-core';
import type { LauncherBridge } from '../web/kernel/desktop/bridge.ts';
import { Launcher, endGame } from './support/launcher.ts';
import { Site } from './support/site.ts';

const SMALL = 'Deep Signal';
/**
 * Has to be big enough that the pause, the reload and the broken line all come before its download
 * is done.
 */
const LARGE = 'Night Shift FM';
const HTML = 'Comet Courier';
/** Not in the player's library yet. */
const NEW = 'Tidewatch';

const MEGABYTE = 1024 * 1024;

// One player's evening: each step goes on where the one before has ended.
describe('the launcher', () => {
  let site: Site;
  let launcher: Launcher;
  // Replaced at each sign-in and after the crash. The helpers below read it when they are called,
  // so they act on the present window.
  let app: Page;
  const ids: Record<string, number> = {};

  before(async () => {
    site = await Site.start();
    launcher = await Launcher.open(site.platform);
  });
  after(async () => {
    await launcher.close();
    await site.stop();
  });

  /** By its text or its name for screen readers, anywhere on the page or in a game's card. */
  const find = (elements: string[], name: string, title?: string) => {
    const within = title ? `//app-game-card[.//h2[text()="${title}"]]` : '';
    const kind = elements.map((element) => `self::${element}`).join(' or ');
    // The whole text or label has to be equal, so "Install" doesn't find "Install next" or
    // "Install the HTML version". Spaces around the text don't count.
    const named = `normalize-space()="${name}" or @aria-label="${name}"`;
    return app.locator(`::-p-xpath(${within}//*[${kind}][${named}])`);
  };
  const press = (name: string, title?: string) => find(['button', 'a'], name, title).click();
  const sees = (text: string, title?: string) =>
    find(['button', 'a', 'p', 'span'], text, title).wait();
  // Works once the first step has filled ids, as folders are named by a game's id.
  const folder = (title: string, ...path: string[]) =>
    join(launcher.home, 'Games', String(ids[title]), ...path);

  const setting = (key: string) =>
    app.evaluate((name) => (window as unknown as LauncherBridge).settingsBridge.get(name), key);
  const openPanel = (title: string) => press(`More about ${title}`);

  async function signIn(): Promise<void> {
    const login = await launcher.loginWindow();
    const { email, password } = site.platform.demoAccounts.find(({ role }) => role === 'player')!;
    await login.locator('#email').fill(email);
    await login.locator('#password').fill(password);
    await login.locator('form .button--primary').click();
    app = await launcher.appWindow();
    await sees('Play', HTML);
  }

  it('leads from the sign-in to the library', async () => {
    await signIn();
    for (const title of [SMALL, LARGE, HTML, NEW]) {
      const { server } = site.platform.settings;
      const reply = await fetch(`${server}/api/games/search?searchValue=${title}`);
      ids[title] = (await reply.json()).games[0].id;
    }
  });

  it('installs a game and plays it', async () => {
    await press('Install', SMALL);
    // The locator waits for the button, so this also waits until the installation is done.
    await press('Play', SMALL);
    await endGame(folder(SMALL, 'deep-signal.sh'));
  });

  it('goes on with a download after a pause, a reload, a lost connection and a crash', async () => {
    launcher.line.bytesPerSecond = 5 * MEGABYTE;
    await press('Install', LARGE);
    await press('View downloads');
    // A page without a progress bar counts as 0, so the wait survives the reload. Callers use
    // rising numbers, 10 to 35, since a mark that was passed already would prove nothing.
    const reach = (percent: number) =>
      app.waitForFunction(
        (to) => (document.querySelector('progress')?.value ?? 0) > to,
        {},
        percent,
      );
    await reach(10);
    await press('pause');
    await press('resume');
    await reach(20);
    await app.reload();
    await reach(25);
    launcher.line.break();
    await sees('Waiting for the connection...');
    launcher.line.mend();
    await reach(35);
    await launcher.kill();

    // The old window died with its process, so app has to be fetched again before anything is
    // pressed.
    await launcher.start();
    app = await launcher.appWindow();
    launcher.line.bytesPerSecond = Infinity;
    // After a crash the download doesn't go on by itself; the player has to resume it.
    await sees('Paused', LARGE);
    await press('Resume', LARGE);
    await sees('Play', LARGE);
    assert(existsSync(folder(LARGE, 'night-shift-fm.sh')));
  });

  it('aborts a download and leaves nothing of it behind', async () => {
    await openPanel(LARGE);
    await press('Uninstall');
    await sees('Install', LARGE);
    assert(!existsSync(folder(LARGE)));

    await app.keyboard.press('Escape');
    // Slow enough for the cancelling to come before the download is complete.
    launcher.line.bytesPerSecond = MEGABYTE;
    await press('Install', LARGE);
    await sees('Installing', LARGE);
    await press('Cancel the download');
    await sees('Install', LARGE);
    assert(!existsSync(folder(LARGE)));
    // The line is shared, so the next steps need the limit lifted.
    launcher.line.bytesPerSecond = Infinity;
  });

  it('updates a game without touching its saves', async () => {
    writeFileSync(folder(SMALL, 'wrecks.sav'), '3');
    const database = new DatabaseSync(join(site.platform.settings.data, 'platform.db'));
    database.prepare("UPDATE games SET linuxVersion = '99' WHERE id = ?").run(ids[SMALL]!);
    database.close();
    await app.reload();
    await press('Update', SMALL);
    await sees('Finished!');
    // The key is the game's id directly followed by the field: 7linuxVersion for id 7.
    assert.equal(await setting(`${ids[SMALL]}linuxVersion`), '99');
    assert(existsSync(folder(SMALL, 'wrecks.sav')));
  });

  it('plays HTML games, installed or not, and keeps itself from them', async () => {
    const play = async (origin: string) => {
      await press('Play', HTML);
      await press('Play game');
      // The origin tells the two cases apart: the bucket while the game isn't installed, a local
      // host name of its own afterwards.
      const game = await app.waitForFrame((frame) => frame.url().startsWith(origin));
      await game.waitForSelector('canvas');
      // Its player need not click into it first.
      await game.waitForFunction(() => document.hasFocus());
      // These names belong to the launcher's own page; none may exist in the game's window.
      const bridge = ['ipcBridge', 'linkBridge', 'settingsBridge', 'callQuorvelShell'];
      assert(!(await game.evaluate((names) => names.some((name) => name in window), bridge)));
      // A game that never lets go of the way back.
      await game.evaluate(() => {
        // Each step back makes the game push a new history entry, so "Go back" has to get out
        // without relying on a single step through the history.
        const stay = () => history.pushState(null, '', '#level');
        addEventListener('popstate', stay);
        stay();
      });
      await press('Go back');
    };
    await play(site.platform.settings.bucket);
    await openPanel(HTML);
    await press('Install the HTML version');
    await sees('Uninstall the HTML version');
    await app.keyboard.press('Escape');
    await play(`http://g${ids[HTML]}.quorvel-games.localhost:`);
  });

  it('takes a game into the library from its page', async () => {
    await app.locator('app-menu input').click();
    await app.keyboard.type(NEW);
    await app.locator(`app-menu a ::-p-text(${NEW})`).click();
    await press('ADD');
    await sees('ADDED');
    // The page tells the launcher last, once it has read the pictures.
    while ((await setting(String(ids[NEW]))) !== false) await wait(50);
    await press('My games');
    await sees(`More about ${NEW}`);
  });

  it('shows what can be played without a connection', async () => {
    await app.setOfflineMode(true);
    await sees('You are offline. You can still play the games that are installed.');
    await press('Play', SMALL);
    await endGame(folder(SMALL, 'deep-signal.sh'));
    await app.setOfflineMode(false);
    await sees('Install', LARGE);
  });

  it('shows its player and their games once the platform is back, though it was out of reach at first', async () => {
    // Unlike the offline mode of the step before, this makes just the requests to the platform's
    // server fail, and the page is loaded while they do.
    const network = await app.createCDPSession();
    await network.send('Network.enable');
    await network.send('Network.setBlockedURLs', { urls: [`${site.platform.settings.server}/*`] });
    await app.reload();
    await sees('You are offline. You can still play the games that are installed.');
    // Nothing reloads the page from here on: it has to find its way back by itself.
    await network.send('Network.setBlockedURLs', { urls: [] });
    await app.locator('app-header .avatar').wait();
    await sees('Install', LARGE);
  });

  it('installs a game next, though its player has clicked twice', async () => {
    await openPanel(SMALL);
    await press('Uninstall');
    await sees('Install', SMALL);
    await app.keyboard.press('Escape');
    launcher.line.bytesPerSecond = MEGABYTE;
    await press('Install', LARGE);
    await find(['button'], 'Install next', SMALL).click({ count: 2, delay: 100 });
    // The first click cancels the large game and lets the small one begin. At 1024 bytes a second
    // that one is still loading when the second click falls, which must not cancel it too.
    launcher.line.bytesPerSecond = 1024;
    await find(['button'], 'Cancel the download').click({ count: 2, delay: 100 });
    launcher.line.bytesPerSecond = Infinity;
    // Proves that neither second click took the small game out of the queue or stopped it.
    await sees('Play', SMALL);
  });

  it('stays the only one when it is started again', async () => {
    // The second process has to end by itself and without an error, leaving the first one's window
    // in view.
    const [code] = await once(launcher.startAgain(), 'exit');
    assert.equal(code, 0);
    assert.equal(await app.evaluate(() => document.visibilityState), 'visible');
  });

  it('leads back to the sign-in', async () => {
    await press('Open menu');
    await press('Log out');
    await signIn();
  });
});
