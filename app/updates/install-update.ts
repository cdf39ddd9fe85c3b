import { chmod, copyFile, rename, rm } from 'node:fs/promises';
import { dirname } from 'node:path';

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

/** The installer waits for the launcher's end, replaces it and starts it. */
export function runInstaller(file: string, executable: string): StartCommand {
  return { command: file, args: ['/S', `/D=${dirname(executable)}`] };
}
