/*
 * Measures how fast the platform sends a file of 1 GB and small API answers, and how much its
 * memory grows meanwhile. The platform runs in a child process, so that its memory can be read
 * apart from this one's, and talks to `measure` through messages. Downloads alternate with reading
 * the same file through a pipe, which serves as the yardstick. The lists are set against the
 * smallest answer in the same way, so the ratios depend less on the computer.
 */
import { fork, spawn } from 'node:child_process';
import { randomFillSync } from 'node:crypto';
import { once } from 'node:events';
import { createWriteStream } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { Agent, get } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { startPlatform } from '../../server/platform.ts';
import { readSettings, type Settings } from '../../server/settings.ts';
import { freePort } from '../../server/testing/test-platform.ts';

const MEGABYTES = 1000;
const RUNS = 7;
const REQUESTS = 3000;
const CONNECTIONS = 32;

/** A platform in a process of its own, which answers every message with its memory. */
const SERVER = `
  const { startPlatform } = await import('./server/platform.ts');
  const { readSettings } = await import('./server/settings.ts');
  await startPlatform(readSettings(), { log: () => {} });
  process.on('message', () => process.send(process.memoryUsage.rss()));
  process.send('ready');`;

const median = (values: readonly number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;

async function seconds(work: () => Promise<unknown>): Promise<number> {
  const since = performance.now();
  await work();
  return (performance.now() - since) / 1000;
}

/** Takes everything and keeps nothing. */
async function receive(source: Readable): Promise<void> {
  // For a download the response's headers count as well, so this can only be a lower bound. An
  // error page is far too short and fails here.
  let size = 0;
  source.on('data', (chunk: Buffer) => (size += chunk.length));
  await once(source, 'end');
  if (size < MEGABYTES * 1_000_000) throw new Error('The file was cut short');
}

function download({ bucket }: Settings, path: string): Promise<void> {
  const { port, host } = new URL(bucket);
  // A bare socket keeps an HTTP client's own work out of the time. `Connection: close` matters,
  // because `receive` waits for the end of the stream.
  const socket = connect(Number(port), '127.0.0.1');
  socket.write(`GET ${path} HTTP/1.1\r\nHost: ${host}\r\nConnection: close\r\n\r\n`);
  return receive(socket);
}

const copy = (file: string) =>
  receive(spawn('cat', [file], { stdio: ['ignore', 'pipe', 'inherit'] }).stdout);

async function requestsPerSecond({ server }: Settings, path: string): Promise<number> {
  // The 3,000 requests are made at once but wait for one of 32 connections, which stay open
  // between them.
  const agent = new Agent({ keepAlive: true, maxSockets: CONNECTIONS });
  const request = () =>
    new Promise<void>((done, fail) => {
      get(`${server}${path}`, { agent }, (response) => {
        if (response.statusCode !== 200) fail(new Error(`${path}: ${response.statusCode}`));
        response.resume().on('end', done);
      }).on('error', fail);
    });
  const work = () => Promise.all(Array.from({ length: REQUESTS }, request));
  // An unmeasured round first, so that opening connections and warming up do not count.
  await work();
  const taken = await seconds(work);
  agent.destroy();
  return REQUESTS / taken;
}

/** How fast files and lists leave the platform server, and what that costs in memory. */
export async function measure(): Promise<string[]> {
  const data = await mkdtemp(join(tmpdir(), 'quorvel-bench-'));
  const settings = {
    ...readSettings(),
    server: `http://127.0.0.1:${await freePort()}`,
    bucket: `http://127.0.0.1:${await freePort()}`,
    data,
  };
  // The first start draws the sample games, which would blur the memory figures.
  await (await startPlatform(settings, { log: () => undefined })).close();
  // The folder must be there already from the first start, since a write stream creates none.
  const file = join(data, 'storage/games/large.zip');
  const megabyte = randomFillSync(Buffer.alloc(1_000_000));
  // The array holds the same buffer 1,000 times, so 1 GB is written from 1 MB of memory.
  await pipeline(Readable.from(Array(MEGABYTES).fill(megabyte)), createWriteStream(file));

  // There is no module to run: the child evaluates the SERVER text, whose relative imports need
  // the project's root as working folder. `fork` also gives it the message channel, and the
  // environment the same addresses and data as here.
  const server = fork('', {
    execArgv: ['--input-type=module', '--eval', SERVER],
    cwd: join(import.meta.dirname, '../..'),
    env: {
      ...process.env,
      QUORVEL_SERVER: settings.server,
      QUORVEL_BUCKET: settings.bucket,
      QUORVEL_DATA: data,
    },
  });
  // Messages carry no id, so a call must have its answer before the next begins, and 'ready' must
  // be received before the first.
  const memory = async (): Promise<number> => {
    server.send('memory');
    const [size] = await once(server, 'message');
    return size / 1_000_000;
  };
  try {
    await once(server, 'message');
    // One download before the first reading, so that what the server sets up once does not pass
    // for growth.
    await download(settings, '/games/large.zip');
    const before = await memory();
    const [inBucket, inPipe]: [number[], number[]] = [[], []];
    for (let run = 0; run < RUNS; run++) {
      inBucket.push(await seconds(() => download(settings, '/games/large.zip')));
      inPipe.push(await seconds(() => copy(file)));
    }
    const growth = (await memory()) - before;
    const smallest = await requestsPerSecond(settings, '/api/genres');
    const list = await requestsPerSecond(settings, '/api/games?page=1&limit=18');
    const game = await requestsPerSecond(settings, '/api/games/comet-courier');
    // With 8,000 requests a second for the smallest answer, a list at 4,000 shows 0.50.
    const share = (rate: number) =>
      `${Math.round(rate)} requests a second, ${(rate / smallest).toFixed(2)} of the smallest answer's`;
    return [
      `a file of 1 GB: ${(median(inPipe) / median(inBucket)).toFixed(2)} of the speed of the ` +
        `same file through a pipe (aim: at least 0.7), ${Math.round(MEGABYTES / median(inBucket))} MB/s`,
      `memory: ${Math.round(growth)} MB more after ${RUNS} further downloads of it (aim: under 50)`,
      `the list of games: ${share(list)}`,
      `the page of one game: ${share(game)}`,
    ];
  } finally {
    server.kill();
    // Waits until the child is gone before its data folder is removed.
    await once(server, 'exit');
    await rm(data, { recursive: true, force: true });
  }
}
