import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { runProgram, type Run } from './run-program.ts';

export interface Count {
  readonly passed: number;
  readonly failed: number;
  readonly skipped?: number;
}

function report(name: string, { ok, output }: Run, count: Count, since: number): Count {
  const seconds = ((Date.now() - since) / 1000).toFixed(1);
  console.log(
    `${ok ? 'ok    ' : 'FAILED'} ${name} (${count.passed} passed, ${count.failed} failed, ${seconds} s)`,
  );
  if (!ok) console.log(output);
  return count;
}

/** A command that is right or wrong as a whole. */
export async function check(name: string, command: string, ...args: string[]): Promise<Count> {
  const since = Date.now();
  const result = await runProgram(command, args);
  return report(name, result, { passed: result.ok ? 1 : 0, failed: result.ok ? 0 : 1 }, since);
}

/** Tests are made to end at once: what they have just said can get lost on its way, but not in a file. */
async function runTests(
  run: (results: string) => Promise<Run>,
): Promise<Run & { results: string }> {
  const folder = mkdtempSync(join(tmpdir(), 'quorvel-tests-'));
  const file = join(folder, 'results');
  try {
    const result = await run(file);
    return { ...result, results: existsSync(file) ? readFileSync(file, 'utf8') : '' };
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

/**
 * In milliseconds, for each single test. None comes near it, even on a busy machine: what does has
 * hung, and the run names it and goes on.
 */
const TEST_LIMIT = 5 * 60_000;

/** Test files for Node's own runner. */
export async function nodeTests(name: string, patterns: readonly string[]): Promise<Count> {
  const since = Date.now();
  const result = await runNodeTests(patterns);
  return report(name, result, result, since);
}

/** Journeys that run side by side: a browser and a server each. */
const LINES = Math.min(4, Math.ceil(availableParallelism() / 2));

const NETWORK = [
  // Virtual displays have numbers by network, but their files beside those of the developer's own.
  'mkdir -p -m 1777 /tmp/.X11-unix',
  'mount -t tmpfs -o mode=1777 none /tmp/.X11-unix',
  'ip link set lo up',
  // An address that leads nowhere: without one, browsers take themselves to be offline.
  'ip link add net0 type veth peer net1',
  'ip address add 192.0.2.1/24 dev net0',
  'ip link set net0 up',
  'ip link set net1 up',
];

/** Others than root are it while they set up their network, and themselves again in it. */
const [uid, gid] = [process.getuid?.(), process.getgid?.()];
const [asRoot, asThemselves] =
  uid === 0 ? [[], ''] : [['--map-root-user'], `unshare --map-user=${uid} --map-group=${gid}`];

/** Starts the program named after it with all ports to itself. Only Linux offers that. */
const ON_OWN_PORTS = [
  ...['unshare', '--net', '--mount', ...asRoot],
  ...['sh', '-c', `${NETWORK.join(' && ')} && exec ${asThemselves} "$0" "$@"`],
];

/** Test files that all use the same ports. */
export async function journeyTests(
  name: string,
  files: readonly string[],
  env: NodeJS.ProcessEnv,
): Promise<Count> {
  const since = Date.now();
  // Browsers that need the system's own root, like some packaged ones, don't start there.
  const trial = [...ON_OWN_PORTS, env['QUORVEL_BROWSER']!, '--version'];
  const { ok: areSideBySide } = await runCommand(trial);
  const starter = areSideBySide ? ON_OWN_PORTS : [];
  const waiting = files.values();
  const results: (Run & Count)[] = [];
  const runLine = async () => {
    for (const file of waiting) results.push(await runNodeTests([file], env, starter));
  };
  await Promise.all(Array.from({ length: areSideBySide ? LINES : 1 }, runLine));
  const failures = results.filter(({ ok }) => !ok);
  const total = (key: keyof Count) => results.reduce((sum, count) => sum + (count[key] ?? 0), 0);
  return report(
    name,
    { ok: failures.length === 0, output: failures.map(({ output }) => output).join('\n') },
    { passed: total('passed'), failed: total('failed'), skipped: total('skipped') },
    since,
  );
}

const runCommand = ([program, ...args]: readonly string[], env?: NodeJS.ProcessEnv) =>
  runProgram(program!, args, env);

async function runNodeTests(
  patterns: readonly string[],
  env?: NodeJS.ProcessEnv,
  starter: readonly string[] = [],
): Promise<Run & Count> {
  const { ok, output, results } = await runTests((file) =>
    runCommand(
      [
        ...starter,
        'node',
        '--test',
        '--test-reporter=tap',
        `--test-reporter-destination=${file}`,
        '--test-force-exit',
        `--test-timeout=${TEST_LIMIT}`,
        ...patterns,
      ],
      env,
    ),
  );
  const total = (word: string) =>
    Number(results.match(new RegExp(`^# ${word} (\\d+)$`, 'm'))?.[1] ?? 0);
  for (const [, test, reason] of results.matchAll(/^ *ok \d+ - (.*) # SKIP (.*)$/gm)) {
    console.log(`SKIPPED ${test}: ${reason}`);
  }
  const failed = total('fail') + total('cancelled');
  return {
    ok,
    output: results + output,
    passed: total('pass'),
    failed: ok ? failed : Math.max(failed, 1),
    skipped: total('skipped'),
  };
}

/** The web application's unit tests, in a real browser. */
export async function webTests(
  name: string,
  patterns: readonly string[],
  browser: string,
): Promise<Count> {
  const since = Date.now();
  const result = await runTests((file) =>
    runProgram(
      'ng',
      [
        'test',
        ...patterns.map((pattern) => `--include=${pattern}`),
        '--reporters=default',
        '--reporters=json',
        `--output-file=${file}`,
      ],
      {
        CHROME_BIN: browser,
        NO_COLOR: '1',
      },
    ),
  );
  const { numPassedTests: passed, numFailedTests: failed } = readCounts(result.results);
  return report(name, result, { passed, failed: result.ok ? failed : Math.max(failed, 1) }, since);
}

function readCounts(results: string): { numPassedTests: number; numFailedTests: number } {
  try {
    return JSON.parse(results);
  } catch {
    return { numPassedTests: 0, numFailedTests: 0 };
  }
}
