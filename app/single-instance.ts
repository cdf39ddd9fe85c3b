import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** Systems refuse longer paths for a socket. */
const LONGEST_PATH = 100;

/** What a launcher says to one that was started after it, as soon as it shows its window. */
const HERE = 'here';
/** Milliseconds after which one that says nothing counts as running: older versions never did. */
const PATIENCE = 30_000;

function socketPath(home: string): string {
  const id = createHash('sha256').update(home).digest('hex').slice(0, 16);
  if (process.platform === 'win32') return `\\\\.\\pipe\\quorvel-${id}`;
  // A name without a file: it goes with its process, and only one can ever have it.
  if (process.platform === 'linux') return `\0quorvel-${id}`;
  const path = join(home, 'launcher.sock');
  return path.length <= LONGEST_PATH ? path : join(tmpdir(), `quorvel-${id}.sock`);
}

/** Whether a launcher runs there and stays. From one that is ending comes nothing but its end. */
async function isAnswered(path: string): Promise<boolean> {
  const socket = connect(path);
  const { promise, resolve } = Promise.withResolvers<boolean>();
  socket
    .on('data', () => resolve(true))
    .setTimeout(PATIENCE, () => resolve(true))
    .on('error', () => undefined)
    .on('close', () => resolve(false));
  return promise.finally(() => socket.destroy());
}

async function listen(path: string): Promise<Server | undefined> {
  const server = createServer().listen(path);
  try {
    await once(server, 'listening');
    return server;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EADDRINUSE') return undefined;
    throw error;
  }
}

/**
 * Makes this process the only launcher on the data folder `home`, until it ends. Answers false
 * when another one runs already; that one then hears of it through its own `onSecondStart`, which
 * answers false when it is about to end: then this one waits for that, and takes its place.
 */
export async function becomeOnlyInstance(
  home: string,
  onSecondStart: () => Promise<boolean>,
): Promise<boolean> {
  const path = socketPath(home);
  let server = await listen(path);
  while (!server) {
    if (await isAnswered(path)) return false;
    // Left behind by a launcher that was killed.
    if (!path.startsWith('\0')) rmSync(path, { force: true });
    server = await listen(path);
  }
  server.on('connection', (socket) => {
    socket.on('error', () => undefined).resume();
    void onSecondStart().then((isHere) => isHere && socket.end(HERE));
  });
  server.unref();
  return true;
}
