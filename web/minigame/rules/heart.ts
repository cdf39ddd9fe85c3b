import { BORDER } from './combat-zone.ts';
import { call, type EntryPoint } from './entry-points.ts';
import {
  HEARTMODE_BLUE,
  HEARTMODE_RED,
  type Fight,
  type Platform,
  type PlayerHeart,
} from './fight.ts';
import { FRAME_TIME, cos, isWithinHalfDegree, sin, squareOverlaps } from './geometry.ts';
import { isPressed, isReleased, type Button } from './pad.ts';

const HALF = 8;
const HEART_JUMP_STRENGTH = 180;
const HEART_JUMPHOLD_CUTOFF = 30;
const HEART_SPEED = 150;
const HEART_SPEED_SLOW = 75;
const HARD_LANDING = 330;
/** How deep the heart's lower edge may lie in a platform that still holds it. */
const PLATFORM_DEPTH = 2;
const RIDING_HEIGHT = 8.05;
/** Finest measure in which a heart is pushed back out of what it ran into. */
const TOUCH = 1 / 16;

function holds(heart: PlayerHeart, platform: Platform): boolean {
  return (
    isWithinHalfDegree(heart.angle, 90) &&
    heart.dy >= platform.dy &&
    heart.y + HALF <= platform.y + PLATFORM_DEPTH
  );
}

/** Whether the heart, moved by an offset, would touch something solid. */
function heartCheckSolid({ heart, zone, platforms }: Fight, ox: number, oy: number) {
  const x = heart.x + ox;
  const y = heart.y + oy;
  if (
    x - HALF < zone.left + BORDER ||
    x + HALF > zone.right - BORDER ||
    y - HALF < zone.top + BORDER ||
    y + HALF > zone.bottom - BORDER
  ) {
    return true;
  }
  for (const platform of platforms) {
    if (platform.y > heart.y && holds(heart, platform) && squareOverlaps(x, y, HALF, platform)) {
      return true;
    }
  }
  return false;
}

export function isStanding(fight: Fight): boolean {
  const { angle } = fight.heart;
  return heartCheckSolid(fight, cos(angle), sin(angle));
}

function land(fight: Fight, speed: number): void {
  const { heart } = fight;
  heart.slamming = false;
  if (Math.abs(speed) < HARD_LANDING) return;
  fight.sounds.push('playerdamaged', 'slam');
  call(fight, 'BossShake', Math.floor(Math.abs(speed) / 90));
  if (heart.slamHurts && fight.HP > 1) fight.HP--;
}

function moveAlong(fight: Fight, axis: 'x' | 'y'): void {
  const { heart } = fight;
  const velocity = axis === 'x' ? 'dx' : 'dy';
  const direction = Math.sign(heart[velocity]);
  let left = Math.abs(heart[velocity]) * FRAME_TIME;
  while (left > 0) {
    const step = Math.min(left, 1);
    const from = heart[axis];
    left -= step;
    heart[axis] = from + direction * step;
    if (!heartCheckSolid(fight, 0, 0)) continue;

    if (heart.slamming) land(fight, heart[velocity]);
    for (let rest = step; rest > 0 && heartCheckSolid(fight, 0, 0);) {
      rest = Math.max(rest - TOUCH, 0);
      heart[axis] = from + direction * rest;
    }
    heart[velocity] = 0;
    return;
  }
}

/** Moves the heart by the velocity that the rules left in the frame before, in steps of 1 px. */
export function moveHeart(fight: Fight): void {
  moveAlong(fight, 'x');
  moveAlong(fight, 'y');
}

/** The key that leads away from the floor, wherever gravity pulls. */
export function awayKey({ angle }: PlayerHeart): Button {
  return JUMPS[((angle / 90) | 0) % 4]![0];
}

/** -1, 0 or 1: which of two buttons is held, if it is only one. */
function steer(fight: Fight, less: Button, more: Button): number {
  const { now } = fight.pad;
  return now[more] - now[less];
}

/** Letting go of the key cuts a rise short, so that a short press gives a low jump. */
function runJump(fight: Fight): void {
  const { heart, pad } = fight;
  const [key, velocity, away] = JUMPS[((heart.angle / 90) | 0) % 4]!;
  if (isPressed(pad, key)) call(fight, 'HeartJump');
  if (isReleased(pad, key) && heart[velocity] * away > HEART_JUMPHOLD_CUTOFF) {
    heart[velocity] = away * HEART_JUMPHOLD_CUTOFF;
  }
}

/** For gravity to the right, down, left and up: the key, axis and sign that lead away from it. */
const JUMPS: readonly (readonly [Button, 'dx' | 'dy', 1 | -1])[] = [
  ['left', 'dx', -1],
  ['up', 'dy', -1],
  ['right', 'dx', 1],
  ['down', 'dy', 1],
];

export function gravityAt(downSpeed: number): number {
  if (downSpeed <= -120) return 180;
  if (downSpeed <= -30) return 450;
  if (downSpeed <= 15) return 180;
  if (downSpeed < 240) return 540;
  return 0;
}

function fall(fight: Fight): void {
  const { heart } = fight;
  const x = cos(heart.angle);
  const y = sin(heart.angle);
  const gravity = gravityAt(heart.dx * x + heart.dy * y);
  if (heartCheckSolid(fight, 0.2 * x, 0.2 * y)) return;

  heart.dx += x * gravity * FRAME_TIME;
  heart.dy += y * gravity * FRAME_TIME;
  const most = heart.MaxFallSpeed;
  if (x !== 0 && heart.dx * x > most) heart.dx = x * most;
  if (y !== 0 && heart.dy * y > most) heart.dy = y * most;
}

function ride(fight: Fight): void {
  const { heart, zone } = fight;
  for (const platform of fight.platforms) {
    if (holds(heart, platform) && squareOverlaps(heart.x, heart.y + 0.5, HALF, platform)) {
      const y = platform.y - RIDING_HEIGHT;
      // A platform that rises out of the box leaves the heart behind.
      if (y - HALF < zone.top + BORDER) return;
      heart.dx = platform.dx;
      heart.dy = platform.dy;
      heart.y = y;
      return;
    }
  }
}

/** The rule group "PlayerMovement". */
export function runPlayerMovement(fight: Fight): void {
  const { heart, pad } = fight;
  const HeartSpeed = pad.now.cancel ? HEART_SPEED_SLOW : HEART_SPEED;
  if (heart.mode === HEARTMODE_RED) {
    heart.dx = steer(fight, 'left', 'right') * HeartSpeed;
    heart.dy = steer(fight, 'up', 'down') * HeartSpeed;
    return;
  }
  runJump(fight);
  fall(fight);
  if (sin(heart.angle) === 0) {
    heart.dy = steer(fight, 'up', 'down') * HeartSpeed;
  } else {
    heart.dx = 0;
    ride(fight);
    heart.dx += steer(fight, 'left', 'right') * HeartSpeed;
  }
}

export const heartEntryPoints: Readonly<Record<string, EntryPoint>> = {
  HeartMode: ({ heart }, args) => {
    const mode = args.number(0);
    if (mode !== HEARTMODE_RED && mode !== HEARTMODE_BLUE) return;
    heart.mode = mode;
    heart.angle = 90;
  },
  HeartTeleport: ({ heart }, args) => {
    heart.x = args.number(0);
    heart.y = args.number(1);
    heart.visible = true;
  },
  HeartMaxFallSpeed: ({ heart }, args) => {
    heart.MaxFallSpeed = args.number(0);
  },
  HeartJump: (fight) => {
    const { heart } = fight;
    if (heart.mode !== HEARTMODE_BLUE || !isStanding(fight)) return;
    heart.dx -= cos(heart.angle) * HEART_JUMP_STRENGTH;
    heart.dy -= sin(heart.angle) * HEART_JUMP_STRENGTH;
  },
  BossSlam: (fight, args) => {
    const direction = args.number(0);
    if (direction < 0 || direction > 3) return;
    const { heart } = fight;
    call(fight, 'HeartMode', HEARTMODE_BLUE);
    heart.slamming = true;
    heart.angle = Math.floor(direction) * 90;
    heart.dx = cos(heart.angle) * heart.MaxFallSpeed;
    heart.dy = sin(heart.angle) * heart.MaxFallSpeed;
  },
  BossSlamDamage: ({ heart }, args) => {
    heart.slamHurts = args.number(0) !== 0;
  },
};
