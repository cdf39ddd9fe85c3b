// Ratios and sizes that tell whether a change made the product slower. Names pick some of them:
// `npm run bench -- site server`.
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { readSettings } from '../server/settings.ts';
import { buildSite, readSiteSettings } from './lib/site-build.ts';
import { ensureBrowser } from './lib/system-packages.ts';

process.env['QUORVEL_BROWSER'] = ensureBrowser();
await buildSite('web', readSiteSettings(readSettings()));

const folder = join(import.meta.dirname, 'bench');
const files = (await readdir(folder)).filter((name) => /^[a-z-]+\.ts$/.test(name));
const wanted = process.argv.slice(2);

for (const file of files.sort()) {
  const name = file.replace('.ts', '');
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  const { measure }: { measure: () => Promise<string[]> } = await import(join(folder, file));
  console.log(`\n${name}`);
  for (const line of await measure()) console.log(`  ${line}`);
}
