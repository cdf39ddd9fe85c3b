/*
 * Runs the launcher as the only process for its data folder. The options and that folder come
 * first, because the folder is what instances are told apart by. The first instance starts the
 * launcher, listens for signals and then looks for an update; a later one only logs a line and
 * leaves the windows to the first.
 */
import { mkdirSync } from 'node:fs';
import { Launcher } from './launcher.ts';
import { pageLanguage, readOptions } from './settings/launcher-options.ts';
import { packaged } from './settings/packaged.ts';
import { showNotice } from './shell/system-programs.ts';
import { becomeOnlyInstance } from './single-instance.ts';
import { startFailure } from './start-failure.ts';
import { startDetached, updateItself } from './updates/self-update.ts';

/** Whoever starts the launcher from a menu sees no console. */
async function orTell<Result>(start: () => Result | Promise<Result>): Promise<Result> {
  // The `await` inside the `try` catches rejections as well as plain throws.
  try {
    return await start();
  } catch (error) {
    showNotice(startFailure(error, pageLanguage()));
    throw error;
  }
}

const options = await orTell(() => readOptions());
await orTell(() => mkdirSync(options.data, { recursive: true }));
let launcher: Promise<Launcher> | undefined;

const isFirst = await becomeOnlyInstance(options.data, async () => {
  // Waits for a start that is still under way; before one has begun, the answer is false.
  const running = await launcher;
  return running !== undefined && running.bringToFront();
});
if (isFirst) {
  launcher = orTell(() => Launcher.start(options, () => process.exit(0)));
  let isToldToEnd = false;
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
    process.once(signal, () => {
      isToldToEnd = true;
      void launcher?.then((running) => running.end());
    });
  }
  const running = await launcher;
  // From here on the player's windows stay, whatever fails.
  process.on('uncaughtException', (error) => console.error(error));
  process.on('unhandledRejection', (error) => console.error(error));

  const update = packaged && (await updateItself({ ...options, packaged }));
  // Nobody sees the launcher open again after closing it: they get the new version next time.
  if (update && (await running.closeWindows())) {
    // Ending the launcher calls `process.exit`, so the new version can only be started from this
    // event. After a signal it stays closed.
    process.once('exit', () => isToldToEnd || startDetached(update, options.language));
    await running.end();
  }
} else {
  console.log('The launcher is running already.');
}
