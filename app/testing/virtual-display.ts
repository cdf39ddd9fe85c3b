import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';

let server: ChildProcess | undefined;

/** Windows of a test run open on a screen of their own, not on the developer's. */
export async function startVirtualDisplay(): Promise<void> {
  if (process.platform !== 'linux' || server) return;
  const args = ['-displayfd', '1', '-screen', '0', '1600x1000x24', '-nolisten', 'tcp'];
  server = spawn('Xvfb', args, { stdio: ['ignore', 'pipe', 'ignore'] });
  const [number] = (await once(server.stdout!, 'data')) as [Buffer];
  process.env['DISPLAY'] = `:${String(number).trim()}`;
}

export function stopVirtualDisplay(): void {
  server?.kill();
  server = undefined;
}
