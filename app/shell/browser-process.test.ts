/*
 * Starts two browsers on one profile and checks that the second comes up after the first has
 * closed.
 */
import assert from 'node:assert/strict';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import { startVirtualDisplay, stopVirtualDisplay } from '../testing/virtual-display.ts';
import { findBrowser } from './browser-path.ts';
import { BrowserProcess } from './browser-process.ts';

test('starts while the browser of a launcher that crashed is still ending', async () => {
  await startVirtualDisplay();
  const profile = await mkdtemp(join(tmpdir(), 'quorvel-browser-'));
  const options = { executable: findBrowser()!, profile, firstWindows: {} };
  const earlier = await BrowserProcess.start(options);
  // Not awaited, since it can't finish while the earlier browser holds the profile.
  const next = BrowserProcess.start(options);
  // Gives the second start time to find the profile in use, well below the 5000 ms after which it
  // would kill the earlier browser.
  await wait(1000);
  await earlier.browser.close();
  const { browser } = await next;
  assert.match(await browser.version(), /Chrom/);
  await browser.close();
  stopVirtualDisplay();
  await rm(profile, { recursive: true, force: true, maxRetries: 5 });
});
