import { createWriteStream } from 'node:fs';
import { mkdir, symlink } from 'node:fs/promises';
import { dirname, isAbsolute, join, relative, resolve } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { pipeline } from 'node:stream/promises';
import { openPromise, type Entry, type ZipFile } from 'yauzl';
import { DownloadError } from './failure.ts';

/** Entries that are unpacked at the same time. */
const WORKERS = 4;

const FILE_TYPE = 0o170000;
const SYMLINK = 0o120000;

const isInside = (folder: string, path: string) => {
  const way = relative(folder, path);
  return !way.startsWith('..') && !isAbsolute(way);
};

/** Unpacks a ZIP archive. Nothing of it ever lands outside `folder`. */
export async function unpack(archive: string, folder: string): Promise<void> {
  await mkdir(folder, { recursive: true });
  try {
    const zip = await openPromise(archive, { lazyEntries: true, autoClose: false });
    try {
      const links: Entry[] = [];
      await unpackFiles(zip, folder, links);
      // Last of all, so that no file is ever written through a link.
      for (const link of links) await unpackLink(zip, link, folder);
    } finally {
      zip.close();
    }
  } catch (error) {
    if ((error as NodeJS.ErrnoException).syscall) throw error;
    throw new DownloadError('damaged', `The archive can't be unpacked: ${error}`, { cause: error });
  }
}

async function unpackFiles(zip: ZipFile, folder: string, links: Entry[]): Promise<void> {
  const running = new Set<Promise<void>>();
  let failure: unknown;
  for await (const entry of zip.eachEntry()) {
    if (failure) break;
    const mode = entry.externalFileAttributes >>> 16;
    if ((mode & FILE_TYPE) === SYMLINK) {
      links.push(entry);
      continue;
    }
    if (running.size === WORKERS) await Promise.race(running);
    const work = unpackEntry(zip, entry, pathOf(entry, folder), mode)
      .catch((error: unknown) => {
        failure ??= error;
      })
      .finally(() => running.delete(work));
    running.add(work);
  }
  await Promise.all(running);
  if (failure) throw failure;
}

function pathOf({ fileName }: Entry, folder: string): string {
  const path = resolve(folder, fileName);
  if (!isInside(folder, path)) throw new Error(`"${fileName}" leaves the game's folder`);
  return path;
}

async function unpackEntry(zip: ZipFile, entry: Entry, path: string, mode: number): Promise<void> {
  if (entry.fileName.endsWith('/')) {
    await mkdir(path, { recursive: true });
    return;
  }
  await mkdir(dirname(path), { recursive: true });
  const content = await zip.openReadStreamPromise(entry);
  await pipeline(content, createWriteStream(path, { mode: mode & 0o777 || 0o644 }));
}

async function unpackLink(zip: ZipFile, entry: Entry, folder: string): Promise<void> {
  const path = pathOf(entry, folder);
  const target = (await buffer(await zip.openReadStreamPromise(entry))).toString();
  if (isAbsolute(target) || !isInside(folder, join(dirname(path), target))) {
    throw new Error(`The link "${entry.fileName}" leaves the game's folder`);
  }
  await mkdir(dirname(path), { recursive: true });
  await symlink(target, path);
}
