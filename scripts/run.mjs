// First step of every npm command: makes a fresh clone ready, then runs scripts/<task>.ts.
// Plain JavaScript without packages, because it runs on whatever Node.js the machine has;
// the task itself runs on the Node.js that comes with the project.
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { keepRunning } from './keep-running.mjs';

const root = fileURLToPath(new URL('..', import.meta.url));
const modules = join(root, 'node_modules');
const [task, ...args] = process.argv.slice(2);

function installPackages() {
  const stamp = join(modules, '.quorvel-setup');
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;

  console.log('Installing packages ...');
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) process.exit(status ?? 1);
  writeFileSync(stamp, wanted);
}

installPackages();

const node = join(modules, 'node', 'bin', process.platform === 'win32' ? 'node.exe' : 'node');
/** Milliseconds that a server has to last, once it is there, to be started again after a fault. */
const STARTED = 20_000;

keepRunning(
  () =>
    spawn(node, [join(root, 'scripts', `${task}.ts`), ...args], {
      cwd: root,
      stdio: ['inherit', 'inherit', 'inherit', 'ipc'],
      env: { ...process.env, PATH: join(modules, '.bin') + delimiter + process.env.PATH },
    }),
  STARTED,
);
