import { execFileSync, spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import puppeteer, { type Browser, type Page } from 'puppeteer-core';
import { startVirtualDisplay, stopVirtualDisplay } from '../../app/testing/virtual-display.ts';
import type { Platform } from '../../server/platform.ts';
import { freePort } from '../../server/testing/test-platform.ts';
import { PATIENCE } from './site.ts';
import { SlowLine } from './slow-line.ts';

const MAIN = resolve(import.meta.dirname, '../../app/main.ts');

/** The launcher in real windows, with a data folder of its own. */
export class Launcher {
  /** Where it keeps its settings and, in `Games`, the games. */
  readonly home: string;
  readonly line: SlowLine;
  readonly #env: NodeJS.ProcessEnv;
  #process: ChildProcess | undefined;
  #windows: Browser | undefined;

  private constructor(home: string, line: SlowLine, env: NodeJS.ProcessEnv) {
    this.home = home;
    this.line = line;
    this.#env = env;
  }

  static async open({ settings }: Platform): Promise<Launcher> {
    await startVirtualDisplay();
    const home = await mkdtemp(join(tmpdir(), 'quorvel-launcher-'));
    const line = await SlowLine.open(settings.bucket);
    const launcher = new Launcher(home, line, {
      ...process.env,
      LC_ALL: 'en_US.UTF-8',
      QUORVEL_HOME: home,
      QUORVEL_SERVER: settings.server,
      QUORVEL_BUCKET: line.origin,
      QUORVEL_DEVTOOLS_PORT: String(await freePort()),
    });
    await launcher.start();
    return launcher;
  }

  async start(): Promise<void> {
    this.#process = this.startAgain();
    const browserURL = `http://127.0.0.1:${this.#env['QUORVEL_DEVTOOLS_PORT']}`;
    for (;;) {
      try {
        this.#windows = await puppeteer.connect({ browserURL, defaultViewport: null });
        return;
      } catch (error) {
        if (this.#process.exitCode !== null) throw error;
        await wait(100);
      }
    }
  }

  /** As a player does who has forgotten that it runs. */
  startAgain(): ChildProcess {
    return spawn(process.execPath, [MAIN], { env: this.#env, stdio: 'inherit' });
  }

  /** After a sign-out the app window shows the form too, until it closes. */
  loginWindow(): Promise<Page> {
    return this.#window('/login-desktop', (width) => width < 900);
  }

  /** A login window that finds a token shows the library too, until the app window is there. */
  appWindow(): Promise<Page> {
    return this.#window('/games-desktop', (width) => width >= 900);
  }

  async #window(path: string, fits: (width: number) => boolean): Promise<Page> {
    for (;;) {
      const pages = (await this.#windows?.pages()) ?? [];
      for (const page of pages.filter((shown) => shown.url().endsWith(path))) {
        const width = await page.evaluate(() => outerWidth).catch(() => undefined);
        if (width === undefined || !fits(width)) continue;
        page.setDefaultTimeout(PATIENCE);
        return page;
      }
      await wait(50);
    }
  }

  /** Ends it as a crash or a shutdown of the system would. */
  async kill(): Promise<void> {
    const ended = once(this.#process!, 'exit');
    this.#process!.kill('SIGKILL');
    await ended;
  }

  async close(): Promise<void> {
    await this.#windows?.close();
    if (this.#process?.exitCode === null) await once(this.#process, 'exit');
    this.line.close();
    stopVirtualDisplay();
    await rm(this.home, { recursive: true, force: true });
  }
}

/** Waits for a game whose program lies at or below that path, and ends it. */
export async function endGame(path: string): Promise<void> {
  for (;;) {
    const processes = execFileSync('ps', ['-eo', 'pid,args'], { encoding: 'utf8' }).split('\n');
    const game = processes.find((line) => line.includes(path));
    if (game) return void process.kill(parseInt(game, 10));
    await wait(100);
  }
}
