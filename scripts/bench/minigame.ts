/*
 * Measures how many milliseconds of script a frame of the minigame takes in a real browser. The
 * measuring code is bundled in memory, a platform with an empty data folder serves the page, and
 * the bundle is added once the game's runtime exists and is suspended. The times it returns are
 * sorted and read by rank.
 */
import { build } from 'esbuild';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import puppeteer from 'puppeteer-core';
import { findBrowser } from '../../app/shell/browser-path.ts';
import { startPlatform } from '../../server/platform.ts';
import { readSettings } from '../../server/settings.ts';

/** What the fullest attack of the minigame costs a frame. */
export async function measure(): Promise<string[]> {
  const data = await mkdtemp(join(tmpdir(), 'quorvel-bench-'));
  const settings = { ...readSettings(), data };
  const { outputFiles } = await build({
    entryPoints: ['web/minigame/testing/frame-times.ts'],
    bundle: true,
    format: 'iife',
    write: false,
  });
  const platform = await startPlatform(settings);
  // Chromium does not start as root with its sandbox on. The long timeout is for
  // `measureFrames()`, which is a single call to the browser however long it runs.
  const browser = await puppeteer.launch({
    executablePath: findBrowser(),
    args: process.getuid?.() === 0 ? ['--no-sandbox'] : [],
    protocolTimeout: 600_000,
  });
  try {
    const page = await browser.newPage();
    await page.goto(`${settings.server}/en/minigame`);
    await page.waitForFunction('globalThis.bossFight?.runtime');
    // Its own game would take part of the time.
    await page.evaluate('bossFight.runtime.suspended = true');
    await page.addScriptTag({ content: outputFiles[0]!.text });
    const times = (await page.evaluate('measureFrames()')) as number[];
    const sorted = times.toSorted((a, b) => a - b);
    // Picks by rank: of 101 times, 0.5 gives the 51st, 0.99 the 100th and 1 the slowest.
    const at = (part: number): string => sorted[Math.floor((sorted.length - 1) * part)]!.toFixed(1);
    return [
      `script of a frame in the last attack: ${at(0.5)} ms, ${at(0.99)} ms in the slowest hundredth (aim: under 4)`,
      `the slowest of its ${times.length} frames: ${at(1)} ms`,
    ];
  } finally {
    await browser.close();
    await platform.close();
    await rm(data, { recursive: true, force: true });
  }
}
