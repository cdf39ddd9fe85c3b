import assert from 'node:assert/strict';
import { test } from 'node:test';
import { shippedScript, startFight, NOTHING } from '../testing/fights.ts';
import { findWay } from '../testing/pathfinder.ts';
import { ATTACKS } from './attacks.ts';

for (const { file, title } of ATTACKS) {
  test(`"${title}" leaves a way through`, () => {
    const scripts = [shippedScript(file), NOTHING];
    for (const seed of [1, 2]) {
      assert.equal(findWay(startFight({ scripts, seed })), Infinity, `with random numbers ${seed}`);
    }
  });
}
