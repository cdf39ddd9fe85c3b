import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import puppeteer, { type Browser, type Page } from 'puppeteer-core';
import { findBrowser } from '../../app/shell/browser-path.ts';
import { startPlatform, type Platform } from '../../server/platform.ts';
import { readSettings } from '../../server/settings.ts';

export type Language = 'en' | 'es';

/** The running product for one test file: a fresh platform server and a real browser. */
export class Site {
  readonly platform: Platform;
  readonly #browser: Browser;
  readonly #data: string;

  private constructor(platform: Platform, browser: Browser, data: string) {
    this.platform = platform;
    this.#browser = browser;
    this.#data = data;
  }

  static async start(): Promise<Site> {
    const data = await mkdtemp(join(tmpdir(), 'quorvel-e2e-'));
    const platform = await startPlatform({ ...readSettings(), data });
    const browser = await puppeteer.launch({
      executablePath: findBrowser(),
      // Chromium refuses to start its sandbox for root, who is the user on test machines only.
      args: [
        '--disable-background-networking',
        ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      ],
    });
    return new Site(platform, browser, data);
  }

  address(path: string, language: Language = 'en'): string {
    return `${this.platform.settings.server}/${language}${path}`;
  }

  /** A page in a session of its own: nobody is signed in. */
  async visit(path: string, options: { language?: Language; width?: number } = {}): Promise<Page> {
    const context = await this.#browser.createBrowserContext();
    const page = await context.newPage();
    await page.setViewport({ width: options.width ?? 1440, height: 900 });
    await page.goto(this.address(path, options.language), { waitUntil: 'networkidle2' });
    return page;
  }

  async stop(): Promise<void> {
    await this.#browser.close();
    await this.platform.close();
    await rm(this.#data, { recursive: true, force: true });
  }
}
