/*
 * Runs the player's blow: a bar crosses the box, confirm fixes the damage by the distance from the
 * centre, and the boss reacts. The target goes from aiming to struck to fading, or straight to
 * fading on a miss, and is dropped when the fade is over. Either way StartAttack is called as the
 * fade begins. The time of the stroke runs beside this in fight.strike, which goes back to -1 when
 * it is over.
 */
import { call, type EntryPoint } from './entry-points.ts';
import { random, type Fight, type Target } from './fight.ts';
import { FRAME_TIME, cos } from './geometry.ts';
import { LINES } from './lines.ts';
import { isPressed } from './pad.ts';
import { newText } from './texts.ts';

const AIMING = 0;
const STRUCK = 1;
const FADING = 2;
export const FADES_IN = 0.5;
const BAR_SPEED = 360;
const BOARD_CENTRE = 320;
const STRIKE_LASTS = 0.6;
/** From this strength on the boss loses a page of its book, and with it the next attack. */
const CLEAN_HIT = 90;

function showDamage(fight: Fight, FullText: string, x: number, y: number): void {
  fight.texts.push(newText({ font: 'DamageFont', x, y, FullText, lifetime: 1 }));
}

function aim(fight: Fight, target: Target): void {
  const { zone } = fight;
  target.choiceX += cos(target.choiceDirection * 90) * BAR_SPEED * FRAME_TIME;
  const isPast =
    target.choiceDirection === 0 ? target.choiceX > zone.right : target.choiceX < zone.left;
  // Leaving the box is looked at first, so a confirm in that very frame still misses.
  if (isPast) {
    target.choiceVisible = false;
    target.state = FADING;
    target.age = 0;
    showDamage(fight, 'MISS', 272, 76);
    call(fight, 'StartAttack');
  } else if (isPressed(fight.pad, 'confirm')) {
    const off = Math.abs(target.choiceX - BOARD_CENTRE);
    // Dead centre gives 100, 20 off gives 93, which is a clean hit, and 40 off gives 86, which is
    // not. No hit does less than 1.
    target.damage = Math.max(1, Math.round(100 - off * 0.35));
    target.state = STRUCK;
    target.age = 0;
    fight.strike = 0;
    fight.sounds.push('playerfight');
  }
}

/** The boss reels, says what it thinks of it, and turns to the next attack. */
function followHit(fight: Fight, target: Target): void {
  const { boss } = fight;
  const before = target.age;
  target.age += FRAME_TIME;
  // The age lies on both sides of the mark in one frame only, so the blow lands once.
  if (before < STRIKE_LASTS && target.age >= STRIKE_LASTS) {
    boss.counter++;
    boss.reaction = 0.6;
    // Each digit moves the start 14 to the left: "93" begins at 292.
    showDamage(fight, `${target.damage}`, 320 - `${target.damage}`.length * 14, 36);
    fight.sounds.push('slam');
    call(fight, 'BossShake', 4);
  }
  if (before < STRIKE_LASTS + 0.7 && target.age >= STRIKE_LASTS + 0.7) {
    // With 5 scripts the attack is raised only from 2 or less, so it stops at 3, the last but one.
    const isClean = target.damage >= CLEAN_HIT && fight.attack < fight.scripts.length - 2;
    if (isClean) {
      fight.attack++;
      call(fight, 'BossText', LINES.lostPage[boss.counter % LINES.lostPage.length]!);
    }
  } else if (target.age > STRIKE_LASTS + 0.7 && !fight.speech) {
    // The next attack waits here for as long as the boss is speaking.
    target.state = FADING;
    target.age = 0;
    target.choiceVisible = false;
    call(fight, 'StartAttack');
  }
}

/** The rules of FIGHT: the bar crosses the board until confirm stops it. */
export function runStrike(fight: Fight): void {
  if (fight.strike >= 0) {
    fight.strike += FRAME_TIME;
    if (fight.strike >= STRIKE_LASTS) fight.strike = -1;
  }
  const { target } = fight;
  if (!target) return;
  if (target.state === AIMING) aim(fight, target);
  else if (target.state === STRUCK) followHit(fight, target);
  else {
    target.age += FRAME_TIME;
    if (target.age >= FADES_IN) fight.target = null;
  }
}

export const strikeEntryPoints: Readonly<Record<string, EntryPoint>> = {
  Aim: (fight) => {
    const movesRight = Math.floor(random(fight) * 2) === 0;
    fight.target = {
      state: AIMING,
      age: 0,
      choiceX: movesRight ? fight.zone.left : fight.zone.right,
      choiceDirection: movesRight ? 0 : 2,
      choiceVisible: true,
      damage: 0,
    };
  },
};
