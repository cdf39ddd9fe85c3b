import { chmod, copyFile, rename, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';

/** Starts the new version, when the old one has ended. */
export interface StartCommand {
  readonly command: string;
  readonly args: readonly string[];
}

/** Puts the new image where the running one came from, in one step: one of them is always whole. */
export async function installImage(file: string, image: string): Promise<StartCommand> {
  const next = `${image}.new`;
  try {
    await copyFile(file, next);
    await chmod(next, 0o755);
    await rename(next, image);
  } finally {
    await rm(next, { force: true });
  }
  return { command: image, args: [] };
}

/**
 * The installer waits for the launcher's end, replaces it and starts it. Where this user may not
 * write it could do neither, so this fails while the launcher still runs.
 */
export async function runInstaller(file: string, executable: string): Promise<StartCommand> {
  const folder = dirname(executable);
  const trial = join(folder, 'update.new');
  await writeFile(trial, '');
  await rm(trial);
  return { command: file, args: ['/S', `/D=${folder}`] };
}
