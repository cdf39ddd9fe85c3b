/*
 * Runs a platform in a child Node process that reports once over IPC when it has started, then
 * answers each message with its resident memory in bytes.
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import type { Settings } from '../settings.ts';

/**
 * The imports are relative to the working directory that `startApart` sets; the listener is there
 * before 'ready' goes out, so an early question isn't lost.
 */
const CODE = `
  const { startPlatform } = await import('./server/platform.ts');
  const { readSettings } = await import('./server/settings.ts');
  await startPlatform(readSettings(), { hasSamples: false });
  process.on('message', () => process.send(process.memoryUsage().rss));
  process.send('ready');`;

/** Starts the platform in a process of its own, to be killed or measured. */
export async function startApart({ server, bucket, data, site }: Settings): Promise<ChildProcess> {
  const child = spawn(process.execPath, ['--input-type=module', '--eval', CODE], {
    cwd: join(import.meta.dirname, '../..'),
    env: {
      ...process.env,
      QUORVEL_SERVER: server,
      QUORVEL_BUCKET: bucket,
      QUORVEL_DATA: data,
      QUORVEL_SITE: site,
    },
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  await once(child, 'message');
  return child;
}

/** How much the process holds, in megabytes. */
export async function memoryOf(child: ChildProcess): Promise<number> {
  // One call at a time: replies carry nothing that tells them apart.
  child.send('memory');
  const [bytes] = await once(child, 'message');
  return bytes / 1024 / 1024;
}
