/*
 * Drives a WebKit window over HTTP, through a driver process that it starts itself. Starting
 * brings up the display, the driver and a session, in that order, as each needs the one before.
 * Page actions are then commands below the session's path, with mouse and keyboard both turned
 * into lists of input actions. Once the driver is up, requests share one method with a time limit,
 * so a page that hangs ends in an error and not in a stuck test.
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { globSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { startVirtualDisplay, stopVirtualDisplay } from '../../app/testing/virtual-display.ts';
import { pathOf } from '../../scripts/lib/system-packages.ts';
import { freePort } from '../../server/testing/test-platform.ts';
import { ANSWER_LIMIT, type Browser, type Key } from './visitor.ts';

const DRIVER = 'WebKitWebDriver';
/** A window around the engine and little else. */
const [PROGRAM] = globSync('/usr/lib/*/webkit2gtk-4.*/MiniBrowser');

/** The standard gives the keys that write nothing a place among the letters. */
const KEYS: Readonly<Record<Key, string>> = {
  ArrowDown: '\uE015',
  Enter: '\uE007',
  Escape: '\uE00C',
};

/** The engine of Safari and of every browser on iPhones, spoken to as the WebDriver standard says. */
export class WebKit implements Browser {
  /**
   * Without a match the search for the program gives an empty list, which leaves PROGRAM
   * undefined.
   */
  static readonly isInstalled = PROGRAM !== undefined && pathOf(DRIVER) !== undefined;

  readonly #driver: ChildProcess;
  readonly #origin: string;
  /**
   * Empty until the driver has given out an id, then a path such as "/session/abc" that goes
   * before each command.
   */
  #session = '';

  private constructor(driver: ChildProcess, port: number) {
    this.#driver = driver;
    this.#origin = `http://127.0.0.1:${port}`;
  }

  static async start(): Promise<WebKit> {
    await startVirtualDisplay();
    const port = await freePort();
    // Without a graphics card, what stands in for one crashes now and then, and the page with it.
    const env = { ...process.env, WEBKIT_DISABLE_COMPOSITING_MODE: '1' };
    const driver = spawn(DRIVER, [`--port=${port}`], { stdio: 'ignore', env });
    const browser = new WebKit(driver, port);
    // Until the driver listens, fetch rejects, which counts as no answer, and the next try follows
    // after 50 ms. Whatever status comes back ends the loop.
    while (!(await fetch(`${browser.#origin}/status`).catch(() => undefined))) await wait(50);

    const options = { binary: PROGRAM, args: ['--automation'] };
    const capabilities = { alwaysMatch: { 'webkitgtk:browserOptions': options } };
    const { sessionId } = await browser.#send<{ sessionId: string }>('POST', '/session', {
      capabilities,
    });
    // This has to be set before the first command, whose path is built from it.
    browser.#session = `/session/${sessionId}`;
    await browser.#ask('window/rect', { x: 0, y: 0, width: 1440, height: 600 });
    return browser;
  }

  open(url: string): Promise<void> {
    return this.#ask('url', { url });
  }

  run<Args extends unknown[], Result>(
    script: (...args: Args) => Result,
    ...args: Args
  ): Promise<Result> {
    // The source text of the function is called inside another function, which the driver runs
    // with these arguments. Without the "return" the result would be lost.
    return this.#ask('execute/sync', { script: `return (${script})(...arguments)`, args });
  }

  click(x: number, y: number): Promise<void> {
    // The middle of an element can lie between two pixels: edges at 101 and 204 give 152.5, which
    // becomes 153. Without an origin the move counts from the corner of the viewport, as the
    // places that Visitor finds do.
    return this.#act('pointer', [
      { type: 'pointerMove', x: Math.round(x), y: Math.round(y) },
      { type: 'pointerDown', button: 0 },
      { type: 'pointerUp', button: 0 },
    ]);
  }

  type(text: string): Promise<void> {
    // Spreading splits the text by code points, so a character made of two UTF-16 units, such as
    // an emoji, stays one stroke.
    const strokes = [...text].flatMap((value) => [
      { type: 'keyDown', value },
      { type: 'keyUp', value },
    ]);
    return this.#act('key', strokes);
  }

  press(key: Key): Promise<void> {
    return this.type(KEYS[key]);
  }

  /** Also when the page has stopped. */
  async close(): Promise<void> {
    // The session has to end while the driver can still answer.
    await this.#send('DELETE', this.#session);
    this.#driver.kill();
    stopVirtualDisplay();
  }

  #act(type: 'key' | 'pointer', actions: readonly object[]): Promise<void> {
    return this.#ask('actions', { actions: [{ type, id: type, actions }] });
  }

  #ask<Answer>(command: string, body: object): Promise<Answer> {
    return this.#send('POST', `${this.#session}/${command}`, body);
  }

  async #send<Answer>(method: string, path: string, body?: object): Promise<Answer> {
    const answer = await fetch(this.#origin + path, {
      method,
      body: body && JSON.stringify(body),
      signal: AbortSignal.timeout(ANSWER_LIMIT),
    }).catch((cause: unknown) => {
      throw new Error(`The page has stopped: no answer to ${path}`, { cause });
    });
    // The standard wraps results and errors alike in "value", so the body is read before the
    // status decides which of them it is.
    const { value } = (await answer.json()) as { value: Answer };
    if (!answer.ok) throw new Error(`${path}: ${JSON.stringify(value)}`);
    return value;
  }
}
