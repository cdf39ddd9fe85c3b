import { BORDER } from './combat-zone.ts';
import {
  HEARTMODE_BLUE,
  MAX_HP,
  type BoneStab,
  type CombatZone,
  type Fight,
  type PlayerHeart,
  type SkullBlaster,
} from './fight.ts';
import { FRAME_TIME, cos, sin, squareOverlaps } from './geometry.ts';
import { isStanding } from './heart.ts';

/** Half the side of the small square in the heart's middle that decides a hit. */
const HITBOX = 2;
const SAFE_AFTER_HIT = 0.7;
const KR_RETURNS_AFTER = 1.6;
const KR_RETURNS_EVERY = 0.3;
/** Bones of this kind pass over a heart that stands; they are told by their tint. */
export const SWEEPING = 1;

/** Takes points for good (`a`), and points that come back while nothing else hits (`b`). */
function hurt(fight: Fight, a: number, b: number): void {
  const { heart } = fight;
  heart.safeFor = SAFE_AFTER_HIT;
  fight.hits++;
  fight.HP = Math.max(0, fight.HP - a - b);
  fight.KR = b;
  fight.KRWait = KR_RETURNS_AFTER;
  fight.shake = Math.max(fight.shake, 2);
  fight.sounds.push('playerdamaged');
}

function bringBackKR(fight: Fight): void {
  fight.HP = Math.min(fight.HP, MAX_HP);
  fight.KR = Math.min(fight.KR, MAX_HP - fight.HP);
  if (fight.KR === 0) return;
  fight.KRWait -= FRAME_TIME;
  if (fight.KRWait > 0) return;
  fight.KRWait = KR_RETURNS_EVERY;
  fight.KR--;
  fight.HP++;
}

function isStabbed({ x, y }: PlayerHeart, { side, reach }: BoneStab, zone: CombatZone): boolean {
  if (reach === 0) return false;
  const depth = [zone.right - x, zone.bottom - y, x - zone.left, y - zone.top][side]!;
  return depth - BORDER - HITBOX < reach;
}

function isBlasted(heart: PlayerHeart, { x, y, angle, beam }: SkullBlaster): boolean {
  if (beam === 0) return false;
  const along = (heart.x - x) * cos(angle) + (heart.y - y) * sin(angle);
  const across = (heart.y - y) * cos(angle) - (heart.x - x) * sin(angle);
  return along > 0 && Math.abs(across) < beam + HITBOX;
}

function isStill(fight: Fight): boolean {
  const { heart } = fight;
  return heart.mode === HEARTMODE_BLUE ? isStanding(fight) : heart.dx === 0 && heart.dy === 0;
}

/** Hurts the heart when an attack object touches it, and gives back what it may get back. */
export function runHurting(fight: Fight): void {
  const { heart, zone } = fight;
  bringBackKR(fight);
  heart.safeFor = Math.max(0, heart.safeFor - FRAME_TIME);
  if (fight.MenuState !== 0 || !heart.visible || heart.safeFor > 0) return;

  for (const bone of fight.bones) {
    if (!squareOverlaps(heart.x, heart.y, HITBOX, bone)) continue;
    if (bone.attackKind === SWEEPING && isStill(fight)) continue;
    hurt(fight, bone.attackValueA, bone.attackValueB);
    return;
  }
  if (
    fight.stabs.some((stab) => isStabbed(heart, stab, zone)) ||
    fight.blasters.some((blaster) => isBlasted(heart, blaster))
  ) {
    hurt(fight, 1, 6);
  }
}
