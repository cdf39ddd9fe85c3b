import type { EntryPoint } from './entry-points.ts';
import { addObject, removeWhere, type Fight, type SkullBlaster } from './fight.ts';
import { FRAME_TIME } from './geometry.ts';

/** How much larger than its picture a blaster of each size is. */
const BLASTER_SCALES = [1, 1.5, 2.5] as const;
/** Half the height of the core of a beam at scale 1; only the core hurts. */
const CORE = 8;
/** From the moment when a blaster is in place to its blast: time to see where it aims. */
export const CHARGE = 0.2;
const GROWS_IN = 0.08;
const FADES_IN = 0.2;
const LEAVES_IN = 0.5;

export function blasterScale({ size }: SkullBlaster): number {
  return BLASTER_SCALES[size] ?? 1;
}

function beamOf(blaster: SkullBlaster): number {
  const fired = blaster.age - blaster.arriveIn - CHARGE;
  if (fired < 0) return 0;
  const fading = fired - GROWS_IN - blaster.holdFor;
  const strength = Math.max(0, Math.min(fired / GROWS_IN, 1, 1 - fading / FADES_IN));
  return CORE * blasterScale(blaster) * strength;
}

function move(blaster: SkullBlaster): void {
  const way = Math.min(blaster.age / Math.max(blaster.arriveIn, FRAME_TIME), 1);
  // Fast at first, gentle at the end.
  const done = 1 - (1 - way) ** 3;
  blaster.x = blaster.fromX + (blaster.toX - blaster.fromX) * done;
  blaster.y = blaster.fromY + (blaster.toY - blaster.fromY) * done;
}

export function runBlasters(fight: Fight): void {
  for (const blaster of fight.blasters) {
    const fires = blaster.arriveIn + CHARGE;
    const hadFired = blaster.age >= fires;
    blaster.age += FRAME_TIME;
    blaster.beam = beamOf(blaster);
    move(blaster);
    if (!hadFired && blaster.age >= fires) {
      fight.sounds.push(blaster.size === 0 ? 'skullblast' : 'skullblast2');
      fight.shake = Math.max(fight.shake, blaster.size * 2);
    }
  }
  removeWhere(fight.blasters, isOver);
}

function isOver({ age, arriveIn, holdFor }: SkullBlaster): boolean {
  return age >= arriveIn + CHARGE + GROWS_IN + holdFor + LEAVES_IN;
}

export const blasterEntryPoints: Readonly<Record<string, EntryPoint>> = {
  SkullBlaster: (fight, args) => {
    addObject(fight.blasters, {
      size: Math.min(Math.max(Math.floor(args.number(0)), 0), 2),
      x: args.number(1),
      y: args.number(2),
      fromX: args.number(1),
      fromY: args.number(2),
      toX: args.number(3),
      toY: args.number(4),
      angle: args.number(5),
      arriveIn: args.number(6),
      holdFor: args.number(7),
      age: 0,
      beam: 0,
    });
  },
};
