/*
 * Tries the server as a whole over HTTP, with real files and processes: what it serves and
 * refuses, and what survives failures, kills and restarts. Most tests share one platform, begun
 * before the first and disposed of after the last, so users and files of one are there for the
 * next. One that shuts it has to open it again on the same data. Where the platform must begin
 * with nobody registered, a second one is started.
 */
import assert from 'node:assert/strict';
import { execFileSync } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { existsSync, openSync } from 'node:fs';
import { mkdir, rmdir, stat, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import { Secrets } from './data/secrets.ts';
import { startChores } from './frame/chores.ts';
import type { Services } from './frame/services.ts';
import { startPlatform } from './platform.ts';
import { startApart } from './testing/apart.ts';
import { addGame } from './testing/games.ts';
import { TestPlatform } from './testing/test-platform.ts';

describe('the platform', () => {
  let platform: TestPlatform;
  before(async () => (platform = await TestPlatform.start()));
  after(() => platform[Symbol.asyncDispose]());

  const get = (path: string, headers = {}) => platform.call(`GET ${path}`, { headers });

  it('serves the site in two languages, with the application behind every page', async () => {
    const script = 'console.log(1);'.repeat(100);
    for (const [name, content] of Object.entries({
      'en/index.csr.html': 'English',
      'es/index.csr.html': 'Español',
      'en/chunk-B1w_t-kf.js': script,
      'en/assets/joined-platform.svg': '<svg/>',
    })) {
      const file = join(platform.settings.site, name);
      await mkdir(dirname(file), { recursive: true });
      await writeFile(file, content);
    }
    const html = { accept: 'text/html' };
    const page = await get('/en/', html);
    assert.equal(page.body, 'English');
    // Games are played in frames, and may not show the site in another one.
    assert.match(page.headers.get('content-security-policy') ?? '', /frame-ancestors 'self'/);
    // A dot in the path doesn't make it a file: the page is still the application's.
    assert.equal((await get('/es/profile/some.one?tab=2', html)).body, 'Español');
    // Whoever wants a picture gets no page in its place.
    assert.equal((await get('/en/missing.png', { accept: 'image/*' })).status, 404);

    // French isn't there, so Spanish with 0.8 comes before English with 0.5, and the query goes
    // along.
    const spanish = { 'accept-language': 'fr, es-MX;q=0.8, en;q=0.5', ...html };
    const redirect = await get('/login?token=a.b-c', spanish);
    assert.deepEqual(
      [redirect.status, redirect.headers.get('location')],
      [302, '/es/login?token=a.b-c'],
    );
    const kept = await fetch(`${platform.settings.server}/en/chunk-B1w_t-kf.js`, {
      headers: { 'accept-encoding': 'br' },
    });
    // `fetch` has unpacked it already, so the text is the script again.
    assert.equal(await kept.text(), script);
    assert.equal(kept.headers.get('content-encoding'), 'br');
    assert.match(kept.headers.get('cache-control') ?? '', /max-age=31536000/);
    // Both may change under the same name. `platform` has eight letters like the chunk's
    // `B1w_t-kf`, but must not pass for such a mark and be kept for a year.
    for (const path of ['/en/', '/en/assets/joined-platform.svg']) {
      assert.equal((await get(path)).headers.get('cache-control'), 'no-cache');
    }
  });

  it('stays in reach for browsers in which a game has set too many cookies', async () => {
    const { server, bucket } = platform.settings;
    for (const address of [`${server}/en/`, `${bucket}/games/1`]) {
      // These are 35,000 characters of cookies, while Node takes 16 KiB of headers unless told
      // otherwise.
      const reply = await fetch(address, { headers: { cookie: 'game=x;'.repeat(5000) } });
      const cleared = reply.headers.get('clear-site-data');
      assert.deepEqual([reply.status, cleared], [431, '"cookies"']);
    }
  });

  it('may be called by its own pages and the launcher, and no others', async () => {
    const { server, bucket } = platform.settings;
    for (const origin of [server, 'https://launcher.quorvel.localhost', 'https://example.com']) {
      const allowed = origin.startsWith('https://example') ? null : origin;
      for (const address of [`${server}/api/genres`, `${bucket}/games/1`]) {
        const headers = { origin, 'access-control-request-method': 'PUT' };
        const answer = await fetch(address, { method: 'OPTIONS', headers });
        assert.equal(answer.headers.get('access-control-allow-origin'), allowed);
        // Strangers get this one too; a browser stops them for want of the allowed origin.
        assert.match(answer.headers.get('access-control-allow-headers') ?? '', /Authorization/);
      }
    }
  });

  it('answers every failure with a message, and keeps its inside to itself', async () => {
    const missing = await get('/api/nothing');
    assert.deepEqual([missing.status, missing.body], [404, { message: 'Not found' }]);
    const broken = await fetch(`${platform.settings.server}/api/auth/login`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: '{"email":',
    });
    assert.equal(broken.status, 400);
    assert.equal(typeof (await broken.json()).message, 'string');
    const developer = await platform.register();
    // This text is no JSON, so the list fails on the server's side rather than the caller's.
    addGame(platform, developer, { requirements: 'damaged' });
    const list = await platform.call('GET /api/games/developed', developer);
    assert.deepEqual([list.status, typeof list.body.message], [500, 'string']);
  });

  it('goes on after somebody who has hung up before it could look', async () => {
    const crashes: Error[] = [];
    // With a listener the process lives on after a crash, and the test can count it.
    const count = (error: Error) => void crashes.push(error);
    process.on('uncaughtException', count);
    const { hostname, port } = new URL(platform.settings.server);
    // Doubled backslashes leave the escapes for the other process to read.
    const request = 'GET /api/genres HTTP/1.1\\r\\nHost: a\\r\\n\\r\\n';
    // The server, in this process, stands still until the other one has ended.
    execFileSync(process.execPath, [
      '--eval',
      `const line = net.connect(${port}, '${hostname}', () =>
         line.write('${request}', () => line.resetAndDestroy()))`,
    ]);
    // The server gets to the broken connection only now that this process runs on.
    assert.equal((await get('/api/genres')).status, 200);
    process.off('uncaughtException', count);
    assert.deepEqual(crashes, []);
  });

  it('goes on when its chores fail, as they do on a full disk', () => {
    const log: string[] = [];
    const optimize = () => {
      throw new Error('database or disk is full');
    };
    const services = { database: { optimize }, log: (line: string) => log.push(line) };
    const stop = startChores(services as unknown as Services, []);
    // The log is read without waiting, so the first run has to fail within these two calls.
    stop();
    assert.match(log.join(), /disk is full/);
  });

  // `/dev/full` refuses each write as a full disk does. The child's exit code is the whole check:
  // `execFileSync` throws when it isn't 0.
  it('goes on when its log finds no room', { skip: !existsSync('/dev/full') }, () => {
    // The second round comes 10 ms later, when the failure of the first may have ended the
    // process.
    const code = `
      const { consoleLog } = await import('./server/frame/log.ts');
      const write = (line) => {
        consoleLog(line);
        process.emitWarning(line);
      };
      write('lost');
      setTimeout(() => write('lost as well'), 10);`;
    execFileSync(process.execPath, ['--input-type=module', '--eval', code], {
      cwd: join(import.meta.dirname, '..'),
      stdio: ['ignore', openSync('/dev/full', 'w'), openSync('/dev/full', 'w')],
    });
  });

  it('loses nothing that it has answered when it is killed', async () => {
    const { id, token } = await platform.register();
    // The kill must hit a process of its own, not the one that tests.
    await platform.shut();
    const child = await startApart(platform.settings);

    let answered = 0;
    try {
      // Ends by the failure of a call once the child is dead.
      for (let count = 1; ; count++) {
        const styles = JSON.stringify({ column: `{"order":"${count}"}` });
        const call = { token, body: { styles } };
        const { status } = await platform.call('PUT /api/users/update-profile-styles', call);
        assert.equal(status, 200);
        answered = count;
        // Somewhere among the next ones.
        if (count === 10) setTimeout(() => child.kill('SIGKILL'), 20);
      }
    } catch (error) {
      // A wrong status is a real failure; only the broken connection is expected.
      if (error instanceof assert.AssertionError) throw error;
    }

    await platform.open();
    assert.ok(answered > 0);
    const { styles } = (await get(`/api/users/${id}`)).body.userProfile.user;
    const kept = Number(styles.match(/\d+/)[0]);
    // The kill may fall between the writing and the answer: with 42 answered, 42 or 43 may be
    // there, but never 41.
    assert.ok(kept === answered || kept === answered + 1, `${kept} kept, ${answered} answered`);
    // The token from before the kill still has to be good.
    assert.equal((await platform.call('GET /api/notifications', { token })).status, 200);
  });

  it('clears away the files that a sudden end has left without a row', async () => {
    const storage = join(platform.settings.data, 'storage');
    // Neither has a row: no game has this number, and no user this picture.
    const left = ['games/987654/windows/game.zip', `users/${randomUUID()}-small.webp`];
    const developer = await platform.register();
    const game = addGame(platform, developer);
    const cover = `${randomUUID()}-large.webp`;
    platform.change('UPDATE games SET cover = ? WHERE id = ?', cover, game);
    const kept = [`games/${game}/windows/game.zip`, `games/${cover}`, 'users/default-avatar.svg'];
    for (const file of [...left, ...kept]) {
      await mkdir(dirname(join(storage, file)), { recursive: true });
      await writeFile(join(storage, file), 'x');
    }
    // The files come while the server runs; a restart has to clear them.
    await platform.shut();
    await platform.open();
    const isThere = (file: string) => existsSync(join(storage, file));
    assert.deepEqual([left.filter(isThere), kept.filter(isThere)], [[], kept]);
  });

  it('tells once how the administrator of a new one without samples signs in', async () => {
    const other = await TestPlatform.start();
    const options = { log: () => undefined, hasSamples: false, hasAdministrator: true };
    const restart = async () => {
      await other.shut();
      return startPlatform(other.settings, options);
    };
    await other.shut();
    // A first start that fails has told nobody.
    const { bucket: server } = platform.settings;
    // The port is the shared platform's, so this start fails; the next must still hand out the
    // first administrator.
    await assert.rejects(startPlatform({ ...other.settings, server }, options), /EADDRINUSE/);
    const first = await restart();
    const token = await other.signIn(first.firstAdministrator!);
    // Without samples the administrator is the only user.
    assert.equal((await other.call('GET /api/users?page=1', { token })).body.totalItems, 1);
    await first.close();
    const second = await restart();
    // Told once, and not again although the options are the same.
    assert.equal(second.firstAdministrator, undefined);
    await second.close();
    await other[Symbol.asyncDispose]();
  });

  it('keeps its secrets to its owner', async () => {
    const { mode } = await stat(join(platform.settings.data, 'secrets.json'));
    // The mask drops the file's kind: 0o100600 becomes 0o600, to read and write for the owner
    // alone.
    assert.equal(mode & 0o777, 0o600);
  });

  it('uses no secret that it could not write down', async () => {
    const folder = join(platform.settings.data, 'other');
    const secrets = new Secrets(folder);
    const draft = join(folder, 'secrets.json.new');
    // A folder under the draft's name makes the writing fail, even for root.
    await mkdir(draft);
    assert.throws(() => secrets.keep('key', randomUUID));
    await rmdir(draft);
    const key = secrets.keep('key', randomUUID);
    // A new instance knows only the folder. Had the key not been written, it would make another
    // one.
    assert.equal(new Secrets(folder).keep('key', randomUUID), key);
  });
});
