/*
 * Measures the launcher's download and unpacking against curl and unzip, on one large archive and
 * on one of many small files. The archive is written straight into a platform's storage folder and
 * fetched from its bucket address. `compare` runs the usual tool and the launcher's task in turns
 * on the same result path, and gives the ratio of their best times with the highest memory. The
 * steps of `measure` build on each other, because the unpacking reads the file that the download
 * left behind.
 */
import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createWriteStream } from 'node:fs';
import { mkdir, mkdtemp, rm, stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { ZipFile } from 'yazl';
import { readSettings } from '../../server/settings.ts';
import { measureTask, type Cost } from '../lib/launcher-process.ts';
import { startPlatformProcess } from '../lib/platform-process.ts';

const MEGABYTE = 1024 * 1024;
const RUNS = 7;

/** A build of about a gigabyte: many files, half of which can be compressed. */
async function makeArchive(file: string): Promise<void> {
  const archive = new ZipFile();
  for (let index = 0; index < 128; index++) {
    // The callback makes its 10 MB only when the archive comes to that entry, so the 1,280 MB of
    // content never have to be in memory together.
    archive.addReadStreamLazy(`data/${index}.bin`, { compressionLevel: 1 }, (done) => {
      // The buffer is a repeated pattern of 64 bytes, and random bytes then cover its first 8 MB.
      // Those cannot shrink while the other 2 MB nearly vanish, so 128 files come to about 1,024
      // MB.
      const content = Buffer.alloc(10 * MEGABYTE, randomBytes(64));
      randomBytes(8 * MEGABYTE).copy(content);
      done(null, Readable.from([content]));
    });
  }
  archive.end();
  await pipeline(archive.outputStream, createWriteStream(file));
}

/** A build of many small files, as engines for the web make them. */
async function makeManyFiles(file: string): Promise<void> {
  const archive = new ZipFile();
  for (let index = 0; index < 24_000; index++) {
    // About 3 KB, of which 1,500 bytes are random and the rest compresses well; the names spread
    // the files over 100 folders of 240 each.
    const content = Buffer.alloc(3 * 1024, 'level');
    randomBytes(1500).copy(content);
    archive.addBuffer(content, `data/${index % 100}/${index}.json`);
  }
  archive.end();
  await pipeline(archive.outputStream, createWriteStream(file));
}

async function run(name: string, ...args: string[]): Promise<number> {
  const start = performance.now();
  // `once` rejects if the program cannot be started, and a program ended by a signal has the code
  // null, which fails the check below too.
  const [code] = await once(spawn(name, args, { stdio: 'ignore' }), 'exit');
  if (code !== 0) throw new Error(`${name} failed`);
  return performance.now() - start;
}

/**
 * Takes turns, so that whatever else the computer does slows both down; the best run counts.
 * Everybody makes `result` anew, because replacing it takes longer.
 */
async function compare(result: string, theirs: () => Promise<number>, ours: () => Promise<Cost>) {
  let time = Infinity;
  const costs: Cost[] = [];
  for (let turn = 0; turn < RUNS; turn++) {
    await rm(result, { recursive: true, force: true });
    time = Math.min(time, await theirs());
    await rm(result, { recursive: true, force: true });
    costs.push(await ours());
  }
  // Speed is their best time over ours: 2,000 ms against 2,500 gives 0.80, and above 1 the
  // launcher is faster. Memory takes the worst run instead, since it is held to a limit.
  return {
    speed: time / Math.min(...costs.map(({ milliseconds }) => milliseconds)),
    memory: Math.max(...costs.map(({ memory }) => memory)) / MEGABYTE,
  };
}

/** How fast games arrive and unpack, against the usual tools, and what memory that takes. */
export async function measure(): Promise<string[]> {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-bench-'));
  const settings = { ...readSettings(), data: join(folder, 'data') };
  const platform = await startPlatformProcess(settings);
  const stored = join(settings.data, 'storage/games/bench.zip');
  const source = `${settings.bucket}/games/bench.zip`;
  const file = join(folder, 'bench.zip');
  const unpacked = join(folder, 'unpacked');

  try {
    await mkdir(join(settings.data, 'storage/games'), { recursive: true });
    await makeArchive(stored);
    const { size } = await stat(stored);
    const download = await compare(
      file,
      () => run('curl', '--silent', '--fail', '--output', file, source),
      () => measureTask('download', source, file, size),
    );
    // A function, because it runs twice: first on the downloaded archive, then on the small files
    // that `makeManyFiles` writes over the same path.
    const compareUnpacking = () =>
      compare(
        unpacked,
        () => run('unzip', '-q', '-o', file, '-d', unpacked),
        () => measureTask('unpack', file, unpacked),
      );
    const unpacking = await compareUnpacking();
    await makeManyFiles(file);
    const manyFiles = await compareUnpacking();
    const memory = Math.max(download.memory, unpacking.memory, manyFiles.memory);
    return [
      `download of ${(size / MEGABYTE).toFixed(0)} MB: ${download.speed.toFixed(2)} of curl's speed (aim: at least 0.9)`,
      `unpacking: ${unpacking.speed.toFixed(2)} of unzip's speed (aim: at least 0.8)`,
      `unpacking 24,000 small files: ${manyFiles.speed.toFixed(2)} of unzip's speed (aim: at least 0.5)`,
      `memory on top: ${memory.toFixed(0)} MB (aim: under 100)`,
    ];
  } finally {
    // The platform closes first, as its data lies in the folder that goes next.
    await platform.close();
    await rm(folder, { recursive: true, force: true });
  }
}
