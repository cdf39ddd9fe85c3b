import type { Caller, Handlers } from '../channel/channel.ts';
import type { LauncherSettings } from '../settings/launcher-settings.ts';
import type { NativeShell, ShellWindow, WindowSize } from '../shell/native-shell.ts';

export const LOGIN_SIZE: WindowSize = { width: 500, height: 550 };
const REGISTRATION_SIZE: WindowSize = { width: 500, height: 710 };
const BACK_TO_LOGIN_SIZE: WindowSize = { width: 500, height: 530 };
const PROVIDER_SIZE: WindowSize = { width: 600, height: 670 };
const APP_SIZE: WindowSize = { width: 1350, height: 750 };
const SMALLEST_APP_SIZE: WindowSize = { width: 925, height: 650 };

/** Where a sign-in provider ends: the text after the marker is the page's answer. */
const PROVIDER_ENDS = [
  { marker: '/login?token=', answer: 'auth-success' },
  { marker: '/login?2faToken=', answer: 'auth-pending' },
] as const;

interface WindowsOptions {
  readonly shell: NativeShell;
  readonly settings: LauncherSettings;
  splash(title: string): string;
  /** The last window has closed, and no other one is about to open. */
  onAllClosed(): void;
}

/** Which window is open at which moment: one to sign in, then one for everything else. */
export class LauncherWindows {
  readonly #options: WindowsOptions;
  #login: ShellWindow | undefined;
  #app: ShellWindow | undefined;
  #provider: ShellWindow | undefined;
  /** Only the first page that finds a stored token makes way for the app window. */
  #mayHandOver = true;
  #lastStep: Promise<void> = Promise.resolve();

  readonly handlers = {
    loged: () =>
      this.#next(async () => {
        if (!this.#mayHandOver || !this.#login?.isOpen) return;
        this.#mayHandOver = false;
        await this.#openApp();
        await this.#login.close();
      }),
    login: () =>
      this.#next(async () => {
        await this.#openApp();
        await this.#login?.close();
      }),
    // Every refused request of a page ends here, so it may come several times.
    logout: () =>
      this.#next(async () => {
        await this.#openLogin();
        await this.#app?.close();
      }),
    'open-register': () => this.#login?.resize(REGISTRATION_SIZE),
    register: () => this.#login?.resize(BACK_TO_LOGIN_SIZE),
    OAuth: (caller, startUrl) => this.#next(() => this.#openProvider(caller, startUrl)),
  } satisfies Partial<Handlers>;

  constructor(options: WindowsOptions) {
    this.#options = options;
  }

  get isAnyOpen(): boolean {
    return [this.#login, this.#app, this.#provider].some((window) => window?.isOpen);
  }

  open(): Promise<void> {
    return this.#next(() => this.#openLogin());
  }

  /** The player started the launcher once more. */
  bringToFront(): Promise<void> {
    return this.#next(async () => {
      const open = [this.#app, this.#login].filter((window) => window?.isOpen);
      for (const window of open) await window?.focus();
      if (open.length > 0) return;
      // All were closed while a game was being unpacked: this is a start like the first one.
      this.#mayHandOver = true;
      await this.#openLogin();
    });
  }

  /** One step at a time, so that no window opens twice and none closes before the next is there. */
  #next(step: () => Promise<void>): Promise<void> {
    const done = this.#lastStep.then(step);
    this.#lastStep = done.catch(() => undefined);
    return done;
  }

  async #openLogin(): Promise<void> {
    if (this.#login?.isOpen) return;
    this.#login = this.#watch(await this.#openPages('Login', LOGIN_SIZE));
  }

  async #openApp(): Promise<void> {
    const { settings } = this.#options;
    const earlier = this.#app;
    const app = await this.#openPages('Quorvel Games', {
      width: Math.max(settings.number('window-width') ?? APP_SIZE.width, SMALLEST_APP_SIZE.width),
      height: Math.max(
        settings.number('window-height') ?? APP_SIZE.height,
        SMALLEST_APP_SIZE.height,
      ),
    });
    void app.closed.then(() => {
      settings.change({ 'window-width': app.size.width, 'window-height': app.size.height });
    });
    this.#app = this.#watch(app);
    await earlier?.close();
  }

  async #openProvider(caller: Caller, url: string): Promise<void> {
    if (!/^https?:/i.test(url)) throw new Error(`Not a sign-in address: ${url}`);
    await this.#provider?.close();
    const provider = await this.#options.shell.openSite({
      size: PROVIDER_SIZE,
      splash: this.#options.splash('OAuth app'),
      url,
      onRedirect: (target, window) => {
        const end = PROVIDER_ENDS.find(({ marker }) => target.includes(marker));
        if (!end) return;
        caller.reply(end.answer, target.slice(target.indexOf(end.marker) + end.marker.length));
        void window.close();
      },
    });
    this.#provider = this.#watch(provider);
  }

  #openPages(title: string, size: WindowSize): Promise<ShellWindow> {
    return this.#options.shell.openPages({ size, splash: this.#options.splash(title) });
  }

  #watch(window: ShellWindow): ShellWindow {
    void window.closed.then(() =>
      this.#next(async () => {
        if (!this.isAnyOpen) this.#options.onAllClosed();
      }),
    );
    return window;
  }
}
