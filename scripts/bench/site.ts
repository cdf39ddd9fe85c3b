import { cp, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import puppeteer, { type Browser } from 'puppeteer-core';
import { findBrowser } from '../../app/shell/browser-path.ts';
import { startPlatform } from '../../server/platform.ts';
import { readSettings } from '../../server/settings.ts';

const RUNS = 9;

interface Visit {
  /** Milliseconds until something can be read. */
  readonly firstContent: number;
  /** Bytes of script that crossed the line. */
  readonly script: number;
}

async function visit(browser: Browser, address: string): Promise<Visit> {
  const context = await browser.createBrowserContext();
  const page = await context.newPage();
  await page.goto(address, { waitUntil: 'networkidle0' });
  const result = await page.evaluate(() => ({
    firstContent: performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? NaN,
    script: performance
      .getEntriesByType('resource')
      .filter((entry) => new URL(entry.name).pathname.endsWith('.js'))
      .reduce((sum, entry) => sum + (entry as PerformanceResourceTiming).transferSize, 0),
  }));
  await context.close();
  return result;
}

async function median(browser: Browser, address: string): Promise<Visit> {
  const visits: Visit[] = [];
  for (let run = 0; run < RUNS; run++) visits.push(await visit(browser, address));
  visits.sort((a, b) => a.firstContent - b.firstContent);
  return visits[Math.floor(RUNS / 2)]!;
}

/** What a first visit costs: script on the line, and time to content against an empty page. */
export async function measure(): Promise<string[]> {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-bench-'));
  const settings = { ...readSettings(), data: join(folder, 'data') };
  const site = join(folder, 'site');
  await cp(settings.site, site, { recursive: true });
  await writeFile(join(site, 'en/empty.html'), '<!doctype html><title>Empty</title><p>Empty</p>');

  const platform = await startPlatform({ ...settings, site });
  const browser = await puppeteer.launch({
    executablePath: findBrowser(),
    args: [
      '--disable-background-networking',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    ],
  });
  try {
    const home = await median(browser, `${settings.server}/en/home`);
    const empty = await median(browser, `${settings.server}/en/empty.html`);
    const times = home.firstContent / empty.firstContent;
    return [
      `script of the first page: ${(home.script / 1000).toFixed(0)} kB transferred (aim: under 200)`,
      `time to first content: ${times.toFixed(1)} times that of an empty page (aim: under 3)`,
    ];
  } finally {
    await browser.close();
    await platform.close();
    await rm(folder, { recursive: true, force: true });
  }
}
