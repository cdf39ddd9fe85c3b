import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import puppeteer, { type Browser } from 'puppeteer-core';
import type { WindowSize } from './native-shell.ts';

export interface BrowserOptions {
  /** Path of the Chromium-family browser. */
  readonly executable: string;
  /** Folder for what the browser itself keeps, such as the pages' local storage. */
  readonly profile: string;
  /** Every window opens at this size first. */
  readonly firstSize: WindowSize;
  /** Lets test tools in on this port of the loopback address. */
  readonly devtoolsPort?: number | undefined;
}

const SWITCHES = [
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-default-apps',
  '--disable-extensions',
  '--disable-features=Translate,MediaRouter',
  '--disable-sync',
  '--hide-crash-restore-bubble',
  '--password-store=basic',
];

/** Chromium refuses to start its sandbox for root; elsewhere it stays. */
const ROOT_SWITCHES = ['--no-sandbox', '--test-type', '--disable-dev-shm-usage'];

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
    prepareProfile(options.profile);
    const switches = [
      `--user-data-dir=${options.profile}`,
      ...SWITCHES,
      ...(process.getuid?.() === 0 ? ROOT_SWITCHES : []),
    ];
    const { width, height } = options.firstSize;
    const browser = await puppeteer.launch({
      executablePath: options.executable,
      pipe: true,
      ignoreDefaultArgs: true,
      waitForInitialPage: false,
      defaultViewport: null,
      // The launcher ends the browser itself, once a running installation is done.
      handleSIGINT: false,
      handleSIGTERM: false,
      handleSIGHUP: false,
      args: [
        ...switches,
        '--no-startup-window',
        `--window-size=${width},${height}`,
        '--remote-debugging-pipe',
        ...(options.devtoolsPort ? [`--remote-debugging-port=${options.devtoolsPort}`] : []),
      ],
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

/** Without this the browser would offer to keep the player's password, in a bubble of its own. */
function prepareProfile(profile: string): void {
  const file = join(profile, 'Default', 'Preferences');
  if (existsSync(file)) return;
  mkdirSync(join(profile, 'Default'), { recursive: true });
  writeFileSync(file, JSON.stringify({ credentials_enable_service: false }));
}
