import assert from 'node:assert/strict';
import { test } from 'node:test';
import { LauncherHome } from './testing/launcher-files.ts';
import { becomeOnlyInstance } from './single-instance.ts';

test('one of several launchers that start at once runs, and hears of the others', async () => {
  await using home = await LauncherHome.make();
  const { promise: heard, resolve } = Promise.withResolvers<void>();
  const starts = Array.from({ length: 5 }, () => becomeOnlyInstance(home.folder, resolve));
  assert.equal((await Promise.all(starts)).filter(Boolean).length, 1);
  await heard;
});
