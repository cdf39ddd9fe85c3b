import { cp, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import puppeteer, { type Browser, type Page } from 'puppeteer-core';
import { findBrowser } from '../../app/shell/browser-path.ts';
import { startPlatform } from '../../server/platform.ts';
import { readSettings } from '../../server/settings.ts';

const RUNS = 5;
const PAGES = ['home', 'explore', 'games', 'jams/one-button-jam', 'games/lantern-drift'];

/** A phone of the middle class on a slow mobile line, as browsers' own audits imitate it. */
const SCREEN = { width: 412, height: 823, deviceScaleFactor: 1.75, isMobile: true, hasTouch: true };
const LINE = { download: 184_000, upload: 84_000, latency: 562 };
const SLOWDOWN = 4;

interface Visit {
  /** Milliseconds until the largest picture or text shows. */
  readonly largest: number;
  /** How much of the screen moved by itself, and how far. */
  readonly shift: number;
  /** Bytes of script that crossed the line. */
  readonly script: number;
  /** Whether a script was asked for while the largest picture was still on its way. */
  readonly hasHaste: boolean;
}

/** Runs in the page before anything else. */
function watch(): void {
  const seen = { largest: 0, shift: 0 };
  Object.assign(window, { seen });
  new PerformanceObserver((list) => {
    seen.largest = list.getEntries().at(-1)!.startTime;
  }).observe({ type: 'largest-contentful-paint', buffered: true });
  new PerformanceObserver((list) => {
    for (const entry of list.getEntries())
      seen.shift += (entry as unknown as { value: number }).value;
  }).observe({ type: 'layout-shift', buffered: true });
}

const look = (page: Page): Promise<Visit> =>
  page.evaluate(() => {
    const { seen } = window as unknown as { seen: { largest: number; shift: number } };
    const scripts = performance
      .getEntriesByType('resource')
      .filter(({ name }) => new URL(name).pathname.endsWith('.js')) as PerformanceResourceTiming[];
    return {
      ...seen,
      script: scripts.reduce((sum, { transferSize }) => sum + transferSize, 0),
      hasHaste: scripts.some(({ startTime }) => startTime < seen.largest),
    };
  });

async function visit(browser: Browser, address: string): Promise<Visit> {
  const context = await browser.createBrowserContext();
  const page = await context.newPage();
  await page.setViewport(SCREEN);
  await page.emulateNetworkConditions(LINE);
  await page.emulateCPUThrottling(SLOWDOWN);
  await page.evaluateOnNewDocument(watch);
  await page.goto(address, { waitUntil: 'networkidle0', timeout: 90_000 });
  const result = await look(page);
  await context.close();
  return result;
}

const medianOf = (visits: readonly Visit[], name: 'largest' | 'shift' | 'script'): number =>
  visits.map((one) => one[name]).sort((a, b) => a - b)[Math.floor(visits.length / 2)]!;

/** What a first visit to the pages that carry the site costs a player on a phone. */
export async function measure(): Promise<string[]> {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-bench-'));
  const settings = { ...readSettings(), data: join(folder, 'data') };
  // What draws the pages lies beside the site.
  await cp(join(settings.site, '..'), join(folder, 'web'), { recursive: true });
  const site = join(folder, 'web/browser');
  await writeFile(join(site, 'en/empty.html'), '<!doctype html><title>Empty</title><p>Empty</p>');

  const platform = await startPlatform({ ...settings, site }, { log: () => undefined });
  const browser = await puppeteer.launch({
    executablePath: findBrowser(),
    args: [
      '--disable-background-networking',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    ],
  });
  const lines: string[] = [];
  try {
    for (const path of ['empty.html', ...PAGES]) {
      const visits: Visit[] = [];
      for (let run = 0; run < RUNS; run++) {
        visits.push(await visit(browser, `${settings.server}/en/${path}`));
      }
      if (visits.filter(({ hasHaste }) => hasHaste).length > RUNS / 2) {
        throw new Error(`${path}: the scripts share the line with the largest picture`);
      }
      lines.push(
        `${path}: largest content after ${(medianOf(visits, 'largest') / 1000).toFixed(1)} s, ` +
          `shift ${medianOf(visits, 'shift').toFixed(3)}, ` +
          `script ${(medianOf(visits, 'script') / 1000).toFixed(0)} kB`,
      );
    }
    return [...lines, 'aims: 2.5 s, shift under 0.05, script under 200 kB'];
  } finally {
    await browser.close();
    await platform.close();
    await rm(folder, { recursive: true, force: true });
  }
}
