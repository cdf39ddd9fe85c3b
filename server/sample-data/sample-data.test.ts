/*
 * Starts one platform with sample data and checks through its HTTP interface and its bucket that
 * what the rows promise can be fetched and run. The tests share that platform. The last one
 * changes the password of the player and restarts, so it has to stay last: playerToken finds no
 * player afterwards. The test of the native game needs a system with ps and process groups, such
 * as Linux.
 */
import assert from 'node:assert/strict';
import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import { after, before, describe, it } from 'node:test';
import { fromBufferPromise } from 'yauzl';
import { TestPlatform } from '../testing/test-platform.ts';

interface Shown {
  readonly id: number;
  readonly title: string;
  readonly cover: string;
  readonly images: string[];
  readonly linuxFile: string | null;
  readonly htmlFile: string | null;
}

describe('a new platform', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start({ hasSamples: true })));
  after(() => platform[Symbol.asyncDispose]());

  const playerToken = () =>
    platform.signIn(platform.demoAccounts.find(({ role }) => role === 'player')!);
  // Uses the path as the message, so a missing file names itself.
  const stored = async (path: string) => {
    const response = await fetch(`${platform.settings.bucket}/games/${path}`);
    assert.equal(response.status, 200, path);
    return Buffer.from(await response.arrayBuffer());
  };

  it('has a dozen games with pictures, and each can be played', async () => {
    const { games } = (await platform.call('GET /api/games?limit=100')).body;
    assert.ok(games.length >= 12);
    for (const { id, cover, images, linuxFile, htmlFile } of games as Shown[]) {
      for (const picture of [cover, ...images]) {
        await stored(picture);
        await stored(picture.replace('large', 'small'));
      }
      // A game has to come for the browser or for Linux. With neither, the path ends in "null" and
      // the fetch fails the test.
      if (htmlFile) await stored(`html/${id}/data/index.html`);
      else await stored(`${id}/linux/${linuxFile}`);
    }
  });

  it('has events in every state, with their pictures and games', async () => {
    // Holds each mix of active, finished and dated as one string, so its size counts the different
    // states.
    const states = new Set<string>();
    for (const page of [1, 2, 3]) {
      const { events, totalItems } = (await platform.call(`GET /api/events?page=${page}`)).body;
      assert.equal(totalItems, 20);
      for (const { id, icon, active, finished, startDate } of events) {
        states.add(`${active} ${finished} ${startDate !== null}`);
        const { bucket } = platform.settings;
        const { event } = (await platform.call(`GET /api/events/${id}`)).body;
        for (const file of [
          `events/${id}/${icon}`,
          `events/${id}/${event.banner}`,
          `home-banners/${event.homeBanner.file}`,
        ]) {
          assert.equal((await fetch(`${bucket}/${file}`)).status, 200, file);
        }
      }
    }
    assert.equal(states.size, 5);
    // Pages of 12 put 36 of the 40 games on the first three and leave 4 for this one.
    const all = await platform.call('GET /api/events/open-house/games?page=4&limit=12');
    assert.deepEqual([all.body.totalItems, all.body.games.length], [40, 4]);
  });

  it('has a native game in the library that runs without a terminal too', async () => {
    const { body } = await platform.call('GET /api/user-games', { token: await playerToken() });
    const { id, linuxFile } = body.games.find(({ title }: Shown) => title === 'Deep Signal');
    const { path } = JSON.parse((await stored(`${id}/linux/manifest.json`)).toString());
    const folder = await mkdtemp(join(tmpdir(), 'quorvel-game-'));
    const archive = await fromBufferPromise(await stored(`${id}/linux/${linuxFile}`), {
      lazyEntries: true,
    });
    for await (const entry of archive.eachEntry()) {
      const target = join(folder, entry.fileName);
      await mkdir(dirname(target), { recursive: true });
      const content = await buffer(await archive.openReadStreamPromise(entry));
      // ZIP entries made on Unix keep the file mode in the upper 16 bits: 0o100755 becomes 0o755
      // here. Without it the game would lose its right to run.
      await writeFile(target, content, { mode: (entry.externalFileAttributes >>> 16) & 0o777 });
    }
    const env = { ...process.env, DISPLAY: '', WAYLAND_DISPLAY: '' };
    // Detached makes the game the leader of its own process group, so the negative number in the
    // kill below reaches its "sleep" as well.
    const game = spawn(join(folder, path), { env, stdio: 'ignore', detached: true });
    await once(game, 'spawn');
    // It drifts along, one "sleep" after the other.
    const drifts = () =>
      execFileSync('ps', ['-eo', 'ppid,args'], { encoding: 'utf8' })
        .split('\n')
        .some((line) => line.trim().startsWith(`${game.pid} sleep`));
    // Ends when a "sleep" shows up as a child of the game or when the game quits early; the next
    // line tells the two apart.
    while (game.exitCode === null && !drifts()) await wait(20);
    assert.equal(game.exitCode, null);
    process.kill(-game.pid!);
    await once(game, 'exit');
    await rm(folder, { recursive: true });
  });

  it('keeps its demo accounts until their passwords change', async () => {
    const accounts = platform.demoAccounts;
    assert.deepEqual(
      accounts.map(({ role }) => role),
      ['player', 'developer', 'moderator', 'admin'],
    );
    const { password } = accounts[0]!;
    const changed = await platform.call('POST /api/auth/update-password', {
      token: await playerToken(),
      body: { currentPassword: password, newPassword: 'only mine now' },
    });
    assert.equal(changed.status, 200);
    await platform.shut();
    await platform.open(true);
    // The second start drops the player, whose hash no longer matches the kept one. The others
    // must still have their old passwords, and the games must not be added twice.
    assert.deepEqual(platform.demoAccounts, accounts.slice(1));
    assert.equal((await platform.call('GET /api/games')).body.totalItems, 40);
  });
});
