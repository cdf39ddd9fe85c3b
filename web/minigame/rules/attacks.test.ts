/*
 * Sends a pathfinder through each attack in ATTACKS, followed by NOTHING, and expects Infinity
 * back.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { shippedScript, startFight, NOTHING } from '../testing/fights.ts';
import { findWay } from '../testing/pathfinder.ts';
import { ATTACKS } from './attacks.ts';

for (const { file, title } of ATTACKS) {
  test(`"${title}" leaves a way through`, () => {
    const script = shippedScript(file);
    const isRandom = script.rows.some(({ command }) => command === 'RND');
    // An `RND` row makes runs differ by seed, so such a script is tried with two.
    for (const seed of isRandom ? [1, 2] : [1]) {
      const fight = startFight({ scripts: [script, NOTHING], seed });
      assert.equal(findWay(fight), Infinity, `with random numbers ${seed}`);
    }
  });
}
