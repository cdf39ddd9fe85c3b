import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createWriteStream } from 'node:fs';
import { mkdir, mkdtemp, rm, stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { ZipFile } from 'yazl';
import { ArchiveDownload } from '../../app/downloads/archive-download.ts';
import { unpack } from '../../app/downloads/unpack.ts';
import { readSettings } from '../../server/settings.ts';
import { startPlatformProcess } from '../lib/platform-process.ts';

const MEGABYTE = 1024 * 1024;
const PART = 10 * MEGABYTE;
const RUNS = 3;

/** A build of about a gigabyte: many files, half of which can be compressed. */
async function makeArchive(file: string): Promise<void> {
  const archive = new ZipFile();
  for (let index = 0; index < 128; index++) {
    const content = Buffer.alloc(10 * MEGABYTE, randomBytes(64));
    randomBytes(8 * MEGABYTE).copy(content);
    archive.addBuffer(content, `data/${index}.bin`, { compressionLevel: 1 });
  }
  archive.end();
  await pipeline(archive.outputStream, createWriteStream(file));
}

async function time(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

async function command(name: string, ...args: string[]): Promise<void> {
  const [code] = await once(spawn(name, args, { stdio: 'ignore' }), 'exit');
  if (code !== 0) throw new Error(`${name} failed`);
}

/** Takes turns, so that whatever else the computer does slows both down. */
async function ratio(
  theirs: () => Promise<unknown>,
  ours: () => Promise<unknown>,
): Promise<number> {
  const times = { theirs: Infinity, ours: Infinity };
  for (let run = 0; run < RUNS; run++) {
    times.theirs = Math.min(times.theirs, await time(theirs));
    times.ours = Math.min(times.ours, await time(ours));
  }
  return times.theirs / times.ours;
}

/** How fast games arrive and unpack, against the usual tools, and what memory that takes. */
export async function measure(): Promise<string[]> {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-bench-'));
  const settings = { ...readSettings(), data: join(folder, 'data') };
  const platform = await startPlatformProcess(settings);
  const stored = join(settings.data, 'storage/games/bench.zip');
  const source = `${settings.bucket}/games/bench.zip`;
  const file = join(folder, 'bench.zip');
  let peak = 0;
  const watch = setInterval(() => (peak = Math.max(peak, process.memoryUsage().rss)), 20);

  try {
    await mkdir(join(settings.data, 'storage/games'), { recursive: true });
    await makeArchive(stored);
    const { size } = await stat(stored);
    const ranges = Array.from({ length: Math.ceil(size / PART) }, (_, index) => ({
      start: index * PART,
      end: Math.min((index + 1) * PART, size) - 1,
    }));
    globalThis.gc?.();
    const before = (peak = process.memoryUsage().rss);
    const download = await ratio(
      () => command('curl', '--silent', '--fail', '--output', file, source),
      () =>
        new ArchiveDownload({
          source,
          file,
          position: 0,
          ranges,
          signal: new AbortController().signal,
          onProgress: () => undefined,
        }).run(),
    );
    const target = join(folder, 'unpacked');
    const unpacking = await ratio(
      () => command('unzip', '-q', '-o', file, '-d', join(folder, 'unzipped')),
      () => unpack(file, target),
    );
    return [
      `download of ${(size / MEGABYTE).toFixed(0)} MB: ${download.toFixed(2)} of curl's speed (aim: at least 0.9)`,
      `unpacking: ${unpacking.toFixed(2)} of unzip's speed (aim: at least 0.8)`,
      `memory on top: ${((peak - before) / MEGABYTE).toFixed(0)} MB (aim: under 100)`,
    ];
  } finally {
    clearInterval(watch);
    await platform.close();
    await rm(folder, { recursive: true, force: true });
  }
}
