// Offers the packaged launchers to players: copies them into the bucket and signs the feed that
// installed launchers and the download page read.
import { createHash } from 'node:crypto';
import { createReadStream, existsSync } from 'node:fs';
import { copyFile, mkdir, rename, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import {
  LATEST,
  signRelease,
  type ReleaseFile,
  type ReleaseSystem,
} from '../app/updates/release-feed.ts';
import manifest from '../package.json' with { type: 'json' };
import { readSettings } from '../server/settings.ts';
import { RELEASE_FILES, RELEASE_FOLDER } from './packaging/release-files.ts';
import { releaseKey } from './packaging/release-key.ts';

const version = process.env['QUORVEL_VERSION'] || manifest.version;
const storage = join(readSettings().data, 'storage');
const { privateKey } = releaseKey();

async function publish(name: string): Promise<ReleaseFile> {
  const source = join(RELEASE_FOLDER, name);
  const target = join(storage, 'desktop', name);
  await mkdir(dirname(target), { recursive: true });
  await copyFile(source, target);
  const hash = createHash('sha512');
  await pipeline(createReadStream(target), hash);
  return { name, size: (await stat(target)).size, sha512: hash.digest('base64') };
}

const files: Partial<Record<ReleaseSystem, ReleaseFile>> = {};
for (const system of ['linux', 'windows'] as const) {
  const name = RELEASE_FILES[system](version);
  if (existsSync(join(RELEASE_FOLDER, name))) files[system] = await publish(name);
}
if (Object.keys(files).length === 0) {
  throw new Error(`Nothing is packaged for version ${version}. Run \`npm run package\` first.`);
}

// Last of all and in one step: nobody reads of a file that is not there yet.
const feed = join(storage, LATEST);
const release = { version, date: new Date().toISOString(), files };
await writeFile(`${feed}.new`, signRelease(release, privateKey));
await rename(`${feed}.new`, feed);
console.log(`Released version ${version} for ${Object.keys(files).join(' and ')}.`);
