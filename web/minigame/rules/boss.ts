import type { EntryPoint } from './entry-points.ts';
import type { Fight } from './fight.ts';
import { FRAME_TIME } from './geometry.ts';
import { newText } from './texts.ts';

/** The arms fall back to the torso's own pose when nothing new comes. */
const POSE_LASTS = 1.2;
const SHAKE_WEARS_OFF = 30;
/** More moves the picture out of sight, and wears off for minutes. */
const MOST_SHAKE = 20;

export function runBoss(fight: Fight): void {
  const { boss } = fight;
  boss.poseAge += FRAME_TIME;
  boss.reaction = Math.max(0, boss.reaction - FRAME_TIME);
  if (boss.BossBody && boss.poseAge > POSE_LASTS) boss.BossBody = '';
  fight.shake = Math.max(0, fight.shake - SHAKE_WEARS_OFF * FRAME_TIME);
}

export const bossEntryPoints: Readonly<Record<string, EntryPoint>> = {
  BossText: (fight, args) => {
    fight.speech = newText({
      font: 'BossFont',
      x: 0,
      y: 0,
      Voice: 'bossspeak',
      FullText: args.text(0),
    });
  },
  BossHead: ({ boss }, args) => {
    boss.BossHead = args.text(0);
  },
  BossTorso: ({ boss }, args) => {
    boss.BossTorso = args.text(0);
    boss.BossBody = '';
  },
  BossBody: ({ boss }, args) => {
    boss.BossBody = args.text(0);
    boss.poseAge = 0;
  },
  BossSweat: ({ boss }, args) => {
    boss.BossSweat = args.number(0);
  },
  BossAnimation: ({ boss }, args) => {
    boss.animation = args.text(0);
  },
  BossX: ({ boss }, args) => {
    boss.x = args.number(0);
  },
  // The stretched box needs the whole width: the figure steps back while the section lasts.
  BossRepeat: ({ boss }) => {
    boss.stepsBack = true;
  },
  BossEndRepeat: ({ boss }) => {
    boss.stepsBack = false;
  },
  BossShake: (fight, args) => {
    fight.shake = Math.min(Math.max(fight.shake, args.number(0)), MOST_SHAKE);
  },
  Sound: (fight, args) => {
    fight.sounds.push(args.text(0).toLowerCase());
  },
};
