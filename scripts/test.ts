// Everything that must hold before a change lands. Ends with "N passed, N failed" and, where a
// browser is missing, "N skipped".
// Names pick the tests whose path contains one of them: `npm test -- jams toaster`.
import { globSync } from 'node:fs';
import { resolve } from 'node:path';
import { readSettings } from '../server/settings.ts';
import { check, journeyTests, nodeTests, webTests, type Count } from './lib/checks.ts';
import { drawSamples } from './lib/sample-folder.ts';
import { buildSite, readSiteSettings } from './lib/site-build.ts';
import { addOtherBrowsers, ensureBrowser, ensureVirtualDisplay } from './lib/system-packages.ts';

const browser = ensureBrowser();
ensureVirtualDisplay();

// Ports of their own, so that a server started with `npm start` may go on beside the tests.
const env: NodeJS.ProcessEnv = {
  ...process.env,
  QUORVEL_SERVER: process.env['QUORVEL_TEST_SERVER'] || 'http://localhost:4310',
  QUORVEL_BUCKET: process.env['QUORVEL_TEST_BUCKET'] || 'http://localhost:4410',
  QUORVEL_BROWSER: browser,
};

async function buildForTests(): Promise<Count> {
  const settings = readSiteSettings(readSettings(env), {});
  try {
    env['QUORVEL_SITE'] = await buildSite('web', settings, 'dist/test/web');
    env['QUORVEL_PAGES'] = await buildSite('desktop', settings, 'dist/test/desktop');
    console.log('ok     both locale builds');
    return { passed: 2, failed: 0 };
  } catch (error) {
    console.log(`FAILED both locale builds\n${error instanceof Error ? error.message : error}`);
    return { passed: 0, failed: 1 };
  }
}

const names = process.argv.slice(2);
const picked = (pattern: string): string[] => {
  if (names.length === 0) return [pattern];
  return globSync(pattern).filter((path) => names.some((name) => path.includes(name)));
};

const counts = await Promise.all([
  check('format', 'prettier', '--check', '--log-level', 'warn', '.'),
  check('lint', 'eslint', '.', '--max-warnings=0'),
  check('types', 'tsc', '--project', 'tsconfig.node.json'),
]);
const serverTests = picked('{app,server,scripts,web/minigame}/**/*.test.ts');
const pageTests = picked('web/**/*.spec.ts');
const journeys = picked('e2e/**/*.test.ts').flatMap((path) => globSync(path));
if (serverTests.length) counts.push(await nodeTests('server and launcher', serverTests));
if (pageTests.length) counts.push(await webTests('web application', pageTests, browser));
if (journeys.length) {
  addOtherBrowsers();
  const [builds] = await Promise.all([
    buildForTests(),
    drawSamples(env, resolve('dist/test/samples')),
  ]);
  counts.push(builds);
  if (builds.failed === 0) counts.push(await journeyTests('end to end', journeys, env));
}

const total = (key: keyof Count) => counts.reduce((sum, count) => sum + (count[key] ?? 0), 0);
const skipped = total('skipped') ? `, ${total('skipped')} skipped` : '';
console.log(`\n${total('passed')} passed, ${total('failed')} failed${skipped}`);
process.exitCode = total('failed') === 0 ? 0 : 1;
