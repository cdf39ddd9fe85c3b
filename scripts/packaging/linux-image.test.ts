import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { mkdir, mkdtemp, readFile, readdir, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { makeLinuxImage } from './linux-image.ts';

test(
  'an image that finds no room tells so, and takes none',
  { skip: process.platform !== 'linux' },
  async () => {
    const folder = await mkdtemp(join(tmpdir(), 'quorvel-image-'));
    try {
      const [content, programs] = [join(folder, 'content'), join(folder, 'programs')];
      await mkdir(content);
      // A mebibyte of zeros packs into very little, so the image stays small and only the unpacked
      // file breaks the limit: 100 blocks are at most 100 KiB.
      await writeFile(join(content, 'node'), Buffer.alloc(1024 * 1024));
      await mkdir(programs);
      const notice = join(folder, 'notice');
      const notifier = `#!/bin/sh\necho "$2" > '${notice}'\n`;
      await writeFile(join(programs, 'notify-send'), notifier, { mode: 0o755 });
      const image = join(folder, 'launcher');
      await makeLinuxImage(content, '1.0.0', image);

      // The folder with the fake `notify-send` comes first in PATH, so it is found before a real
      // one.
      const env = {
        PATH: `${programs}:${process.env['PATH']}`,
        XDG_CACHE_HOME: join(folder, 'cache'),
        LANG: 'es_ES.UTF-8',
      };
      // No file may grow beyond that many blocks.
      const { status } = spawnSync('sh', ['-c', 'ulimit -f 100; exec "$0"', image], { env });
      assert.notEqual(status, 0);
      // `readdir` throws for a missing folder, so this one must exist and be empty.
      assert.deepEqual(await readdir(join(folder, 'cache/quorvel-games')), []);
      assert.match(await readFile(notice, 'utf8'), /Libera espacio/);
    } finally {
      await rm(folder, { recursive: true });
    }
  },
);
