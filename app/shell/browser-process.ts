import { spawn } from 'node:child_process';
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
];

/** Chromium refuses to start its sandbox for root; elsewhere it stays. */
const ROOT_SWITCHES = ['--no-sandbox', '--test-type', '--disable-dev-shm-usage'];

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
