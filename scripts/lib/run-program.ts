import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, open, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

export interface Run {
  readonly ok: boolean;
  /** All that it has said. */
  readonly output: string;
}

/** Runs a program of the project in its folder, and waits for its end. */
export async function runProgram(
  program: string,
  args: readonly string[],
  env: NodeJS.ProcessEnv = {},
): Promise<Run> {
  const folder = await mkdtemp(join(tmpdir(), 'quorvel-run-'));
  const path = join(folder, 'output');
  // Not a pipe: who ends at once doesn't wait until somebody has taken the last words out of it.
  const output = await open(path, 'a');
  try {
    const child = spawn(program, args, {
      cwd: `${import.meta.dirname}/../..`,
      env: { ...process.env, ...env },
      stdio: ['ignore', output.fd, output.fd],
      shell: process.platform === 'win32',
    });
    const [code] = await once(child, 'exit');
    return { ok: code === 0, output: await readFile(path, 'utf8') };
  } catch (error) {
    return { ok: false, output: String(error) };
  } finally {
    await output.close();
    await rm(folder, { recursive: true, force: true });
  }
}
