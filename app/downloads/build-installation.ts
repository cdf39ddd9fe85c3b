import { lstat, mkdir, readdir, rename, rm, rmdir } from 'node:fs/promises';
import { join } from 'node:path';
import { foldersToProgram } from '../games/game-starter.ts';
import { unpack } from './unpack.ts';

/** Folders inside a build's own, while it is being installed. */
const UNPACKING = '.installing';
const COMPLETE = '.installed';
const REPLACED = '.replaced';

/** By one of these, or by an archive that is on its way, a build's folder is known. */
const SIGNS = ['manifest.json', 'index.html', UNPACKING, COMPLETE, REPLACED];
const isSign = (name: string) => SIGNS.includes(name) || name.endsWith('.part0');

type Undo = () => Promise<void>;

const entryAt = (path: string) => lstat(path).catch(() => undefined);

/** Whether there is something in the folder that belongs to no build. */
export async function isOccupied(folder: string): Promise<boolean> {
  const names = await readdir(folder).catch(() => []);
  return names.length > 0 && !names.some(isSign);
}

/**
 * Puts a new build into its folder. The old one stays whole until the new one is completely there;
 * files that only the old one has, such as saves, stay for good.
 */
export async function installBuild(
  archive: string,
  folder: string,
  isHtml: boolean,
  complete: (unpacked: string) => Promise<void>,
): Promise<void> {
  // One that could neither be ended nor be taken back.
  if (await entryAt(join(folder, COMPLETE))) await finishInstallation(folder, isHtml);
  const unpacking = join(folder, UNPACKING);
  await rm(unpacking, { recursive: true, force: true });
  try {
    await unpack(archive, unpacking);
    // These names are ours: through a link, what is replaced would land anywhere on this computer.
    for (const name of [UNPACKING, COMPLETE, REPLACED]) {
      await rm(join(unpacking, name), { recursive: true, force: true });
    }
    await complete(unpacking);
  } catch (error) {
    await rm(unpacking, { recursive: true, force: true });
    throw error;
  }
  await rename(unpacking, join(folder, COMPLETE));
  await finishInstallation(folder, isHtml);
}

/** Also ends what a launcher that was killed has left half done. Answers whether there was a build. */
export async function finishInstallation(folder: string, isHtml: boolean): Promise<boolean> {
  await rm(join(folder, UNPACKING), { recursive: true, force: true });
  const complete = join(folder, COMPLETE);
  const replaced = join(folder, REPLACED);
  const hasBuild = (await entryAt(complete)) !== undefined;
  const done: Undo[] = [];
  const clearAway = async () => {
    await rm(complete, { recursive: true, force: true });
    // Windows lets a program that runs be moved, but not deleted: the next installation does it.
    await rm(replaced, { recursive: true, force: true }).catch((error) => console.error(error));
  };
  try {
    if (hasBuild) {
      // Browser games have no program, whatever their archives say: they may not move anything.
      if (!isHtml) await moveSaves(folder, complete, replaced, done);
      await moveOver(complete, folder, replaced, done);
    }
  } catch (error) {
    // Where that fails too, both builds are kept: the next try goes on from there.
    for (const undo of done.reverse()) await undo();
    await clearAway();
    throw error;
  }
  await clearAway();
  return hasBuild;
}

/**
 * They lie beside the program, in a folder whose name often tells the version, or at the top of a
 * build that was packed without it. They have to follow to where the next build has its program.
 */
async function moveSaves(
  folder: string,
  complete: string,
  aside: string,
  done: Undo[],
): Promise<void> {
  const [old, next] = [await foldersToProgram(folder), await foldersToProgram(complete)];
  if (!old || !next) return;
  while (old.length > 0 && old.at(-1) === next.at(-1)) {
    old.pop();
    next.pop();
  }
  // Where the next build has the folder too, the game still finds its saves in it. A link would take
  // the place of what is moved.
  const isInNext = async (way: string[]) => (await entryAt(join(complete, ...way)))?.isDirectory();
  if ((old.length > 0 && (await isInNext(old))) || !(await isInNext(next))) return;

  // Windows refuses it while the game runs: without its saves, the next build is not to start.
  const move = async (source: string, target: string) => {
    await rename(source, target);
    done.push(() => rename(target, source));
  };
  const [source, target] = [join(folder, ...old), join(folder, ...next)];
  for (const depth of next.keys()) {
    const way = join(folder, ...next.slice(0, depth + 1));
    const there = await entryAt(way);
    if (there?.isDirectory()) continue;
    if (there) {
      // A file, such as the old program, has the folder's name.
      await mkdir(aside, { recursive: true });
      await move(way, join(aside, REPLACED));
    }
    // In one step: a game that runs goes on in its folder.
    if (old.length > 0 && way === target) return move(source, target);
    await mkdir(way);
    done.push(() => rmdir(way));
  }
  for (const name of await readdir(source)) {
    // There may be another of that name: then both stay. What the next build has at the same place
    // stays there, too.
    const others = [join(target, name), join(complete, ...old, name)];
    const isTaken = (await Promise.all(others.map(entryAt))).some(Boolean);
    if (!isTaken && !isSign(name)) await move(join(source, name), join(target, name));
  }
}

/** Moves what is in the way aside, so that each step can be taken back. */
async function moveOver(from: string, to: string, aside: string, done: Undo[]): Promise<void> {
  let isAsideThere = false;
  for (const entry of await readdir(from, { withFileTypes: true })) {
    const source = join(from, entry.name);
    const target = join(to, entry.name);
    const old = await entryAt(target);
    if (entry.isDirectory() && old?.isDirectory()) {
      await moveOver(source, target, join(aside, entry.name), done);
      continue;
    }
    if (old) {
      if (!isAsideThere) await mkdir(aside, { recursive: true });
      isAsideThere = true;
      // What is aside gets deleted. A folder may hold saves, and stays under another name.
      const isFolder = old.isDirectory();
      const replaced = isFolder ? `${target}.${Date.now()}` : join(aside, entry.name);
      await rename(target, replaced);
      done.push(() => rename(replaced, target));
    }
    await rename(source, target);
    done.push(() => rename(target, source));
  }
}
