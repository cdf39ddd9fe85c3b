/*
 * Runs the keeper as a real process and judges it from outside, by the lines that come through its
 * output. The keeper passes its own stdout on to each program it starts, so one pipe carries the
 * process numbers of successive servers. That pipe closes only when keeper and program are both
 * gone, which is how a test sees the end of both.
 */
import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { openSync } from 'node:fs';
import { createInterface } from 'node:readline';
import { test } from 'node:test';

const KEEPER = `
import { spawn } from 'node:child_process';
import { keepRunning } from '${import.meta.resolve('./keep-running.mjs')}';
const [program, wellAfter] = process.argv.slice(1);
const stdio = ['ignore', 'inherit', 'ignore', 'ipc'];
keepRunning(() => spawn(process.execPath, ['-e', program], { stdio }), Number(wellAfter));
`;

/** Says that it is there, and which process it is. A test that fails leaves it for a minute only. */
const SERVER = `
process.send('started', () => console.log(process.pid));
setTimeout(() => undefined, 60_000);
`;

const isLinux = process.platform === 'linux';

function keep(program: string, wellAfter: number, shell: readonly string[] = []) {
  // With `-e` there is no script path in `process.argv`, so the program and the delay follow right
  // after Node's own path.
  const keeper = [process.execPath, '--input-type=module', '-e', KEEPER];
  const [command, ...args] = [...shell, ...keeper, program, String(wellAfter)];
  // Being detached gives the keeper a process group of its own, and a negative process number then
  // reaches keeper and server together, as Ctrl+C does.
  const { pid, stdout } = spawn(command!, args, {
    // What the keeper itself says finds no room, as on a full disk.
    stdio: ['ignore', 'pipe', isLinux ? openSync('/dev/full', 'w') : 'ignore'],
    env: { ...process.env, npm_lifecycle_event: 'serve' },
    detached: true,
  });
  const lines = createInterface(stdout!)[Symbol.asyncIterator]();
  return {
    pid: pid!,
    /** The program's next process; nothing when keeper and program have ended. */
    next: async (): Promise<number | undefined> => {
      const { value, done } = await lines.next();
      return done ? undefined : Number(value);
    },
  };
}

/**
 * The `exit $?` keeps the shell from replacing itself with the keeper, so there is a parent to
 * lose; the number passed is then the shell's.
 */
const stops: [string, (keeper: number) => void, shell?: string[]][] = [
  ['is told to', (keeper) => process.kill(keeper, 'SIGTERM')],
  ['hears Ctrl+C', (keeper) => process.kill(-keeper, 'SIGINT')],
  ['loses the shell of npm', (shell) => process.kill(shell), ['sh', '-c', '"$0" "$@"; exit $?']],
];

for (const [reason, stop, shell] of stops) {
  test(
    `a server that has ended by a fault is there again, until its keeper ${reason}`,
    { skip: process.platform === 'win32' },
    async () => {
      const server = keep(SERVER, 0, shell);
      for (let time = 0; time < 2; time++) process.kill((await server.next())!, 'SIGKILL');
      assert.ok(await server.next());
      stop(server.pid);
      assert.equal(await server.next(), undefined);
    },
  );
}

test('a server that fails at its start is not tried again', async () => {
  const fails = 'process.exit(1)';
  // The first never reports, so its start stays at Infinity; the second reports but ends well
  // within its 60,000 ms.
  const cases: [program: string, wellAfter: number][] = [
    [`console.log(1); ${fails}`, 0],
    [`process.send('started', () => { console.log(1); ${fails} })`, 60_000],
  ];
  for (const [program, wellAfter] of cases) {
    const server = keep(program, wellAfter);
    assert.deepEqual([await server.next(), await server.next()], [1, undefined]);
  }
});
