import { spawn } from 'node:child_process';
import { readFile, readlink } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import puppeteer, { type Browser } from 'puppeteer-core';
import { type FirstWindows, prepareProfile } from './browser-profile.ts';

export interface BrowserOptions {
  /** Path of the Chromium-family browser. */
  readonly executable: string;
  /** Folder for what the browser itself keeps, such as the pages' local storage. */
  readonly profile: string;
  readonly firstWindows: FirstWindows;
  /** Lets test tools in on this port of the loopback address. */
  readonly devtoolsPort?: number | undefined;
}

const SWITCHES = [
  // What taskbars call the windows.
  '--class=Quorvel Games',
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-default-apps',
  '--disable-extensions',
  '--disable-features=MediaRouter',
  '--disable-sync',
  '--hide-crash-restore-bubble',
  '--password-store=basic',
  // The server answers in the language of the pages, also if the browser itself doesn't speak it.
  `--accept-lang=${Intl.DateTimeFormat().resolvedOptions().locale}`,
];

/** Chromium refuses to start its sandbox for root; elsewhere it stays. */
const ROOT_SWITCHES = ['--no-sandbox', '--test-type', '--disable-dev-shm-usage'];

/** Milliseconds after which a browser that should have ended is ended. */
const PATIENCE = 5000;

/** The process that has this profile in use. Windows tells it nowhere. */
async function userOf(profile: string): Promise<number | undefined> {
  const lock = await readlink(join(profile, 'SingletonLock')).catch(() => '');
  const pid = lock.split('-').at(-1)!;
  // A lock can be left over from before the computer's last start.
  const command = await readFile(`/proc/${pid}/cmdline`, 'utf8').catch(() => '');
  return command.includes(`--user-data-dir=${profile}`) ? Number(pid) : undefined;
}

/**
 * The browser of a launcher that crashed needs a moment to end. Until then it would take the new
 * one for a window of its own, or take the profile away from it.
 */
async function endEarlier(profile: string): Promise<void> {
  const end = performance.now() + PATIENCE;
  for (let pid; (pid = await userOf(profile)); await wait(50)) {
    if (performance.now() < end) continue;
    try {
      process.kill(pid, 'SIGKILL');
    } catch {
      // It has just ended.
    }
  }
}

export class BrowserStartError extends Error {
  readonly executable: string;

  constructor(executable: string, cause: unknown) {
    super(`The browser ${executable} does not start`, { cause });
    this.executable = executable;
  }
}

/** A browser of our own that only shows windows without tabs. It ends with this process. */
export class BrowserProcess {
  readonly browser: Browser;
  readonly ended: Promise<void>;
  readonly #executable: string;
  readonly #switches: readonly string[];

  private constructor(browser: Browser, executable: string, switches: readonly string[]) {
    this.browser = browser;
    this.ended = new Promise((done) => browser.once('disconnected', () => done()));
    this.#executable = executable;
    this.#switches = switches;
  }

  static async start(options: BrowserOptions): Promise<BrowserProcess> {
    await endEarlier(options.profile);
    prepareProfile(options.profile, options.firstWindows);
    const switches = [
      `--user-data-dir=${options.profile}`,
      ...SWITCHES,
      ...(process.getuid?.() === 0 ? ROOT_SWITCHES : []),
    ];
    const launching = puppeteer.launch({
      executablePath: options.executable,
      pipe: true,
      ignoreDefaultArgs: true,
      waitForInitialPage: false,
      defaultViewport: null,
      // Windows are as dark before their page as with it.
      env: { ...process.env, GTK_THEME: 'Adwaita:dark' },
      // The launcher ends the browser itself, once a running installation is done.
      handleSIGINT: false,
      handleSIGTERM: false,
      handleSIGHUP: false,
      args: [
        ...switches,
        '--no-startup-window',
        '--remote-debugging-pipe',
        ...(options.devtoolsPort ? [`--remote-debugging-port=${options.devtoolsPort}`] : []),
      ],
    });
    const browser = await launching.catch((cause: unknown) => {
      throw new BrowserStartError(options.executable, cause);
    });
    return new BrowserProcess(browser, options.executable, switches);
  }

  /** Starting the browser again with the same profile adds a window to the running one. */
  addWindow(url: string): void {
    spawn(this.#executable, [...this.#switches, `--app=${url}`], { stdio: 'ignore' }).on(
      'error',
      (error) => console.error('The browser opens no window:', error),
    );
  }
}
