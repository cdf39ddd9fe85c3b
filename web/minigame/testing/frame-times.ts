// Runs in a page that hosts the game: plays the fullest attack as fast as it goes, and answers with
// the milliseconds of script that each frame took.
import { parts } from '../page/parts.ts';
import { runFrame } from '../rules/battle.ts';
import { call } from '../rules/entry-points.ts';
import { MAX_HP, MODE_SINGLE, newFight } from '../rules/fight.ts';
import { loadAssets } from '../runtime/assets.ts';
import { paintFight } from '../scenes/paint-fight.ts';

const SECONDS = 60;
const SCALE = 2;

async function measureFrames(): Promise<number[]> {
  const { dom, files } = parts();
  const { pictures, scripts } = await loadAssets(dom!, files!);
  const canvas = document.createElement('canvas');
  canvas.width = 640 * SCALE;
  canvas.height = 480 * SCALE;
  pictures.context = canvas.getContext('2d', { alpha: false })!;
  pictures.context.imageSmoothingEnabled = false;
  pictures.context.scale(SCALE, SCALE);
  pictures.scale = SCALE;

  const fight = newFight({ scripts: [scripts.at(-1)!], mode: MODE_SINGLE, seed: 1 });
  call(fight, 'StartAttack');
  const times: number[] = [];
  for (let frame = 0; frame < SECONDS * 60; frame++) {
    // Nobody steers, and the attack has to go on all the same.
    fight.HP = MAX_HP;
    fight.sounds.length = 0;
    const since = performance.now();
    runFrame(fight);
    paintFight(pictures, fight);
    times.push(performance.now() - since);
    // What was painted reaches the canvas between frames, as in a real game.
    await new Promise(requestAnimationFrame);
  }
  return times;
}

Object.assign(globalThis, { measureFrames });
