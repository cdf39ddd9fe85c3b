/*
 * Feeds real errors to startFailure, one from a browser that is not there and one from the file
 * system, and matches the English text.
 */
import assert from 'node:assert/strict';
import { mkdir, writeFile } from 'node:fs/promises';
import { test } from 'node:test';
import { BrowserProcess } from './shell/browser-process.ts';
import { startFailure } from './start-failure.ts';
import { LauncherHome } from './testing/launcher-files.ts';

test('blames the browser only for what is its fault', async () => {
  await using home = await LauncherHome.make();
  // A file takes the place of the games folder, so mkdir below fails with EEXIST, which has no
  // text of its own.
  await writeFile(home.games, 'no folder');
  const browser = { executable: '/none/chrome', profile: home.folder, firstWindows: {} };
  for (const [start, text] of [
    [() => BrowserProcess.start(browser), /^The browser .+ does not start: \/none\/chrome/],
    [() => mkdir(home.games), /^The launcher does not start\. EEXIST/],
  ] as const) {
    await assert.rejects(start, (error) => text.test(startFailure(error, 'en')));
  }
});
