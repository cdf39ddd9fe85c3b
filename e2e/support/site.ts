import assert from 'node:assert/strict';
import { rm } from 'node:fs/promises';
import puppeteer, { type Browser, type Page } from 'puppeteer-core';
import { findBrowser } from '../../app/shell/browser-path.ts';
import { newDataFolder } from '../../scripts/lib/sample-folder.ts';
import { consoleLog } from '../../server/frame/log.ts';
import { startPlatform, type Platform } from '../../server/platform.ts';
import { readSettings } from '../../server/settings.ts';
import type { SlowLine } from './slow-line.ts';

export type Language = 'en' | 'es';

export interface Account {
  readonly nick: string;
  readonly email: string;
  readonly password: string;
  readonly token: string;
}

/** The framework's numbers for pages that came out differently on the server. */
const HYDRATION_ERROR = /NG0?50\d/;

/** Why a busy server leaves pages to the browser. */
const TOO_SLOW = /was aborted|The thread (hangs|ended)/;

/** In milliseconds: how long journeys wait for what a page is to show, also on a busy machine. */
export const PATIENCE = 120_000;

interface Visit {
  readonly language?: Language;
  readonly width?: number;
  /** Who is signed in; nobody unless given. */
  readonly as?: Account;
  /** What the browser reaches the platform through. */
  readonly line?: SlowLine;
  /** The notice about cookies is still open. */
  readonly isFirst?: boolean;
}

/** The running product for one test file: a fresh platform server and a real browser. */
export class Site {
  readonly platform: Platform;
  readonly #browser: Browser;
  readonly #data: string;
  /** Pages that the server could not draw, or that came out differently in a browser. */
  readonly #badlyDrawn: string[];

  private constructor(platform: Platform, browser: Browser, data: string, badlyDrawn: string[]) {
    this.platform = platform;
    this.#browser = browser;
    this.#data = data;
    this.#badlyDrawn = badlyDrawn;
  }

  static async start(): Promise<Site> {
    const data = await newDataFolder();
    const badlyDrawn: string[] = [];
    const log = (line: string) => {
      if (line.includes('left to the browser') && !TOO_SLOW.test(line)) badlyDrawn.push(line);
      else consoleLog(line);
    };
    const platform = await startPlatform({ ...readSettings(), data }, { log });
    const browser = await puppeteer.launch({
      executablePath: findBrowser(),
      args: [
        '--disable-background-networking',
        // Each window would load two pages for the list below its address bar.
        '--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup',
        // Chromium refuses to start its sandbox for root, who is the user on test machines only.
        ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      ],
    });
    return new Site(platform, browser, data, badlyDrawn);
  }

  address(path: string, language: Language = 'en'): string {
    return `${this.platform.settings.server}/${language}${path}`;
  }

  /** A page in a session of its own. */
  async visit(
    path: string,
    { language, width = 1440, as, line, isFirst }: Visit = {},
  ): Promise<Page> {
    const context = await this.#browser.createBrowserContext(
      // Browsers leave the own computer out unless told otherwise.
      line && { proxyServer: line.origin, proxyBypassList: ['<-loopback>'] },
    );
    const page = await context.newPage();
    page.setDefaultTimeout(PATIENCE);
    page.on('console', (message) => {
      if (HYDRATION_ERROR.test(message.text())) {
        this.#badlyDrawn.push(`${page.url()}: ${message.text()}`);
      }
    });
    await page.setViewport({ width, height: 900 });
    const { server } = this.platform.settings;
    if (!isFirst) {
      await page.setCookie({ name: 'cookieconsent_status', value: 'dismiss', url: server });
    }
    if (as) {
      await page.goto(`${server}/images/logoblue.svg`);
      await page.evaluate((token) => localStorage.setItem('access_token', token), as.token);
    }
    await page.goto(this.address(path, language), { waitUntil: 'networkidle2' });
    return page;
  }

  async register(nick: string): Promise<Account> {
    const account = { nick, email: `${nick.toLowerCase()}@example.com`, password: 'secret-12' };
    await this.call('auth/register', account);
    return this.signIn(account);
  }

  /** One of the accounts that every new platform has, such as "developer". */
  demoAccount(role: string): Promise<Account> {
    const account = this.platform.demoAccounts.find((demo) => demo.role === role);
    if (!account) throw new Error(`There is no demo account "${role}"`);
    return this.signIn({ ...account, nick: role });
  }

  private async signIn(account: Omit<Account, 'token'>): Promise<Account> {
    const { access_token } = await this.call<{ access_token: string }>('auth/login', account);
    return { ...account, token: access_token };
  }

  private async call<Reply>(path: string, body: object): Promise<Reply> {
    const reply = await fetch(`${this.platform.settings.server}/api/${path}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });
    if (!reply.ok) throw new Error(`${path}: ${reply.status} ${await reply.text()}`);
    return reply.json() as Promise<Reply>;
  }

  async stop(): Promise<void> {
    await this.#browser.close();
    await this.platform.close();
    await rm(this.#data, { recursive: true, force: true });
    assert.deepEqual(this.#badlyDrawn, []);
  }
}

/** Fills in the login page by keyboard. Nobody presses Enter before the page knows what was typed. */
export async function logIn(page: Page, { email, password }: Omit<Account, 'nick' | 'token'>) {
  await page.locator('#email').fill(email);
  await page.locator('#password').fill(password);
  await page.waitForSelector('app-login form button:not([type]):enabled');
  await page.keyboard.press('Enter');
}
