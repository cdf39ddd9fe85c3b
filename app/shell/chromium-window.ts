import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Protocol } from 'puppeteer-core';
import { installBridge, type PageCall, type ShellCall } from './bridge-script.ts';
import type { HearMessage, ShellPage, ShellWindow, WindowSize } from './native-shell.ts';

const CALLER = 'callQuorvelShell';
const RECEIVER = 'quorvel.receiver';
/** In characters. The browser ends at a message of 100 MB, which the pictures of hundreds of games fill. */
const LONGEST_MESSAGE = 16 * 1024 * 1024;
const RESIZE_STEPS = 8;
/** Many systems draw a window's title bar above the place that the browser gives it. */
const TITLE_BAR = 40;

export interface BridgeOptions {
  /** Only documents of this origin get the bridge. */
  readonly origin: string;
  readonly settingsUrl: string;
  readonly userAgent: string;
  readonly hearMessage: HearMessage;
  openLink(url: string): void;
}

/** One document of a window, reached through its script context. */
class ChromiumPage implements ShellPage {
  readonly window: ShellWindow;
  readonly contextId: number;
  readonly #session: CDPSession;
  readonly #gone = new AbortController();

  constructor(window: ShellWindow, session: CDPSession, contextId: number) {
    this.window = window;
    this.contextId = contextId;
    this.#session = session;
  }

  get gone(): AbortSignal {
    return this.#gone.signal;
  }

  send(name: string, payload?: unknown): void {
    this.tell({ type: 'message', name, payload });
  }

  tell(content: ShellCall): void {
    if (this.gone.aborted) return;
    const receiver = `globalThis[Symbol.for("${RECEIVER}")]`;
    const text = JSON.stringify(content);
    if (text.length <= LONGEST_MESSAGE) return this.#run(`${receiver}(${text})`);
    for (let start = 0; start < text.length; start += LONGEST_MESSAGE) {
      const part = JSON.stringify(text.slice(start, start + LONGEST_MESSAGE));
      this.#run(`void (${receiver}.parts ??= []).push(${part})`);
    }
    this.#run(`${receiver}(JSON.parse(${receiver}.parts.splice(0).join('')))`);
  }

  #run(expression: string): void {
    this.#session
      .send('Runtime.evaluate', { contextId: this.contextId, expression })
      .catch(() => undefined); // The page went while it was being told.
  }

  leave(): void {
    this.#gone.abort();
  }
}

const sizeOf = ({ width = 0, height = 0 }: Protocol.Browser.Bounds): WindowSize => ({
  width,
  height,
});

export class ChromiumWindow implements ShellWindow {
  readonly closed: Promise<void>;
  readonly #session: CDPSession;
  readonly #frameId: string;
  readonly #windowId: number;
  #size: WindowSize;
  #isOpen = true;
  #page: ChromiumPage | undefined;
  /** The last one: a page's own questions go with it, only the one about leaving can keep it. */
  #dialog: Protocol.Page.DialogType | undefined;
  /** Where it begins, also when it is restarted. */
  firstUrl = '';

  private constructor(
    session: CDPSession,
    frameId: string,
    { windowId, bounds }: Protocol.Browser.GetWindowForTargetResponse,
    closed: Promise<void>,
  ) {
    this.#session = session;
    this.#frameId = frameId;
    this.#windowId = windowId;
    this.#size = sizeOf(bounds);
    session.on('Page.javascriptDialogOpening', ({ type }) => (this.#dialog = type));
    this.closed = closed.then(() => {
      this.#isOpen = false;
      this.#page?.leave();
    });
  }

  static async attach(
    session: CDPSession,
    frameId: string,
    closed: Promise<void>,
  ): Promise<ChromiumWindow> {
    const place = await session.send('Browser.getWindowForTarget');
    return new ChromiumWindow(session, frameId, place, closed);
  }

  get size(): WindowSize {
    return this.#size;
  }

  get isOpen(): boolean {
    return this.#isOpen;
  }

  /** A screen that is too small limits it. */
  async place({ width, height }: WindowSize): Promise<void> {
    const screen = await this.#screen();
    const size = {
      width: Math.min(width, screen.width),
      height: Math.min(height, screen.height - TITLE_BAR),
    };
    const { bounds } = await this.#session.send('Browser.getWindowForTarget');
    if (bounds.width === width && bounds.height === height) return;
    if (bounds.windowState !== 'normal') await this.#setBounds({ windowState: 'normal' });
    await this.#setBounds({
      left: screen.left + Math.round((screen.width - size.width) / 2),
      top: screen.top + Math.max(TITLE_BAR, Math.round((screen.height - size.height) / 2)),
      ...size,
    });
    this.#size = size;
  }

  /** From the next document on, pages of the launcher's own address can talk to it. */
  async installBridge(options: BridgeOptions): Promise<void> {
    const { origin, settingsUrl } = options;
    this.#session.on('Runtime.executionContextCreated', ({ context }) => {
      const { isDefault, frameId } = context.auxData as { isDefault: boolean; frameId: string };
      if (!isDefault || frameId !== this.#frameId) return;
      this.#page?.leave();
      this.#page =
        context.origin === origin ? new ChromiumPage(this, this.#session, context.id) : undefined;
    });
    this.#session.on('Runtime.bindingCalled', ({ name, payload, executionContextId }) => {
      const page = this.#page;
      if (name !== CALLER || !page || page.contextId !== executionContextId) return;
      this.#hear(page, JSON.parse(payload) as PageCall, options);
    });

    const place = { origin, settingsUrl, caller: CALLER, receiver: RECEIVER };
    await Promise.all([
      this.#session.send('Page.enable'),
      this.#session.send('Runtime.enable'),
      this.#session.send('Runtime.addBinding', { name: CALLER }),
      this.#session.send('Emulation.setUserAgentOverride', { userAgent: options.userAgent }),
      this.#session.send('Page.addScriptToEvaluateOnNewDocument', {
        source: `(${installBridge})(${JSON.stringify(place)})`,
      }),
    ]);
  }

  async watchVisits(onVisit: (url: string) => void): Promise<void> {
    this.#session.on('Network.requestWillBeSent', ({ request, type, frameId }) => {
      if (type === 'Document' && frameId === this.#frameId) onVisit(request.url);
    });
    await this.#session.send('Network.enable');
  }

  /** Resolves once the next page stands there. */
  async nextPage(): Promise<void> {
    const isThere = new Promise((done) => this.#session.once('Page.domContentEventFired', done));
    await this.#session.send('Page.enable');
    await isThere;
  }

  /** There is no way back to what the window has shown before. */
  async show(url: string): Promise<void> {
    await this.#evaluate(`location.replace(${JSON.stringify(url)})`);
  }

  restart(): Promise<void> {
    return this.show(this.firstUrl);
  }

  tellSetting(key: string, value: unknown): void {
    this.#page?.tell({ type: 'setting', key, value });
  }

  alert(text: string): void {
    this.#session
      .send('Runtime.evaluate', { expression: `alert(${JSON.stringify(text)})` })
      .catch(() => undefined); // The window closed under the message.
  }

  /** Moves the window up where it would grow out of the screen. */
  async resize(size: WindowSize): Promise<void> {
    const screen = await this.#screen();
    const { bounds } = await this.#session.send('Browser.getWindowForTarget');
    const { width = size.width, height = size.height } = bounds;
    const top = bounds.top ?? screen.top;
    const highest = screen.top + Math.max(TITLE_BAR, screen.height - size.height);
    const between = (start: number, end: number, step: number) =>
      Math.round(start + ((end - start) * step) / RESIZE_STEPS);
    for (let step = 1; step <= RESIZE_STEPS; step++) {
      await this.#setBounds({
        width: between(width, size.width, step),
        height: between(height, size.height, step),
        ...(highest < top && { top: between(top, highest, step) }),
      });
      await wait(15);
    }
    this.#size = size;
  }

  async focus(): Promise<void> {
    const { bounds } = await this.#session.send('Browser.getWindowForTarget');
    if (bounds.windowState === 'minimized') await this.#setBounds({ windowState: 'normal' });
    await this.#session.send('Page.bringToFront');
  }

  async close(): Promise<boolean> {
    // Whoever is typing would answer the question with the next key, and lose the text.
    const stay = ({ type }: Protocol.Page.JavascriptDialogOpeningEvent) => {
      if (type !== 'beforeunload') return;
      this.#session.send('Page.handleJavaScriptDialog', { accept: false }).catch(() => undefined); // The player was faster.
    };
    this.#session.on('Page.javascriptDialogOpening', stay);
    const stays = new Promise<boolean>((answer) =>
      this.#session.on('Page.javascriptDialogClosed', ({ result }) => {
        if (this.#dialog === 'beforeunload' && !result) answer(false);
      }),
    );
    if (this.#isOpen) await this.#session.send('Page.close').catch(() => undefined);
    return Promise.race([this.closed.then(() => true), stays]).finally(() =>
      this.#session.off('Page.javascriptDialogOpening', stay),
    );
  }

  #hear(page: ChromiumPage, call: PageCall, options: BridgeOptions): void {
    switch (call.type) {
      case 'message':
        return options.hearMessage(page, call.name, call.payload);
      case 'link':
        return options.openLink(call.url);
      case 'resized':
        void this.#readSize();
    }
  }

  /** A page that is starting or ending takes its window for empty: only the browser knows. */
  async #readSize(): Promise<void> {
    try {
      const { bounds } = await this.#session.send('Browser.getWindowForTarget');
      if (bounds.width && bounds.height) this.#size = sizeOf(bounds);
    } catch {
      // The window has closed; its last size counts.
    }
  }

  /** The part of the screen that windows can use. */
  async #screen(): Promise<WindowSize & { readonly left: number; readonly top: number }> {
    const { result } = await this.#evaluate(`({
      left: screen.availLeft,
      top: screen.availTop,
      width: screen.availWidth,
      height: screen.availHeight,
    })`);
    return result.value;
  }

  /** Between two pages there is none for a moment: then it asks the next one. */
  async #evaluate(expression: string): Promise<Protocol.Runtime.EvaluateResponse> {
    for (;;) {
      try {
        return await this.#session.send('Runtime.evaluate', { expression, returnByValue: true });
      } catch (error) {
        if (!/execution context|navigated/i.test(String(error)) || !this.#isOpen) throw error;
        await wait(20);
      }
    }
  }

  #setBounds(bounds: Protocol.Browser.Bounds): Promise<void> {
    return this.#session.send('Browser.setWindowBounds', { windowId: this.#windowId, bounds });
  }
}
