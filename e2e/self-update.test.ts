/*
 * Packages two versions of the launcher, releases the newer one on a local platform and starts the
 * older one. Its log and the list of processes then show whether it has replaced itself, and the
 * player's settings and saved game must come through unchanged. The platform and the scripts work
 * on the same data folder, and everything runs below one temporary folder.
 */
import assert from 'node:assert/strict';
import { execFileSync, spawn } from 'node:child_process';
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { after, before, test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import { startVirtualDisplay, stopVirtualDisplay } from '../app/testing/virtual-display.ts';
import { RELEASE_FILES, RELEASE_FOLDER } from '../scripts/packaging/release-files.ts';
import { startPlatform, type Platform } from '../server/platform.ts';
import { readSettings } from '../server/settings.ts';

const SCRIPTS = resolve(import.meta.dirname, '../scripts');

let folder: string;
let platform: Platform;

before(async () => {
  folder = mkdtempSync(join(tmpdir(), 'quorvel-update-'));
  await startVirtualDisplay();
  const settings = { ...readSettings(), data: join(folder, 'server') };
  platform = await startPlatform(settings, { log: () => undefined, hasSamples: false });
});
after(async () => {
  await platform.close();
  stopVirtualDisplay();
  rmSync(folder, { recursive: true });
});

/**
 * The scripts get the platform's data folder through the environment, so a release lands where the
 * running platform looks. A script that fails throws here and ends the test.
 */
function run(script: string, version: string, ...args: string[]): void {
  const env = { ...process.env, QUORVEL_DATA: join(folder, 'server'), QUORVEL_VERSION: version };
  execFileSync(process.execPath, [join(SCRIPTS, script), ...args], { env, stdio: 'ignore' });
}

/** Processes that run a launcher of that version. */
function running(version: string): number[] {
  // The path of the unpacked launcher contains its version and a dash, which tells 1.9.0 from
  // 1.10.0. Lines start with the process id, and parseInt stops after it: "4242 /tmp/..." gives
  // 4242.
  return execFileSync('ps', ['-eo', 'pid,args'], { encoding: 'utf8' })
    .split('\n')
    .filter((line) => line.includes(join(folder, 'cache/quorvel-games', `${version}-`)))
    .filter((line) => line.includes('main.mjs'))
    .map((line) => parseInt(line, 10));
}

async function until(isSo: () => boolean): Promise<void> {
  while (!isSo()) await wait(100);
}

test(
  'an installed launcher brings itself up to date',
  { skip: process.platform !== 'linux' },
  async () => {
    // Compared as text, 1.10.0 would come before 1.9.0, so the update is recognised as newer only
    // if the parts count as numbers.
    run('package.ts', '1.9.0', 'linux');
    const image = join(folder, 'launcher');
    // This copy plays the installed launcher, apart from the folder that the next packaging writes
    // to.
    copyFileSync(join(RELEASE_FOLDER, RELEASE_FILES.linux('1.9.0')), image);
    run('package.ts', '1.10.0', 'linux');
    run('release.ts', '1.10.0');

    const home = join(folder, 'home');
    const save = join(home, 'Games/7/level.sav');
    mkdirSync(join(home, 'Games/7'), { recursive: true });
    writeFileSync(save, '3');
    writeFileSync(join(home, 'settings.json'), '{"version-7":"4"}');
    const log = join(home, 'launcher.log');
    // Gives an empty text until the launcher has created its log, so polling can begin at once.
    const logged = () => (existsSync(log) ? readFileSync(log, 'utf8') : '');
    spawn(image, [], {
      env: { ...process.env, QUORVEL_HOME: home, XDG_CACHE_HOME: join(folder, 'cache') },
      stdio: 'inherit',
    });

    // The new version looks for updates too.
    await until(() => /No updates/.test(logged()));
    // The s flag lets the dot match line breaks, so other lines may stand between the two
    // messages, but their order counts.
    assert.match(logged(), /Update available: 1\.10\.0\n.*Update downloaded: 1\.10\.0\n/s);
    assert.deepEqual(running('1.9.0'), []);
    // Exactly one launcher may be left: the old version has ended and the new one has not started
    // twice.
    const [launcher, ...others] = running('1.10.0');
    assert.deepEqual(others, []);
    assert.equal(JSON.parse(readFileSync(join(home, 'settings.json'), 'utf8'))['version-7'], '4');
    assert.equal(readFileSync(save, 'utf8'), '3');

    // The new launcher is not the process spawned above, so it is ended by the id from the process
    // list. Its end is awaited before the folder and the display go away.
    process.kill(launcher!);
    await until(() => running('1.10.0').length === 0);
  },
);
