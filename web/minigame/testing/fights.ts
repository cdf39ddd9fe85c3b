/*
 * Sets up fights for tests and drives them frame by frame through the rules alone, without scenes
 * or pictures. A fixed seed is the default, and StartAttack has already been called when a fight
 * is handed out.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { runFrame } from '../rules/battle.ts';
import { call } from '../rules/entry-points.ts';
import { MODE_NORMAL, newFight, type Fight, type FightSetup } from '../rules/fight.ts';
import type { Button } from '../rules/pad.ts';
import { parseScript, type Script } from '../rules/script.ts';

/** An attack that ends at once. */
export const NOTHING = parseScript('nothing.csv', '0,EndAttack');

export function shippedScript(name: string): Script {
  return parseScript(name, readFileSync(join(import.meta.dirname, '../csv', name), 'utf8'));
}

export function startFight(setup: Partial<FightSetup> = {}): Fight {
  const scripts = [NOTHING, NOTHING, NOTHING, NOTHING];
  // The caller's setup is spread last, so it replaces any of these defaults, the scripts included.
  const fight = newFight({ scripts, mode: MODE_NORMAL, seed: 1, ...setup });
  call(fight, 'StartAttack');
  return fight;
}

/** A fight whose first attack has these rows. */
export function runScript(...rows: readonly string[]): Fight {
  return startFight({ scripts: [parseScript('test.csv', rows.join('\n')), NOTHING, NOTHING] });
}

export function run(fight: Fight, seconds: number): void {
  // Rounding evens out products that miss a whole number by a tiny fraction.
  for (let frame = 0; frame < Math.round(seconds * 60); frame++) runFrame(fight);
}

export function press(fight: Fight, button: Button): void {
  fight.pad.now[button] = 1;
  runFrame(fight);
  // The second frame, with the button up, lets the next press count as a new one.
  fight.pad.now[button] = 0;
  runFrame(fight);
}

/** Runs until something holds; fails when it doesn't within a minute. */
export function runUntil(fight: Fight, holds: (fight: Fight) => boolean): void {
  for (let frame = 0; frame < 3600; frame++) {
    // Checked before the frame runs, so a condition that already holds costs no time. 3600 frames
    // are 60 seconds.
    if (holds(fight)) return;
    runFrame(fight);
  }
  throw new Error('This never happened');
}
