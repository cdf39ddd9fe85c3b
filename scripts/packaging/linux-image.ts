import { spawn } from 'node:child_process';
import { createWriteStream } from 'node:fs';
import { chmod, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { createGzip } from 'node:zlib';

const START = join(import.meta.dirname, 'linux-image.sh');

/**
 * One executable file out of a folder: a shell script that unpacks what follows it, once for each
 * version, and starts it.
 */
export async function makeLinuxImage(
  folder: string,
  version: string,
  image: string,
): Promise<void> {
  const script = (await readFile(START, 'utf8')).replaceAll('@VERSION@', version);
  const tar = spawn('tar', ['--create', '--owner=0', '--group=0', '--directory', folder, '.'], {
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const ended = new Promise<number | null>((done) => tar.on('exit', done));
  const output = createWriteStream(image);
  output.write(script);
  await pipeline(tar.stdout, createGzip(), output);
  if ((await ended) !== 0) throw new Error('tar could not pack the launcher');
  await chmod(image, 0o755);
}
