/*
 * Drives LauncherWindows with a fake shell, so that sizes, restarts and closings can be read from
 * plain fields. The first test leads one player through signing in, signing out, closing and
 * coming back; its steps build on each other, because the size expected at one point is the one
 * remembered at an earlier point. The second test plays addresses to the callback of the sign-in
 * window and compares what reaches the listening page.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type {
  NativeShell,
  ShellWindow,
  SiteWindowOptions,
  WindowSize,
} from '../shell/native-shell.ts';
import { LauncherHome, ListeningPage } from '../testing/launcher-files.ts';
import { LauncherWindows } from './launcher-windows.ts';

const SITE = 'https://site.example';

/** Opens as the last one was closed, like a real one. */
class FakeWindow implements Omit<ShellWindow, 'alert'> {
  size: WindowSize;
  isOpen = true;
  /**
   * Opening counts as the first start, so a value of 2 means one restart.
   */
  starts = 1;
  focuses = 0;
  readonly #closing = Promise.withResolvers<void>();
  readonly closed = this.#closing.promise;

  constructor(size: WindowSize) {
    this.size = size;
  }

  async place(size: WindowSize): Promise<void> {
    this.size = size;
  }

  resize = this.place;

  async restart(): Promise<void> {
    this.starts++;
  }

  async close(): Promise<boolean> {
    this.isOpen = false;
    this.#closing.resolve();
    return true;
  }

  async focus(): Promise<void> {
    this.focuses++;
  }
}

test('one window signs the player in, shows the library, and keeps its size for it', async () => {
  await using home = await LauncherHome.make();
  const settings = home.settings();
  const opened: FakeWindow[] = [];
  const shell = {
    openPages: async () => {
      // A new window takes over the size of the last one, even that of a form, and LauncherWindows
      // has to correct it where needed.
      opened.push(new FakeWindow(opened.at(-1)?.size ?? { width: 500, height: 550 }));
      return opened.at(-1)!;
    },
  } as unknown as NativeShell;
  let ends = 0;
  const windows = new LauncherWindows({ shell, settings, site: SITE, onAllClosed: () => ends++ });
  const { loged, login, logout, 'open-register': register } = windows.handlers;

  await windows.open();
  const [window] = opened as [FakeWindow];
  await login();
  await loged();
  assert.deepEqual([window.starts, window.size], [2, { width: 1350, height: 750 }]);

  window.size = { width: 1000, height: 800 };
  // The page reports its token again after a reload; the size chosen meanwhile must survive that.
  await loged();
  assert.deepEqual(window.size, { width: 1000, height: 800 });
  // Several requests are refused at once.
  await Promise.all([logout(), logout()]);
  // The second request finds the window already signed out, so starts goes from 2 to 3 and not to
  // 4.
  assert.deepEqual([window.starts, window.size], [3, { width: 500, height: 550 }]);
  await loged();
  assert.deepEqual(window.size, { width: 1000, height: 800 });
  // Signed out in the settings, which say nothing of it.
  await register();
  await loged();
  assert.deepEqual(window.size, { width: 1000, height: 800 });

  await windows.bringToFront();
  assert.deepEqual([window.focuses, opened.length], [1, 1]);
  await window.close();
  // A game is still being unpacked: the player comes back.
  await windows.bringToFront();
  // The closing was reported once before the new window opened. At 1000 pixels it is wider than
  // the smallest app size of 925, so it is not put back to the login form.
  assert.deepEqual([ends, opened.length, opened[1]!.size], [1, 2, { width: 1000, height: 800 }]);
  await logout();
  await register();
  await opened[1]!.close();
  await windows.bringToFront();
  // The last window closed as a form of 500 by 530, which is narrower than 925, so the next one is
  // placed at the login size.
  assert.deepEqual(opened[2]!.size, { width: 500, height: 550 });
  assert.deepEqual([await windows.close(), await windows.close()], [true, false]);
});

test("a provider's window ends with the platform's login page, which alone brings a sign-in", async () => {
  await using home = await LauncherHome.make();
  const cases = [
    [`${SITE}/es/login?token=a-b`, [['auth-success', 'a-b']], false],
    [`${SITE}/en/login?2faToken=half`, [['auth-pending', 'half']], false],
    // Cancelled.
    [`${SITE}/en/login`, [], false],
    ['https://evil.example/login?token=of-a-stranger', [], true],
  ] as const;
  for (const [address, answers, staysOpen] of cases) {
    const window = new FakeWindow({ width: 600, height: 670 });
    const shell = {
      openSite: async ({ url, onVisit }: SiteWindowOptions) => {
        // The start address comes first and must change nothing, as its path does not end with
        // /login.
        for (const visited of [url, address]) onVisit(visited, window as unknown as ShellWindow);
        return window;
      },
    } as unknown as NativeShell;
    const settings = home.settings();
    const windows = new LauncherWindows({ shell, settings, site: SITE, onAllClosed: () => 0 });
    const page = new ListeningPage();
    await windows.handlers.OAuth(page, `${SITE}/api/auth/google`);
    assert.deepEqual([page.events, window.isOpen], [answers, staysOpen]);
  }
});
