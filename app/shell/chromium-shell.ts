import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Protocol, Target } from 'puppeteer-core';
import { BrowserProcess, type BrowserOptions } from './browser-process.ts';
import { ChromiumWindow } from './chromium-window.ts';
import { LauncherPages, SETTINGS_PATH, type Language } from './launcher-pages.ts';
import type {
  HearMessage,
  NativeShell,
  ShellWindow,
  SiteWindowOptions,
  WindowOptions,
} from './native-shell.ts';
import { openInSystem, pickFolder } from './system-programs.ts';

/** Where the launcher's pages live. Only this process answers there. */
const ORIGIN = 'https://launcher.quorvel.localhost';

/** Milliseconds in which a foreign window's link can still reach the system's browser. */
const GRACE = 500;

/** Without these, pages of ORIGIN could not reach a server on this computer or its network. */
const PERMISSIONS = ['loopback-network', 'local-network'];

export interface ChromiumShellOptions extends BrowserOptions {
  /** Folder with the built pages, one sub-folder for each language. */
  readonly pages: string;
  readonly language: Language;
  /** Origin of the public site, where the pages' own links lead outside the launcher. */
  readonly site: string;
  /** Added to the user agent of the launcher's windows. */
  readonly product: string;
  readonly hearMessage: HearMessage;
  readSettings(): Record<string, unknown>;
  openLink?(url: string): void;
}

/** The native shell on a browser of the Chromium family. */
export class ChromiumShell implements NativeShell {
  readonly #process: BrowserProcess;
  readonly #session: CDPSession;
  readonly #options: ChromiumShellOptions;
  readonly #pages: LauncherPages;
  readonly #userAgent: string;
  /** By the window's main frame. */
  readonly #windows = new Map<string, { window: ChromiumWindow; showsPages: boolean }>();
  readonly #splashes = new Map<string, string>();
  readonly #own = new WeakSet<Target>();
  #opened = 0;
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
    this.#pages = new LauncherPages(options.pages, options.language, options.readSettings);
  }

  static async start(options: ChromiumShellOptions): Promise<ChromiumShell> {
    const process = await BrowserProcess.start(options);
    const { browser } = process;
    const session = await browser.target().createCDPSession();
    const shell = new ChromiumShell(process, session, await browser.userAgent(), options);
    await shell.#takeOver();
    return shell;
  }

  get ended(): Promise<void> {
    return this.#process.ended;
  }

  async openPages(options: WindowOptions): Promise<ShellWindow> {
    const window = await this.#open(options, true);
    await window.installBridge({
      origin: ORIGIN,
      settingsUrl: ORIGIN + SETTINGS_PATH,
      userAgent: this.#userAgent,
      hearMessage: this.#options.hearMessage,
      openLink: (url) => this.openLink(url),
    });
    await window.show(`${ORIGIN}/${this.#options.language}/`);
    return window;
  }

  async openSite(options: SiteWindowOptions): Promise<ShellWindow> {
    const window = await this.#open(options, false);
    await window.watchRedirects((url) => options.onRedirect(url, window));
    await window.show(options.url);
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
    this.#process.browser.on('targetcreated', (target: Target) => {
      if (target.type() === 'page') this.#closeForeign(target).catch(() => undefined); // It has gone.
    });
  }

  /** Games can open windows that look like ours, and keys such as Ctrl+T those of a browser. */
  async #closeForeign(target: Target): Promise<void> {
    while (!target.url().startsWith('chrome:')) {
      await wait(GRACE);
      if (this.#own.has(target)) return;
      if (target.opener() || this.#opening === 0) break;
    }
    await (await target.page())?.close();
  }

  async #open({ size, splash }: WindowOptions, showsPages: boolean): Promise<ChromiumWindow> {
    const path = `/splash/${++this.#opened}`;
    this.#splashes.set(path, splash);
    this.#opening++;
    this.#process.addWindow(ORIGIN + path);

    const { browser } = this.#process;
    const target = await browser
      .waitForTarget((target) => target.url() === ORIGIN + path)
      .finally(() => this.#opening--);
    this.#own.add(target);
    const destroyed = new Promise<void>((done) => {
      const watch = (gone: Target) => {
        if (gone !== target) return;
        browser.off('targetdestroyed', watch);
        done();
      };
      browser.on('targetdestroyed', watch);
    });
    const closed = Promise.race([destroyed, this.#process.ended]);
    const session = await target.createCDPSession();
    const { targetInfo } = await session.send('Target.getTargetInfo');
    const window = new ChromiumWindow(session, targetInfo.targetId, closed);
    this.#windows.set(targetInfo.targetId, { window, showsPages });
    void closed.then(() => this.#windows.delete(targetInfo.targetId));
    await window.place(size);
    return window;
  }

  /** Answers for the launcher's pages, and keeps their windows from showing anything else. */
  async #decide({ requestId, request, resourceType, frameId }: Protocol.Fetch.RequestPausedEvent) {
    const isOwn = request.url.startsWith(`${ORIGIN}/`);
    const path = request.url.slice(ORIGIN.length);
    const splash = isOwn ? this.#splashes.get(path) : undefined;
    const owner = this.#windows.get(frameId);

    if (splash !== undefined) {
      this.#splashes.delete(path);
      return this.#fulfill(requestId, 200, { 'content-type': 'text/html; charset=utf-8' }, splash);
    }
    if (resourceType === 'Document') {
      const leaves = owner ? owner.showsPages && !isOwn : await this.#isStrayWindow(frameId);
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
