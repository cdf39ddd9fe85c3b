import { build } from 'esbuild';
import { cp, copyFile, mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { PackagedSettings } from '../../app/settings/packaged.ts';
import { buildSite, type SiteSettings } from '../lib/site-build.ts';

const root = join(import.meta.dirname, '../..');

/** What every system's package holds: the main process in one file, the pages and the icon. */
export async function bundleLauncher(
  folder: string,
  site: SiteSettings,
  settings: PackagedSettings,
): Promise<void> {
  const pages = await buildSite('desktop', site, 'dist/package/pages');
  await rm(folder, { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  await cp(pages, join(folder, 'pages'), { recursive: true });
  await copyFile(join(root, 'assets/icon.png'), join(folder, 'icon.png'));
  await build({
    entryPoints: [join(root, 'app/main.ts')],
    outfile: join(folder, 'main.mjs'),
    bundle: true,
    minify: true,
    platform: 'node',
    format: 'esm',
    target: 'node24',
    define: { QUORVEL_PACKAGED: JSON.stringify(settings) },
    // Some packages still load Node's own modules the old way.
    banner: {
      js: "import { createRequire } from 'node:module'; const require = createRequire(import.meta.url);",
    },
    logLevel: 'warning',
  });
}
