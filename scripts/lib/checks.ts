import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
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
export async function nodeTests(
  name: string,
  patterns: readonly string[],
  options: { concurrency?: number; env?: NodeJS.ProcessEnv } = {},
): Promise<Count> {
  const since = Date.now();
  const concurrency = options.concurrency ? [`--test-concurrency=${options.concurrency}`] : [];
  const { ok, output, results } = await runTests((file) =>
    runProgram(
      'node',
      [
        '--test',
        '--test-reporter=tap',
        `--test-reporter-destination=${file}`,
        '--test-force-exit',
        `--test-timeout=${TEST_LIMIT}`,
        ...concurrency,
        ...patterns,
      ],
      options.env,
    ),
  );
  const total = (word: string) =>
    Number(results.match(new RegExp(`^# ${word} (\\d+)$`, 'm'))?.[1] ?? 0);
  for (const [, test, reason] of results.matchAll(/^ *ok \d+ - (.*) # SKIP (.*)$/gm)) {
    console.log(`SKIPPED ${test}: ${reason}`);
  }
  const failed = total('fail') + total('cancelled');
  return report(
    name,
    { ok, output: results + output },
    {
      passed: total('pass'),
      failed: ok ? failed : Math.max(failed, 1),
      skipped: total('skipped'),
    },
    since,
  );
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
