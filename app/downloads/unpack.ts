import { createWriteStream } from 'node:fs';
import { mkdir, realpath, rm, symlink } from 'node:fs/promises';
import { dirname, isAbsolute, relative, resolve } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { pipeline } from 'node:stream/promises';
import { crc32, createInflateRaw } from 'node:zlib';
import { openPromise, type Entry, type ZipFile } from 'yauzl';
import { countBuffer } from './buffer-memory.ts';
import { DownloadError } from './failure.ts';

/** Entries that are unpacked at the same time. */
const WORKERS = 4;
const CHUNK = 64 * 1024;

const FILE_TYPE = 0o170000;
const SYMLINK = 0o120000;

const modeOf = (entry: Entry) => entry.externalFileAttributes >>> 16;

function isInside(folder: string, path: string): boolean {
  const way = relative(folder, path);
  return way.split(/[\\/]/)[0] !== '..' && !isAbsolute(way);
}

/** Unpacks a ZIP archive. Nothing of it ever lands outside `folder`. */
export async function unpack(archive: string, folder: string): Promise<void> {
  await mkdir(folder, { recursive: true });
  try {
    const zip = await openPromise(archive, { lazyEntries: true, autoClose: false });
    try {
      const links: Entry[] = [];
      await unpackFiles(zip, folder, links);
      // Last of all, so that no file is ever written through a link.
      await unpackLinks(zip, folder, links);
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
    if ((modeOf(entry) & FILE_TYPE) === SYMLINK) {
      links.push(entry);
      continue;
    }
    if (running.size === WORKERS) await Promise.race(running);
    const work = unpackEntry(zip, entry, pathOf(entry, folder))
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

async function unpackEntry(zip: ZipFile, entry: Entry, path: string): Promise<void> {
  if (entry.fileName.endsWith('/')) {
    await mkdir(path, { recursive: true });
    return;
  }
  if (!entry.canDecodeFileData()) throw new Error(`"${entry.fileName}" is packed in a strange way`);
  await mkdir(dirname(path), { recursive: true });
  const content = await zip.openReadStreamPromise(entry, { decodeFileData: false });
  const check = (chunks: AsyncIterable<Buffer>) => checked(entry, chunks);
  const mode = modeOf(entry) & 0o777 || 0o644;
  const file = createWriteStream(path, { mode, highWaterMark: CHUNK });
  if (entry.compressionMethod === 0) return pipeline(content, check, file);
  // The archive's own stream inflates in small steps, which takes twice as long.
  return pipeline(content, createInflateRaw({ chunkSize: CHUNK }), check, file);
}

/** Passes an entry's content on, and fails if it is not what was packed. */
async function* checked(entry: Entry, chunks: AsyncIterable<Buffer>): AsyncGenerator<Buffer> {
  let size = 0;
  let sum = 0;
  for await (const chunk of chunks) {
    countBuffer(chunk);
    size += chunk.length;
    sum = crc32(chunk, sum);
    if (size > entry.uncompressedSize) break;
    yield chunk;
  }
  if (size !== entry.uncompressedSize || sum !== entry.crc32) {
    throw new Error(`"${entry.fileName}" is damaged`);
  }
}

/** A link may lead to another one that comes later: those that lead nowhere yet get another turn. */
async function unpackLinks(zip: ZipFile, folder: string, links: readonly Entry[]): Promise<void> {
  const root = await realpath(folder);
  const waiting: Entry[] = [];
  for (const link of links) {
    const path = pathOf(link, folder);
    await mkdir(dirname(path), { recursive: true });
    await symlink((await buffer(await zip.openReadStreamPromise(link))).toString(), path);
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
