import { constants } from 'node:fs';
import { access, readdir, rename, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { canWrite, exists, isGameId, type GameFolders } from './game-folders.ts';
import type { InstallStatus } from './install-status.ts';

/** Ends the name of a build's folder once the build counts as removed. */
const REMOVED = '.removed';

/**
 * All of a build goes, or nothing: half a game would stay in the library, and not start. `onGone`
 * makes the settings say so.
 */
export async function removeBuild(folder: string, onGone: () => void): Promise<void> {
  if (await exists(folder)) {
    await checkFolders(folder);
    await removeFolder(folder + REMOVED);
    // Windows refuses it while one of the files is open.
    await rename(folder, folder + REMOVED);
  } else if (!(await canWrite(folder))) {
    throw new Error(`The folder ${folder} is out of reach`);
  }
  await finishRemoval(folder + REMOVED, onGone);
}

/** What stays, such as a program that runs on Windows, goes with the launcher's next start. */
async function finishRemoval(folder: string, onGone: () => void): Promise<void> {
  const clear = () => removeFolder(folder).catch((error) => console.error(error));
  try {
    // Before the files go: there may be many.
    onGone();
  } catch (error) {
    console.error(error);
    // On a full disk, there is room for the settings only now.
    await clear();
    onGone();
  }
  await clear();
}

/** Ends what an earlier launcher has begun. The files go meanwhile: there may be many. */
export async function finishRemovals(folders: GameFolders, status: InstallStatus): Promise<void> {
  for (const isHtmlGame of [false, true]) {
    const parent = dirname(folders.build(0, isHtmlGame));
    for (const name of await readdir(parent).catch(() => [])) {
      const id = name.slice(0, -REMOVED.length);
      if (!name.endsWith(REMOVED) || !isGameId(id)) continue;
      const isBack = await exists(folders.build(id, isHtmlGame));
      const onGone = () => isBack || status.update({ id, status: false, isHtmlGame });
      finishRemoval(join(parent, name), onGone).catch((error) => console.error(error));
    }
  }
}

/** Files can only be removed from a folder that may be changed. */
async function checkFolders(folder: string): Promise<void> {
  await access(folder, constants.R_OK | constants.W_OK | constants.X_OK);
  for (const entry of await readdir(folder, { withFileTypes: true })) {
    if (entry.isDirectory()) await checkFolders(join(folder, entry.name));
  }
}

const removeFolder = (folder: string) => rm(folder, { recursive: true, force: true });
