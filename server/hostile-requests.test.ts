import assert from 'node:assert/strict';
import type { ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { connect } from 'node:net';
import { join } from 'node:path';
import { after, before, describe, it } from 'node:test';
import sharp from 'sharp';
import { io } from 'socket.io-client';
import { memoryOf, startApart } from './testing/apart.ts';
import { addGame } from './testing/games.ts';
import { addJam } from './testing/jams.ts';
import { TestPlatform, type TestUser } from './testing/test-platform.ts';

const MEGABYTE = 1024 * 1024;
/** How many times its usual time a page may take; what is usual, each test measures on its own. */
const SLOW = 1000;

describe('hostile requests', () => {
  let platform: TestPlatform;
  let server: ChildProcess;
  let user: TestUser;
  let hugePicture: Uint8Array<ArrayBuffer>;

  before(async () => {
    platform = await TestPlatform.start();
    user = await platform.register();
    const side = 16_000;
    const empty = sharp({ create: { width: side, height: side, channels: 3, background: 'teal' } });
    hugePicture = new Uint8Array(await empty.png().toBuffer());
    await platform.shut();
    await mkdir(join(platform.settings.site, 'en'), { recursive: true });
    await writeFile(join(platform.settings.site, 'en/index.html'), 'Quorvel Games');
    server = await startApart(platform.settings);
  });
  after(async () => {
    server.kill();
    await platform[Symbol.asyncDispose]();
  });

  /** Sends a form with that many texts until the server answers. */
  async function sendForm(route: string, parts: number, partSize: number, announced?: number) {
    const [method, path] = route.split(' ');
    const sending = request(`${platform.settings.server}${path}`, {
      method,
      headers: {
        authorization: `Bearer ${user.token}`,
        'content-type': 'multipart/form-data; boundary=x',
        ...(announced && { 'content-length': announced }),
      },
    });
    const answered = once(sending, 'response');
    let isAnswered = false;
    void answered.finally(() => (isAnswered = true)).catch(() => undefined);
    const text = Buffer.alloc(partSize, 'a');
    for (let part = 0; part < parts && !isAnswered; part++) {
      sending.write(`--x\r\ncontent-disposition: form-data; name="p${part}"\r\n\r\n`);
      if (!sending.write(text)) await Promise.race([once(sending, 'drain'), answered]);
      sending.write('\r\n');
    }
    const [response] = await answered;
    response.resume();
    sending.destroy();
    return response.statusCode as number;
  }

  /** Sends requests on one connection, until the server ends it. */
  async function sendInOneGo(requests: string): Promise<void> {
    const line = connect(Number(new URL(platform.settings.server).port), '127.0.0.1');
    line.on('error', () => undefined).resume();
    line.write(requests);
    await new Promise<void>((done) => line.once('close', done).setTimeout(10_000, done));
    line.destroy();
  }

  async function ask(event: string, question: unknown): Promise<number> {
    const socket = io(platform.settings.server, { auth: { jwt: user.token }, forceNew: true });
    socket.emit(event, question);
    socket.emit('usersOnline');
    await new Promise((done) => socket.once('usersOnline', done));
    socket.disconnect();
    return 400;
  }

  const callAll = async (count: number, route: string, call: object) => {
    const answers = Array.from({ length: count }, () => platform.call(route, call));
    const statuses = (await Promise.all(answers)).map(({ status }) => status);
    return Math.max(...statuses);
  };

  function sendPicture(field: 'avatar' | 'banner', picture: BlobPart): Promise<number> {
    const body = new FormData();
    body.append('nick', user.nick);
    body.append('biography', '');
    body.append(field, new Blob([picture]), 'cropped-image.png');
    return callAll(1, 'PUT /api/users/update-profile', { token: user.token, body });
  }

  /** Reads a page; answers with the milliseconds that it took. */
  async function visit(): Promise<number> {
    const start = performance.now();
    const page = await platform.call('GET /en/', { headers: { accept: 'text/html' } });
    assert.equal(page.body, 'Quorvel Games');
    return performance.now() - start;
  }

  async function usualWait(): Promise<number> {
    const visits = 20;
    let sum = 0;
    for (let count = 0; count < visits; count++) sum += await visit();
    return sum / visits;
  }

  const attempts: Record<string, () => Promise<number>> = {
    'a question over the socket that is no number': () =>
      ask('isUserOnline', { userId: { toString: 1, valueOf: 1 } }),
    'thousands of questions over the socket': async () => {
      const socket = io(platform.settings.server, { auth: { jwt: user.token }, forceNew: true });
      const closed = new Promise((done) => socket.once('disconnect', done));
      for (let count = 0; count < 10_000; count++) socket.emit('isUserOnline', { userId: 1 });
      await closed;
      socket.disconnect();
      return 400;
    },
    'a hundred thousand sign-ins in one message to the socket': async () => {
      const address = `${platform.settings.server}/socket.io/?EIO=4&transport=polling`;
      const { sid } = JSON.parse((await (await fetch(address)).text()).slice(1));
      const body = Array(100_000).fill('40').join('\x1e');
      const { status } = await fetch(`${address}&sid=${sid}`, { method: 'POST', body });
      assert.equal(status, 413);
      return 400;
    },
    'thousands of sockets on which nobody signs in': async () => {
      const path = '/socket.io/?EIO=4&transport=polling';
      const address = `${platform.settings.server}${path}`;
      const { sid } = JSON.parse((await (await fetch(address)).text()).slice(1));
      const open = `GET ${path} HTTP/1.1\r\nHost: a\r\n`;
      await sendInOneGo(`${open}\r\n`.repeat(5000) + `${open}Connection: close\r\n\r\n`);
      return (await fetch(`${address}&sid=${sid}`)).status;
    },
    'sockets that stay without an account': async () => {
      const address = `${platform.settings.server}/socket.io/?EIO=4&transport=polling`;
      const signIn = `40${JSON.stringify({ jwt: user.token })}`;
      let status = 0;
      for (const messages of [['42["usersOnline"]'], [signIn, '41']]) {
        const { sid } = JSON.parse((await (await fetch(address)).text()).slice(1));
        for (const body of messages) {
          // The server may hang up while it is told.
          await fetch(`${address}&sid=${sid}`, { method: 'POST', body }).catch(() => null);
          ({ status } = await fetch(`${address}&sid=${sid}`));
        }
        assert.equal(status, 400, messages.join());
      }
      return status;
    },
    'a form that breaks off': async () => {
      const { status } = await fetch(`${platform.settings.server}/api/users/update-profile`, {
        method: 'PUT',
        headers: {
          authorization: `Bearer ${user.token}`,
          'content-type': 'multipart/form-data; boundary=x',
        },
        body: '--x\r\ncontent-disposition: form-data; name="nick"\r\n\r\nAn',
      });
      return status;
    },
    'a tag that is no text': () =>
      callAll(1, 'GET /api/jams?page=1&tags=[{"toString":1}]', { token: user.token }),
    'a form where none is expected': () => sendForm('POST /api/auth/login', 1000, 10 * MEGABYTE),
    'a form of any size': () =>
      sendForm('PUT /api/users/update-profile', 1000, 10 * MEGABYTE, 10_000 * MEGABYTE),
    'a form that is all text': () =>
      sendForm('PUT /api/users/update-profile', 70, MEGABYTE, 75 * MEGABYTE),
    'hundreds of thousands of hosts for a jam': async () => {
      const body = new FormData();
      body.append('newHosts', `[${Array(400_000).fill(user.id).join()}]`);
      return callAll(1, `PUT /api/jams/${addJam(platform, user)}/update`, {
        token: user.token,
        body,
      });
    },
    'hundreds of tags that each of many jams is searched for': async () => {
      const jam = addJam(platform, user, { tags: '["a","b","c","d","e","f"]' });
      const columns =
        'creatorId, name, description, text, icon, banner, primaryColor, secondaryColor, votingType, votingScope, tags';
      platform.change(
        `WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 3000)
         INSERT INTO jams (url, ${columns}) SELECT 'many-' || n, ${columns} FROM jams, numbers
         WHERE jams.id = ?`,
        jam,
      );
      await callAll(1, `GET /api/jams?tags=${JSON.stringify(Array(900).fill('x'))}`, {});
      return 400;
    },
    'a course of a million empty lists': async () => {
      const body = new FormData();
      body.append('codeAndTutorials', `${'['.repeat(4_000_000)}"`);
      return callAll(1, `PUT /api/games/${addGame(platform, user)}/update`, {
        token: user.token,
        body,
      });
    },
    'a comment of unfinished tags': () =>
      callAll(1, `POST /api/profile-comments/${user.id}`, {
        token: user.token,
        body: { comment: '<'.repeat(900_000) },
      }),
    'one body after the other that unfolds in memory': async () => {
      const route = 'PUT /api/users/change-comments-active';
      const body = Array.from({ length: 60_000 }, () => []);
      let status = 0;
      for (let count = 0; count < 120; count++) {
        const headers = { 'idempotency-key': `body ${count}` };
        ({ status } = await platform.call(route, { token: user.token, body, headers }));
      }
      return status;
    },
    'thousands of invented tokens with names for their requests': async () => {
      const route = `PUT /api/games/${addGame(platform, user)}/increment-plays`;
      for (let count = 0; count < 100; count++) {
        const call = (_: unknown, index: number) =>
          platform.call(route, {
            token: `${count}-${index}-`.padEnd(15_000, 'x'),
            headers: { 'idempotency-key': 'a' },
          });
        await Promise.all(Array.from({ length: 100 }, call));
      }
      return 400;
    },
    'thousands of searches, each for another size of a team': async () => {
      for (let size = 0; size < 10_000; size += 100) {
        const search = (_: unknown, index: number) =>
          platform.call(`GET /api/games?teamSize=${size + index}`);
        await Promise.all(Array.from({ length: 100 }, search));
      }
      return 400;
    },
    'long lists whose readers hang up': async () => {
      const game = addGame(platform, user);
      for (let count = 0; count < 6; count++) {
        platform.change(
          "INSERT INTO gameNews (gameId, title, body, publishDate) VALUES (?, 'Big', ?, '2026')",
          game,
          'a'.repeat(4_000_000),
        );
      }
      const address = `${platform.settings.server}/api/game-news?gameId=${game}`;
      const hangUp = () => fetch(address, { signal: AbortSignal.timeout(30) }).catch(() => null);
      await Promise.all(Array.from({ length: 50 }, hangUp));
      return callAll(1, `GET /api/game-news?gameId=${game}&limit=100`, {});
    },
    'more connections than anybody needs': async () => {
      const port = Number(new URL(platform.settings.server).port);
      const patience = { signal: AbortSignal.timeout(10_000) };
      const atWork = connect(port, '127.0.0.1');
      atWork.write('POST /api/auth/login HTTP/1.1\r\nHost: a\r\nContent-Length: 2\r\n');
      atWork.write('Content-Type: application/json\r\n\r\n{');
      const first = connect(port, '127.0.0.1');
      const isClosed = once(first, 'close', patience);
      const others = [];
      for (let count = 0; count < 1100; count++) {
        const connection = connect(port, '127.0.0.1');
        others.push(connection);
        await once(connection, 'connect');
      }
      await isClosed;
      atWork.write('}');
      const [answer] = await once(atWork, 'data', patience);
      assert.match(String(answer), /^HTTP\/1.1 400/);
      atWork.destroy();
      for (const connection of others) connection.destroy();
      return 400;
    },
    'tens of thousands of requests in one go': async () => {
      await sendInOneGo('GET /api/genres HTTP/1.1\r\nHost: a\r\n\r\n'.repeat(50_000));
      return 400;
    },
    'a request for a protocol that nobody speaks': async () => {
      const headers = { connection: 'upgrade', upgrade: 'x' };
      const address = `${platform.settings.server}/api/auth/login`;
      const sending = request(address, { method: 'POST', headers }).end();
      const [response] = await once(sending, 'response');
      response.resume();
      return response.statusCode;
    },
    'a sign-in with a lot beside the password': () =>
      callAll(1, 'POST /api/auth/login', { body: { ...user, more: 'a'.repeat(50_000) } }),
    'many sign-ins at once': () =>
      callAll(20, 'POST /api/auth/login', { body: { email: user.email, password: 'a guess' } }),
    'a picture that unfolds to a gigabyte': () => sendPicture('avatar', hugePicture),
    'a tiny drawing that takes ages': () =>
      sendPicture(
        'banner',
        `<svg xmlns="http://www.w3.org/2000/svg" width="1900" height="1900"><filter id="a">
        <feMorphology radius="99"/></filter><path d="M0 0h1900v1900H0" filter="url(#a)"/></svg>`,
      ),
  };

  for (const [name, attempt] of Object.entries(attempts)) {
    it(`are refused and disturb nobody: ${name}`, async () => {
      const usualBefore = await usualWait();
      const before = await memoryOf(server);
      let longest = 0;
      let isOver = false;
      const visits = (async () => {
        do longest = Math.max(longest, await visit());
        while (!isOver);
      })();
      const status = await attempt().finally(() => (isOver = true));
      await visits;
      assert.equal(status, 400);
      const grown = (await memoryOf(server)) - before;
      assert.ok(grown < 150, `the server took ${grown} MB`);
      // Other tests may have begun to keep the machine busy meanwhile.
      const usual = Math.max(usualBefore, await usualWait());
      assert.ok(longest < SLOW * usual, `a page took ${longest} ms, usually ${usual} ms`);
    });
  }

  const asksForMuch: Record<string, (count: number) => Promise<unknown>> = {
    'asks for deletions with the right password': () =>
      platform.call(`DELETE /api/pending-games/1?password=${user.password}`, { token: user.token }),
    'makes accounts': (count) =>
      platform.call('POST /api/auth/register', {
        body: { email: `many${count}@example.com`, nick: 'Many', password: 'long enough' },
      }),
  };

  for (const [name, ask] of Object.entries(asksForMuch)) {
    it(`lets others sign in before somebody is done who ${name}`, async () => {
      const other = await platform.register();
      let done = 0;
      const all = Array.from({ length: 40 }, (_, count) => ask(count).then(() => done++));
      await all[0];
      const headers = { 'x-forwarded-for': '9.9.9.9' };
      const { status } = await platform.call('POST /api/auth/login', { body: other, headers });
      assert.deepEqual([status, done < 20], [200, true]);
      await Promise.all(all);
    });
  }

  const takers: Record<string, () => string> = {
    'a neighbour on the same line': () => '',
    'the same account elsewhere': () =>
      `Authorization: Bearer ${user.token}\r\nX-Forwarded-For: 192.0.2.5\r\n`,
  };

  for (const [name, headers] of Object.entries(takers)) {
    it(`answers who is signed in while ${name} takes no answers`, async () => {
      const game = addGame(platform, user, { description: 'a'.repeat(5_000_000) });
      let answered = 0;
      const lines = Array.from({ length: 45 }, () => {
        const line = connect(Number(new URL(platform.settings.server).port), '127.0.0.1').pause();
        line.write(`GET /api/games/${game} HTTP/1.1\r\nHost: a\r\n${headers()}\r\n`);
        return line.once('readable', () => answered++);
      });
      // By now, all the others wait as well.
      await Promise.any(lines.map((line) => once(line, 'readable')));
      await platform.call('GET /api/notifications', user);
      for (const line of lines) line.destroy();
      assert.ok(answered < 30, `${answered} were answered before`);
    });
  }

  it('remembers the names of the latest requests only', async () => {
    const route = `PUT /api/games/${addGame(platform, user)}/increment-plays`;
    const sendMany = async () => {
      const send = () =>
        platform.call(route, {
          headers: { 'idempotency-key': `${Math.random()}`.padEnd(15_000, 'x') },
        });
      for (let count = 0; count < 200; count++) {
        await Promise.all(Array.from({ length: 100 }, send));
      }
      return memoryOf(server);
    };
    const usual = await sendMany();
    const grown = (await sendMany()) - usual;
    // All the names together are 300 MB.
    assert.ok(grown < 230, `the server took ${grown} MB`);
  });

  // These two come last: what they leave is cleared away at any time, while others measure.
  it('holds no more answers than it has room for, when nobody takes them', async () => {
    const game = addGame(platform, user, { description: 'a'.repeat(49_000_000) });
    for (let count = 0; count < 3; count++) {
      platform.change(
        "INSERT INTO gameNews (gameId, title, body, publishDate) VALUES (?, 'Big', ?, '2026')",
        game,
        'a'.repeat(24_500_000),
      );
    }
    for (const path of [`games/${game}`, `game-news?gameId=${game}`]) {
      const address = `${platform.settings.server}/api/${path}`;
      const answers: Response[] = [];
      for (let count = 0; count < 8; count++) {
        answers.push(await fetch(address, { headers: { 'accept-encoding': 'identity' } }));
      }
      const taken = await Promise.allSettled(answers.map((answer) => answer.arrayBuffer()));
      assert.deepEqual([taken[0]!.status, taken.at(-1)!.status], ['rejected', 'fulfilled'], path);
    }
  });

  it('holds no more answers than it has room for behind one that is long in coming', async () => {
    const game = addGame(platform, user, { description: 'a'.repeat(49_000_000) });
    const path = '/socket.io/?EIO=4&transport=polling';
    const opened = await fetch(`${platform.settings.server}${path}`);
    const { sid } = JSON.parse((await opened.text()).slice(1));
    const line = connect(Number(new URL(platform.settings.server).port), '127.0.0.1').resume();
    const ask = (address: string) => line.write(`GET ${address} HTTP/1.1\r\nHost: a\r\n\r\n`);
    ask(`${path}&sid=${sid}`);
    for (let count = 0; count < 5; count++) ask(`/api/games/${game}`);
    // The first answer would come after 25 seconds.
    await once(line, 'close', { signal: AbortSignal.timeout(20_000) });
  });
});
