// Makes what players download: a Linux image and a Windows installer, in dist/release.
// `npm run package -- linux` makes one of them.
import { copyFile, cp, mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import manifest from '../package.json' with { type: 'json' };
import { readSettings } from '../server/settings.ts';
import { readSiteSettings } from './lib/site-build.ts';
import { ensureInstallerTools } from './lib/system-packages.ts';
import { bundleLauncher } from './packaging/launcher-bundle.ts';
import { makeLinuxImage } from './packaging/linux-image.ts';
import { ensureReleaseKey } from './packaging/release-key.ts';
import { RELEASE_FILES, RELEASE_FOLDER } from './packaging/release-files.ts';
import { makeWindowsInstaller } from './packaging/windows-installer.ts';

const root = join(import.meta.dirname, '..');
const content = join(root, 'dist/package/content');
const wanted = process.argv.slice(2);
/**
 * Without arguments both systems are made; with `linux` alone the Windows part is skipped.
 */
const isWanted = (system: string) => wanted.length === 0 || wanted.includes(system);

const origins = readSettings();
/**
 * An empty variable counts as unset too, and the manifest's version is used.
 */
const version = process.env['QUORVEL_VERSION'] || manifest.version;
console.log(`Packaging version ${version} for ${origins.server} ...`);
// Comes before both systems, as each packages what this puts into `content`.
await bundleLauncher(content, readSiteSettings(origins), {
  server: origins.server,
  bucket: origins.bucket,
  version,
  updateKey: ensureReleaseKey().publicKey,
});
await mkdir(RELEASE_FOLDER, { recursive: true });

if (isWanted('linux')) {
  const folder = join(root, 'dist/package/linux');
  // Copying merges into a folder that exists, so files of an earlier run would otherwise end up in
  // the image.
  await rm(folder, { recursive: true, force: true });
  // Linux gets a copy of its own because Node is added to it; `content` stays without it for the
  // Windows installer below.
  await cp(content, folder, { recursive: true });
  // The Node that runs this script goes into the image, so its version and processor type are
  // those of the machine that packages.
  await copyFile(process.execPath, join(folder, 'node'));
  const image = join(RELEASE_FOLDER, RELEASE_FILES.linux(version));
  await makeLinuxImage(folder, version, image);
  console.log(image);
}

if (isWanted('windows')) {
  ensureInstallerTools();
  const output = join(RELEASE_FOLDER, RELEASE_FILES.windows(version));
  const { appId, productName, win } = manifest.build;
  await makeWindowsInstaller({
    version,
    product: productName,
    appId,
    folder: content,
    icon: join(root, win.icon),
    output,
  });
  console.log(output);
}
