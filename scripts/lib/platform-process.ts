/*
 * Forks this same module to run a platform server apart from the caller. Settings travel as
 * environment variables, and the child answers with a message once `startPlatform` is done, so
 * callers get a server that has started.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { startPlatform } from '../../server/platform.ts';
import { readSettings, type Settings } from '../../server/settings.ts';

const IS_CHILD = 'QUORVEL_PLATFORM_PROCESS';

/** A platform server in a process of its own, so that measuring does not slow it down. */
export async function startPlatformProcess(settings: Settings) {
  const child = fork(import.meta.filename, {
    env: {
      ...process.env,
      [IS_CHILD]: 'true',
      QUORVEL_SERVER: settings.server,
      QUORVEL_BUCKET: settings.bucket,
      QUORVEL_DATA: settings.data,
      QUORVEL_SITE: settings.site,
    },
  });
  await once(child, 'message');
  return {
    pid: child.pid!,
    // Waits for the exit, so the process is gone when this resolves.
    async close(): Promise<void> {
      child.kill();
      await once(child, 'exit');
    },
  };
}

if (process.env[IS_CHILD]) {
  await startPlatform(readSettings(), { log: () => undefined, hasSamples: false });
  process.send!('ready');
}
