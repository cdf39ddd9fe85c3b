/*
 * Puts Firefox behind the same Browser interface that the visitor module declares, with one remote
 * browser and one page per instance. An instance comes from start, is used through its page, and
 * ends with close, which shuts down the whole browser.
 */
import puppeteer, { type Browser as Remote, type Page } from 'puppeteer-core';
import { pathOf } from '../../scripts/lib/system-packages.ts';
import { ANSWER_LIMIT, type Browser, type Key } from './visitor.ts';

const PROGRAM = pathOf('firefox');

export class Firefox implements Browser {
  /**
   * To be checked before start, which has no program to launch when Firefox was not found.
   */
  static readonly isInstalled = PROGRAM !== undefined;

  readonly #remote: Remote;
  readonly #page: Page;

  /**
   * Private, because the browser and its page have to be opened first, which takes an asynchronous
   * start.
   */
  private constructor(remote: Remote, page: Page) {
    this.#remote = remote;
    this.#page = page;
  }

  /** The settings are those of its page "about:config". */
  static async start(settings: Readonly<Record<string, unknown>> = {}): Promise<Firefox> {
    const remote = await puppeteer.launch({
      browser: 'firefox',
      executablePath: PROGRAM,
      extraPrefsFirefox: settings,
      protocolTimeout: ANSWER_LIMIT,
    });
    const page = await remote.newPage();
    await page.setViewport({ width: 1440, height: 600 });
    return new Firefox(remote, page);
  }

  async open(address: string): Promise<void> {
    await this.#page.goto(address, { timeout: ANSWER_LIMIT });
  }

  run<Args extends unknown[], Result>(
    script: (...args: Args) => Result,
    ...args: Args
  ): Promise<Result> {
    // The script is sent to the page as source text. It cannot use variables from around it, so
    // whatever it needs has to come in through args.
    return this.#page.evaluate(script as (...args: unknown[]) => Result, ...args);
  }

  click(x: number, y: number): Promise<void> {
    return this.#page.mouse.click(x, y);
  }

  type(text: string): Promise<void> {
    return this.#page.keyboard.type(text);
  }

  press(key: Key): Promise<void> {
    return this.#page.keyboard.press(key);
  }

  close(): Promise<void> {
    return this.#remote.close();
  }
}
