import { mkdir, readdir, rename, rm, rmdir, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { unpack } from './unpack.ts';

/** Folders inside a build's own, while it is being installed. */
const UNPACKING = '.installing';
const COMPLETE = '.installed';

const isFolder = (path: string) =>
  stat(path).then(
    (entry) => entry.isDirectory(),
    () => false,
  );

/**
 * Puts a new build into its folder. The old one stays whole until the new one is completely there;
 * files that only the old one has, such as saves, stay for good.
 */
export async function installBuild(
  archive: string,
  folder: string,
  complete: (unpacked: string) => Promise<void>,
): Promise<void> {
  const unpacking = join(folder, UNPACKING);
  await rm(unpacking, { recursive: true, force: true });
  try {
    await unpack(archive, unpacking);
    await complete(unpacking);
  } catch (error) {
    await rm(unpacking, { recursive: true, force: true });
    throw error;
  }
  await rename(unpacking, join(folder, COMPLETE));
  await finishInstallation(folder);
}

/** Also ends what a launcher that was killed has left half done. */
export async function finishInstallation(folder: string): Promise<void> {
  await rm(join(folder, UNPACKING), { recursive: true, force: true });
  const complete = join(folder, COMPLETE);
  if (await isFolder(complete)) await moveOver(complete, folder);
}

async function moveOver(from: string, to: string): Promise<void> {
  await mkdir(to, { recursive: true });
  for (const entry of await readdir(from, { withFileTypes: true })) {
    const source = join(from, entry.name);
    const target = join(to, entry.name);
    if (entry.isDirectory() && (await isFolder(target))) {
      await moveOver(source, target);
    } else {
      if (entry.isDirectory() || (await isFolder(target))) {
        await rm(target, { recursive: true, force: true });
      }
      await rename(source, target);
    }
  }
  await rmdir(from);
}
