/*
 * Builds the boss from sprites whose named points say where the next part belongs. Either one
 * BossBody pose or legs with a torso set the place of the head, and the sweat then hangs on the
 * head. The offsets are doubled because the sprites are drawn at a scale of 2.
 */
import type { Fight } from '../rules/fight.ts';
import type { Pictures } from '../runtime/pictures.ts';

/** The figure of the boss, put together from its parts as they move. */
export function paintWarden(pictures: Pictures, fight: Fight): void {
  const { boss, time } = fight;
  const isTired = boss.animation === 'Tired';
  // The swing shrinks along with reaction: at 0.5 it is at most 4 to either side.
  const reels = boss.reaction > 0 ? Math.sin(boss.reaction * 60) * 8 * boss.reaction : 0;
  const breath = Math.round(Math.sin(time * (isTired ? 5 : 2.5)) * 0.9) * 2;
  const x = boss.x + Math.round(reels);
  let headX: number;
  let headY: number;
  if (boss.BossBody) {
    const [dx, dy] = pictures.pointOf('BossBody', boss.BossBody, boss.poseAge, 'Head');
    pictures.sprite('BossBody', boss.BossBody, boss.poseAge, x, 224, 2);
    headX = x + dx * 2;
    headY = 224 + dy * 2;
  } else {
    const legs = isTired ? 'Sitting' : 'Standing';
    const [, hip] = pictures.pointOf('BossLegs', legs, 0, 'Torso');
    // The torso takes half of the breath and the head adds the other half: a breath of 2 lifts or
    // lowers them by 1 and 2.
    const torsoY = 224 + hip * 2 + 4 + breath / 2;
    const [dx, dy] = pictures.pointOf('BossTorso', boss.BossTorso, 0, 'Head');
    pictures.sprite('BossLegs', legs, 0, x, 224, 2);
    pictures.sprite('BossTorso', boss.BossTorso, 0, x, torsoY, 2);
    headX = x + dx * 2;
    headY = torsoY + dy * 2 + breath / 2;
  }
  if (boss.animation === 'HeadBob') headY += Math.round(Math.abs(Math.sin(time * 8)) * 2) * 2;
  // It nods as it speaks.
  const { speech } = fight;
  // The head sits 2 lower for three letters, then level for three, and is still once the line is
  // complete.
  if (speech && speech.typed < speech.FullText.length && speech.typed % 6 < 3) headY += 2;
  const face = boss.reaction > 0 ? 'Tired2' : boss.BossHead;
  pictures.sprite('BossHead', face, time, headX, headY + 4, 2);
  if (boss.BossSweat > 0) {
    const [dx, dy] = pictures.pointOf('BossHead', boss.BossHead, time, 'Sweat');
    // Counts from 0 up to 6 once a second, so the drop falls in steps of 2 down to 10 and starts
    // over.
    const drips = (time * 6) % 6;
    pictures.sprite(
      'BossSweat',
      `Sweat${Math.min(boss.BossSweat, 3)}`,
      0,
      headX + dx * 2,
      headY + 4 + dy * 2 + Math.floor(drips) * 2,
      2,
    );
  }
}
