import { mkdirSync } from 'node:fs';
import { Launcher } from './launcher.ts';
import { readOptions, type LauncherOptions } from './settings/launcher-options.ts';
import { packaged } from './settings/packaged.ts';
import { showNotice } from './shell/system-programs.ts';
import { becomeOnlyInstance } from './single-instance.ts';
import { startDetached, updateItself } from './updates/self-update.ts';

/** Whoever starts the launcher from a menu sees no console. */
function readOptionsOrTell(): LauncherOptions {
  try {
    return readOptions();
  } catch (error) {
    showNotice((error as Error).message);
    throw error;
  }
}

const NO_WINDOW = {
  en: 'The browser that shows the launcher does not start. Install Chrome, Chromium or Edge anew.',
  es: 'El navegador que muestra el launcher no se inicia. Reinstala Chrome, Chromium o Edge.',
};

const options = readOptionsOrTell();
mkdirSync(options.data, { recursive: true });
let launcher: Promise<Launcher> | undefined;

const isFirst = await becomeOnlyInstance(options.data, async () => {
  const running = await launcher;
  return running !== undefined && running.bringToFront();
});
if (isFirst) {
  launcher = Launcher.start(options, () => process.exit(0));
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
    process.once(signal, () => void launcher?.then((running) => running.end()));
  }
  const running = await launcher.catch((error: unknown) => {
    showNotice(NO_WINDOW[options.language]);
    throw error;
  });
  // From here on the player's windows stay, whatever fails.
  process.on('uncaughtException', (error) => console.error(error));
  process.on('unhandledRejection', (error) => console.error(error));

  const update = packaged && (await updateItself({ ...options, packaged }));
  if (update) {
    process.once('exit', () => startDetached(update));
    await running.end();
  }
} else {
  console.log('The launcher is running already.');
}
