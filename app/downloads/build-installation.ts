import { lstat, mkdir, readFile, readdir, rename, rm, rmdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { isInside } from '../games/game-folders.ts';
import { wayToProgram } from '../games/game-starter.ts';
import { unpack } from './unpack.ts';

/** Folders inside a build's own, while it is being installed. */
const UNPACKING = '.installing';
const COMPLETE = '.installed';
const REPLACED = '.replaced';
/** In a new build, until the saves are where it looks for them. */
const SAVES_MOVE = '.saves-move';

/** By one of these, or by an archive that is on its way, a build's folder is known. */
const SIGNS = ['manifest.json', 'index.html', UNPACKING, COMPLETE, REPLACED];
const isSign = (name: string) => SIGNS.includes(name) || name.endsWith('.part0');

type Undo = () => Promise<void>;

/** Each is a way of folders from the top of the build. */
interface SavesMove {
  readonly from: readonly string[];
  readonly to: readonly string[];
}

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
  if (await entryAt(join(folder, COMPLETE))) await finishInstallation(folder);
  const unpacking = join(folder, UNPACKING);
  await rm(unpacking, { recursive: true, force: true });
  try {
    await unpack(archive, unpacking);
    // These names are ours: through a link, what is replaced would land anywhere on this computer.
    for (const name of [UNPACKING, COMPLETE, REPLACED, SAVES_MOVE]) {
      await rm(join(unpacking, name), { recursive: true, force: true });
    }
    await complete(unpacking);
    // Browser games have no program, whatever their archives say: they may not move anything.
    const move = isHtml ? undefined : await planSavesMove(folder, unpacking);
    if (move) await writeFile(join(unpacking, SAVES_MOVE), JSON.stringify(move));
    await rename(unpacking, join(folder, COMPLETE));
  } catch (error) {
    await rm(unpacking, { recursive: true, force: true });
    throw error;
  }
  await finishInstallation(folder);
}

/** Also ends what a launcher that was killed has left half done. Answers whether there was a build. */
export async function finishInstallation(folder: string): Promise<boolean> {
  await rm(join(folder, UNPACKING), { recursive: true, force: true });
  const complete = join(folder, COMPLETE);
  const replaced = join(folder, REPLACED);
  const hasBuild = (await entryAt(complete)) !== undefined;
  const done: Undo[] = [];
  const clearAway = async () => {
    // Windows lets a program that runs be moved, but not deleted: the next installation does it.
    await rm(replaced, { recursive: true, force: true }).catch((error) => console.error(error));
    // Last: as long as it is there, the next start knows that a build has come.
    await rm(complete, { recursive: true, force: true });
  };
  try {
    if (hasBuild) {
      await moveSaves(folder, complete, replaced, done);
      await moveOver(complete, folder, replaced, done);
    }
  } catch (error) {
    // Where that fails too, both builds are kept: the next try goes on from there.
    for (const undo of done.reverse()) await undo();
    // Half of it would count as a build if the launcher were killed while it goes.
    await rename(complete, join(folder, UNPACKING));
    await rm(join(folder, UNPACKING), { recursive: true, force: true });
    await clearAway();
    throw error;
  }
  await clearAway();
  return hasBuild;
}

/**
 * Saves lie beside the program, in a folder whose name often tells the version, or at the top of a
 * build that was packed without it. They have to follow to where the next build has its program.
 * Once files are moved, nobody could tell any more where the old program was.
 */
async function planSavesMove(folder: string, next: string): Promise<SavesMove | undefined> {
  const [from, to] = [await wayToProgram(folder), await wayToProgram(next)];
  if (!from || !to) return undefined;
  const program = join(...from);
  const isRenamed = from.pop() !== to.pop();
  let shared = 0;
  while (shared < from.length && from[shared] === to[shared]) shared++;
  // Never those on the way to both: a build may be packed with the same folder around it once more.
  while (Math.min(from.length, to.length) > shared && from.at(-1) === to.at(-1)) {
    from.pop();
    to.pop();
  }
  const [old, now] = [join(next, ...from), join(next, ...to)];
  if (old === now) return undefined;
  // Where the next build still has the old program's folder, the game finds its saves there. If the
  // next program lies further down in it, the folder says nothing: then they stay only where the old
  // program does. A link, or a file with the next program's name, only starts that one.
  const isKept = isInside(old, now)
    ? isRenamed && (await entryAt(join(next, program)))?.isFile()
    : (await entryAt(old))?.isDirectory();
  return isKept ? undefined : { from, to };
}

async function moveSaves(
  folder: string,
  complete: string,
  aside: string,
  done: Undo[],
): Promise<void> {
  const plan = join(complete, SAVES_MOVE);
  if (!(await entryAt(plan))) return;
  const { from, to }: SavesMove = JSON.parse(await readFile(plan, 'utf8'));
  const [source, target] = [join(folder, ...from), join(folder, ...to)];
  // Windows refuses it while the game runs: without its saves, the next build is not to start.
  const move = async (source: string, target: string) => {
    await rename(source, target);
    done.push(() => rename(target, source));
  };
  await mkdir(aside, { recursive: true });
  for (const depth of to.keys()) {
    const way = join(folder, ...to.slice(0, depth + 1));
    const there = await entryAt(way);
    if (there?.isDirectory()) continue;
    // A file has the folder's name. It may be a save, and stays under another one.
    if (there) await move(way, `${way}.${Date.now()}`);
    if (way === target && !isInside(source, target)) {
      // In one step: a game that runs goes on in its folder.
      await move(source, target);
    } else {
      await mkdir(way);
      done.push(() => rmdir(way));
    }
  }
  const moveRest = async (way = '') => {
    for (const entry of await readdir(join(source, way), { withFileTypes: true })) {
      const path = join(way, entry.name);
      // What the next build has at the same place stays there.
      if ((!way && isSign(path)) || (await entryAt(join(complete, ...from, path)))) continue;
      const there = await entryAt(join(target, path));
      if (!there) await move(join(source, path), join(target, path));
      // There may be another file of that name: then both stay.
      else if (entry.isDirectory() && there.isDirectory()) await moveRest(path);
    }
  };
  // After a move in one step, nothing is left.
  if (await entryAt(source)) await moveRest();
  // Not deleted: where the steps are taken back only in part, the next try needs it.
  await move(plan, join(aside, SAVES_MOVE));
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
      // What is aside gets deleted. Where a folder and a file have the same name, the old one may be
      // a save or hold some, and stays under another name.
      const isKept = old.isDirectory() || entry.isDirectory();
      const replaced = isKept ? `${target}.${Date.now()}` : join(aside, entry.name);
      await rename(target, replaced);
      done.push(() => rename(replaced, target));
    }
    await rename(source, target);
    done.push(() => rename(target, source));
  }
}
