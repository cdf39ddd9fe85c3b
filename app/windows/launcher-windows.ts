import type { Caller, Handlers } from '../channel/channel.ts';
import type { LauncherSettings } from '../settings/launcher-settings.ts';
import type { NativeShell, ShellWindow, WindowSize } from '../shell/native-shell.ts';

const LOGIN_SIZE: WindowSize = { width: 500, height: 550 };
const REGISTRATION_SIZE: WindowSize = { width: 500, height: 710 };
const BACK_TO_LOGIN_SIZE: WindowSize = { width: 500, height: 530 };
const PROVIDER_SIZE: WindowSize = { width: 600, height: 670 };
export const FIRST_SIZES = { pages: LOGIN_SIZE, site: PROVIDER_SIZE };
const APP_SIZE: WindowSize = { width: 1350, height: 750 };
const SMALLEST_APP_SIZE: WindowSize = { width: 925, height: 650 };

/** What a provider's sign-in ends with, by its name in the address of the site's login page. */
const PROVIDER_ANSWERS = [
  ['token', 'auth-success'],
  ['2faToken', 'auth-pending'],
] as const;

interface WindowsOptions {
  readonly shell: NativeShell;
  readonly settings: LauncherSettings;
  /** Origin of the public site. */
  readonly site: string;
  /** The last window has closed, and no other one is about to open. */
  onAllClosed(): void;
}

/** The window that players sign in with, and that shows them everything else afterwards. */
export class LauncherWindows {
  readonly #options: WindowsOptions;
  #main: ShellWindow | undefined;
  /** The main window is as large as the player wants it, not as the forms for signing in. */
  #isApp = false;
  #provider: ShellWindow | undefined;
  #lastStep: Promise<void> = Promise.resolve();

  readonly handlers = {
    loged: () => this.#next(() => this.#becomeApp()),
    // Its first page finds the token, and says so.
    login: () => this.#next(async () => this.#main?.restart()),
    logout: () => this.#next(() => this.#becomeLogin()),
    'open-register': () => this.#showForm(REGISTRATION_SIZE),
    register: () => this.#showForm(BACK_TO_LOGIN_SIZE),
    OAuth: (caller, startUrl) => this.#next(() => this.#openProvider(caller, startUrl)),
  } satisfies Partial<Handlers>;

  constructor(options: WindowsOptions) {
    this.#options = options;
  }

  /** One is open, or about to open. */
  async isAnyNeeded(): Promise<boolean> {
    await this.#lastStep;
    return this.#isAnyOpen;
  }

  get #isAnyOpen(): boolean {
    return [this.#main, this.#provider].some((window) => window?.isOpen);
  }

  open(): Promise<void> {
    return this.#next(() => this.#openMain());
  }

  /** The player started the launcher once more. */
  bringToFront(): Promise<void> {
    return this.#next(async () => {
      if (this.#main?.isOpen) await this.#main.focus();
      // It was closed while a game was being unpacked: this is a start like the first one.
      else await this.#openMain();
    });
  }

  /** Answers false when the player has not saved something, or has closed them before. */
  async close(): Promise<boolean> {
    const wereOpen = this.#isAnyOpen;
    const closed = await Promise.all([this.#main?.close(), this.#provider?.close()]);
    return wereOpen && !closed.includes(false);
  }

  /** One step at a time, so that no window opens twice. */
  #next(step: () => Promise<void>): Promise<void> {
    const done = this.#lastStep.then(step);
    this.#lastStep = done.catch(() => undefined);
    return done;
  }

  async #openMain(): Promise<void> {
    const main = await this.#options.shell.openPages();
    this.#isApp = false;
    this.#main = this.#watch(main);
    void main.closed.then(() => this.#rememberSize());
    // It was closed with one of the forms for signing in.
    if (main.size.width < SMALLEST_APP_SIZE.width) await main.place(LOGIN_SIZE);
  }

  /** A page has found the player's token. */
  async #becomeApp(): Promise<void> {
    if (this.#isApp) return;
    this.#isApp = true;
    const { settings } = this.#options;
    const { width, height } = SMALLEST_APP_SIZE;
    await this.#main?.place({
      width: Math.max(settings.number('window-width') ?? APP_SIZE.width, width),
      height: Math.max(settings.number('window-height') ?? APP_SIZE.height, height),
    });
  }

  /** Every refused request of a page leads here, so it may come several times. */
  async #becomeLogin(): Promise<void> {
    if (!this.#isApp) return;
    this.#rememberSize();
    this.#isApp = false;
    // Nothing of the ended session stays.
    await this.#main?.restart();
    await this.#main?.place(LOGIN_SIZE);
  }

  /** Nothing says so when players sign out in their settings: then it is the library that shrinks. */
  async #showForm(size: WindowSize): Promise<void> {
    this.#rememberSize();
    this.#isApp = false;
    await this.#main?.resize(size);
  }

  #rememberSize(): void {
    if (!this.#main || !this.#isApp) return;
    const { width, height } = this.#main.size;
    this.#options.settings.change({ 'window-width': width, 'window-height': height });
  }

  async #openProvider(caller: Caller, url: string): Promise<void> {
    if (!/^https?:/i.test(url)) throw new Error(`Not a sign-in address: ${url}`);
    await this.#provider?.close();
    const provider = await this.#options.shell.openSite({
      title: 'OAuth app',
      url,
      size: PROVIDER_SIZE,
      onVisit: (target, window) => {
        const { origin, pathname, searchParams } = new URL(target);
        // Nobody else's page can bring a sign-in.
        if (origin !== this.#options.site || !pathname.endsWith('/login')) return;
        for (const [name, answer] of PROVIDER_ANSWERS) {
          const token = searchParams.get(name);
          if (token) caller.reply(answer, token);
        }
        // Without a token the player has cancelled.
        void window.close();
      },
    });
    this.#provider = this.#watch(provider);
  }

  #watch(window: ShellWindow): ShellWindow {
    void window.closed.then(() =>
      this.#next(async () => {
        if (!this.#isAnyOpen) this.#options.onAllClosed();
      }),
    );
    return window;
  }
}
