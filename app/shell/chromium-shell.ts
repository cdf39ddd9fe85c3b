import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Protocol } from 'puppeteer-core';
import { BrowserProcess, type BrowserOptions } from './browser-process.ts';
import { ChromiumWindow } from './chromium-window.ts';
import { LauncherPages, SETTINGS_PATH, type Language } from './launcher-pages.ts';
import type {
  HearMessage,
  NativeShell,
  ShellWindow,
  SiteWindowOptions,
  WindowSize,
} from './native-shell.ts';
import { openInSystem, pickFolder } from './system-programs.ts';

/** Where the launcher's pages live. Only this process answers there. */
const ORIGIN = 'https://launcher.quorvel.localhost';

/** Windows open with these addresses, which are also their titles until the first page comes. */
const DOORS = { pages: 'https://quorvel-games/', site: 'https://quorvel-games/site' };

/** Milliseconds in which a foreign window's link can still reach the system's browser. */
const GRACE = 500;

/** Without these, pages of ORIGIN could not reach a server on this computer or its network. */
const PERMISSIONS = ['loopback-network', 'local-network'];

export interface ChromiumShellOptions extends Omit<BrowserOptions, 'firstWindows'> {
  /** Folder with the built pages, one sub-folder for each language. */
  readonly pages: string;
  readonly language: Language;
  /** Origin of the public site, where the pages' own links lead outside the launcher. */
  readonly site: string;
  /** Markup that covers a window until it has something to show. Pages take it away themselves. */
  readonly splash: string;
  /** The sizes of windows that were never open before. */
  readonly firstSizes: Readonly<Record<keyof typeof DOORS, WindowSize>>;
  /** Added to the user agent of the launcher's windows. */
  readonly product: string;
  readonly hearMessage: HearMessage;
  readSettings(): Record<string, unknown>;
  openLink?(url: string): void;
}

/** The first request of a new window, which waits for its answer. */
type Arrival = Pick<Protocol.Fetch.RequestPausedEvent, 'requestId' | 'frameId'>;

/** The native shell on a browser of the Chromium family. */
export class ChromiumShell implements NativeShell {
  readonly #process: BrowserProcess;
  readonly #session: CDPSession;
  readonly #options: ChromiumShellOptions;
  readonly #pages: LauncherPages;
  readonly #userAgent: string;
  /** By the window's main frame. */
  readonly #windows = new Map<string, { window: ChromiumWindow; showsPages: boolean }>();
  /** Wait for windows that are about to open, by their address. */
  readonly #doors = new Map<string, (arrival: Arrival) => void>();
  /** Windows that are ours, but not here yet. */
  #opening = 0;

  private constructor(
    process: BrowserProcess,
    session: CDPSession,
    userAgent: string,
    options: ChromiumShellOptions,
  ) {
    this.#process = process;
    this.#session = session;
    this.#userAgent = `${userAgent} ${options.product}`;
    this.#options = options;
    this.#pages = new LauncherPages(options);
  }

  static async start(options: ChromiumShellOptions): Promise<ChromiumShell> {
    const { pages, site } = options.firstSizes;
    const firstWindows = { [DOORS.pages]: pages, [DOORS.site]: site };
    const process = await BrowserProcess.start({ ...options, firstWindows });
    const { browser } = process;
    const session = await browser.target().createCDPSession();
    const shell = new ChromiumShell(process, session, await browser.userAgent(), options);
    await shell.#takeOver();
    return shell;
  }

  get ended(): Promise<void> {
    return this.#process.ended;
  }

  async openPages(): Promise<ShellWindow> {
    const { window, requestId } = await this.#open('pages');
    await window.installBridge({
      origin: ORIGIN,
      settingsUrl: ORIGIN + SETTINGS_PATH,
      userAgent: this.#userAgent,
      hearMessage: this.#options.hearMessage,
      openLink: (url) => this.openLink(url),
    });
    const location = `${ORIGIN}/${this.#options.language}/`;
    window.firstUrl = location;
    await this.#fulfill(requestId, 302, { location }, '');
    return window;
  }

  async openSite({ title, url, size, onVisit }: SiteWindowOptions): Promise<ShellWindow> {
    const { window, requestId } = await this.#open('site');
    const { language, splash } = this.#options;
    const page = `<!doctype html><html lang="${language}"><title>${title}</title>${splash}`;
    const headers = { 'content-type': 'text/html; charset=utf-8' };
    await Promise.all([window.nextPage(), this.#fulfill(requestId, 200, headers, page)]);
    // Until the site answers, the window does nothing else.
    await window.place(size);
    await window.watchVisits((target) => onVisit(target, window));
    await window.show(url);
    return window;
  }

  openLink(url: string): void {
    const publicUrl = url.startsWith(`${ORIGIN}/`)
      ? this.#options.site + url.slice(ORIGIN.length)
      : url;
    (this.#options.openLink ?? openInSystem)(publicUrl);
  }

  pickFolder(title: string, present: string): Promise<string | undefined> {
    return pickFolder(title, present);
  }

  /** Lets every open page know a setting's new value. */
  tellSetting(key: string, value: unknown): void {
    for (const { window } of this.#windows.values()) window.tellSetting(key, value);
  }

  async close(): Promise<void> {
    await this.#process.browser.close();
  }

  async #takeOver(): Promise<void> {
    this.#session.on('Fetch.requestPaused', (request) => {
      this.#decide(request).catch(() => undefined); // The window closed before its answer came.
    });
    await this.#session.send('Fetch.enable', {
      patterns: [{ urlPattern: `${ORIGIN}/*` }, { urlPattern: '*', resourceType: 'Document' }],
    });
    for (const name of PERMISSIONS) {
      await this.#session
        .send('Browser.setPermission', {
          permission: { name },
          setting: 'granted',
          origin: ORIGIN,
        })
        .catch(() => undefined); // Older browsers don't know it, and don't ask for it either.
    }
    this.#session.on('Target.targetCreated', ({ targetInfo }) => {
      if (targetInfo.type === 'page') this.#closeForeign(targetInfo).catch(() => undefined); // It has gone.
    });
    await this.#session.send('Target.setDiscoverTargets', { discover: true });
  }

  /** Games can open windows that look like ours, and keys such as Ctrl+T those of a browser. */
  async #closeForeign({ targetId, openerId }: Protocol.Target.TargetInfo): Promise<void> {
    for (;;) {
      const { targetInfo } = await this.#session.send('Target.getTargetInfo', { targetId });
      if (targetInfo.url.startsWith('chrome:')) break;
      await wait(GRACE);
      if (this.#windows.has(targetId)) return;
      if (openerId || this.#opening === 0) break;
    }
    await this.#session.send('Target.closeTarget', { targetId });
  }

  /** The window shows nothing before its first request has an answer. */
  async #open(kind: keyof typeof DOORS): Promise<{ window: ChromiumWindow; requestId: string }> {
    this.#opening++;
    try {
      const arrival = new Promise<Arrival>((hear) => this.#doors.set(DOORS[kind], hear));
      this.#process.addWindow(DOORS[kind]);
      const { requestId, frameId } = await arrival;
      const closed = Promise.race([this.#end(frameId), this.ended]);
      const window = await ChromiumWindow.attach(await this.#attach(frameId), frameId, closed);
      this.#windows.set(frameId, { window, showsPages: kind === 'pages' });
      void window.closed.then(() => this.#windows.delete(frameId));
      return { window, requestId };
    } finally {
      this.#opening--;
    }
  }

  #end(targetId: string): Promise<void> {
    return new Promise((done) => {
      const watch = (gone: Protocol.Target.TargetDestroyedEvent) => {
        if (gone.targetId !== targetId) return;
        this.#session.off('Target.targetDestroyed', watch);
        done();
      };
      this.#session.on('Target.targetDestroyed', watch);
    });
  }

  async #attach(targetId: string): Promise<CDPSession> {
    const { sessionId } = await this.#session.send('Target.attachToTarget', {
      targetId,
      flatten: true,
    });
    return this.#session.connection()!.session(sessionId)!;
  }

  /** Answers for the launcher's pages, and keeps their windows from showing anything else. */
  async #decide({ requestId, request, resourceType, frameId }: Protocol.Fetch.RequestPausedEvent) {
    const isOwn = request.url.startsWith(`${ORIGIN}/`);
    const path = request.url.slice(ORIGIN.length);
    const owner = this.#windows.get(frameId);
    const door = this.#doors.get(request.url);

    if (door) {
      this.#doors.delete(request.url);
      return door({ requestId, frameId });
    }
    if (resourceType === 'Document') {
      const leaves = owner ? owner.showsPages && !isOwn : await this.#isStrayWindow(frameId);
      const page = leaves && owner && this.#ownPage(request.url);
      if (page) return this.#fulfill(requestId, 302, { location: page }, '');
      if (leaves) {
        await this.#session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
        if (!owner) await this.#session.send('Target.closeTarget', { targetId: frameId });
        return this.openLink(request.url);
      }
    }
    if (!isOwn) return this.#session.send('Fetch.continueRequest', { requestId });
    const { status, headers, body } = await this.#pages.answer(path);
    return this.#fulfill(requestId, status, headers, body);
  }

  /** Where the launcher has the same page as the public site, so that players can go on there. */
  #ownPage(url: string): string | undefined {
    const { site, language } = this.#options;
    const { origin, pathname, search, hash } = new URL(url);
    const isPage = origin === site && !/^\/api\/|\.\w+$/.test(pathname);
    const folder = /^\/(en|es)(\/|$)/.test(pathname) ? '' : `/${language}`;
    return isPage ? ORIGIN + folder + pathname + search + hash : undefined;
  }

  /** A page opened it, or the player's mouse or keyboard: no window of ours. */
  async #isStrayWindow(frameId: string): Promise<boolean> {
    const { targetInfos } = await this.#session.send('Target.getTargets');
    return targetInfos.some(({ type, targetId }) => type === 'page' && targetId === frameId);
  }

  #fulfill(
    requestId: string,
    responseCode: number,
    headers: Readonly<Record<string, string>>,
    body: string | Buffer,
  ): Promise<void> {
    return this.#session.send('Fetch.fulfillRequest', {
      requestId,
      responseCode,
      responseHeaders: Object.entries(headers).map(([name, value]) => ({ name, value })),
      body: Buffer.from(body as string).toString('base64'),
    });
  }
}
