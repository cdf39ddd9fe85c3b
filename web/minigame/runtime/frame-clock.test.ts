import assert from 'node:assert/strict';
import { test } from 'node:test';
import { FrameClock } from './frame-clock.ts';

/** Frames of ten seconds, and the most at once, on a screen that wavers by a millisecond. */
function play(hertz: number): [all: number, atOnce: number] {
  const clock = new FrameClock();
  clock.start(0);
  const frames = Array.from({ length: 10 * hertz }, (_, index) =>
    clock.framesUntil(((index + 1) * 1000) / hertz + (index % 3) - 1),
  );
  return [frames.reduce((sum, count) => sum + count), Math.max(...frames)];
}

for (const hertz of [30, 55, 60, 70, 72, 75, 120, 144]) {
  test(`the game is as fast as it should be at ${hertz} Hz`, () => {
    const [all, atOnce] = play(hertz);
    assert.ok(Math.abs(all - 600) <= 1, `${all} frames`);
    // Not one frame twice where each picture can show one.
    assert.ok(hertz < 60 || atOnce === 1, `${atOnce} at once`);
  });
}
