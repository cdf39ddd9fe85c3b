/*
 * Checks the heart's movement by playing small fights frame by frame and comparing where the heart
 * ends up, its HP and the shaking. Each case starts from a heart placed in the same box, then
 * presses keys through the pad or calls entry points as an attack script would. Distances are
 * worked out from speed times seconds, with tolerances for the step of a frame.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { run, runScript } from '../testing/fights.ts';
import { runFrame } from './battle.ts';
import { call } from './entry-points.ts';
import type { Fight } from './fight.ts';
import { gravityAt } from './heart.ts';

/**
 * The lowest y at which the heart fits: the box's bottom 391, less 5 for the border and 8 for half
 * the heart.
 */
const FLOOR = 378;

/** A heart in the usual box, with nothing else in it. */
function withHeart(mode: 0 | 1, y = FLOOR): Fight {
  const fight = runScript(
    '0,CombatZoneResizeInstant,133,251,508,391',
    `0,HeartTeleport,320,${y}`,
    `0,HeartMode,${mode}`,
    '99,EndAttack',
  );
  run(fight, 1 / 60);
  return fight;
}

test('gravity changes exactly at its bounds', () => {
  // The speeds -120, -30 and 15 still belong to the band below them, whereas 240 already belongs
  // to the one above.
  const bounds: [number, number][] = [
    [-120, 180],
    [-119.9, 450],
    [-30, 450],
    [-29.9, 180],
    [15, 180],
    [15.1, 540],
    [239.9, 540],
    [240, 0],
  ];
  for (const [speed, gravity] of bounds) assert.equal(gravityAt(speed), gravity, `${speed}`);
});

test('a long press jumps high, a short one hops, and holding on does not jump again', () => {
  const heightAfter = (frames: number): number => {
    const fight = withHeart(1);
    let highest = FLOOR;
    for (let frame = 0; frame < 120; frame++) {
      fight.pad.now.up = frame < frames ? 1 : 0;
      runFrame(fight);
      highest = Math.min(highest, fight.heart.y);
    }
    assert.ok(FLOOR - fight.heart.y < 0.2, 'it has landed');
    return FLOOR - highest;
  };
  // The key is held beyond the 120 frames played, so a second jump would show as a heart that has
  // not landed.
  const high = heightAfter(200);
  assert.ok(high > 64 && high < 70, `${high}`);
  // The release in the second frame cuts the rise to 30 pixels a second.
  const low = heightAfter(1);
  assert.ok(low > 2 && low < 8, `${low}`);
});

test('only landings from 330 pixels a second on hurt, and never fatally', () => {
  // Speed, HP before, HP after, and shake, which is the speed divided by 90 and rounded down: 750
  // gives 8.
  for (const [speed, hp, left, shake] of [
    [330, 92, 91, 3],
    [329, 92, 92, 0],
    [750, 92, 91, 8],
    [750, 1, 1, 8],
  ] as const) {
    const fight = withHeart(0, 320);
    fight.HP = hp;
    call(fight, 'BossSlamDamage', 1);
    call(fight, 'HeartMaxFallSpeed', speed);
    call(fight, 'BossSlam', 2.5);
    assert.equal(fight.heart.angle, 180);
    let strongest = 0;
    for (let frame = 0; frame < 60; frame++) {
      runFrame(fight);
      // Shaking loses 0.5 a frame, so rounding up restores the strength it began with.
      strongest = Math.max(strongest, Math.ceil(fight.shake));
    }
    assert.equal(fight.HP, left, `${speed}`);
    assert.equal(strongest, shake, `${speed}`);
  }
});

test('a slam to no side does nothing at all', () => {
  const fight = withHeart(0);
  // 3.5 would round down to a real side, but the range is checked before rounding.
  for (const side of [-0.5, 3.5, 4]) call(fight, 'BossSlam', side);
  assert.deepEqual([fight.heart.mode, fight.heart.angle], [0, 90]);
});

test('the fall limit can hold the heart in the air or pull it back', () => {
  for (const [limit, way] of [
    [0, 0],
    [-300, -150],
  ] as const) {
    const fight = withHeart(0, 320);
    call(fight, 'HeartMaxFallSpeed', limit);
    call(fight, 'BossSlam', 0);
    fight.pad.now.up = 1;
    run(fight, 0.3);
    fight.pad.now.up = 0;
    run(fight, 0.2);
    // A limit of -300 turns the slam around: 0.5 seconds at 300 pixels a second make 150 to the
    // left.
    assert.ok(Math.abs(fight.heart.x - 320 - way) < 3, `${fight.heart.x}`);
    assert.ok(Math.abs(fight.heart.y - 275) < 3, `${fight.heart.y}`);
  }
});

test('platforms carry the heart that lands on them, and let it through from below', () => {
  for (const [direction, dx, dy] of [
    [0, 20, 0],
    [1, 0, 20],
    [2, -20, 0],
    [3, 0, -20],
  ] as const) {
    const fight = withHeart(1, 300);
    call(fight, 'Platform', 290, 320, 60, direction, 0);
    run(fight, 0.5);
    const from = { ...fight.heart };
    // The resting platform has to go, or it would hold the heart in place of the moving one.
    fight.platforms.length = 0;
    call(fight, 'Platform', 290, 320, 60, direction, 40);
    run(fight, 0.5);
    assert.ok(Math.abs(fight.heart.x - from.x - dx) < 1.5, `${direction}: ${fight.heart.x}`);
    assert.ok(Math.abs(fight.heart.y - from.y - dy) < 1.5, `${direction}: ${fight.heart.y}`);
  }
  const fight = withHeart(1);
  call(fight, 'Platform', 290, 340, 60, 0, 0);
  fight.pad.now.up = 1;
  run(fight, 1.5);
  assert.ok(Math.abs(fight.heart.y - (340 - 8.05)) < 0.1, `${fight.heart.y}`);
});

test('a platform that rises out of the box leaves the heart in it', () => {
  const fight = withHeart(1, 300);
  call(fight, 'Platform', 290, 320, 60, 3, 40);
  run(fight, 5);
  assert.ok(Math.abs(fight.heart.y - FLOOR) < 0.1, `${fight.heart.y}`);
});

test('a box that shrinks at once takes the heart along', () => {
  const fight = withHeart(0);
  call(fight, 'CombatZoneResizeInstant', 133, 251, 508, 340);
  fight.pad.now.up = 1;
  // The heart is taken up to 340 - 13 = 327, then climbs nearly 30 pixels.
  run(fight, 0.2);
  assert.ok(Math.abs(fight.heart.y - 300) < 4, `${fight.heart.y}`);
});
