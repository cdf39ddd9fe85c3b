import { spawn } from 'node:child_process';

export interface Run {
  readonly ok: boolean;
  /** All that it has said. */
  readonly output: string;
}

/** Runs a program of the project in its folder, and waits for its end. */
export function runProgram(
  program: string,
  args: readonly string[],
  env: NodeJS.ProcessEnv = {},
): Promise<Run> {
  return new Promise((done) => {
    const child = spawn(program, args, {
      cwd: `${import.meta.dirname}/../..`,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
      shell: process.platform === 'win32',
    });
    let output = '';
    for (const words of [child.stdout, child.stderr]) {
      words.setEncoding('utf8').on('data', (text: string) => (output += text));
    }
    child.on('error', (error) => done({ ok: false, output: String(error) }));
    // Not when it exits: the last of its words may still be on their way then.
    child.on('close', (code) => done({ ok: code === 0, output }));
  });
}
