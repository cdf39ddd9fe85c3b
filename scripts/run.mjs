// First step of every npm command: makes a fresh clone ready, then runs scripts/<task>.ts.
// Plain JavaScript without packages, because it runs on whatever Node.js the machine has;
// the task itself runs on the Node.js that comes with the project.
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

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
/** Milliseconds after which a server has started well. One that ends before would only end again. */
const STARTED = 20_000;

let child;
let isEnding = false;

// On a full disk, lines of this process may find no room: that is no reason to end.
process.stderr.on('error', () => {});

function run() {
  // A server says when it is there: the site is built first, and may fail to after minutes.
  let since = Infinity;
  child = spawn(node, [join(root, 'scripts', `${task}.ts`), ...args], {
    cwd: root,
    stdio: ['inherit', 'inherit', 'inherit', 'ipc'],
    env: { ...process.env, PATH: join(modules, '.bin') + delimiter + process.env.PATH },
  });
  child.on('message', () => (since = Date.now()));
  child.on('exit', (code, signal) => {
    const isFault = !isEnding && (code !== 0 || signal);
    if (isFault && Date.now() - since > STARTED) {
      console.error('The server has ended by itself, and starts again.');
      return run();
    }
    process.exit(code ?? (signal ? 1 : 0));
  });
}

run();
// A key press of Ctrl+C reaches the child as well: let it finish in its own way.
process.on('SIGINT', () => (isEnding = true));
const end = () => {
  isEnding = true;
  // A second signal would break off what the child is finishing.
  if (!child.killed) child.kill('SIGTERM');
};
process.on('SIGTERM', end);
// The shell between npm and this process ends at a signal without handing it on.
const shell = process.ppid;
if (process.env.npm_lifecycle_event) {
  setInterval(() => process.ppid === shell || end(), 500).unref();
}
