import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';

const TEXTS = /\.(js|css|svg|json|webmanifest|html)$/;

/** Bytes below which a file is sent as it is. */
const SMALL = 1000;

/** Puts a compressed copy beside each text file, as small as can be: once, not for each visitor. */
export async function compressFiles(folder: string): Promise<void> {
  const names = await readdir(folder, { recursive: true });
  await Promise.all(
    names
      .filter((name) => TEXTS.test(name))
      .map(async (name) => {
        const path = join(folder, name);
        const content = await readFile(path);
        if (content.length < SMALL) return;
        await Promise.all([
          writeFile(`${path}.br`, await promisify(brotliCompress)(content)),
          writeFile(`${path}.gz`, await promisify(gzip)(content)),
        ]);
      }),
  );
}
