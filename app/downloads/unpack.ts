import { mkdirSync, writeFileSync } from 'node:fs';
import { mkdir, realpath, rm, symlink } from 'node:fs/promises';
import { dirname, resolve } from 'node:path';
import { setImmediate as othersTurn } from 'node:timers/promises';
import type { Entry } from 'yauzl';
import { isInside } from '../games/game-folders.ts';
import { DownloadError } from './failure.ts';
import { ZipArchive } from './zip-archive.ts';

/** Large files that are unpacked at the same time. */
const WORKERS = 4;
/** Milliseconds for which the launcher may be busy. */
const TURN = 10;

const FILE_TYPE = 0o170000;
const SYMLINK = 0o120000;

const modeOf = (entry: Entry) => entry.externalFileAttributes >>> 16;

/** Unpacks a ZIP archive. Nothing of it ever lands outside `folder`. */
export async function unpack(archive: string, folder: string): Promise<void> {
  await mkdir(folder, { recursive: true });
  try {
    await using zip = await ZipArchive.open(archive);
    const links: Entry[] = [];
    await unpackFiles(zip, folder, links);
    // Last of all, so that no file is ever written through a link.
    await unpackLinks(zip, folder, links);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).syscall) throw error;
    throw new DownloadError('damaged', `The archive can't be unpacked: ${error}`, { cause: error });
  }
}

async function unpackFiles(zip: ZipArchive, folder: string, links: Entry[]): Promise<void> {
  const makeFolder = folderMaker();
  const takeTurns = turnTaker();
  const running = new Set<Promise<void>>();
  let failure: unknown;

  try {
    for await (const entry of zip.entries()) {
      if (failure) break;
      await takeTurns();
      if ((modeOf(entry) & FILE_TYPE) === SYMLINK) {
        links.push(entry);
        continue;
      }
      const path = pathOf(entry, folder);
      const isFolder = entry.fileName.endsWith('/');
      makeFolder(isFolder ? path : dirname(path));
      if (isFolder) continue;

      // Archives made on Windows don't know what can be executed, and programs start others.
      const mode = modeOf(entry) & 0o777 || 0o755;
      if (zip.isSmall(entry)) {
        // There may be tens of thousands: to wait for each would take many times as long.
        writeFileSync(path, zip.content(entry), { mode });
        continue;
      }
      if (running.size === WORKERS) await Promise.race(running);
      const work = zip
        .write(entry, path, mode)
        .catch((error: unknown) => {
          failure ??= error;
        })
        .finally(() => running.delete(work));
      running.add(work);
    }
  } finally {
    await Promise.all(running);
  }
  if (failure) throw failure;
}

/** Asks the system only once for each folder. */
function folderMaker(): (path: string) => void {
  const made = new Set<string>();
  return (path) => {
    if (!made.has(path)) mkdirSync(path, { recursive: true });
    made.add(path);
  };
}

/** To be called again and again during long work, so that the launcher still looks after its windows. */
function turnTaker(): () => Promise<void> | undefined {
  let end = performance.now() + TURN;
  return () => {
    if (performance.now() < end) return undefined;
    return othersTurn().then(() => {
      end = performance.now() + TURN;
    });
  };
}

function pathOf({ fileName }: Entry, folder: string): string {
  const path = resolve(folder, fileName);
  if (!isInside(folder, path)) throw new Error(`"${fileName}" leaves the game's folder`);
  return path;
}

/** A link may lead to another one that comes later: those that lead nowhere yet get another turn. */
async function unpackLinks(
  zip: ZipArchive,
  folder: string,
  links: readonly Entry[],
): Promise<void> {
  const root = await realpath(folder);
  const waiting: Entry[] = [];
  for (const link of links) {
    const path = pathOf(link, folder);
    await mkdir(dirname(path), { recursive: true });
    await symlink(zip.content(link).toString().normalize(), path);
    const target = await realpath(path).catch(() => undefined);
    if (target === undefined) {
      await rm(path);
      waiting.push(link);
    } else if (!isInside(root, target)) {
      throw new Error(`The link "${link.fileName}" leaves the game's folder`);
    }
  }
  if (waiting.length > 0 && waiting.length < links.length) await unpackLinks(zip, folder, waiting);
}
