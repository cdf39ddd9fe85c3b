import { mkdirSync } from 'node:fs';
import { Launcher } from './launcher.ts';
import { readOptions } from './settings/launcher-options.ts';
import { becomeOnlyInstance } from './single-instance.ts';

const options = readOptions();
mkdirSync(options.data, { recursive: true });
let launcher: Promise<Launcher> | undefined;

const isFirst = await becomeOnlyInstance(options.data, () => {
  void launcher?.then((running) => running.bringToFront());
});
if (isFirst) {
  launcher = Launcher.start(options, () => process.exit(0));
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
    process.once(signal, () => void launcher?.then((running) => running.end()));
  }
  await launcher;
} else {
  console.log('The launcher is running already.');
}
