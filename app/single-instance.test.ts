/*
 * Runs becomeOnlyInstance on a real socket for a fresh data folder: first with five starts racing
 * inside one process, then against a child process that is about to exit.
 */
import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { test } from 'node:test';
import { LauncherHome } from './testing/launcher-files.ts';
import { becomeOnlyInstance } from './single-instance.ts';

test('one of several launchers that start at once runs, and hears of the others', async () => {
  await using home = await LauncherHome.make();
  const { promise: heard, resolve } = Promise.withResolvers<void>();
  const onSecondStart = async () => {
    resolve();
    return true;
  };
  // All five share this process, so the winner's callback answers the other four, and they get
  // false without waiting out the time limit.
  const starts = Array.from({ length: 5 }, () => becomeOnlyInstance(home.folder, onSecondStart));
  assert.equal((await Promise.all(starts)).filter(Boolean).length, 1);
  await heard;
});

test('a launcher that starts while another one is ending takes its place', async () => {
  await using home = await LauncherHome.make();
  const module = JSON.stringify(import.meta.resolve('./single-instance.ts'));
  const code = `
    const { becomeOnlyInstance } = await import(${module});
    const end = async () => {
      setTimeout(() => process.exit(), 200);
      return false;
    };
    console.log(await becomeOnlyInstance(${JSON.stringify(home.folder)}, end));
    setInterval(() => undefined, 1000);`;
  const ending = spawn(process.execPath, ['--input-type=module', '--eval', code]);
  const ended = once(ending, 'exit');
  // The child prints only once it holds the socket, so the start below finds it taken, and that
  // connection sets off the child's exit 200 ms later.
  const [isFirst] = await once(ending.stdout, 'data');
  assert.equal(String(isFirst).trim(), 'true');
  assert.equal(await becomeOnlyInstance(home.folder, async () => true), true);
  await ended;
});
